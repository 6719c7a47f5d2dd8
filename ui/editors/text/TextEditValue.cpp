#include <algorithm>

#include "Clipboard.h"
#include "EditMessages.h"
#include "EditTexts.h"
#include "FormatSettings.h"
#include "Identifier.h"
#include "MessageLoop.h"
#include "Numbers.h"
#include "TcxTextEdit.h"
#include "Text.h"
#include "VariantTexts.h"
#include "cxVariants.h"

// Value, text and selection.

// Where somebody goes on in a date that is written otherwise than he typed it: behind "03.10." for
// "3.10.", behind "03.10.20" for "3.10.20".
static int TypedEnd(std::string_view typed, std::string_view written) {
  constexpr const char* kDigits = "0123456789";
  const auto first = [](std::string_view date) {
    return StrToIntDef(date.substr(0, date.find_first_not_of(kDigits)), 0);
  };
  // "3/1" of "2026/3/1" ends with its day.
  if (first(typed) != first(written)) return static_cast<int>(written.size());
  const auto isMark = [](char c) { return !IsAsciiDigit(c); };
  auto marks = std::ranges::count_if(typed, isMark);
  std::size_t at = 0;
  while (marks > 0 && at < written.size()) marks -= isMark(written[at++]);
  const std::string_view begun = typed.substr(typed.find_last_not_of(kDigits) + 1);
  const std::string_view rest = written.substr(at);
  const std::string_view part = rest.substr(0, rest.find_first_not_of(kDigits));
  return static_cast<int>(at + (part.starts_with(begun) ? begun : part).size());
}

void TcxCustomTextEdit::SetEditValue(const Variant& value) {
  const Alive alive(this);
  NoteChosen();
  if (alive) Inherited::SetEditValue(value);
}

bool TcxCustomTextEdit::IsEntered() const {
  return !InnerEditLost() && static_cast<TCustomEdit*>(InnerControl())->IsEntered();
}

// Who has pressed Enter is done with it, and types over what the program sets then, also where that
// is the same. What his entry itself has set off is his still.
void TcxCustomTextEdit::SelectEntered() {
  if (IsEntered() && !userInput_ && !validating_ && !IsTellingChange()) SelectAllText();
}

void TcxCustomTextEdit::SetFocus() {
  const Alive alive(this);
  Inherited::SetFocus();
  if (alive) SelectEntered();
}

bool TcxCustomTextEdit::HasText(const std::string& value) {
  return !IsEntered() && Inherited::HasText(value);
}

void TcxCustomTextEdit::InternalSetEditValue(const Variant& value) {
  Inherited::InternalSetEditValue(value);
  if (!IsDying()) SelectEntered();
}

void TcxCustomTextEdit::TextMessage(TMessage& message) {
  NoteChosen();
  if (IsDying()) return;
  const auto* text = reinterpret_cast<const char*>(message.LParam);
  Variant value(std::string(text ? text : ""));
  message.Result = HandleSetText(value.ToText());
  if (!message.Result && !IsDying()) {
    // Its item may come later, or have gone. What can't be had at all leaves no other record's
    // value.
    const bool lacksItem = IsLookupUsed() && !ActiveProperties()->IsEditValueValid(value, false);
    lacksItem ? SetEditValue(value) : Clear();
  }
  if (!IsDying()) SelectEntered();
}

std::string TcxCustomTextEdit::GetDisplayText() {
  return InnerEditLost() ? savedText_ : VariantToAnsiString(InnerEdit()->GetEditValue());
}

