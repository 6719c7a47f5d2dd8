#pragma once

#include "TcxCaptionItems.h"
#include "Variant.h"

// A value that can be chosen, and how it is shown.
class TcxImageComboBoxItem : public TcxCaptionItem {
  PUBLISHED_CLASS(TcxImageComboBoxItem, TcxCaptionItem)
 public:
  using Inherited::Create;
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;

  const std::string& Description() const { return Caption(); }
  void SetDescription(const std::string& value) { SetCaption(value); }
  // At first its own index, if there are images for all items.
  int ImageIndex() const { return imageIndex_; }
  void SetImageIndex(int value) { Put(imageIndex_, value); }
  const Variant& Value() const { return value_; }
  void SetValue(const Variant& value);

 private:
  bool IsValueStored() { return !value_.IsNull(); }

  Variant value_ = Variant::Null();
  int imageIndex_ = -1;
};

class TcxImageComboBoxItems : public TcxCaptionItems {
  CLASS(TcxImageComboBoxItems, TcxCaptionItems)
 public:
  TcxImageComboBoxItem* Items(int index) const {
    return static_cast<TcxImageComboBoxItem*>(Item(index));
  }
  TcxImageComboBoxItem* Add() { return static_cast<TcxImageComboBoxItem*>(Inherited::Add()); }
  int IndexOfValue(const Variant& value);  // the first; -1: none

 private:
  Variant sought_;  // none of the items seen has it
};
