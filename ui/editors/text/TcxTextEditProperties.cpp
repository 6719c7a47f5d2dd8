#include "TcxTextEditProperties.h"

#include "Bcd.h"
#include "DateText.h"
#include "EditTexts.h"
#include "EditorStrings.h"
#include "FormatSettings.h"
#include "LookupStrings.h"
#include "NumberText.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "TReader.h"
#include "TStrings.h"
#include "TcxTextEdit.h"
#include "TcxTextEditView.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

// --- Which settings were set ---

std::span<const Published> TcxTextEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DisplayFormat).Default(false).Stored<&ThisClass::IsDisplayFormatStored>(),
      PROPERTY(EditFormat).Default(false).Stored<&ThisClass::IsEditFormatStored>(),
      PROPERTY(MaxValue).Default(false).Stored<&ThisClass::IsMaxValueStored>(),
      PROPERTY(MinValue).Default(false).Stored<&ThisClass::IsMinValueStored>(),
  };
  return items;
}

// The mask of a text has a say in its length.
void TcxTextEditPropertiesValues::TellChange(TcxAssignedEditValue value) {
  value == eavMaxLength ? Owner()->MaxLengthChanged() : Inherited::TellChange(value);
}

// Of an empty format that was set: the text alone does not tell.
bool TcxTextEditPropertiesValues::IsDisplayFormatStored() const {
  return DisplayFormat() && Owner()->DisplayFormat().empty() && IsInForms("DisplayFormat");
}
bool TcxTextEditPropertiesValues::IsEditFormatStored() const {
  return EditFormat() && Owner()->EditFormat().empty() && IsInForms("EditFormat");
}

TcxCustomTextEditProperties* TcxTextEditPropertiesValues::Owner() const {
  return static_cast<TcxCustomTextEditProperties*>(Properties());
}
bool TcxTextEditPropertiesValues::IsInForms(std::string_view setting) const {
  return IsPublished(Owner()->ClassType(), setting);
}

// --- Settings ---

std::span<const Published> TcxCustomTextEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Alignment).Stored<&ThisClass::IsAlignmentStored>(),
      PROPERTY(AssignedValues),
      PROPERTY(AutoSelect).Default(true),
      MEMBER(BeepOnError).Default(false),
      PROPERTY(CharCase).Default(ecNormal),
      MEMBER(ClearKey).Default(0),
      PROPERTY(EchoMode).Default(eemNormal),
      PROPERTY(HideSelection).Default(true),
      PROPERTY(ImeMode).Default(imDontCare),
      PROPERTY(ImeName),
      PROPERTY(IncrementalSearch).Default(true),
      PROPERTY(LookupItems),
      PROPERTY(LookupItemsSorted).Default(false),
      PROPERTY(MaxLength).NoDefault().Stored<&ThisClass::IsMaxLengthStored>(),
      PROPERTY(OEMConvert).Default(false),
      PROPERTY(PasswordChar).Default('\0'),
      PROPERTY(ReadOnly).NoDefault().Stored<&ThisClass::IsReadOnlyStored>(),
      PROPERTY(UseLeftAlignmentOnEditing)
          .NoDefault()
          .Stored<&ThisClass::IsUseLeftAlignmentOnEditingStored>(),
      MEMBER(ValidateOnEnter).Default(false),
      MEMBER(OnChange),
      MEMBER(OnEditValueChanged),
      MEMBER(OnNewLookupDisplayText),
      MEMBER(OnValidate),
  };
  return items;
}

void TcxCustomTextEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  lookupItems_ = New<TLookupStrings>();
  lookupItems_->SetDuplicates(dupAccept);
  lookupItems_->OnChange = TNotifyEvent::Of<&TcxCustomTextEditProperties::LookupItemsChanged>(this);
  if (auto* formats = GetFormatController()) formats->AddListener(this);
}

void TcxCustomTextEditProperties::Destroy() {
  if (auto* formats = GetFormatController()) formats->RemoveListener(this);
  Free(lookupItems_);
}

void TcxCustomTextEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomTextEditProperties>(source);
  if (!other) return;
  SetCharCase(other->charCase_);
  SetEchoMode(other->echoMode_);
  SetFixedListSelection(other->fixedListSelection_);
  SetHideCursor(other->hideCursor_);
  SetHideSelection(other->hideSelection_);
  ImmediateUpdateText = other->ImmediateUpdateText;
  SetIncrementalSearch(other->incrementalSearch_);
  SetRecentListMode(other->recentListMode_);
  ValidChars = other->ValidChars;
  lookupItems_->SetSorted(false);
  lookupItems_->Assign(other->lookupItems_);
  lookupItems_->SetSorted(other->LookupItemsSorted());
  TakeAssigned(displayFormat_, other->displayFormat_, eavDisplayFormat, other);
  TakeAssigned(editFormat_, other->editFormat_, eavEditFormat, other);
  TakeAssigned(maxLength_, other->maxLength_, eavMaxLength, other);
  SetOEMConvert(other->oemConvert_);
  SetImeMode(other->imeMode_);
  SetImeName(other->imeName_);
  SetPasswordChar(other->passwordChar_);
  SetUseDisplayFormatWhenEditing(other->useDisplayFormatWhenEditing_);
  OnNewLookupDisplayText = other->OnNewLookupDisplayText;
}

