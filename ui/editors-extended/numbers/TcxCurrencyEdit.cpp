#include "TcxCurrencyEdit.h"

#include "FormatSettings.h"
#include "Identifier.h"
#include "MessageLoop.h"
#include "NumberTyping.h"
#include "Numbers.h"
#include "Published.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

// --- Settings ---

std::span<const Published> TcxCurrencyEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(DecimalPlaces).NotStored()};  // the number tells
  return items;
}

std::span<const Published> TcxCurrencyEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DecimalPlaces).NoDefault().Stored<&ThisClass::IsDecimalPlacesStored>(),
      PROPERTY(DisplayFormat).Stored<&ThisClass::IsDisplayFormatStored>(),
      PROPERTY(EditFormat).Stored<&ThisClass::IsEditFormatStored>(),
      PROPERTY(MaxValue).NoDefault().Stored<&ThisClass::IsMaxValueStored>(),
      PROPERTY(MinValue).NoDefault().Stored<&ThisClass::IsMinValueStored>(),
      PROPERTY(Nullable).Default(true),
      PROPERTY(Nullstring),
      PROPERTY(UseDisplayFormatWhenEditing).Default(false),
      PROPERTY(UseThousandSeparator).Default(false),
      MEMBER(ValidateOnEnter).Default(true),
  };
  return items;
}

std::span<const Published> TcxCurrencyEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),  // before the value, which they show
      PROPERTY(EditValue).Stored<&ThisClass::IsEditValueStored>(),
      PROPERTY(Text).NotStored(),
      PROPERTY(Value).NotStored(),
  };
  return items;
}

void TcxCustomCurrencyEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  ValidateOnEnter = true;
}

void TcxCustomCurrencyEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomCurrencyEditProperties>(source);
  if (!other) return;
  TakeAssigned(decimalPlaces_, other->decimalPlaces_, eavDecimalPlaces, other);
  SetNullable(other->nullable_);
  SetNullstring(other->nullstring_);
  SetUseThousandSeparator(other->useThousandSeparator_);
}

USES_CLASS(TcxCustomCurrencyEditProperties, GetContainerClass, TcxCurrencyEdit)

int TcxCustomCurrencyEditProperties::DecimalPlaces() const {
  return AssignedValues()->DecimalPlaces() ? decimalPlaces_ : FormatSettings().CurrencyDecimals;
}

// --- Amounts and their texts ---

namespace {

constexpr double kMost = 1.7E308;

}  // namespace

bool TcxCustomCurrencyEditProperties::TryTextToValue(const std::string& text, double& value) {
  const auto number = TextToNumber(ReadNumber(text).value_or(text), kMost);
  value = static_cast<double>(number.value_or(0));
  return number || Trim(text).empty();
}

bool TcxCustomCurrencyEditProperties::IsTextAcceptable(const std::string& text) {
  const std::string number = ReadNumber(text).value_or(std::string());
  const std::size_t separator = number.find(FormatSettings().DecimalSeparator);
  if (separator == std::string::npos) return true;
  const std::size_t end = std::min(number.find_first_of("eE", separator), number.size());
  const std::size_t last = number.find_last_not_of('0', end - 1);
  return static_cast<int>(last - separator) <= DecimalPlaces();
}

double TcxCustomCurrencyEditProperties::NearestInBounds(double value) {
  if (IsValueBoundDefined(false) && value < MinValue()) return MinValue();
  if (IsValueBoundDefined(true) && !(value <= MaxValue())) return MaxValue();
  return value;
}

bool TcxCustomCurrencyEditProperties::HasEditFormat(TcxCustomEdit* edit) {
  const EditFormatChoice format = GetEffectiveEditFormat(edit);
  return format.isCurrency || !format.text.empty();
}

std::string TcxCustomCurrencyEditProperties::GetCurrencyString() {
  auto* formats = GetFormatController();
  return formats ? formats->CurrencyDisplayFormat.Text() : std::string();
}

bool TcxCustomCurrencyEditProperties::UsesDataDisplayText(bool editFocused) {
  return !editFocused && DefaultValuesProvider() && DefaultValuesProvider()->IsCurrencyValue();
}

