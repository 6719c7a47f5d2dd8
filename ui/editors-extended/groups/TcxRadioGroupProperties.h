#pragma once

#include "TcxButtonGroupProperties.h"

// One item is chosen: its value is the group's.
class TcxCustomRadioGroupProperties : public TcxCustomButtonGroupProperties {
  PUBLISHED_CLASS(TcxCustomRadioGroupProperties, TcxCustomButtonGroupProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxCustomEditViewData> GetViewDataClass() override;
  ClassRef<TcxCustomEditViewInfo> GetViewInfoClass() override;
  TcxEditCapabilities GetCapabilities() override;

  TcxRadioGroupItems* Items() const { return static_cast<TcxRadioGroupItems*>(Inherited::Items()); }
  void SetItems(TcxRadioGroupItems* value) { Items()->Assign(value); }
  // Where no item is chosen.
  const std::string& DefaultCaption() const { return defaultCaption_; }
  void SetDefaultCaption(const std::string& value) { Put(defaultCaption_, value); }
  const Variant& DefaultValue() const { return defaultValue_; }
  void SetDefaultValue(const Variant& value) { Put(defaultValue_, value); }

  int GetColumnCount() const override;
  int ItemIndexOf(const Variant& value) const;  // -1: none
  Variant ValueOf(int itemIndex) const;

  bool CanCompareEditValues() override { return true; }
  bool UsesContentChangeEvents() override { return true; }
  bool CanRestorePreviousValue() override { return true; }
  bool CompareDisplayValues(const Variant& a, const Variant& b) override;
  std::string GetDisplayText(const Variant& editValue, bool fullText, bool forDisplay) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  TcxButtonGroupItems* CreateItems() override;

 private:
  bool IsDefaultCaptionStored();
  bool IsDefaultValueStored() { return !defaultValue_.IsNull(); }

  std::string defaultCaption_;
  Variant defaultValue_ = Variant::Null();
};

class TcxRadioGroupProperties : public TcxCustomRadioGroupProperties {
  CLASS(TcxRadioGroupProperties, TcxCustomRadioGroupProperties)
};
