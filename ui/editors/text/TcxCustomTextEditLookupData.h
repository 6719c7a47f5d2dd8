#pragma once

#include "IcxTextEditLookupData.h"
#include "ObjectLink.h"
#include "TcxInterfacedPersistent.h"

class TcxCustomEditListBox;
class TcxCustomTextEdit;
class TcxCustomTextEditProperties;

// The texts of a text editor's LookupItems. The current item is the one that the editor's value is;
// while a list is open its highlight may be ahead of it.
class TcxCustomTextEditLookupData : public TcxInterfacedPersistent,
                                    public virtual IcxTextEditLookupData {
  CLASS(TcxCustomTextEditLookupData, TcxInterfacedPersistent)
 public:
  void CreateOwned(TPersistent* owner) override;
  TcxCustomTextEdit* Edit() const { return edit_; }
  TcxCustomTextEditProperties* EditProperties() const;
  TcxCustomEditListBox* List() const;
  int ItemIndex() const { return itemIndex_; }
  int CurrentIndex() const { return currentIndex_; }

  bool IsEmpty() override { return GetItemCount() == 0; }
  bool ContainsText(const std::string& text) override { return IndexOf(text) >= 0; }
  std::string GetDisplayText(const Variant& key) override;
  Variant GetCurrentKey() override { return Variant(currentIndex_); }
  Variant FindCurrentKey() override;
  void SetCurrentKey(const Variant& key) override;
  bool Locate(std::string& text, std::string& tail, bool next) override {
    return LocateText(text, tail, next, false);
  }
  void Go(TcxLookupStep step, bool cycle) override;
  void SelectItem() override;
  void RestoreListItemIndex() override;
  void SyncWithEditText() override;
  void ItemsChanged() override;

  TControl* GetActiveControl() override;
  void PrepareList(TWinControl* parent) override;
  void SetListSize(const TRect& bounds) override;
  TSize GetPreferredListSize(int maxWidth, int maxHeight) override { return {}; }
  bool FitListSize(TSize& size, int maxWidth, int maxHeight) override { return true; }
  bool IsMouseOverList(TPoint screenPoint) override;
  void DropDownStarting() override {}
  void DropDownShown(const std::string& text) override {}
  void EditDestroying() override {}

  void SetOnCurrentKeyChanged(Event<void()> value) override { onCurrentKeyChanged_ = value; }
  void SetOnSelectItem(Event<void()> value) override { onSelectItem_ = value; }

  virtual int GetItemCount();
  virtual std::string GetItemText(int index);

 protected:
  void Destroy() override;
  virtual ClassRef<TcxCustomEditListBox> GetListBoxClass() { return {}; }
  virtual bool LocateText(std::string& text, std::string& tail, bool next, bool exact);
  // The list's item changed, by the mouse or by code.
  virtual void TakeListItemIndex(TObject* sender);
  int IndexOf(const std::string& text);
  int FindBeginning(const std::string& text, int first);
  void SetListItemIndex(int index);
  void SetCurrentItem(int index);
  bool IsListOpen() const;

 private:
  bool HasText(int index, const std::string& text);
  // An item's object tells it from others with its text, also when the list is filled anew.
  struct Known {
    std::string text;
    const TObject* object = nullptr;
  };
  const TObject* GetItemObject(int index) const;
  int FindMoved(int index, const Known& item);
  void RememberHighlight();

  TcxCustomTextEdit* edit_ = nullptr;
  ObjectLink<TcxCustomEditListBox> list_;
  Event<void()> onCurrentKeyChanged_;
  Event<void()> onSelectItem_;
  int currentIndex_ = -1;
  int itemIndex_ = -1;
  const TObject* currentObject_ = nullptr;
  Known highlighted_;           // of itemIndex_: it is found again when items come or go
  std::string highlightedFor_;  // what was typed by then
};
