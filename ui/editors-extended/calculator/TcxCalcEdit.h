#pragma once

#include <optional>

#include "DropDownFilterHelpers.h"
#include "TcxPopupEdit.h"

class TcxPopupCalculator;

// Which settings of a calculator editor were set.
class TcxCalcEditPropertiesValues : public TcxTextEditPropertiesValues {
  PUBLISHED_CLASS(TcxCalcEditPropertiesValues, TcxTextEditPropertiesValues)
 public:
  bool Precision() const { return Has(eavPrecision); }
  void SetPrecision(bool value) { Put(eavPrecision, value); }
};

class TcxCustomCalcEditProperties : public TcxCustomPopupEditProperties {
  CLASS(TcxCustomCalcEditProperties, TcxCustomPopupEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ASSIGNED_VALUES(TcxCalcEditPropertiesValues)

  int Precision() const;  // digits that are shown and can be typed into the calculator
  void SetPrecision(int value) { PutAssigned(precision_, std::clamp(value, 0, 255), eavPrecision); }
  bool IsPrecisionStored() const { return AssignedValues()->Precision(); }
  bool ScientificFormat() const { return scientificFormat_; }  // with an exponent
  void SetScientificFormat(bool value) { Put(scientificFormat_, value); }
  bool UseThousandSeparator() const { return useThousandSeparator_; }
  void SetUseThousandSeparator(bool value) { Put(useThousandSeparator_, value); }
  bool QuickClose = false;  // "=" closes the calculator

  bool PostsAfterCloseUp() override { return true; }
  bool CanFitPopupToDesktop() override { return false; }
  bool UsesThousandSeparator() override { return useThousandSeparator_ && !scientificFormat_; }
  bool EditsNumbers() override { return true; }
  bool UsesDataDisplayText(bool editFocused) override;
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  bool IsDisplayValueValid(Variant& displayValue, bool editFocused) override { return true; }
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  std::string FormatNumber(double number);

  int precision_ = 15;
  bool scientificFormat_ = false;
  bool useThousandSeparator_ = false;
};

class TcxCalcEditProperties : public TcxCustomCalcEditProperties {
  PUBLISHED_CLASS(TcxCalcEditProperties, TcxCustomCalcEditProperties)
};

// An editor of numbers whose window is a calculator. Esc there brings back what was there before.
class TcxCustomCalcEdit : public TcxCustomPopupEdit {
  CLASS(TcxCustomCalcEdit, TcxCustomPopupEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomCalcEditProperties)
  TcxPopupCalculator* Calculator();  // made when first needed

  double Value();
  void SetValue(double value);
  bool IsEditValueStored() override;

  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;
  void PasteFromClipboard() override;
  void FinishTyping() override;

 protected:
  void Initialize() override;
  void InternalSetEditValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;

  TControl* GetPopupControl() override;
  bool CanDropDown() override;
  void DoInitPopup() override;
  void SetupPopupWindow() override;
  void PopupShown(TObject* sender) override;
  void PopupClosed(TObject* sender) override;
  void HandleTabKey(TShiftState shift) override;
  void CloseForAnother() override;

 private:
  struct Opening {
    std::string text;
    EditState state;
  };
  void ApplySettingsToCalculator();
  void MakeUndoable(const Opening& opening);
  void RestoreOpening(const Opening& opening);

  ObjectLink<TcxPopupCalculator> calculator_;
  std::optional<Opening> opening_;
};

class TcxCalcEdit : public TcxCustomCalcEdit {
  PUBLISHED_CLASS(TcxCalcEdit, TcxCustomCalcEdit)
 public:
  OWN_PROPERTIES(TcxCalcEditProperties)
};

class TcxFilterCalcEditHelper : public TcxFilterDropDownEditHelper {
  CLASS(TcxFilterCalcEditHelper, TcxFilterDropDownEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxCalcEdit::Class(); }
  TcxFilterOperatorKinds GetOperatorSet(TcxCustomEditProperties* properties,
                                        TcxValueTypeClass valueType, bool extended) override {
    return extended ? kComparingOperators + kRangeOperators : kComparingOperators;
  }
  void SetupProperties(TcxCustomEditProperties* properties, TcxCustomEditProperties* source,
                       bool keepButtons) override;
};
