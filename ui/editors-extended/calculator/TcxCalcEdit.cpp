#include "TcxCalcEdit.h"

#include "Clipboard.h"
#include "EditTexts.h"
#include "ExtendedEditorStrings.h"
#include "FormatSettings.h"
#include "Input.h"
#include "InputRoutines.h"
#include "MessageLoop.h"
#include "NumberTyping.h"
#include "Numbers.h"
#include "Published.h"
#include "TBitmap.h"
#include "TcxPopupCalculator.h"
#include "VariantTexts.h"
#include "cxVariants.h"

// --- Settings ---

std::span<const Published> TcxCalcEditPropertiesValues::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Precision).NotStored()};  // the number tells
  return items;
}

std::span<const Published> TcxCalcEditProperties::PublishedItems() {
  static constexpr Published items[] = {
      MEMBER(BeepOnError).Default(true),
      PROPERTY(ButtonGlyph).Stored<&ThisClass::HasButtonGlyph>(),
      PROPERTY(DisplayFormat).Stored<&ThisClass::IsDisplayFormatStored>(),
      MEMBER(ImmediatePost).Default(false),
      PROPERTY(Precision).NoDefault().Stored<&ThisClass::IsPrecisionStored>(),
      MEMBER(QuickClose).Default(false),
      PROPERTY(ScientificFormat).Default(false),
      PROPERTY(UseThousandSeparator).Default(false),
      MEMBER(OnCloseUp),
      MEMBER(OnInitPopup),
      MEMBER(OnPopup),
  };
  return items;
}

std::span<const Published> TcxCalcEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),  // before the value, which they show
      PROPERTY(EditValue).Stored<&ThisClass::IsEditValueStored>(),
      PROPERTY(Text).NotStored(),
      PROPERTY(Value).NotStored(),
  };
  return items;
}

void TcxCustomCalcEditProperties::CreateOwned(TPersistent* owner) {
  Inherited::CreateOwned(owner);
  BeepOnError = true;
  ImmediateDropDown = false;
  SetPopupSizeable(false);
}

void TcxCustomCalcEditProperties::CopyFrom(TcxCustomEditProperties* source) {
  Inherited::CopyFrom(source);
  auto* other = Cast<TcxCustomCalcEditProperties>(source);
  if (!other) return;
  TakeAssigned(precision_, other->precision_, eavPrecision, other);
  QuickClose = other->QuickClose;
  SetScientificFormat(other->scientificFormat_);
  SetUseThousandSeparator(other->useThousandSeparator_);
}

USES_CLASS(TcxCustomCalcEditProperties, GetContainerClass, TcxCalcEdit)

int TcxCustomCalcEditProperties::Precision() const {
  constexpr int kMost = 15;
  if (AssignedValues()->Precision()) return std::min(precision_, kMost);
  return DefaultValuesProvider() ? std::min(DefaultValuesProvider()->DefaultPrecision(), kMost)
                                 : kMost;
}

// --- Numbers and their texts ---

namespace {

// What is no number is 0.
double ToNumber(const Variant& value) {
  if (value.IsText()) return static_cast<double>(TextToNumber(value.ToText()).value_or(0));
  return VarIsNumericOrBcd(value) ? value.ToDouble() : 0;
}

}  // namespace

bool TcxCustomCalcEditProperties::UsesDataDisplayText(bool editFocused) {
  return !AssignedValues()->DisplayFormat() && HasDataDisplayFormat(editFocused);
}

bool TcxCustomCalcEditProperties::IsEditValueValid(Variant& editValue, bool) {
  return VarIsNullOrEmptyString(editValue) || VarIsNumericOrBcd(editValue) ||
         (editValue.IsText() && TextToNumber(editValue.ToText()));
}

Variant TcxCustomCalcEditProperties::EditValueToDisplayValue(const Variant& editValue,
                                                             bool editFocused) {
  if (VarIsNullOrEmptyString(editValue)) return std::string();
  Variant value = editValue;
  if (!IsEditValueValid(value, editFocused)) return VariantToAnsiString(editValue);
  const double number = ToNumber(editValue);
  const std::string format = editFocused ? std::string() : DisplayFormat();
  if (!format.empty()) return FormatFloat(format, number);
  const auto whole = scientificFormat_ ? std::nullopt : WholeNumberText(editValue);
  if (!whole) return FormatNumber(number);
  return useThousandSeparator_ ? InsertThousandSeparators(*whole) : *whole;
}

std::string TcxCustomCalcEditProperties::FormatNumber(double number) {
  const int precision = Precision() ? Precision() : 15;
  if (!scientificFormat_) {
    const std::string text = FloatToStr(number, precision);
    return useThousandSeparator_ ? InsertThousandSeparators(text) : text;
  }
  std::string text = FloatToExponentStr(number, precision);
  const char separator = FormatSettings().DecimalSeparator;
  if (text.find(separator) == std::string::npos) return text;
  const std::size_t end = std::min(text.find('E'), text.size());
  std::size_t last = text.find_last_not_of('0', end - 1);
  if (text[last] == separator) --last;
  return text.erase(last + 1, end - last - 1);
}

void TcxCustomCalcEditProperties::ValidateDisplayValue(Variant& displayValue,
                                                       std::string& errorText, bool& error,
                                                       TcxCustomEdit* edit) {
  const std::string text(Trim(VariantToAnsiString(displayValue)));
  error = !text.empty() && !TextToNumber(ReadNumber(text).value_or(text));
  Inherited::ValidateDisplayValue(displayValue, errorText, error, edit);
}

