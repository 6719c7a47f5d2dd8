#pragma once

#include "Listeners.h"
#include "TcxStyles.h"

// A named set of styles that other sets fall back to.
class TcxCustomStyleSheet : public TcxStyleRepositoryItem {
  PUBLISHED_CLASS(TcxCustomStyleSheet, TcxStyleRepositoryItem)
 public:
  void Create(TComponent* owner) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  // The component's name unless another caption is set.
  std::string Caption() const { return caption_.empty() ? Name() : caption_; }
  void SetCaption(const std::string& value);
  // Made with a form designer.
  bool BuiltIn() const { return builtIn_; }

  // Only sets of this very class can use the sheet.
  virtual ClassRef<TcxCustomStyles> GetStyleSetClass() { return TcxCustomStyles::Class(); }
  TcxCustomStyles* StyleSet() const { return styleSet_; }
  void AssignStyleSet(TcxCustomStyles* value) { styleSet_->Assign(value); }
  void NotifyStyleChanged(int index);

 protected:
  void Destroy() override;
  void CollectFakeLinks(std::vector<TComponent*>& links) override;

 private:
  friend class TcxCustomStyles;
  void AddUser(TcxCustomStyles* styles) { users_.Add(styles); }
  void RemoveUser(TcxCustomStyles* styles) { users_.Remove(styles); }
  bool IsCaptionStored() const { return !caption_.empty(); }

  std::string caption_;
  TcxCustomStyles* styleSet_ = nullptr;
  Listeners<TcxCustomStyles*> users_;
  bool builtIn_ = false;
};
