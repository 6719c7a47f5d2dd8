#include "TcxMaskEdit.h"

#include <algorithm>

#include "Clipboard.h"
#include "EditMessages.h"
#include "EditTexts.h"
#include "Identifier.h"
#include "Input.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "MessageLoop.h"
#include "NameOf.h"
#include "Published.h"
#include "Store.h"
#include "TMenuItem.h"
#include "TcxMaskEditCustomMode.h"
#include "Text.h"
#include "TextChange.h"
#include "VariantTexts.h"
#include "cxVariants.h"

void TcxCustomMaskEdit::Initialize() {
  Inherited::Initialize();
  mode_ = ActiveProperties()
              ->GetMaskModeClass(emkStandard)
              .New(&TcxMaskEditCustomMode::CreateForMaskEdit, this, nullptr);
}

void TcxCustomMaskEdit::InitializeInnerEdit() {
  Inherited::InitializeInnerEdit();
  InnerTextEdit()->SetOnSelChange(TNotifyEvent::Of<&TcxCustomMaskEdit::SelectionChanged>(this));
}

void TcxCustomMaskEdit::FreeParts() {
  Free(mode_);
}

void TcxCustomMaskEdit::Loaded() {
  const Alive alive(this);
  Inherited::Loaded();
  if (alive && HasEditMask()) LockingChangeEvents([this] { ApplyTextAfterLoading(); }, false);
}

// --- The mode follows the properties ---

void TcxCustomMaskEdit::ActivePropertiesChanged(TObject* sender) {
  if (mode_) ActiveProperties()->Updating([this] { UpdateMode(); }, false);
  if (!IsDying()) Inherited::ActivePropertiesChanged(sender);
  UpdateMaskedValueText();
}

void TcxCustomMaskEdit::UpdateMode() {
  TcxCustomMaskEditProperties* properties = ActiveProperties();
  const TcxEditMaskKind kind = properties->MaskKind();
  const TcxEditMaskKind formerKind = mode_->GetModeMaskKind();
  const bool hadMask = !IsBlankMask(mode_->CompiledMask());
  bool isOther = mode_->CompiledMask() != properties->EditMask() || properties->IsFormatChanging();
  if (kind != formerKind) {
    // The old mask is of the other language, unless a new one came with the kind.
    if (!isOther && (kind == emkStandard || formerKind == emkStandard))
      properties->editMask_.clear();
    isOther = true;
    TcxMaskEditCustomMode* mode = properties->GetMaskModeClass(kind).New(
        &TcxMaskEditCustomMode::CreateForMaskEdit, this, nullptr);
    Free(mode_);
    mode_ = mode;
  }
  if (isOther) {
    mode_->CompileMask(properties->EditMask());
    // Undo would bring back a text that the new mask refuses.
    if (HasField()) InnerEdit()->CallDefWndProc(EM_EMPTYUNDOBUFFER, 0, 0);
    if (properties->HasEditMask())
      properties->SetMaxLength(0);
    else if (hadMask && HasField() && SelLength() == 1)
      SelectQuietly(SelStart(), 0);
  }
  const bool isOtherCase = Store(knownCharCase_, properties->CharCase());
  if (!properties->HasEditMask() || (!isOther && !isOtherCase)) return;
  RefreshTypedText();
  SyncCaret();
}

// --- Texts and values ---

// Otherwise what is shown is the value's own text.
bool TcxCustomMaskEdit::ShowsLiterals(bool editFocused) const {
  const TcxCustomMaskEditProperties* properties = ActiveProperties();
  return properties->HasEditMask() && (editFocused || properties->MaskKind() != emkStandard ||
                                       properties->AlwaysShowBlanksAndLiterals());
}

void TcxCustomMaskEdit::UpdateMaskedValueText() {
  maskedValueText_ = GetDisplayText();
  if (mode_ && ShowsLiterals(ShowsEditingForm())) maskedValueText_ = EnteredText(maskedValueText_);
}

// The signs of a mask alone are none.
std::string TcxCustomMaskEdit::EnteredText(const std::string& shown) {
  const std::string text = mode_->FormatTextForDisplay(shown, true);
  const bool isBlank =
      ActiveProperties()->MaskKind() == emkStandard && text == mode_->GetEmptyMaskText();
  return isBlank ? std::string() : text;
}