void TcxCustomTextEdit::ShowDisplayValue(const Variant& value) {
  if (InnerEditLost()) return;
  const std::string text = VariantToAnsiString(value);
  if (!typeAhead_.IsLeading() && text != GetDisplayText()) typeAhead_.End();
  // Who goes on in "12.5" means what he has meant.
  const bool isParted = ActiveProperties()->UsesThousandSeparator();
  if (text != GetDisplayText() || (isParted && !thousands_.IsParted()))
    thousands_.Begin(text, isParted);
  // What handlers set is the program's.
  if (undo_ == EditUndo::None || IsTelling() || !InnerControl()->HandleAllocated())
    return InnerEdit()->SetEditValue(value);
  if (text == GetDisplayText()) return;
  innerTextEdit_->SelectAll();
  InnerEdit()->CallDefWndProc(EM_REPLACESEL, static_cast<WPARAM>(undo_),
                              reinterpret_cast<LPARAM>(text.c_str()));
}

void TcxCustomTextEdit::AfterUndo() {
  if (IsLookupUsed()) lookupData_->SyncWithEditText();
}

// Undo brings back what was typed.
void TcxCustomTextEdit::ResetValue() {
  const ScopedValue resetting(undo_, EditUndo::Change);
  Inherited::ResetValue();
}

// --- From the value to the text ---

Variant TcxCustomTextEdit::ValueAsShown() {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  Variant value = GetEditValue();
  if (properties->IsEditValueValid(value, ShowsEditingForm()))
    return properties->EditValueToDisplayValue(value, ShowsEditingForm());
  // What a fixed list doesn't have stays there until somebody chooses another one.
  const bool isFree = properties->GetEditingStyle() == esFreeText;
  if (ShowsEditingForm() && isFree) return properties->GetEmptyDisplayValue();
  return Variant(VariantToAnsiString(value));
}

void TcxCustomTextEdit::RefreshDisplayValue() {
  if (IsDestroying()) return;
  const Variant displayValue = ValueAsShown();
  LockingChangeEvents([&] {
    {
      const auto kept = KeepState();
      const ScopedValue refreshing(displayRefreshing_, true);
      DataBinding()->ShowDisplayValue(displayValue);
    }
    SynchronizeLookupData();
    UpdateDrawValue();
  });
}

// --- From the text to the value ---

Variant TcxCustomTextEdit::DisplayValueToEditValue(const Variant& displayValue, bool) {
  if (!ActiveProperties()->EditsNumbers()) return displayValue;
  const std::string text = VariantToAnsiString(displayValue);
  return ActiveProperties()->ReadNumber(text).value_or(text);
}

void TcxCustomTextEdit::SetInternalDisplayValue(const Variant& value) {
  if (userInput_) return DataBinding()->ShowDisplayValue(value);
  // Handlers see the value and the item of the text.
  LockingChangeEvents([&] {
    DataBinding()->ShowDisplayValue(value);
    SynchronizeLookupData();
    RefreshEditValue();
    // Where nobody edits, the text is the value's. Who leaves sees it when that is over.
    if (!validating_ && !Focused()) RefreshDisplayValue();
  });
}

void TcxCustomTextEdit::ApplyDisplayValue(const Variant& value) {
  const std::string text = VariantToAnsiString(value);
  if (IsLookupUsed() && ActiveProperties()->GetEditingStyle() == esFreeText &&
      !lookupData_->ContainsText(text))
    DoOnNewLookupDisplayText(text);
  if (!IsDying()) Inherited::ApplyDisplayValue(value);
}

// Who goes on typing does so in the text as it is now. What was added behind his own is selected,
// so that "5/6" can still become another year's. A number that was corrected is no longer his.
void TcxCustomTextEdit::TakeEntry(const Variant& displayValue) {
  const std::string typed = GetDisplayText();
  const int start = SelStart();
  const int end = start + SelLength();
  const auto sameWord = typeAhead_.Leading();
  Inherited::TakeEntry(displayValue);
  if (IsDying() || !ShowsEditingForm()) return;
  const std::string text = GetDisplayText();
  // He may be selecting backwards, or read on elsewhere in a memo.
  if (text == typed && SelStart() == start && start + SelLength() == end) return;
  const auto size = static_cast<int>(text.size());
  if (!AnsiSimilarText(text.substr(0, start), typed.substr(0, start))) {
    const bool isNumber = ActiveProperties()->EditsNumbers();
    const bool isSame = DisplayValueToEditValue(typed, true) == DisplayValueToEditValue(text, true);
    if (isNumber && !isSame) return SelectAllText();
    const int at = !isNumber && isSame ? TypedEnd(Trim(typed), text) : size;
    return SetSelection(at, size - at);
  }
  SetSelection(start, (end == std::ssize(typed) ? size : end) - start);
}

