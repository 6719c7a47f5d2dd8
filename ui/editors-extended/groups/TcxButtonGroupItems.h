#pragma once

#include "TcxCaptionItems.h"
#include "Variant.h"

class TcxButtonGroupItem : public TcxCaptionItem {
  CLASS(TcxButtonGroupItem, TcxCaptionItem)
 public:
  void Assign(TPersistent* source) override;
  bool Enabled() const { return enabled_; }
  void SetEnabled(bool value) { Put(enabled_, value); }

 private:
  bool enabled_ = true;
};

class TcxButtonGroupItems : public TcxCaptionItems {
  CLASS(TcxButtonGroupItems, TcxCaptionItems)
 public:
  TcxButtonGroupItem* Items(int index) const {
    return static_cast<TcxButtonGroupItem*>(Item(index));
  }
};

class TcxRadioGroupItem : public TcxButtonGroupItem {
  PUBLISHED_CLASS(TcxRadioGroupItem, TcxButtonGroupItem)
 public:
  void Assign(TPersistent* source) override;
  const Variant& Value() const { return value_; }  // Null: the caption is the value
  void SetValue(const Variant& value);

 private:
  bool IsValueStored() { return !value_.IsNull(); }
  Variant value_ = Variant::Null();
};

class TcxRadioGroupItems : public TcxButtonGroupItems {
  CLASS(TcxRadioGroupItems, TcxButtonGroupItems)
 public:
  TcxRadioGroupItem* Items(int index) const { return static_cast<TcxRadioGroupItem*>(Item(index)); }
  TcxRadioGroupItem* Add() { return static_cast<TcxRadioGroupItem*>(Inherited::Add()); }
};