Variant TcxCustomMaskEdit::DisplayValueToEditValue(const Variant& displayValue, bool editFocused) {
  if (!ShowsLiterals(editFocused))
    return Inherited::DisplayValueToEditValue(displayValue, editFocused);
  return EnteredText(VariantToAnsiString(displayValue));
}

void TcxCustomMaskEdit::SetInternalDisplayValue(const Variant& value) {
  TcxCustomMaskEditProperties* properties = ActiveProperties();
  if (IsIn(csLoading) || !IsMaskInEffect() || !properties->IsMaskShown(ShowsEditingForm()))
    return Inherited::SetInternalDisplayValue(value);
  Inherited::SetInternalDisplayValue(
      properties->MaskText(mode_, VariantToAnsiString(value), ShowsEditingForm(), true));
  SyncCaret();
}

void TcxCustomMaskEdit::RefreshDisplayValue() {
  Inherited::RefreshDisplayValue();
  if (IsMaskInEffect()) SyncCaret();
}

void TcxCustomMaskEdit::ContentChanged() {
  UpdateMaskedValueText();
  Inherited::ContentChanged();
}

std::string TcxCustomMaskEdit::HandleGetText() {
  return HasEditMask() ? maskedValueText_ : Inherited::HandleGetText();
}

bool TcxCustomMaskEdit::HandleSetText(const std::string& text) {
  if (!HasEditMask()) return Inherited::HandleSetText(text);
  // Nothing is nothing, also where the mask shows its blanks.
  if (text.empty()) {
    SetEditValueUnlocked(text);
    return true;
  }
  // As the mask writes it: the digits of the number that is there are no other one.
  const std::string shown = VariantToAnsiString(EditValueToDisplayValue(text));
  SetEditValueUnlocked(ShowsLiterals(ShowsEditingForm()) ? EnteredText(shown) : shown);
  return true;
}

// --- For the mode ---

bool TcxCustomMaskEdit::HasField() const {
  return !InnerEditLost() && InnerControl()->HandleAllocated();
}

void TcxCustomMaskEdit::SelectQuietly(int start, int length) {
  if (!HasField()) return;
  const ScopedValue moving(movingCaret_, true);
  InnerTextEdit()->SetSelStart(start);  // who has pressed Enter is done with it still
  SetSelLength(length);
}

void TcxCustomMaskEdit::ChangeText(const std::string& text) {
  const std::string shown = GetDisplayText();
  if (InnerEditLost() || text == shown) return;
  // Where nobody edits, the text only shows the value.
  if (!Focused()) return SetEditValueUnlocked(DisplayValueToEditValue(text, true));
  const TextChange change = ChangeBetween(shown, text);
  const ScopedValue moving(movingCaret_, true);
  SetSelection(change.replaced.start, change.replaced.Length());
  const std::string typed(change.by);
  const EditUndo undo = undo_ == EditUndo::None ? EditUndo::Change : undo_;
  SendMessage(InnerControl()->Handle(), EM_REPLACESEL, static_cast<WPARAM>(undo),
              reinterpret_cast<LPARAM>(typed.c_str()));
}

// As it is edited where there is no value.
std::string TcxCustomMaskEdit::BlankText() {
  return VariantToAnsiString(
      ActiveProperties()->EditValueToDisplayValue(Variant(std::string()), true));
}

// The zeros of midnight are one, unless they stand for no value.
bool TcxCustomMaskEdit::HasEntry() {
  return !VarIsNullOrEmptyString(GetEditValue()) &&
         !VarIsNullOrEmptyString(DisplayValueToEditValue(GetDisplayText(), true));
}

TcxMaskText TcxCustomMaskEdit::ShownMaskText() {
  return {GetDisplayText(), SelStart(), SelStart() + SelLength()};
}

void TcxCustomMaskEdit::ChangeMaskText(const TcxMaskText& changed) {
  ChangeText(changed.text);
  SelectQuietly(changed.start, changed.end - changed.start);
}

void TcxCustomMaskEdit::SendKeyDown(std::uint16_t key) {
  const ScopedValue sending(sendingKey_, true);
  SendMessage(InnerControl()->Handle(), WM_KEYDOWN, key, 0);
}