void TcxCustomTextEdit::TakeValueOf(const Variant& displayValue) {
  const Variant before = editValue_;
  editValue_ = DisplayValueToEditValue(displayValue, ShowsEditingForm());
  ValueReplaced();
  if (!VarEqualsSameType(before, editValue_)) NotifyEditValueChanged();
}

bool TcxCustomTextEdit::TrySetDisplayText(const std::string& text) {
  Variant value(text);
  if (!ActiveProperties()->IsDisplayValueValid(value, ShowsEditingForm())) return false;
  if (userInput_ && !DoEditing()) return false;
  // A number that is only written otherwise is no change.
  if (!ShowsEditingForm() && ActiveProperties()->EditsNumbers())
    SetEditValueUnlocked(DisplayValueToEditValue(value, false));
  else
    SetInternalDisplayValue(value);
  return true;
}

void TcxCustomTextEdit::ValidateDisplayValue(Variant& displayValue, std::string& errorText,
                                             bool& error) {
  // What an item completed takes the item's own letters.
  if (findSelection_ && IsLookupUsed() && ActiveProperties()->GetEditingStyle() == esFreeText) {
    const std::string item = lookupData_->GetDisplayText(lookupData_->GetCurrentKey());
    if (AnsiSimilarText(item, VariantToAnsiString(displayValue)))
      displayValue = ConvertCharCase(item, ActiveProperties()->CharCase());
  }
  Inherited::ValidateDisplayValue(displayValue, errorText, error);
}

void TcxCustomTextEdit::ContentChanged() {
  // What is typed in free text is the item that reads so, or none.
  const bool isTyped = Focused() && !displayRefreshing_ && !takingLookupItem_;
  if (isTyped && IsLookupUsed() && ActiveProperties()->GetEditingStyle() == esFreeText)
    lookupData_->SyncWithEditText();
  LockingChangeEvents([&] {
    if (displayRefreshing_) {
      const auto kept = KeepState();
      Inherited::ContentChanged();
    } else {
      Inherited::ContentChanged();
    }
    UpdateDrawValue();
  });
  if (!displayRefreshing_ && Focused() && ActiveProperties()->EditsNumbers()) PartThousands();
}

// As part of what was typed: the caret stays between the same digits.
void TcxCustomTextEdit::PartThousands() {
  const std::string text = GetDisplayText();
  const auto caret = static_cast<std::size_t>(innerTextEdit_->GetSelStart());
  const auto shown = thousands_.After(text, caret);
  if (shown.text == text) return;
  {
    const ScopedValue refreshing(displayRefreshing_, true);
    innerTextEdit_->SelectAll();
    SendMessage(InnerControl()->Handle(), EM_REPLACESEL, static_cast<WPARAM>(EditUndo::Joined),
                reinterpret_cast<LPARAM>(shown.text.c_str()));
  }
  if (!InnerEditLost()) innerTextEdit_->SetSelStart(static_cast<int>(shown.caret));
}

// A deleted separator would only come back.
void TcxCustomTextEdit::StepOverThousandSeparator() {
  const int caret = SelStart();
  if (ActiveProperties()->EditsNumbers() && SelLength() == 0 &&
      thousands_.IsOwnMark(static_cast<std::size_t>(caret)))
    SetSelStart(caret + 1);
}