void TcxCustomTextEditProperties::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "IsDisplayFormatAssigned",
      [this](TReader& reader) { AssignedValues()->SetDisplayFormat(reader.ReadBoolean()); }, {},
      false);
}

void TcxCustomTextEditProperties::FormatChanged() {
  Changed();
}

void TcxCustomTextEditProperties::AlignmentChanged(TObject* sender) {
  Updating([&] { Inherited::AlignmentChanged(sender); });
}

USES_CLASS(TcxCustomTextEditProperties, GetContainerClass, TcxTextEdit)
USES_CLASS(TcxCustomTextEditProperties, GetViewDataClass, TcxCustomTextEditViewData)
USES_CLASS(TcxCustomTextEditProperties, GetViewInfoClass, TcxCustomTextEditViewInfo)
USES_CLASS(TcxCustomTextEditProperties, GetLookupDataClass, TcxCustomTextEditLookupData)

void TcxCustomTextEditProperties::SetFixedListSelection(bool value) {
  if (Store(fixedListSelection_, value) && GetEditingStyle() == esFixedList) Changed();
}

TStrings* TcxCustomTextEditProperties::LookupItems() const {
  return lookupItems_;
}
void TcxCustomTextEditProperties::SetLookupItems(TStrings* value) {
  lookupItems_->Assign(value);
}
bool TcxCustomTextEditProperties::LookupItemsSorted() const {
  return lookupItems_->Sorted();
}
void TcxCustomTextEditProperties::SetLookupItemsSorted(bool value) {
  lookupItems_->SetSorted(value);
}

int TcxCustomTextEditProperties::GetDefaultMaxLength() const {
  return DefaultValuesProvider() ? DefaultValuesProvider()->DefaultMaxLength() : 0;
}

int TcxCustomTextEditProperties::MaxLength() const {
  return AssignedValues()->MaxLength() ? maxLength_ : GetDefaultMaxLength();
}

bool TcxCustomTextEditProperties::EditsNumbers() {
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  return data && data->GetNumbers() != TcxNumbers::None && GetEditingStyle() == esFreeText;
}

std::optional<std::string> TcxCustomTextEditProperties::ReadNumber(const std::string& text) {
  const std::string format = GetEffectiveEditFormat().text;
  std::string typed = text;
  // Who types 00 behind the "7$" of a field for whole amounts means no cents.
  const std::string& currency = FormatSettings().CurrencyString;
  const bool isWhole = format.find(currency) != format.npos && format.find('.') == format.npos;
  if (const std::size_t at = typed.find(currency); isWhole && at != typed.npos)
    typed.erase(at, currency.size());
  const auto number = PlainNumber(typed, DisplayFormat());
  return number ? number : PlainNumber(typed, format);
}

TcxEditCapabilities TcxCustomTextEditProperties::GetCapabilities() {
  return Inherited::GetCapabilities() + kTextEditCapabilities;
}

// --- Values and their texts ---

std::string TcxCustomTextEditProperties::DisplayFormat() {
  if (AssignedValues()->DisplayFormat()) return displayFormat_;
  const auto* data = DefaultValuesProvider();
  std::string format = data ? DefaultValuesProvider()->DefaultDisplayFormat() : std::string();
  return format.empty() ? GetCurrencyString() : format;
}

TcxCustomTextEditProperties::EditFormatChoice TcxCustomTextEditProperties::GetEffectiveEditFormat(
    TcxCustomEdit* edit) {
  EditFormatChoice choice;
  if (AssignedValues()->EditFormat()) return {editFormat_};
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  if (data && (!edit || !edit->IsInplace())) choice.isCurrency = data->IsCurrencyValue();
  if (data) choice.text = data->DefaultEditFormat();
  if (!choice.text.empty()) return choice;
  std::string displayFormat = DisplayFormat();
  if (displayFormat.empty() && data)
    choice.isFixedPoint = !GetDisplayFormatOptions().noCurrency && data->DefaultUsesDataText();
  if (useDisplayFormatWhenEditing_) choice.text = std::move(displayFormat);
  return choice;
}

std::string TcxCustomTextEditProperties::FormatNumber(const Variant& value, bool editFocused) {
  const std::string plain = VariantToAnsiString(value);
  const std::string displayFormat = editFocused ? std::string() : DisplayFormat();
  if (!editFocused && displayFormat.empty()) return plain;
  double number = 0;
  if (!TryStrToFloat(plain, number)) return plain;
  if (!editFocused) return FormatFloat(displayFormat, number);
  const EditFormatChoice format = GetEffectiveEditFormat();
  TBcd exact;
  if (format.isFixedPoint && TryStrToBcd(plain, exact))
    return BcdToStr(exact, FormatSettings().CurrencyDecimals);
  if (!format.text.empty()) return FormatFloat(format.text, number);
  IcxEditDefaultValuesProvider* data = DefaultValuesProvider();
  const std::string text =
      WholeNumberText(value).value_or(FloatToStr(number, data ? data->DefaultPrecision() : 15));
  return UsesThousandSeparator() ? InsertThousandSeparators(text) : text;
}

