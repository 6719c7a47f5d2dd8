#pragma once

#include "TcxSpinEdit.h"
#include "TcxTimePartsMaskMode.h"
#include "TextFilterHelpers.h"
#include "TimeText.h"

// Settings of an editor of times.
class TcxCustomTimeEditProperties : public TcxCustomSpinEditProperties {
  CLASS(TcxCustomTimeEditProperties, TcxCustomSpinEditProperties)
 public:
  void CreateOwned(TPersistent* owner) override;
  void FormatChanged() override;
  ClassRef<TcxCustomEdit> GetContainerClass() override;
  ClassRef<TcxMaskEditCustomMode> GetMaskModeClass(TcxEditMaskKind kind) override;

  TcxTimeEditTimeFormat TimeFormat() const { return timeFormat_; }
  void SetTimeFormat(TcxTimeEditTimeFormat value);
  bool Use24HourFormat() const { return use24HourFormat_; }
  void SetUse24HourFormat(bool value);
  bool ShowDate() const { return showDate_; }  // where nobody edits
  void SetShowDate(bool value) { Put(showDate_, value); }
  bool UseTimeFormatWhenUnfocused() const {
    return useTimeFormatWhenUnfocused_;
  }  // not the locale's
  void SetUseTimeFormatWhenUnfocused(bool value) { Put(useTimeFormatWhenUnfocused_, value); }
  bool AutoCorrectHours = true;  // kept for stored forms: hours are always put right
  TimeText Text() const { return {timeFormat_, use24HourFormat_}; }

  bool SupportsValueBounds() override { return false; }
  bool EditsNumbers() override { return false; }
  bool HasValueLimits() override { return false; }
  bool ChecksRangeOnInput() override { return false; }
  bool KeepsSelectionOnSpin() override { return true; }
  Variant GetMinValueVariant() override { return 0.0; }
  Variant GetMaxValueVariant() override { return double{kSecondsPerDay - 1}; }
  Variant NormalizeValue(const Variant& value) override { return 0.0; }
  Variant GetEmptyDisplayValue() override { return Text().Write(0); }
  Variant EditValueToDisplayValue(const Variant& editValue, bool editFocused) override;
  bool IsEditValueValid(Variant& editValue, bool editFocused) override;
  bool IsDisplayValueValid(Variant& displayValue, bool editFocused) override { return true; }
  void ValidateDisplayValue(Variant& displayValue, std::string& errorText, bool& error,
                            TcxCustomEdit* edit) override;

 protected:
  void CopyFrom(TcxCustomEditProperties* source) override;

 private:
  void UpdateMask() { SetEditMask(Text().Mask()); }

  TcxTimeEditTimeFormat timeFormat_ = tfHourMinSec;
  bool use24HourFormat_ = true;
  bool showDate_ = false;
  bool useTimeFormatWhenUnfocused_ = true;
};

class TcxTimeEditProperties : public TcxCustomTimeEditProperties {
  PUBLISHED_CLASS(TcxTimeEditProperties, TcxCustomTimeEditProperties)
};

// The time of a date-time; its date stays. Buttons, arrows and the wheel step the part at the
// caret.
class TcxCustomTimeEdit : public TcxCustomSpinEdit {
  CLASS(TcxCustomTimeEdit, TcxCustomSpinEdit)
 public:
  ACTIVE_PROPERTIES(TcxCustomTimeEditProperties)

  TTime Time();
  void SetTime(TTime value);
  void Clear() override {
    EndEditing();
    SetTime(0);
  }

  // A new one has 0, so no value is written too.
  bool IsEditValueStored() override;
  Variant GetValue() override;  // in seconds
  void SetValue(const Variant& value) override;
  bool SpinBy(int buttonKind) override;
  Variant DisplayValueToEditValue(const Variant& displayValue, bool editFocused) override;

 protected:
  Variant GetValueFromDisplayText() override;
  double GetIncrementFor(int buttonKind) override;
  std::string FormatValue(const Variant& value) override;
  void InternalSetEditValue(const Variant& value) override;
  void ActivePropertiesChanged(TObject* sender) override;
  void CorrectEditValueToBounds() override {}
  void ApplyTextAfterLoading() override {}
  std::string HandleGetText() override { return GetDisplayText(); }
  bool HandleSetText(const std::string& text) override;
  void ApplyDisplayValue(const Variant& value) override;
  void TakeEntry(const Variant& displayValue) override;
  bool ReadsOtherForms() override { return true; }
  bool IsValidChar(char key) override { return true; }

 private:
  TDateTime datePart_ = 0;
};

class TcxTimeEdit : public TcxCustomTimeEdit {
  PUBLISHED_CLASS(TcxTimeEdit, TcxCustomTimeEdit)
 public:
  OWN_PROPERTIES(TcxTimeEditProperties)
};

class TcxTimeEditMaskMode : public TcxTimePartsMaskMode {
  CLASS(TcxTimeEditMaskMode, TcxTimePartsMaskMode)
 protected:
  std::optional<TimePlace> TimePartAt(int position) override;
};

class TcxFilterTimeEditHelper : public TcxFilterSpinEditHelper {
  CLASS(TcxFilterTimeEditHelper, TcxFilterSpinEditHelper)
 public:
  ClassRef<TcxCustomEdit> GetValueEditClass() override { return TcxTimeEdit::Class(); }
  void SetupEdit(TcxCustomEdit* edit, TcxCustomEditProperties* source) override;
};