void TcxCustomTextEdit::CheckEditValueBounds() {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  if (DataBinding()->IsValueUnmodified() && properties->SupportsValueBounds() && !InnerEditLost() &&
      properties->IsValueBoundsDefined())
    CorrectEditValueToBounds();
}

// --- Selection ---

// Who asks for the selection makes no window: handlers would hear of it.
bool TcxCustomTextEdit::HasSelection() {
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  const bool hasNone = style == esNoTyping || (style == esFixedList && !findSelection_);
  return !hasNone && !InnerEditLost() && InnerControl()->HandleAllocated();
}

int TcxCustomTextEdit::SelStart() {
  return HasSelection() ? innerTextEdit_->GetSelStart() : 0;
}

int TcxCustomTextEdit::SelLength() {
  return HasSelection() ? innerTextEdit_->GetSelLength() : 0;
}

void TcxCustomTextEdit::SetSelStart(int value) {
  if (!InnerEditLost() && ActiveProperties()->GetEditingStyle() != esNoTyping)
    static_cast<TCustomEdit*>(InnerControl())->SetSelStart(value);
}

void TcxCustomTextEdit::SetSelLength(int value) {
  if (!InnerEditLost() && ActiveProperties()->GetEditingStyle() != esNoTyping)
    innerTextEdit_->SetSelLength(value);
}

void TcxCustomTextEdit::SetSelection(int start, int length) {
  SetSelStart(start);
  SetSelLength(length);
}

std::string TcxCustomTextEdit::SelText() {
  return Copy(GetDisplayText(), SelStart() + 1, SelLength());
}

// What is typed next replaces it all, also in a list, where a word would go on. It does go on where
// its own letter has set this off.
void TcxCustomTextEdit::SelectAllText() {
  if (InnerEditLost()) return;
  innerTextEdit_->SelectAll();
  if (!IsTellingChange()) EndWord();
}

void TcxCustomTextEdit::PutSelection(int start, int length) {
  if (!HandleAllocated()) return;
  innerTextEdit_->SetSelStart(start);
  innerTextEdit_->SetSelLength(length);
}

// --- Replacing it ---

bool TcxCustomTextEdit::CalculateTextAfterReplace(const std::string& text, std::string& newText,
                                                  int& newSelStart) {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  const TcxEditEditingStyle style = properties->GetEditingStyle();
  if (userInput_ && style == esNoTyping) return false;
  if (style == esFixedList || style == esNoTyping) SelectAllText();
  const std::string old = GetDisplayText();
  const auto start = static_cast<std::size_t>(innerTextEdit_->GetSelStart());
  if (IsDying()) return false;  // its window was made for that
  const std::string before = old.substr(0, start);
  const std::string after =
      style == esFixedList
          ? std::string()
          : old.substr(std::min(start + innerTextEdit_->GetSelLength(), old.size()));
  std::string inserted = properties->IsMultiLineText() ? text : FirstLine(text);
  if (style == esFreeText && properties->MaxLength() > 0) {
    const auto longest = static_cast<std::size_t>(properties->MaxLength());
    const std::size_t kept = before.size() + after.size();
    if (kept >= longest && !inserted.empty()) return false;
    inserted.resize(std::min(inserted.size(), longest - std::min(kept, longest)));
  }
  Variant value((style == esFixedList ? std::string() : before) + inserted + after);
  // A number is looked at when it is complete.
  const bool isUnfinished = userInput_ && Focused() && properties->EditsNumbers();
  if (!isUnfinished && !properties->IsDisplayValueValid(value, ShowsEditingForm())) return false;
  if (userInput_ && !DoEditing()) return false;
  newText = VariantToAnsiString(value);
  newSelStart = static_cast<int>(before.size() + inserted.size());
  return true;
}

