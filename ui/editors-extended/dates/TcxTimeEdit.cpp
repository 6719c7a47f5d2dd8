#include "TcxTimeEdit.h"

#include <cmath>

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
  Updating(
      [this] {
        SetValueType(vtFloat);
        IgnoreMaskBlank = true;
        SetAlwaysShowBlanksAndLiterals(true);
        UpdateMask();
      },
      false);
}

void TcxCustomTimeEditProperties::Assign(TPersistent* source) {
  auto* other = Cast<TcxCustomTimeEditProperties>(source);
  if (!other) return Inherited::Assign(source);
  Updating([&] {
    Inherited::Assign(source);
    AutoCorrectHours = other->AutoCorrectHours;
    SetTimeFormat(other->timeFormat_);
    SetUse24HourFormat(other->use24HourFormat_);
    SetShowDate(other->showDate_);
    SetUseTimeFormatWhenUnfocused(other->useTimeFormatWhenUnfocused_);
  });
}

void TcxCustomTimeEditProperties::FormatChanged() {
  Updating([this] {
    UpdateMask();
    Inherited::FormatChanged();
  });
}

ClassRef<TcxCustomEdit> TcxCustomTimeEditProperties::GetContainerClass() {
  return TcxTimeEdit::Class();
}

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

void TcxCustomTimeEditProperties::SetShowDate(bool value) {
  if (Store(showDate_, value)) Changed();
}

void TcxCustomTimeEditProperties::SetUseTimeFormatWhenUnfocused(bool value) {
  if (Store(useTimeFormatWhenUnfocused_, value)) Changed();
}

// --- Values and their texts ---

namespace {

// Nothing for what is no time.
std::optional<TDateTime> ToDateTime(const Variant& value) {
  TDateTime time = 0;
  if (value.IsText())
    return TryStrToDateTime(value.ToText(), time) ? std::optional(time) : std::nullopt;
  if (VarIsNumericOrBcd(value) || VarIsDateOrTimeStamp(value)) return value.ToDateTime();
  return std::nullopt;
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
  TcxCustomMaskEditProperties::ValidateDisplayValue(displayValue, errorText, error, edit);
}

std::optional<TimePlace> TcxTimeEditMaskMode::TimePartAt(int position) {
  return static_cast<TcxCustomTimeEditProperties*>(GetMaskProperties())->Text().PlaceAt(position);
}

// --- The editor ---

bool TcxCustomTimeEdit::IsEditValueStored() {
  return !VarEqualsSameType(editValue_, std::int64_t{0});
}

Variant TcxCustomTimeEdit::GetValue() {
  if (Focused()) return static_cast<double>(ActiveProperties()->Text().Read(GetDisplayText()));
  return static_cast<double>(SecondsOfDay(ToDateTime(GetEditValue()).value_or(0)));
}

void TcxCustomTimeEdit::SetValue(const Variant& value) {
  SetTime(value.ToDouble() / kSecondsPerDay);
}

TTime TcxCustomTimeEdit::Time() {
  const Variant value = Focused() ? GetValueFromDisplayText() : GetEditValue();
  return TimePartOf(ToDateTime(value).value_or(0));
}

void TcxCustomTimeEdit::SetTime(TTime value) {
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
  if (text.empty()) return Variant::Null();
  // The same text is the same value, with all that it does not show.
  TcxCustomTimeEditProperties* properties = ActiveProperties();
  const Variant value = GetEditValue();
  if (ToDateTime(value) && (properties->EditValueToDisplayValue(value, true) == displayValue ||
                            properties->EditValueToDisplayValue(value, false) == displayValue))
    return value;
  return Variant::Date(JoinDateTime(datePart_, TimeOfText(text).value_or(0)));
}

// By the places of its parts, or as people write times.
std::optional<TTime> TcxCustomTimeEdit::TimeOfText(const std::string& text) const {
  const TimeText form = ActiveProperties()->Text();
  if (form.IsOwn(text)) return static_cast<double>(form.Read(text)) / kSecondsPerDay;
  const std::optional<TDateTime> time = ToDateTime(text);
  return time ? std::optional(TimePartOf(*time)) : std::nullopt;
}

bool TcxCustomTimeEdit::HandleSetText(const std::string& text) {
  const std::optional<TTime> time = Trim(text).empty() ? 0 : TimeOfText(text);
  if (time) SetTime(*time);
  return time.has_value();
}

std::optional<std::string> TcxCustomTimeEdit::ReadWholeText(const std::string& text, bool) {
  const std::optional<TTime> time = TimeOfText(text);
  if (!time) return std::nullopt;
  return ActiveProperties()->Text().Write(SecondsOfDay(*time));
}

void TcxCustomTimeEdit::InternalSetEditValue(const Variant& value, bool validateEditValue) {
  datePart_ = std::trunc(ToDateTime(value).value_or(0));
  Inherited::InternalSetEditValue(value, validateEditValue);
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
  if (IsDying() || !changed || !Focused()) return changed;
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