Variant TcxCustomCurrencyEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                                 bool editFocused) {
  if (VarIsNullOrEmptyString(editValue)) {
    if (editFocused) return std::string();
    return nullable_ ? Variant(nullstring_) : Inherited::EditValueToDisplayValue(0, false);
  }
  const auto unshowable = [&] { return editFocused ? Variant(std::string()) : editValue; };
  // Who goes on with an amount that came as a text, perhaps of another country, edits its number.
  const std::string text(editValue.IsText() ? Trim(editValue.ToText()) : std::string());
  double number = 0;
  const bool isPlain = text.empty() || TryStrToFloat(text, number);
  const bool isAmount = !isPlain && TryTextToValue(text, number);
  try {
    return Inherited::EditValueToDisplayValue(isAmount ? Variant(number) : editValue, editFocused);
  } catch (const EConvertError&) {
    return unshowable();
  } catch (const EVariantError&) {
    return unshowable();
  }
}

bool TcxCustomCurrencyEditProperties::IsDisplayValueValid(Variant& displayValue, bool editFocused) {
  if (editFocused && HasEditFormat()) return true;
  const std::string text(Trim(VariantToAnsiString(displayValue)));
  double number = 0;
  if (!TryTextToValue(text, number)) return false;
  displayValue = text;
  return true;
}

void TcxCustomCurrencyEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                           std::string& errorText, bool& error,
                                                           TcxCustomEdit* edit) {
  double number = 0;
  const std::string text = VariantToAnsiString(displayValue);
  error = !TryTextToValue(text, number);
  // A value that has come with more decimals may keep them.
  if (!IsTextAcceptable(text) &&
      IsTextAcceptable(VariantToAnsiString(EditValueToDisplayValue(edit->EditValue(), true))))
    error = true;
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
}

// --- The editor ---

void TcxCustomCurrencyEdit::Initialize() {
  Inherited::Initialize();
  SetControlStyle(ControlStyle() - TControlStyle{csSetCaption});
}

double TcxCustomCurrencyEdit::Value() {
  const Variant value = GetCurrentEditValue();
  if (!value.IsText()) return VarIsNumericOrBcd(value) ? value.ToDouble() : 0;
  double number = 0;
  ActiveProperties()->TryTextToValue(value.ToText(), number);
  return number;
}

void TcxCustomCurrencyEdit::SetValue(double value) {
  if (IsTellingEntry() && !GetDisplayText().empty() && VarEqualsSafe(value, Value())) return;
  SetEditValueUnlocked(ActiveProperties()->NearestInBounds(value));
}

Variant TcxCustomCurrencyEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  TcxCustomCurrencyEditProperties* properties = ActiveProperties();
  const std::string text = VariantToAnsiString(displayValue);
  double number = 0;
  if (!text.empty() && text != properties->Nullstring() && properties->TryTextToValue(text, number))
    return NumberToValue(TextToNumber(properties->ReadNumber(text).value_or(text)).value_or(0));
  return properties->Nullable() ? Variant::Null() : Variant::Currency(0);
}

// What the user has entered is corrected as the user would do it. No value has no bounds.
void TcxCustomCurrencyEdit::CorrectEditValueToBounds() {
  TcxCustomCurrencyEditProperties* properties = ActiveProperties();
  if (properties->Nullable() && VarIsNullOrEmptyString(GetCurrentEditValue())) return;
  const ScopedValue byUser(userInput_, ModifiedAfterEnter());
  const double value = Value();
  if (properties->NearestInBounds(value) != value) SetValue(value);
}

void TcxCustomCurrencyEdit::PasteFromClipboard() {
  if (CanEditData()) Inherited::PasteFromClipboard();
}

void TcxFilterCurrencyEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                                  TcxCustomEditProperties* source,
                                                  bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  auto* currency = static_cast<TcxCustomCurrencyEditProperties*>(properties);
  currency->Updating([currency] {
    currency->SetMinValue(0);
    currency->SetMaxValue(0);
    currency->SetNullable(true);
    currency->SetNullstring({});
  });
}