void TcxCustomTextEdit::ReplaceSelectedText(const std::string& text) {
  if (InnerEditLost()) return;
  const ScopedValue byUser(userInput_, Focused() || insertingAsUser_);
  // A command of the user's, too, where he does not type.
  if (!userInput_ && !DoEditing()) return;
  std::string newText;
  int newSelStart = 0;
  if (!CalculateTextAfterReplace(text, newText, newSelStart)) return;
  // The rest of a long text stays where it is, and Undo brings back just this.
  if (Focused() && ActiveProperties()->GetEditingStyle() == esFreeText) {
    const int start = SelStart();
    const std::string inserted = Copy(newText, start + 1, newSelStart - start);
    if (inserted.empty()) {
      InnerEdit()->CallDefWndProc(WM_CLEAR, 0, 0);
      return;
    }
    InnerEdit()->CallDefWndProc(EM_REPLACESEL, static_cast<WPARAM>(EditUndo::Change),
                                reinterpret_cast<LPARAM>(inserted.c_str()));
    return;
  }
  SetInternalDisplayValue(Variant(newText));
  SetSelStart(newSelStart);
}

void TcxCustomTextEdit::DeleteSelectedText() {
  if (SelLength() > 0) ReplaceSelectedText({});
}

void TcxCustomTextEdit::ClearByUserCommand() {
  if (GetEffectiveReadOnly()) return;
  const ScopedValue byUser(userInput_, true);
  DeleteSelectedText();
}

void TcxCustomTextEdit::InsertTextAsUserInput(const std::string& text, bool post) {
  const std::string before = GetDisplayText();
  LockingChangeEvents([&] {
    {
      const ScopedValue inserting(insertingAsUser_, true);
      ReplaceSelectedText(text);
    }
    if (IsDying()) return;
    // Nobody will leave it and take the text over, which stays as it is: the next digit may come.
    const bool isEntered = !IsInplace() && !Focused() && GetDisplayText() != before;
    if (isEntered) {
      SynchronizeLookupData();
      RefreshEditValue();
    }
    if (IsDying()) return;
    SetModifiedAfterValidation(true);
    if (isEntered && post && CanPostEditValue()) PostEditValue(false);
  });
}

void TcxCustomTextEdit::Undo() {
  if (!InnerEditLost()) SendMessage(InnerControl()->Handle(), WM_UNDO, 0, 0);
}

// --- Clipboard ---

void TcxCustomTextEdit::CopyToClipboard() {
  if (InnerEditLost() || ActiveProperties()->EchoMode() == eemPassword) return;
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  if (style == esFixedList || style == esNoTyping) SelectAllText();
  if (innerTextEdit_->GetSelLength() > 0) innerTextEdit_->CopyToClipboard();
}

void TcxCustomTextEdit::CutToClipboard() {
  if (InnerEditLost() || SelLength() == 0 || ActiveProperties()->EchoMode() == eemPassword) return;
  if (!Focused()) {
    innerTextEdit_->CopyToClipboard();
    return ReplaceSelectedText({});
  }
  const ScopedValue byUser(userInput_, true);
  std::string newText;
  int newSelStart = 0;
  if (CalculateTextAfterReplace({}, newText, newSelStart))
    InnerEdit()->CallDefWndProc(WM_CUT, 0, 0);
}

void TcxCustomTextEdit::PasteFromClipboard() {
  if (InnerEditLost() || !ClipboardHasText()) return;
  const std::string text =
      ActiveProperties()->IsMultiLineText() ? GetClipboardText() : GetClipboardLine();
  if (text.empty()) return;
  if (!Focused()) return ReplaceSelectedText(text);
  const ScopedValue byUser(userInput_, true);
  std::string newText;
  int newSelStart = 0;
  if (!CalculateTextAfterReplace(text, newText, newSelStart)) return;
  // An item is shown as it is written in the list; an empty line is none.
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  if (style == esFixedList || style == esListText) {
    if (!newText.empty()) ShowDisplayValue(Variant(newText));
    return;
  }
  InnerEdit()->CallDefWndProc(WM_PASTE, 0, 0);
}
