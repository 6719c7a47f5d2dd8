#include "TcxTimeEdit.h"

#include <cmath>

#include "CopyListed.h"
#include "DateArithmetic.h"
#include "DateText.h"
#include "ExtendedEditorStrings.h"
#include "Published.h"
#include "Store.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

// --- Settings ---

std::span<const Published> TcxTimeEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AlwaysShowBlanksAndLiterals).Default(true),
      MEMBER(AutoCorrectHours).Default(true),
      MEMBER(Circular).Default(false),
      PROPERTY(EditMask).NotStored(),  // the format has it
      MEMBER(IgnoreMaskBlank).Default(true),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(Increment).NoDefault(),
      MEMBER(LargeIncrement).NoDefault(),
      PROPERTY(ShowDate).Default(false),
      PROPERTY(SpinButtons),
      PROPERTY(TimeFormat).Default(tfHourMinSec),
      MEMBER(UseCtrlIncrement).Default(false),
      PROPERTY(Use24HourFormat).Default(true),
      PROPERTY(UseTimeFormatWhenUnfocused).Default(true),
  };
  return items;
}

std::span<const Published> TcxTimeEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(EditValue).Stored<&ThisClass::IsEditValueStored>(),
      PROPERTY(Properties),
      PROPERTY(Text).NotStored(),
      PROPERTY(Time).NotStored(),
  };
  return items;
}

void TcxCustomTimeEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  SetValueType(vtFloat);
  IgnoreMaskBlank = true;
  SetAlwaysShowBlanksAndLiterals(true);
  UpdateMask();
}

void TcxCustomTimeEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  CopyListed<TcxTimeEditProperties>(this, source);
}

void TcxCustomTimeEditProperties::FormatChanged() {
  Updating([this] {
    UpdateMask();
    Inherited::FormatChanged();
  });
}

USES_CLASS(TcxCustomTimeEditProperties, GetContainerClass, TcxTimeEdit)

ClassRef<TcxMaskEditCustomMode> TcxCustomTimeEditProperties::GetMaskModeClass(TcxEditMaskKind) {
  return TcxTimeEditMaskMode::Class();
}

void TcxCustomTimeEditProperties::SetTimeFormat(TcxTimeEditTimeFormat value) {
  if (!Store(timeFormat_, value)) return;
  Updating([this] {
    UpdateMask();
    Changed();
  });
}

void TcxCustomTimeEditProperties::SetUse24HourFormat(bool value) {
  if (!Store(use24HourFormat_, value)) return;
  Updating([this] {
    UpdateMask();
    Changed();
  });
}

// --- Values and their texts ---

namespace {

// Nothing for what is no time.
std::optional<TDateTime> ToDateTime(const Variant& value) {
  if (VarIsNumericOrBcd(value) || VarIsDateOrTimeStamp(value)) return value.ToDateTime();
  if (!value.IsText()) return std::nullopt;
  const std::string text = value.ToText();
  TDateTime time = 0;
  const bool isTime = TryStrToTime(text, time) || TryStrToDateTime(text, time);
  return isTime ? std::optional(time) : std::nullopt;
}

}  // namespace

Variant TcxCustomTimeEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  const std::optional<TDateTime> value = ToDateTime(editValue);
  if (editFocused) return Text().Write(value ? SecondsOfDay(*value) : 0);
  if (!value) return std::string();
  if (showDate_ && std::trunc(*value) != 0) return DateTimeToStr(*value);
  if (!useTimeFormatWhenUnfocused_) return TimeToStr(*value);
  return Trim(Text().Write(SecondsOfDay(*value)));
}

bool TcxCustomTimeEditProperties::IsEditValueValid(Variant& editValue, bool) {
  // A text that is no time shows as no value.
  return editValue.IsNull() || editValue.IsEmpty() || editValue.IsText() || ToDateTime(editValue);
}

void TcxCustomTimeEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  if (errorText.empty()) errorText = ResourceStringText(cxSEditTimeConvertError);
  const ObjectLink alive(edit);
  const auto read = [&] {
    const Variant value = edit->DisplayValueToEditValue(displayValue, true);
    error |= value.IsNull() && !Trim(VariantToAnsiString(displayValue)).empty();
    return value;
  };
  read();
  TcxCustomEditProperties::ValidateDisplayValue(displayValue, errorText, error, edit);
  if (!alive || error) return;
  // Not what was typed but what it means is laid into the mask.
  const Variant value = read();
  if (!error) displayValue = value;
}

std::optional<TimePlace> TcxTimeEditMaskMode::TimePartAt(int position) {
  return static_cast<TcxCustomTimeEditProperties*>(GetMaskProperties())->Text().PlaceAt(position);
}

// --- The editor ---

bool TcxCustomTimeEdit::IsEditValueStored() {
  return !VarEqualsSameType(editValue_, std::int64_t{0});
}