void TcxCustomMaskEdit::SyncCaret() {
  if (!mode_ || movingCaret_ || !HasEditMask() || !HasField()) return;
  // Who comes back to a text that was set meanwhile replaces all of it.
  const bool isHere = Focused() && !IsFocusComingBack();
  if (isHere || !ActiveProperties()->AutoSelect()) mode_->SyncCaret();
}

void TcxCustomMaskEdit::SyncCaretToMouse() {
  SyncCaret();
  if (mode_ && HasEditMask() && HasField()) mode_->PlaceClicked();
}

void TcxCustomMaskEdit::AfterUndo() {
  Inherited::AfterUndo();
  SyncCaret();
}

// --- Keys ---

void TcxCustomMaskEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  if (!sendingKey_) Inherited::KeyDown(key, shift);
}
void TcxCustomMaskEdit::KeyPress(char& key) {
  if (!sendingKey_) Inherited::KeyPress(key);
}
void TcxCustomMaskEdit::KeyUp(std::uint16_t& key, TShiftState shift) {
  if (!sendingKey_) Inherited::KeyUp(key, shift);
}

void TcxCustomMaskEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const bool isOwnKey =
      key == VK_TAB || IsButtonClickKey(key, shift) ||
      (ActiveProperties()->ClearKey && ShortCut(key, shift) == ActiveProperties()->ClearKey);
  if (!HasEditMask() || isOwnKey) return Inherited::HandleEditKeyDown(key, shift);
  if (!AllowKeyDown(key, shift)) {
    if (!IsDying()) DoAfterKeyDown(key, shift);
    key = 0;
    return;
  }
  shiftSelecting_ = shift.Has(ssShift);
  if (!PressKey(key, shift))
    key = 0;
  else if (!IsDying())
    Inherited::HandleEditKeyDown(key, shift);
}

// False when the key is used up.
bool TcxCustomMaskEdit::PressKey(std::uint16_t& key, TShiftState shift) {
  switch (key) {
    case VK_UP:
    case VK_DOWN:
      if (HasPopupWindow()) return true;
      DoAfterKeyDown(key, shift);
      return false;
    case VK_LEFT:
    case VK_RIGHT:
      return PressArrow(key, shift);
    case VK_HOME:
      return mode_->PressHome();
    case VK_END:
      return mode_->PressEnd();
    case VK_DELETE:
      if (!shift.Has(ssShift)) return mode_->PressDelete();
      return SelLength() > 0 || mode_->PressBackspace();
    default:
      return true;
  }
}

bool TcxCustomMaskEdit::PressArrow(std::uint16_t& key, TShiftState shift) {
  const bool isLeft = key == VK_LEFT;
  if (shift.Has(ssCtrl)) {
    SendKeyDown(isLeft ? VK_HOME : VK_END);
    if (IsDying()) return false;
    return isLeft ? mode_->PressHome() : mode_->PressEnd();
  }
  const bool wasAtEnd = isLeft ? mode_->IsCaretAtStart() : mode_->IsCaretAtEnd();
  if (isLeft ? mode_->PressLeft() : mode_->PressRight()) return true;
  if (!IsDying() && wasAtEnd) DoAfterKeyDown(key, shift);
  return false;
}

void TcxCustomMaskEdit::HandleEditKeyPress(char& key) {
  constexpr char kCopy = 3, kPaste = 22, kCut = 24;
  if (ReadsOtherForms() && TypeFreely(key)) return;
  if (!HasEditMask() || key == kCopy || key == kPaste || key == kCut)
    return Inherited::HandleEditKeyPress(key);
  if (key == '\r') return;
  const bool isBackspace = key == '\b';
  if (key == '\t' || key == VK_ESCAPE || !AllowKeyPress(key)) {
    key = 0;
    return;
  }
  // Undo and its kind are the inner control's.
  if (key < ' ' && !isBackspace) return;
  ShowingByLetter([&] {
    if (!(isBackspace ? PressBackspace() : mode_->PressSymbol(key))) key = 0;
  });
}

