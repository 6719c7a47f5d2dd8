#pragma once

#include <vector>

#include "TcxComponent.h"

class TcxCustomStyle;
class TcxCustomStyleSheet;
class TcxStyleRepository;

// What is kept in a repository and stored as its child.
class TcxStyleRepositoryItem : public TcxComponent {
  CLASS(TcxStyleRepositoryItem, TcxComponent)
 public:
  TcxStyleRepository* StyleRepository() const { return repository_; }
  void MoveToRepository(TcxStyleRepository* value);
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;
  void ReadState(TReader* reader) override;

 protected:
  void Destroy() override;

 private:
  TcxStyleRepository* repository_ = nullptr;
};

// Holds a form's styles and style sheets.
class TcxStyleRepository : public TComponent {
  PUBLISHED_CLASS(TcxStyleRepository, TComponent)
 public:
  void DefineProperties(TFiler* filer) override;
  void GetChildren(ChildWriter& write, TComponent* root) override;

  // Without an owner the repository is it.
  virtual TcxCustomStyle* NewStyle(ClassRef<TcxCustomStyle> styleClass,
                                   TComponent* owner = nullptr);
  virtual TcxCustomStyleSheet* NewStyleSheet(ClassRef<TcxCustomStyleSheet> sheetClass,
                                             TComponent* owner = nullptr);
  const std::vector<TcxStyleRepositoryItem*>& Items() const { return items_; }

  // Fonts that were stored on a screen of another resolution keep their size there.
  bool Scalable() const { return scalable_; }
  void SetScalable(bool value) { scalable_ = value; }
  int ScaleFontHeight(int height) const;

 protected:
  void Destroy() override;

 private:
  friend class TcxStyleRepositoryItem;
  template <class T>
  T* NewItem(ClassRef<T> itemClass, TComponent* owner);

  std::vector<TcxStyleRepositoryItem*> items_;
  int storedPixelsPerInch_ = 0;  // 0: not told
  bool scalable_ = false;
};

// The classes that stored forms name.
void StartStyles();
void StopStyles();