Variant TcxCustomTimeEdit::GetValue() {
  return static_cast<double>(SecondsOfDay(Time()));
}

void TcxCustomTimeEdit::SetValue(const Variant& value) {
  SetTime(value.ToDouble() / kSecondsPerDay);
}

TTime TcxCustomTimeEdit::Time() {
  const bool isTyped = ShowsEditingForm() && !IsHalfTyped();
  return TimePartOf(ToDateTime(isTyped ? GetValueFromDisplayText() : GetEditValue()).value_or(0));
}

void TcxCustomTimeEdit::SetTime(TTime value) {
  // A handler that allows no time before another one leaves who types alone.
  if (IsTellingEntry() && SecondsOfDay(value) == SecondsOfDay(Time())) return;
  SetEditValueUnlocked(Variant::Date(JoinDateTime(datePart_, std::abs(std::fmod(value, 1)))));
}

std::string TcxCustomTimeEdit::FormatValue(const Variant& value) {
  return ActiveProperties()->Text().Write(static_cast<int>(value.ToDouble()));
}

Variant TcxCustomTimeEdit::GetValueFromDisplayText() {
  return DisplayValueToEditValue(GetDisplayText(), true);
}

Variant TcxCustomTimeEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  const std::string typed = AsTyped(text);
  // The same text is the same value, with all that it does not show.
  TcxCustomTimeEditProperties* properties = ActiveProperties();
  const Variant value = GetEditValue();
  if (typed == text && ToDateTime(value) &&
      (properties->EditValueToDisplayValue(value, true) == displayValue ||
       properties->EditValueToDisplayValue(value, false) == displayValue))
    return value;
  // Erased from the mask it would be zeros, too.
  if (Trim(typed).empty() && !value.IsNull()) return Variant::Date(JoinDateTime(datePart_, 0));
  for (const std::string& each : {typed, text})
    if (const auto time = ReadDateText(each, DateTextKind::TimeAlone, FormatSettings()))
      return Variant::Date(JoinDateTime(datePart_, *time));
  return Variant::Null();
}

bool TcxCustomTimeEdit::HandleSetText(const std::string& text) {
  const Variant value = Trim(text).empty() ? 0.0 : DisplayValueToEditValue(text, true);
  if (!value.IsNull()) SetTime(TimePartOf(value.ToDateTime()));
  return !value.IsNull();
}

void TcxCustomTimeEdit::ApplyDisplayValue(const Variant& value) {
  if (value.IsText()) return Inherited::ApplyDisplayValue(value);
  const auto kept = KeepState();
  SetEditValueUnlocked(value);
}

void TcxCustomTimeEdit::TakeEntry(const Variant& displayValue) {
  if (!Focused() || displayValue.IsText() || IsTellingChange())
    return Inherited::TakeEntry(displayValue);
  ShowAsTaken(VariantToAnsiString(ActiveProperties()->EditValueToDisplayValue(displayValue, true)));
  if (IsDying()) return;  // by who heard of it
  const TcxMaskText shown = ShownMaskText();
  Inherited::TakeEntry(displayValue);
  if (Focused()) SelectQuietly(shown.start, shown.end - shown.start);
}

void TcxCustomTimeEdit::InternalSetEditValue(const Variant& value) {
  datePart_ = std::trunc(ToDateTime(value).value_or(0));
  Inherited::InternalSetEditValue(value);
}

void TcxCustomTimeEdit::ActivePropertiesChanged(TObject* sender) {
  Inherited::ActivePropertiesChanged(sender);
  if (!IsDying() && !ModifiedAfterEnter()) RefreshDisplayValue();
}

// --- Steps and keys ---

double TcxCustomTimeEdit::GetIncrementFor(int buttonKind) {
  constexpr int kHalfDay = kSecondsPerDay / 2;
  constexpr int secondsOf[] = {3600, 60, 1};
  const TimePart part = ActiveProperties()->Text().PlaceAt(SelStart() + 1).part;
  if (part == TimePart::HalfDay) return GetValue().ToDouble() >= kHalfDay ? -kHalfDay : kHalfDay;
  return ActiveProperties()->GetIncrement(buttonKind) * secondsOf[static_cast<int>(part)];
}

bool TcxCustomTimeEdit::SpinBy(int buttonKind) {
  const MessageScope memory;
  const TimePlace place = ActiveProperties()->Text().PlaceAt(SelStart() + 1);
  const bool changed = Inherited::SpinBy(buttonKind);
  if (!changed || !Focused()) return changed;
  if (place.part == TimePart::HalfDay)
    SelectQuietly(place.start - 1, place.length);
  else
    SelectQuietly(place.start, 1);  // its last digit
  return changed;
}

void TcxFilterTimeEditHelper::SetupEdit(TcxCustomEdit* edit, TcxCustomEditProperties* source) {
  Inherited::SetupEdit(edit, source);
  static_cast<TcxCustomTimeEdit*>(edit)->SetTime(0);
}
