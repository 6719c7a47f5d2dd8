#include <cmath>

#include "EditorStrings.h"
#include "Input.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "MousePress.h"
#include "Published.h"
#include "TcxSpinEdit.h"
#include "TcxSpinEditView.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

std::span<const Published> TcxSpinEdit::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Properties),
      PROPERTY(Text).NotStored(),  // the value has it
      PROPERTY(Value).Stored<&ThisClass::IsValueStored>(),
  };
  return items;
}

void TcxSpinEdit::SetValue(const Variant& value) {
  const Alive alive(this);
  Inherited::SetValue(value);
  if (!alive || !IsIn(csLoading)) return;
  // What a value may be can stand in a repository that comes later in the form.
  loadedValue_ = VarEqualsSafe(Value(), value) ? std::nullopt : std::optional(value);
}

void TcxSpinEdit::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (!alive || !loadedValue_ || IsDataBound()) return;
  const ScopedCount assigning(valueAssigning_);
  LockingChangeEvents(
      [this] {
        SetValue(*loadedValue_);
        if (!IsDying()) CorrectEditValueToBounds();
      },
      false);
}

void TcxCustomSpinEdit::Initialize() {
  Inherited::Initialize();
  editValue_ = std::int64_t{0};
  RefreshDisplayValue();
}

void TcxCustomSpinEdit::Destroy() {
  Free(repeatTimer_);
}

TcxContainerStyleValues TcxCustomSpinEdit::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() -
         TcxContainerStyleValues{csvButtonStyle, csvButtonTransparency, csvGradientButtons};
}

// --- Value ---

Variant TcxCustomSpinEdit::GetValue() {
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  Variant value = internalValue_;
  if (!ShowsEditingForm())
    value = editValue_.IsText() ? properties->TextToValue(editValue_.ToText()) : editValue_;
  else if (typedText_)
    value = DisplayValueToEditValue(GetDisplayText(), true);
  if (!VarIsNumericOrBcd(value)) value = properties->ClampToDefinedBounds(0);
  return properties->ToValueType(value);
}

void TcxCustomSpinEdit::SetValue(const Variant& value) {
  if (IsTellingEntry() && VarEqualsSafe(value, GetValue())) return;
  if (VarIsNullOrEmptyString(value)) return SetEditValueUnlocked(Variant::Null());
  Variant accepted = value;
  if (ActiveProperties()->IsEditValueValid(accepted, ShowsEditingForm()) &&
      VarIsNumericOrBcd(accepted))
    SetEditValueUnlocked(accepted);
}

// The 0 that an empty field shows is not its value: a program may set it. Who hears of a change and
// sets the text again means none.
bool TcxCustomSpinEdit::HasText(const std::string& value) {
  const bool showsValue =
      IsTellingChange() || ModifiedAfterEnter() || !VarIsNullOrEmptyString(editValue_);
  return showsValue && Inherited::HasText(value);
}

bool TcxCustomSpinEdit::HandleSetText(const std::string& text) {
  if (!Trim(text).empty()) return Inherited::HandleSetText(text);
  SetValue(Variant::Null());
  return true;
}

std::string TcxCustomSpinEdit::FormatValue(const Variant& value) {
  return VariantToAnsiString(
      ActiveProperties()->EditValueToDisplayValue(value, ShowsEditingForm()));
}

Variant TcxCustomSpinEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  const std::string text = VariantToAnsiString(displayValue);
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  if (text.empty())
    return DataBinding()->GetProviderInterface()->IsEmptyValueZero()
               ? properties->ClampToDefinedBounds(0)
               : Variant::Null();
  Variant value = properties->TextToValue(text);
  std::string errorText;
  return !value.IsNull() || AskOnGetValue(text, value, errorText) ? value : internalValue_;
}

// False when nobody knows a value for it.
bool TcxCustomSpinEdit::AskOnGetValue(const std::string& text, Variant& value,
                                      std::string& errorText) {
  const Alive alive(this);
  bool error = !HasHandler(&TcxCustomSpinEditProperties::OnGetValue);
  try {
    FireOfAll(&TcxCustomSpinEditProperties::OnGetValue, this, text, value, errorText, error);
  } catch (const Exception& failure) {
    errorText = failure.Message();
    error = true;
  }
  return alive && !error && !value.IsNull();
}

