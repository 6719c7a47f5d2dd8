#include "TcxCustomSpinEditProperties.h"

#include <cmath>

#include "CopyPublished.h"
#include "Decimal.h"
#include "EditorStrings.h"
#include "NumberText.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TReader.h"
#include "TWriter.h"
#include "TcxEditButtons.h"
#include "TcxSpinEdit.h"
#include "TcxSpinEditView.h"
#include "VariantTexts.h"
#include "cxVariants.h"

namespace {

constexpr double kMostFloat = 1.7e308;
constexpr std::int64_t kMostInt = std::numeric_limits<std::int64_t>::max();
constexpr std::int64_t kLeastInt = std::numeric_limits<std::int64_t>::min();

}  // namespace

long double NumberOf(const Variant& value) {
  return value.Code() == varInt64 ? static_cast<long double>(value.RawInteger())
                                  : static_cast<long double>(value.ToDouble());
}

// --- Buttons ---

std::span<const Published> TcxSpinEditButtons::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Position).Default(sbpVert),
      PROPERTY(ShowFastButtons).Default(false),
      PROPERTY(Visible).Default(true),
  };
  return items;
}

TPersistent* TcxSpinEditButtons::GetOwner() {
  return properties_;
}

void TcxSpinEditButtons::Changed() {
  properties_->Changed();
}

void TcxSpinEditButtons::Assign(TPersistent* source) {
  if (!Is<TcxSpinEditButtons>(source)) return Inherited::Assign(source);
  properties_->Updating([&] { CopyPublished(this, source); });
}

// --- Which values were assigned ---

std::span<const Published> TcxSpinEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(ValueType).NotStored()};
  return items;
}

// --- Settings ---

std::span<const Published> TcxSpinEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(CanEdit).Default(true),
      PROPERTY(DisplayFormat).Stored<&ThisClass::IsDisplayFormatStored>(),
      PROPERTY(EditFormat).Stored<&ThisClass::IsEditFormatStored>(),
      MEMBER(ExceptionOnInvalidInput).Default(false),
      MEMBER(ImmediatePost).Default(false),
      MEMBER(Increment).Stored<&ThisClass::IsIncrementStored>(),
      MEMBER(LargeIncrement).Stored<&ThisClass::IsLargeIncrementStored>(),
      PROPERTY(MaxValue).NoDefault().Stored<&ThisClass::IsMaxValueStored>(),
      PROPERTY(MinValue).NoDefault().Stored<&ThisClass::IsMinValueStored>(),
      PROPERTY(SpinButtons),
      MEMBER(UseCtrlIncrement).Default(false),
      PROPERTY(UseDisplayFormatWhenEditing).Default(false),
      PROPERTY(ValueType).NoDefault().Stored<&ThisClass::IsValueTypeStored>(),
      MEMBER(OnGetValue),
  };
  return items;
}

// A step of 0 is no default, but stored forms leave out numbers that are 0.
void TcxCustomSpinEditProperties::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  const auto* ancestor = Cast<TcxCustomSpinEditProperties>(filer->Ancestor());
  const auto define = [&](std::string_view name, double TcxCustomSpinEditProperties::*step) {
    filer->DefineProperty(
        name,
        [this, step](TReader& reader) {
          if (reader.ReadBoolean()) this->*step = 0;
        },
        [](TWriter& writer) { writer.WriteBoolean(true); },
        this->*step == 0 && !(ancestor && ancestor->*step == 0));
  };
  define("ZeroIncrement", &TcxCustomSpinEditProperties::Increment);
  define("ZeroLargeIncrement", &TcxCustomSpinEditProperties::LargeIncrement);
}

void TcxCustomSpinEditProperties::CreateOwned(TPersistent* owner) {
  spinButtons_ = New<TcxSpinEditButtons>(this);
  Inherited::CreateOwned(owner);
  DoChanged();
}

void TcxCustomSpinEditProperties::FreeParts() {
  Free(spinButtons_);
}

void TcxCustomSpinEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomSpinEditProperties>(source);
  if (!other) return;
  TakeAssigned(valueType_, other->valueType_, eavValueType, other);
  CanEdit = other->CanEdit;
  Circular = other->Circular;
  ExceptionOnInvalidInput = other->ExceptionOnInvalidInput;
  Increment = other->Increment;
  LargeIncrement = other->LargeIncrement;
  spinButtons_->Assign(other->spinButtons_);
  UseCtrlIncrement = other->UseCtrlIncrement;
  OnGetValue = other->OnGetValue;
}

USES_CLASS(TcxCustomSpinEditProperties, GetContainerClass, TcxSpinEdit)
USES_CLASS(TcxCustomSpinEditProperties, GetViewDataClass, TcxSpinEditViewData)
USES_CLASS(TcxCustomSpinEditProperties, GetViewInfoClass, TcxSpinEditViewInfo)

// The embedded buttons follow first.
void TcxCustomSpinEditProperties::DoChanged() {
  Updating(
      [this] {
        const int count = !spinButtons_->Visible() ? 0 : spinButtons_->ShowFastButtons() ? 4 : 2;
        while (Buttons()->Count() < count) Buttons()->Add();
        while (Buttons()->Count() > count) Buttons()->Delete(0);
      },
      false);
  Inherited::DoChanged();
}

TcxSpinEditValueType TcxCustomSpinEditProperties::ValueType() const {
  if (AssignedValues()->ValueType()) return valueType_;
  return DefaultValuesProvider() && !DefaultValuesProvider()->DefaultValueDataType() ? vtInt
                                                                                     : vtFloat;
}