// With Ctrl what stands between two signs goes, as a word does elsewhere.
bool TcxCustomMaskEdit::PressBackspace() {
  if (SelLength() > 1 || !GetCurrentShiftState().Has(ssCtrl)) return mode_->PressBackspace();
  const std::string text = GetDisplayText();
  const auto isSign = [](char c) { return !IsAsciiDigit(c) && !IsOfWord(c); };
  const auto caret = text.begin() + SelStart();
  const auto word = std::find_if_not(std::make_reverse_iterator(caret), text.rend(), isSign);
  const auto start = std::find_if(word, text.rend(), isSign).base();
  if (start == caret) return false;
  SelectQuietly(static_cast<int>(start - text.begin()), static_cast<int>(caret - start));
  const ScopedValue alone(undo_, EditUndo::Change);
  return mode_->PressDelete();
}

// --- Mouse ---

void TcxCustomMaskEdit::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseDown(button, shift, x, y);
  if (button == mbLeft) SyncCaretToMouse();
}

void TcxCustomMaskEdit::MouseMove(TShiftState shift, int x, int y) {
  if (shift.Has(ssLeft)) SyncCaretToMouse();
  Inherited::MouseMove(shift, x, y);
}

// --- Clipboard ---

void TcxCustomMaskEdit::CutToClipboard() {
  if (!HasEditMask()) return Inherited::CutToClipboard();
  if (SelLength() == 0 || !DoEditing()) return;
  CopyToClipboard();
  mode_->PressDelete();
}

void TcxCustomMaskEdit::PasteFromClipboard() {
  if (!HasEditMask() && !ReadsOtherForms()) return Inherited::PasteFromClipboard();
  const std::string text = GetClipboardLine();
  if (!text.empty()) ReplaceSelectedText(text);
}

// The value as it stands in the field while it is edited.
std::string TcxCustomMaskEdit::EditedText() {
  TcxCustomMaskEditProperties* properties = ActiveProperties();
  Variant value = GetEditValue();
  return VariantToAnsiString(properties->IsEditValueValid(value, true)
                                 ? properties->EditValueToDisplayValue(value, true)
                                 : properties->GetEmptyDisplayValue());
}

// One that has the form of the mask already.
std::optional<std::string> TcxCustomMaskEdit::FormedText(const std::string& text) {
  const std::string formed = mode_->FormatTextForEditing(text, true);
  const bool isWhole = !text.empty() && (ActiveProperties()->MaskKind() != emkStandard ||
                                         text.size() == formed.size());
  const bool fits = isWhole && AnsiSameText(formed.substr(0, text.size()), text);
  return fits ? std::optional(formed) : std::nullopt;
}

std::optional<TcxMaskText> TcxCustomMaskEdit::Typed(const TcxMaskText& shown,
                                                    const std::string& text) {
  if (ReadsOtherForms()) return TypedFreely(shown, text);
  const bool replacesAll =
      shown.end - shown.start == std::ssize(shown.text) || shown.text == BlankText();
  if (const auto whole = replacesAll ? FormedText(text) : std::nullopt) {
    const auto end = static_cast<int>(whole->size());
    return TcxMaskText{*whole, end, end};
  }
  return mode_->TypeText(shown, text);
}

// As if it were typed, but as one change.
void TcxCustomMaskEdit::ReplaceSelectedText(const std::string& text) {
  if (!HasEditMask() && !ReadsOtherForms()) return Inherited::ReplaceSelectedText(text);
  if (InnerEditLost()) return;
  if (ReadsOtherForms() && !Focused()) {
    if (DoEditing()) HandleSetText(std::string(FirstLine(text)));
    return;
  }
  TcxMaskText shown = ShownMaskText();
  // Where nobody edits, the text can have another form.
  if (const std::string edited = EditedText(); !Focused() && edited != shown.text)
    shown = {edited, 0, static_cast<int>(edited.size())};
  const Variant former = DisplayValueToEditValue(shown.text, true);
  const auto typed = Typed(shown, FirstLine(text));
  if (!typed || !DoEditing()) return;
  ReadsOtherForms() ? PutTyped(*typed, former) : ChangeMaskText(*typed);
}

void TcxCustomMaskEdit::DeleteSelectedText() {
  if (!HasEditMask()) return Inherited::DeleteSelectedText();
  if (InnerEditLost() || SelLength() == 0) return;
  if (DoEditing()) mode_->PressDelete();
}

std::span<const Published> TcxMaskEdit::PublishedItems() {
  static constexpr Published items[] = {PROPERTY(Properties)};
  return items;
}
