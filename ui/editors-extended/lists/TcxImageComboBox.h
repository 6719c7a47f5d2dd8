#pragma once

#include <optional>

#include "DropDownFilterHelpers.h"
#include "TcxComboBox.h"
#include "TcxImageComboBoxProperties.h"

// Offers values by pictures and descriptions. What is typed finds an item; the value is the item's.
class TcxCustomImageComboBox : public TcxCustomComboBox {
  CLASS(TcxCustomImageComboBox, TcxCustomComboBox)
 public:
  ACTIVE_PROPERTIES(TcxCustomImageComboBoxProperties)
  Variant EditValue() override;
  void RefreshDisplayValue() override;
  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  // Nobody has typed another text since the value was shown; its item may be called otherwise now.
  bool ShowsValue() { return GetDisplayText() == valueText_; }

 protected:
  // What a value without an item shows is not its text: setting that empties the field.
  bool HasText(const std::string& value) override {
    return (ItemIndex() >= 0 || GetEditValue().IsNull()) && Inherited::HasText(value);
  }
  void InternalSetEditValue(const Variant& value) override;
  Variant ValueAsShown() override;
  Variant LookupKeyToEditValue(const Variant& key) override;
  void SynchronizeLookupText(bool) override;
  void Loaded() override;
  bool HandleSetText(const std::string& text) override;
  void ContentChanged() override;
  bool IsValidChar(char key) override { return static_cast<unsigned char>(key) >= ' '; }

 private:
  std::optional<std::string> valueText_;
  std::optional<std::string> loadedText_;
  bool hasLostItem_ = false;  // the value's, since that was set
  bool hasToldNone_ = false;  // by OnEditValueChanged
};

class TcxImageComboBox : public TcxCustomImageComboBox {
  PUBLISHED_CLASS(TcxImageComboBox, TcxCustomImageComboBox)
 public:
  OWN_PROPERTIES(TcxImageComboBoxProperties)
};

class TcxFilterImageComboBoxHelper : public TcxFilterComboBoxHelper {
  CLASS(TcxFilterImageComboBoxHelper, TcxFilterComboBoxHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxImageComboBox::Class(); }
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override;
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