// --- Steps and bounds ---

double TcxCustomSpinEditProperties::GetIncrement(int buttonKind) const {
  switch (buttonKind) {
    case sbkDown:
      return -Increment;
    case sbkUp:
      return Increment;
    case sbkFastDown:
      return -LargeIncrement;
    case sbkFastUp:
      return LargeIncrement;
    default:
      throw EdxException("TcxCustomSpinEditProperties.GetIncrement fails");
  }
}

TcxSpinLimitBehaviour TcxCustomSpinEditProperties::GetLimitBehaviour() {
  return Circular ? slbWrap : HasValueLimits() ? slbClamp : slbStop;
}

Variant TcxCustomSpinEditProperties::GetBound(bool isMax) {
  if (IsValueBoundDefined(isMax)) return NumberToValue(isMax ? MaxValue() : MinValue());
  if (ValueType() == vtInt) return isMax ? kMostInt : kLeastInt;
  return isMax ? kMostFloat : -kMostFloat;
}

Variant TcxCustomSpinEditProperties::ClampToDefinedBounds(const Variant& value) {
  if (!VarIsNumericOrBcd(value)) return value;
  if (IsValueBoundDefined(false) && NumberOf(value) < MinValue()) return MinValue();
  if (IsValueBoundDefined(true) && NumberOf(value) > MaxValue()) return MaxValue();
  return value;
}

Variant TcxCustomSpinEditProperties::ClampToBounds(const Variant& value) {
  return NumberToValue(
      std::clamp(NumberOf(value), NumberOf(GetMinValueVariant()), NumberOf(GetMaxValueVariant())));
}

// --- Conversions ---

Variant TcxCustomSpinEditProperties::NumberToValue(long double number) const {
  if (ValueType() == vtFloat) return WithoutNoise(static_cast<double>(number));
  // What does not fit keeps its sign.
  if (number >= static_cast<long double>(kMostInt)) return kMostInt;
  return Round64(number);
}

Variant TcxCustomSpinEditProperties::ToValueType(const Variant& value) const {
  return VarIsNumericOrBcd(value) ? NumberToValue(NumberOf(value)) : value;
}

Variant TcxCustomSpinEditProperties::TextToValue(const std::string& text) {
  const std::string plain = ReadNumber(text).value_or(std::string());
  const bool isWhole = ValueType() == vtInt;
  std::int64_t whole = 0;
  if (isWhole && TryStrToInt64(plain, whole)) return whole;
  double number = 0;
  if (!TryStrToFloat(plain, number) || std::abs(number) > kMostFloat) return Variant::Null();
  if (!isWhole) return number;
  // "12.0", too.
  const bool fits = number == std::trunc(number) && std::abs(number) < 0x1p53;
  return fits ? Variant(static_cast<std::int64_t>(number)) : Variant::Null();
}

Variant TcxCustomSpinEditProperties::NormalizeValue(const Variant& value) {
  return ToValueType(VarIsNullOrEmptyString(value) ? Variant(0) : value);
}

// --- Values and their texts ---

bool TcxCustomSpinEditProperties::UsesDataDisplayText(bool editing) {
  return !editing && !AssignedValues()->DisplayFormat() && DefaultValuesProvider() &&
         DefaultValuesProvider()->HasDisplayFormat(true);
}

Variant TcxCustomSpinEditProperties::GetEmptyDisplayValue() {
  return EditValueToDisplayValue(ClampToDefinedBounds(0), true);
}

bool TcxCustomSpinEditProperties::IsDisplayValueValid(Variant& displayValue, bool editFocused) {
  if (!ChecksRangeOnInput()) return Inherited::IsDisplayValueValid(displayValue, editFocused);
  const Variant value = TextToValue(VariantToAnsiString(displayValue));
  if (value.IsNull()) return false;
  if (ClampToBounds(value) != value) displayValue = value.ToText();
  return true;
}

bool TcxCustomSpinEditProperties::IsEditValueValid(Variant& editValue, bool) {
  editValue = ToValueType(editValue);
  // A number stays as it is: its text has fewer digits.
  if (VarIsNumericOrBcd(editValue)) {
    if (!(std::abs(NumberOf(editValue)) <= kMostFloat)) return false;
  } else if (editValue.IsText() && !VarIsNullOrEmptyString(editValue)) {
    const Variant value = TextToValue(editValue.ToText());
    if (value.IsNull()) return false;
    editValue = value;
  } else if (!VarIsNullOrEmptyString(editValue) && !VarIsDateOrTimeStamp(editValue)) {
    return false;
  }
  try {
    editValue = ToValueType(NormalizeValue(editValue));
    return true;
  } catch (const EVariantError&) {
    return false;
  }
}

void TcxCustomSpinEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  const std::string typed = VariantToAnsiString(displayValue);
  double number = 0;
  const bool isWritten = ValueType() == vtFloat && TryStrToFloat(typed, number);
  Variant value = static_cast<TcxCustomSpinEdit*>(edit)->GetEnteredValue(typed, errorText, error);
  if (!error) {
    if (value.IsNull()) value = ToValueType(ClampToDefinedBounds(0));
    if (!ExceptionOnInvalidInput) value = ClampToBounds(value);
    displayValue = value.ToText();
    if (ClampToBounds(value) != value) {
      error = true;
      errorText = ResourceStringText(cxSEditValueOutOfBounds);
    }
  }
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
  // "1." may become 1.5.
  if (isWritten && VariantToAnsiString(displayValue) == Variant(number).ToText())
    displayValue = typed;
}
