#pragma once

#include "TcxTextEdit.h"
#include "TextFilterHelpers.h"

// Which settings of an editor of money were set.
class TcxCurrencyEditPropertiesValues : public TcxTextEditPropertiesValues {
  PUBLISHED_CLASS(TcxCurrencyEditPropertiesValues, TcxTextEditPropertiesValues)
 public:
  bool DecimalPlaces() const { return Has(eavDecimalPlaces); }
  void SetDecimalPlaces(bool value) { Put(eavDecimalPlaces, value); }
};

// Settings of an editor of money. An amount shows as the user's locale writes it, and as a plain
// number while it is typed.
class TcxCustomCurrencyEditProperties : public TcxCustomTextEditProperties {
  CLASS(TcxCustomCurrencyEditProperties, TcxCustomTextEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ASSIGNED_VALUES(TcxCurrencyEditPropertiesValues)

  // --- Settings ---
  int DecimalPlaces() const;  // that can be typed; the locale's until it is set
  void SetDecimalPlaces(int value) { PutAssigned(decimalPlaces_, value, eavDecimalPlaces); }
  bool IsDecimalPlacesStored() const { return AssignedValues()->DecimalPlaces(); }
  bool Nullable() const { return nullable_; }  // an empty text is no value, else 0
  void SetNullable(bool value) { Put(nullable_, value); }
  const std::string& Nullstring() const { return nullstring_; }  // shown for no value
  void SetNullstring(const std::string& value) { Put(nullstring_, value); }
  bool UseThousandSeparator() const { return useThousandSeparator_; }  // while it is typed, too
  void SetUseThousandSeparator(bool value) { Put(useThousandSeparator_, value); }

  // --- Amounts and their texts ---
  // An empty text is 0.
  bool TryTextToValue(const std::string& text, double& value);
  // It has no more decimals than an amount.
  bool IsTextAcceptable(const std::string& text);
  double NearestInBounds(double value);
  // The text being edited has a form that is not typed, with a currency symbol for one.
  bool HasEditFormat(TcxCustomEdit* edit = nullptr);

  bool SupportsValueBounds() override { return true; }
  bool UsesThousandSeparator() override { return useThousandSeparator_; }
  bool EditsNumbers() override { return true; }
  bool UsesDataDisplayText(bool editFocused) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  bool IsDisplayValueValid(Variant& displayValue, bool editFocused) override;
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;
  DisplayFormatOptions GetDisplayFormatOptions() override {
    return {.fromData = true, .noCurrency = true};
  }
  std::string GetCurrencyString() override;

 private:
  int decimalPlaces_ = 0;
  bool nullable_ = true;
  bool useThousandSeparator_ = false;
  std::string nullstring_;
};

class TcxCurrencyEditProperties : public TcxCustomCurrencyEditProperties {
  PUBLISHED_CLASS(TcxCurrencyEditProperties, TcxCustomCurrencyEditProperties)
};

class TcxCustomCurrencyEdit : public TcxCustomTextEdit {
  CLASS(TcxCustomCurrencyEdit, TcxCustomTextEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomCurrencyEditProperties)

  // With what is being typed; 0 for no value. Values outside the bounds become the nearest one.
  double Value();
  void SetValue(double value);

  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void PasteFromClipboard() override;

 protected:
  void Initialize() override;
  void CorrectEditValueToBounds() override;
};

class TcxCurrencyEdit : public TcxCustomCurrencyEdit {
  PUBLISHED_CLASS(TcxCurrencyEdit, TcxCustomCurrencyEdit)
 public:
  OWN_PROPERTIES(TcxCurrencyEditProperties)
};

class TcxFilterCurrencyEditHelper : public TcxFilterTextEditHelper {
  CLASS(TcxFilterCurrencyEditHelper, TcxFilterTextEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxCurrencyEdit::Class(); }
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override {
    return extended ? kComparingOperators + kRangeOperators : kComparingOperators;
  }
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
