#pragma once

#include <vector>

#include "IcxDefaultFontObserver.h"
#include "TcxInterfacedPersistent.h"
#include "TcxStyle.h"
#include "TcxViewParameters.h"

class TcxCustomStyleSheet;

// Which style each numbered part of an object is drawn with; what is missing may come from a style
// sheet. Descendants number the parts and publish them.
class TcxCustomStyles : public TcxInterfacedPersistent, public virtual IcxStyleChangeObserver {
  CLASS(TcxCustomStyles, TcxInterfacedPersistent)
 public:
  void Assign(TPersistent* source) override;  // takes the style sheet alone

  TcxCustomStyle* GetStyle(int index) const;
  void SetStyle(int index, TcxCustomStyle* value);
  void Clear();

  struct Item {
    int index;
    TcxCustomStyle* style;
  };
  // The set's own, by ascending index.
  const std::vector<Item>& Items() const { return items_; }

  TcxCustomStyleSheet* StyleSheet() const { return sheet_; }
  // One that cannot be used is ignored.
  void SetStyleSheet(TcxCustomStyleSheet* value);
  bool CanUseStyleSheet(const TcxCustomStyleSheet* sheet) const;

  void StyleChanged(TcxCustomStyle* style) override;
  void StyleRemoved(TcxCustomStyle* style) override;

  virtual void NotifyChanged(int index);

 protected:
  void Destroy() override;
  // The part is drawn differently now.
  virtual void Changed(int index) {}

 private:
  std::vector<Item>::iterator Find(int index);
  bool IsUsed(const TcxCustomStyle* style) const;
  void DeleteItem(int position);
  TcxCustomStyle* InheritedFormsStyle(TcxCustomStyle* style);
  // The sheet whose own set this is.
  TcxCustomStyleSheet* OwningSheet();

  std::vector<Item> items_;
  TcxCustomStyleSheet* sheet_ = nullptr;
};

// Answers how a part is drawn: each value by the given style, the part's own, the style sheet's,
// or else by the object's defaults.
class TcxStyles : public TcxCustomStyles, public virtual IcxDefaultFontObserver {
  CLASS(TcxStyles, TcxCustomStyles)
 public:
  // `data` is what the part shows; descendants know it.
  TcxViewParameters GetViewParameters(int index, TObject* data, const TcxStyle* style = nullptr);
  // Descendants ask Inherited first, then fill in what they know.
  virtual void GetDefaultViewParameters(int index, TObject* data, TcxViewParameters& params);
  TBitmap* GetBitmapAt(int index) const;

  void DefaultFontChanged(TObject* sender, TFont* font) override;

  // For published parts: Property<&TMyStyles::Part<1>, &TMyStyles::SetPart<1>>("Content").
  TcxStyle* GetIndexedStyle(int index) const { return Cast<TcxStyle>(GetStyle(index)); }
  template <int Index>
  TcxStyle* Part() const {
    return GetIndexedStyle(Index);
  }
  template <int Index>
  void SetPart(TcxStyle* value) {
    SetStyle(Index, value);
  }

 protected:
  virtual bool UsesDefaultFont(int index) const {
    return !IsStyleValueAssigned(GetIndexedStyle(index), svFont);
  }
  void SetWantsBitmaps(bool value) { wantsBitmaps_ = value; }

 private:
  TcxViewParameters GetOwnViewParameters(int index, const TcxStyle* style) const;

  int highestDefaultIndex_ = 0;
  bool wantsBitmaps_ = false;
};