Variant TcxCustomSpinEdit::GetEnteredValue(const std::string& text, std::string& errorText,
                                           bool& error) {
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  if (!typedText_) return internalValue_;
  Variant value = properties->TextToValue(text);
  std::string reason;
  if (text.empty() || !value.IsNull() || AskOnGetValue(text, value, reason)) {
    return text.empty() ? DisplayValueToEditValue(text, true) : value;
  }
  error = true;
  errorText = reason.empty() ? ResourceStringText(cxSSpinEditInvalidNumericValue) : reason;
  return internalValue_;
}

// It shows the number that the program reads: 1, where that is the least. A time shows none.
bool TcxCustomSpinEdit::IsEmptyField() {
  return !IsInplace() && ActiveProperties()->EditsNumbers() && VarIsNullOrEmptyString(editValue_);
}

Variant TcxCustomSpinEdit::ValueAsShown() {
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  return IsEmptyField() ? properties->EditValueToDisplayValue(properties->ClampToDefinedBounds(0),
                                                              ShowsEditingForm())
                        : Inherited::ValueAsShown();
}

void TcxCustomSpinEdit::RefreshDisplayValue() {
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  internalValue_ = editValue_;
  if (IsEmptyField() || !properties->IsEditValueValid(internalValue_, ShowsEditingForm()))
    internalValue_ = properties->ClampToDefinedBounds(0);
  LockingChangeEvents([&] {
    const ScopedValue showing(showsValue_, true);
    Inherited::RefreshDisplayValue();
  });
}

void TcxCustomSpinEdit::TakeValueOf(const Variant& displayValue) {
  Inherited::TakeValueOf(displayValue);
  internalValue_ = editValue_;
}

void TcxCustomSpinEdit::CorrectEditValueToBounds() {
  const Variant value = GetValue();
  const Variant inside = ActiveProperties()->ClampToBounds(value);
  if (inside != value) SetValue(inside);
}

void TcxCustomSpinEdit::ContentChanged() {
  typedText_ = !showsValue_;
  Inherited::ContentChanged();
}

// --- Steps ---

// A whole increment that is too large for the type keeps its sign.
double TcxCustomSpinEdit::GetIncrementFor(int buttonKind) {
  const double increment = ActiveProperties()->GetIncrement(buttonKind);
  return ActiveProperties()->ValueType() == vtInt ? std::nearbyint(increment) : increment;
}

std::optional<Variant> TcxCustomSpinEdit::NextValue(int buttonKind) {
  TcxCustomSpinEditProperties* properties = ActiveProperties();
  const SpinStep step{.value = NumberOf(GetValue()),
                      .increment = GetIncrementFor(buttonKind),
                      .least = NumberOf(properties->GetMinValueVariant()),
                      .most = NumberOf(properties->GetMaxValueVariant()),
                      .isUp = IsUpKind(buttonKind)};
  const std::optional<long double> next = step.Take(properties->GetLimitBehaviour());
  return next ? std::optional(properties->NumberToValue(*next)) : std::nullopt;
}

bool TcxCustomSpinEdit::IsNoNumberTyped() {
  std::string errorText;
  bool error = false;
  if (ActiveProperties()->EditsNumbers()) GetEnteredValue(GetDisplayText(), errorText, error);
  return error;
}

bool TcxCustomSpinEdit::SpinBy(int buttonKind) {
  bool changed = false;
  LockingChangeEvents([&] {
    if (!DoEditing()) return;
    if (IsNoNumberTyped()) return Beep();
    const std::optional<Variant> next = NextValue(buttonKind);
    if (IsDying() || !next) return;
    const std::string before = GetDisplayText();
    const int start = SelStart();
    const int length = SelLength();
    ShowStep(*next);
    if (IsDying() || GetDisplayText() == before) return;
    changed = true;
    SetModifiedAfterValidation(true);
    if (ActiveProperties()->ImmediatePost && CanPostEditValue() && ValidateEdit(true)) {
      PostEditValue(false);
      if (!IsDying()) RefreshDisplayValue();
    }
    if (IsDying()) return;
    if (ActiveProperties()->KeepsSelectionOnSpin())
      SetSelection(start, length);
    else
      SetSelection(static_cast<int>(GetDisplayText().size()), 0);
  });
  return changed;
}

void TcxCustomSpinEdit::ShowStep(const Variant& value) {
  if (!Focused()) return SetValue(value);  // nobody will validate a text
  const ScopedValue showing(showsValue_, true);
  internalValue_ = value;
  ChangeText(FormatValue(value));
}

// --- A button that is held ---

void TcxCustomSpinEdit::SetKeyboardArrow(int value) {
  if (std::exchange(keyboardArrow_, value) != value) RecalculateForCursor();
}

