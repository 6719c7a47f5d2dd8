#pragma once

#include "PainterTypes.h"
#include "TcxCaptionItems.h"

class TcxCustomCheckListBox;

class TcxCheckListBoxItem : public TcxCaptionItem {
  PUBLISHED_CLASS(TcxCheckListBoxItem, TcxCaptionItem)
 public:
  void Assign(TPersistent* source) override;
  void SetCollection(TCollection* value) override;
  std::string GetDisplayName() override;

  const std::string& Text() const { return Caption(); }
  void SetText(const std::string& value) { SetCaption(value); }
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value) { Put(enabled_, value); }
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value) { Put(imageIndex_, value); }
  TcxCheckBoxState State() const;
  void SetState(TcxCheckBoxState value);
  bool Checked() const { return State() == cbsChecked; }
  void SetChecked(bool value) { SetState(value ? cbsChecked : cbsUnchecked); }

  TObject* AttachedObject = nullptr;  // whatever the item stands for

 private:
  TcxCustomCheckListBox* ListBox() const;

  int imageIndex_ = -1;
  TcxCheckBoxState state_ = cbsUnchecked;
  bool enabled_ = true;
};

class TcxCheckListBoxItems : public TcxCaptionItems {
  CLASS(TcxCheckListBoxItems, TcxCaptionItems)
 public:
  using Inherited::Create;
  virtual void Create(TcxCustomCheckListBox* list);

  TcxCheckListBoxItem* Items(int index) const {
    return static_cast<TcxCheckListBoxItem*>(Item(index));
  }
  TcxCheckListBoxItem* Add() { return static_cast<TcxCheckListBoxItem*>(Inherited::Add()); }
  int IndexOf(std::string_view text) const;  // -1: none
  int IndexOfItemObject(const TObject* object) const;

  TcxCustomCheckListBox* ListBox() const { return list_; }
  void Detach() { list_ = nullptr; }

 protected:
  void Update(TCollectionItem* item) override;
  void Notify(TCollectionItem* item, CollectionNotification action) override;

 private:
  TcxCustomCheckListBox* list_ = nullptr;
};