Variant TcxCustomTextEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  if (!SupportsValueBounds()) return Variant(VariantToAnsiString(editValue));
  if (VarIsNullOrEmptyString(editValue)) return Variant(std::string());
  if (!VarIsNumericOrBcd(editValue) && !editValue.IsText())
    throw EConvertError(ResourceStringText(cxSEditNumericValueConvertError));
  return Variant(FormatNumber(editValue, editFocused));
}

bool TcxCustomTextEditProperties::CanShowValue(const Variant& value) {
  return !SupportsValueBounds() || VarIsNullOrEmptyString(value) || VarIsNumericOrBcd(value) ||
         value.IsText();
}

std::string TcxCustomTextEditProperties::PrepareDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  Variant value = editValue;
  if (CanShowValue(value) && IsEditValueValid(value, editFocused))
    return VariantToAnsiString(EditValueToDisplayValue(value, editFocused));
  return VariantToAnsiString(editValue);
}

std::string TcxCustomTextEditProperties::GetDisplayText(const Variant& editValue, bool,
                                                        bool forDisplay) {
  const std::string text =
      UsesDataDisplayText(false)
          ? VariantToAnsiString(editValue)
          : PrepareDisplayValue(editValue, !forDisplay && !HasDistinctEditingForm());
  return ApplyEchoModeAndCharCase(text);
}

std::string TcxCustomTextEditProperties::ApplyEchoModeAndCharCase(const std::string& text) {
  if (echoMode_ == eemPassword)
    return std::string(text.size(), passwordChar_ ? passwordChar_ : '*');
  return ConvertCharCase(text, charCase_);
}

bool TcxCustomTextEditProperties::CompareDisplayValues(const Variant& a, const Variant& b) {
  return GetDisplayText(a, false, true) == GetDisplayText(b, false, true);
}

int TcxCustomTextEditProperties::FindLookupItem(const std::string& text) {
  const int item = lookupItems_->IndexOf(text);
  for (int i = 0; item < 0 && i < lookupItems_->Count(); ++i)
    if (AnsiSimilarText(lookupItems_->Get(i), text)) return i;
  return item;
}

bool TcxCustomTextEditProperties::IsEditValueValid(Variant& editValue, bool editFocused) {
  return !editValue.IsText() || IsDisplayValueValid(editValue, editFocused);
}

bool TcxCustomTextEditProperties::IsDisplayValueValid(Variant& displayValue, bool) {
  std::string text = VariantToAnsiString(displayValue);
  const TcxEditEditingStyle style = GetEditingStyle();
  const bool isListed =
      !text.empty() && (style == esListText || style == esFixedList) && IsLookupDataUsed();
  if (isListed) {
    const int item = FindLookupItem(text);
    if (item < 0) return false;
    text = lookupItems_->Get(item);  // in its own letters
  }
  if (isListed || charCase_ != ecNormal || !displayValue.IsText())
    displayValue = Variant(ConvertCharCase(text, charCase_));
  return true;
}

// --- Bounds ---

bool TcxCustomTextEditProperties::IsValueBoundDefined(bool isMax) {
  if (AssignedValues()->MinValue() != AssignedValues()->MaxValue())
    return isMax ? AssignedValues()->MaxValue() : AssignedValues()->MinValue();
  return MaxValue() > MinValue();
}

void TcxCustomTextEditProperties::CheckValueBounds(const Variant& displayValue,
                                                   std::string& errorText, bool& error,
                                                   TcxCustomEdit* edit) {
  const Variant value = edit->DisplayValueToEditValue(displayValue, edit->ShowsEditingForm());
  if (!VarIsNumericOrBcd(value) && !VarIsDateOrTimeStamp(value)) return;
  const double number = value.ToDouble();
  if ((IsValueBoundDefined(false) && number < MinValue()) ||
      (IsValueBoundDefined(true) && number > MaxValue())) {
    error = true;
    errorText = GetValidationErrorMessage(1);
  }
}

std::string TcxCustomTextEditProperties::GetValidationErrorMessage(int errorKind) {
  return errorKind == 1 ? ResourceStringText(cxSEditValueOutOfBounds)
                        : Inherited::GetValidationErrorMessage(errorKind);
}

void TcxCustomTextEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  if (SupportsValueBounds() && IsValueBoundsDefined())
    CheckValueBounds(displayValue, errorText, error, edit);
  if (GetEditingStyle() == esListText && !IsDisplayValueValid(displayValue, true)) error = true;
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
}