void TcxCustomSpinEdit::DoButtonDown(int buttonIndex) {
  if (keyboardArrow_ > 0) return;
  SpinBy(buttonIndex);
  // A message box of the step has taken the release of the button.
  if (MouseCapture() && PressedButton() >= 0) StartRepeat();
}

void TcxCustomSpinEdit::StartRepeat() {
  constexpr int kDelay = 400;
  if (ActiveProperties()->ReadOnly() || !DataBinding()->IsDataAvailable()) return;
  Free(repeatTimer_);
  repeatTimer_ = New<TcxTimer>(nullptr);
  repeatTimer_->SetInterval(kDelay);
  repeatTimer_->SetOnTimer(TNotifyEvent::Of<&TcxCustomSpinEdit::RepeatStep>(this));
}

void TcxCustomSpinEdit::RepeatStep(TObject*) {
  constexpr int kInterval = 100;
  if (!MouseCapture()) return StopSpinning();
  repeatTimer_->SetInterval(kInterval);
  const int button = ViewInfo()->PressedButton;
  if (button < 0) return;
  try {
    SpinBy(button);
  } catch (...) {
    StopSpinning();
    throw;
  }
}

void TcxCustomSpinEdit::StopSpinning() {
  Free(repeatTimer_);
  SetKeyboardArrow(0);
}

void TcxCustomSpinEdit::DoButtonUp(int buttonIndex) {
  StopSpinning();
}

void TcxCustomSpinEdit::EditFocusChanged() {
  StopSpinning();
  Inherited::EditFocusChanged();
}

bool TcxCustomSpinEdit::RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                                         bool isMouseEvent) {
  const bool done = Inherited::RefreshContainer(point, button, shift, isMouseEvent);
  if (PressedButton() < 0) Free(repeatTimer_);
  return done;
}

void TcxCustomSpinEdit::InitializeViewData(TcxCustomEditViewData* viewData) {
  Inherited::InitializeViewData(viewData);
  static_cast<TcxSpinEditViewData*>(viewData)->KeyboardArrow = keyboardArrow_;
}

bool TcxCustomSpinEdit::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  // It turns what is under the mouse: only an editor in use may change by it.
  if (!Focused() || HasTurnBegunElsewhere()) return false;
  if (IsInplace() && !ActiveProperties()->UseMouseWheel && !shift.Has(ssCtrl)) return false;
  SpinBy(wheelDelta < 0 ? sbkDown : sbkUp);
  return true;
}

// --- Keys ---

namespace {

int SpinKindOfKey(std::uint16_t key) {
  switch (key) {
    case VK_DOWN:
      return sbkDown;
    case VK_UP:
      return sbkUp;
    case VK_NEXT:
      return sbkFastDown;
    case VK_PRIOR:
      return sbkFastUp;
    default:
      return -1;
  }
}

}  // namespace

void TcxCustomSpinEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const int kind = SpinKindOfKey(key);
  if (kind >= 0 && (!ActiveProperties()->UseCtrlIncrement || shift.Has(ssCtrl))) {
    if (!DoEditing()) return;
    SetKeyboardArrow(kind + 1);
    if (MouseCapture()) SetMouseCapture(false);
    key = 0;
    SpinBy(kind);
    return;
  }
  StopSpinning();
  if (!ActiveProperties()->CanEdit && IsEditModifyingKey(key, shift)) {
    DoAfterKeyDown(key, shift);
    key = 0;
    return;
  }
  Inherited::HandleEditKeyDown(key, shift);
}

void TcxCustomSpinEdit::KeyUp(std::uint16_t& key, TShiftState shift) {
  const bool isSpinKey = SpinKindOfKey(key) >= 0;
  Inherited::KeyUp(key, shift);
  if (isSpinKey) StopSpinning();
}

void TcxCustomSpinEdit::HandleEditKeyPress(char& key) {
  if (IsTextOrBackspace(key) && !ActiveProperties()->CanEdit) {
    key = 0;
    return;
  }
  Inherited::HandleEditKeyPress(key);
}

// --- Clipboard ---

void TcxCustomSpinEdit::CutToClipboard() {
  if (!Focused() || ActiveProperties()->CanEdit) Inherited::CutToClipboard();
}

void TcxCustomSpinEdit::PasteFromClipboard() {
  if (!Focused() || ActiveProperties()->CanEdit) Inherited::PasteFromClipboard();
}

void TcxCustomSpinEdit::DeleteSelectedText() {
  if (!Focused() || ActiveProperties()->CanEdit) Inherited::DeleteSelectedText();
}