// --- The editor ---

void TcxCustomCalcEdit::Initialize() {
  Inherited::Initialize();
  editValue_ = 0.0;
  RefreshDisplayValue();
}

// A new one has 0, so no value is written too.
bool TcxCustomCalcEdit::IsEditValueStored() {
  return !VarEqualsSameType(editValue_, 0.0);
}

double TcxCustomCalcEdit::Value() {
  return ToNumber(GetCurrentEditValue());
}

void TcxCustomCalcEdit::SetValue(double value) {
  if (IsTellingEntry() && !GetDisplayText().empty() && VarEqualsSafe(value, Value())) return;
  SetEditValueUnlocked(value);
}

void TcxCustomCalcEdit::InternalSetEditValue(const Variant& value) {
  ClosingForAnother([&] { Inherited::InternalSetEditValue(value); });
}

Variant TcxCustomCalcEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  const auto number = TextToNumber(ActiveProperties()->ReadNumber(text).value_or(text));
  return number ? NumberToValue(*number) : Variant::Null();
}

void TcxCustomCalcEdit::PasteFromClipboard() {
  if (Focused()) return Inherited::PasteFromClipboard();
  if (!CanEditData() || !TextToNumber(GetClipboardLine())) return;
  const Alive alive(this);
  const std::string before = GetDisplayText();
  Finally(
      [&] {
        Calculator()->Paste();
        // Nobody will leave it and take the text over.
        if (alive && !Focused() && GetDisplayText() != before) RefreshEditValue();
      },
      [&] {
        if (alive && !Focused()) RefreshDisplayValue();
      });
}

// --- Its window ---

TcxPopupCalculator* TcxCustomCalcEdit::Calculator() {
  if (!calculator_ && !IsDestroying()) {
    calculator_ = New<TcxPopupCalculator>(this);
    ApplySettingsToCalculator();
  }
  return calculator_.Get();
}

TControl* TcxCustomCalcEdit::GetPopupControl() {
  return Calculator();
}

void TcxCustomCalcEdit::ActivePropertiesChanged(TObject* sender) {
  Inherited::ActivePropertiesChanged(sender);
  if (calculator_) ApplySettingsToCalculator();
}

void TcxCustomCalcEdit::ApplySettingsToCalculator() {
  calculator_->BeepOnError = ActiveProperties()->BeepOnError;
  calculator_->SetPrecision(ActiveProperties()->Precision());
}

bool TcxCustomCalcEdit::CanDropDown() {
  return !ActiveProperties()->ReadOnly() && DataBinding()->HasData();
}

void TcxCustomCalcEdit::DoInitPopup() {
  Calculator()->Begin();
  Inherited::DoInitPopup();
}

void TcxCustomCalcEdit::SetupPopupWindow() {
  Inherited::SetupPopupWindow();
  PopupWindow()->ModalLoop = false;
  Calculator()->Prepare(GetPaintFont());
}

void TcxCustomCalcEdit::PopupShown(TObject* sender) {
  opening_ = {GetDisplayText(), state_};
  Inherited::PopupShown(sender);
}

void TcxCustomCalcEdit::PopupClosed(TObject* sender) {
  if (IsDestroying()) return;
  const std::optional<Opening> opening = std::exchange(opening_, {});
  const bool isCancelled = CloseUpReason() == curCancel;
  // A sum that somebody has begun means its result.
  if (opening && !isCancelled && (ModifiedAfterEnter() || Calculator()->HasPending()))
    Calculator()->ButtonClick(TcxCalcButton::Equals);
  if (IsDying()) return;
  const bool isDropped = isCancelled || GetDisplayText() == ResourceStringText(scxSCalcError);
  if (opening && isDropped) RestoreOpening(*opening);
  if (opening && !isDropped) MakeUndoable(*opening);
  if (IsDying()) return;
  if (ActiveProperties()->AutoSelect())
    SelectAllText();
  else
    SetSelection(static_cast<int>(GetDisplayText().size()), 0);
  Inherited::PopupClosed(sender);
}

// A sum that was begun has its result before anybody looks at the entry.
void TcxCustomCalcEdit::HandleTabKey(TShiftState shift) {
  Inherited::HandleTabKey(shift);
  if (!IsDying()) CloseUp(curNone);
}

void TcxCustomCalcEdit::FinishTyping() {
  CloseUp(curNone);
  if (!IsDying()) Inherited::FinishTyping();
}

// What was reckoned for the number before is dropped.
void TcxCustomCalcEdit::CloseForAnother() {
  opening_.reset();
  Inherited::CloseForAnother();
}

// All that was reckoned is one step.
void TcxCustomCalcEdit::MakeUndoable(const Opening& opening) {
  const std::string text = GetDisplayText();
  if (text == opening.text || !Focused()) return;
  const auto kept = KeepState();
  LockingChangeEvents(
      [&] {
        ShowDisplayValue(opening.text);
        if (!IsDying()) ChangeText(text);
      },
      false);
}

void TcxCustomCalcEdit::RestoreOpening(const Opening& opening) {
  LockingChangeEvents([&] {
    ShowDisplayValue(opening.text);
    state_ = opening.state;
  });
}

void TcxFilterCalcEditHelper::SetupProperties(TcxCustomEditProperties* properties,
                                              TcxCustomEditProperties* source, bool keepButtons) {
  Inherited::SetupProperties(properties, source, keepButtons);
  static_cast<TcxCustomCalcEditProperties*>(properties)->QuickClose = true;
}
