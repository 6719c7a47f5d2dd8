#include "EditTexts.h"
#include "Input.h"
#include "Keys.h"
#include "LookupStrings.h"
#include "MessageLoop.h"
#include "TMenuItem.h"
#include "TStrings.h"
#include "TcxCustomInnerTextEdit.h"
#include "TcxEditButtons.h"
#include "TcxTextEdit.h"
#include "Text.h"
#include "VariantTexts.h"

// Keys, and the list of texts behind the editor: what is typed is looked for at the beginnings of
// its items, and the first that fits completes it.

// The field whose handler hears of its value, not of a text on its way there.
static TcxCustomTextEdit* valueTeller = nullptr;

void TcxCustomTextEdit::SetFindSelection(bool value) {
  if (findSelection_ == value || !HandleAllocated()) return;
  findSelection_ = value;
  RefreshAtCursor();
  UpdateDrawValue();
}

// --- The current item ---

int TcxCustomTextEdit::ItemIndex() {
  if (!lookupData_) return -1;
  // While one is being chosen, the value is still that of the former one.
  const bool isSettled = valueAssigning_ == 0;
  return LookupKeyToItemIndex(isSettled ? lookupData_->FindCurrentKey()
                                        : lookupData_->GetCurrentKey());
}

TObject* TcxCustomTextEdit::GetSelectedLookupItem() {
  const int index = ItemIndex();
  const TStrings* items = ActiveProperties()->LookupItems();
  return index >= 0 && index < items->Count() ? items->GetObject(index) : nullptr;
}

Variant TcxCustomTextEdit::LookupKeyToEditValue(const Variant& key) {
  return DisplayValueToEditValue(Variant(lookupData_->GetDisplayText(key)), false);
}

void TcxCustomTextEdit::SetItemIndex(int value) {
  if (!lookupData_) return;
  // Another field answers what was entered here: a text that is no item stays.
  if (IsTellingChange() && value == ItemIndex() && (value >= 0 || valueTeller != this)) return;
  const Alive alive(this);
  NoteChosen();
  if (!alive) return;
  const int before = ItemIndex();
  // The item that somebody's letters have found: he goes on behind them.
  const bool isFound = IsEntryOpen() && !IsEntered() && value >= 0 && value == before;
  const std::string typed = GetDisplayText();
  const int start = SelStart();
  const int length = SelLength();
  {
    const ScopedCount assigning(valueAssigning_);
    lookupData_->SetCurrentKey(ItemIndexToLookupKey(value));
    if (!alive) return;
    // In place of a free text's item those who have heard of it may have set something else.
    const bool stays = ActiveProperties()->GetEditingStyle() == esFreeText && ItemIndex() != value;
    const Variant newValue = LookupKeyToEditValue(lookupData_->GetCurrentKey());
    const auto taking = TakingLookupItem();
    if (!stays && !VarEqualsSameType(newValue, GetEditValue())) SetEditValue(newValue);
  }
  if (!alive) return;
  KeepForEsc();
  if (ItemIndex() == before) {
    if (isFound && AnsiSameText(typed, GetDisplayText())) SetSelection(start, length);
    return SelectEntered();
  }
  ValueReplaced();
  Click();
}

void TcxCustomTextEdit::AcceptCurrentLookupItem() {
  const Variant newValue = LookupKeyToEditValue(lookupData_->GetCurrentKey());
  const bool changed = !VarEqualsSameType(newValue, GetEditValue());
  if (changed && !DoEditing()) return;
  {
    const auto kept = KeepState();
    const auto taking = TakingLookupItem();
    const ScopedValue byUser(userInput_, true);
    if (changed)
      SetEditValueUnlocked(newValue);
    else
      RefreshDisplayValue();
  }
  if (IsDying()) return;
  if (changed) SetModifiedAfterValidation(true);
  SelectAllText();
  RefreshAtCursor();
}

void TcxCustomTextEdit::DoOnNewLookupDisplayText(const std::string& text) {
  FireOfAll(&TcxCustomTextEditProperties::OnNewLookupDisplayText, this, text);
}

void TcxCustomTextEdit::SynchronizeLookupText(bool hadItem) {
  if (InnerEditLost()) return;
  TcxCustomTextEditProperties* properties = ActiveProperties();
  const TcxEditEditingStyle style = properties->GetEditingStyle();
  if (style == esFreeText || style == esNoTyping) {
    if (!ModifiedAfterEnter()) DataBinding()->RefreshDisplay();
    return;
  }
  // Whoever hears of the item may put it elsewhere: it is judged when he is done.
  const bool isTold = toldItem_ && VarEqualsSameType(*toldItem_, GetEditValue());
  // Where there was none, the list may be filled only now, item by item, with that of the value.
  const bool keepsValue = !hadItem || (!isTold && (IsInplace() || IsDataBound()));
  if (keepsValue && !IsEntryOpen()) return RefreshDisplayValue();
  const std::string text = GetDisplayText();
  // What somebody types there is judged when he is done: a list may be filled meanwhile. An item
  // that he has chosen is the value already, and may go.
  const bool isChosen = hadItem && HasLookupItems() && VariantToAnsiString(GetEditValue()) == text;
  if (style == esListText && IsEntryOpen() && !isChosen) return;
  const std::string name =
      hadItem ? TLookupStrings::NewName(properties->LookupItems(), text) : std::string();
  const bool isNone = text.empty() && name.empty();
  const bool hasOtherCapitals = name != text && AnsiSameText(name, text);
  if (!IsLookupUsed() || isNone) return;
  if (properties->IsLookupItem(text) && !hasOtherCapitals) return;
  {
    const auto kept = KeepState();
    ShowDisplayValue(name.empty() ? properties->GetEmptyDisplayValue() : Variant(name));
  }
  if (!IsDying() && !ModifiedAfterEnter() && !isTold) RefreshEditValue();
}

// A handler may take the chosen item away, or rename it. One that a list filled anew has stays.
void TcxCustomTextEdit::DoOnEditValueChanged() {
  const MessageScope memory;
  const ScopedValue byProgram(takingLookupItem_, false);
  const TcxEditEditingStyle style = ActiveProperties()->GetEditingStyle();
  const bool isItem = IsLookupUsed() && (style == esListText || style == esFixedList);
  const Variant told = GetEditValue();
  const auto isThere = [this](const Variant& value) {
    return ActiveProperties()->IsLookupItem(VariantToAnsiString(value));
  };
  const bool isOwn = ModifiedAfterEnter() || !(IsInplace() || IsDataBound());
  const bool wasThere = isItem && isOwn && isThere(told);
  {
    const ScopedValue telling(valueTeller, this);
    const ScopedValue item(toldItem_, wasThere ? &told : nullptr);
    Inherited::DoOnEditValueChanged();
  }
  if (!wasThere || IsDying() || !VarEqualsSameType(told, GetEditValue())) return;
  if (isThere(told)) {
    if (GetDisplayText() != VariantToAnsiString(told)) RefreshDisplayValue();
    return;
  }
  const bool isRenamed = !GetDisplayText().empty() && isThere(GetDisplayText());
  if (!isRenamed) ShowDisplayValue(ActiveProperties()->GetEmptyDisplayValue());
  // Who has renamed it knows: told again, he would do it again.
  if (!IsDying()) LockingChangeEvents([this] { RefreshEditValue(); }, !isRenamed);
}

// What a handler sets has an item of its own, also while letters find one.
void TcxCustomTextEdit::DoOnChange() {
  const MessageScope memory;
  const ScopedValue byProgram(takingLookupItem_, false);
  const ScopedValue telling(valueTeller, nullptr);
  Inherited::DoOnChange();
}

// --- Which keys change the text ---

// What is no number shows, and is refused as a whole.
bool TcxCustomTextEdit::IsValidChar(char key) {
  return ActiveProperties()->EditsNumbers() ||
         ActiveProperties()->ValidChars.test(static_cast<unsigned char>(key)) ||
         Inherited::IsValidChar(key);
}

// Where there is no text, there is nothing to delete.
bool TcxCustomTextEdit::IsEditModifyingChar(char key) {
  return key == '\b' ? !GetDisplayText().empty() : IsEditKeyMessage(key);
}

bool TcxCustomTextEdit::IsEditModifyingKey(std::uint16_t key, TShiftState shift) {
  const bool deletes = key == VK_DELETE && !GetDisplayText().empty();
  const bool changes = deletes || Inherited::IsEditModifyingKey(key, shift);
  if (!HasLookupItems() || !CanStepItemByKeyOrWheel(false)) return changes;
  switch (key) {
    case VK_PRIOR:
    case VK_NEXT:
      return !HasPopupWindow();
    case VK_UP:
    case VK_DOWN:
      return !HasPopupWindow() && !shift.Has(ssAlt);
    default:
      return changes;
  }
}

// --- Typing ---

void TcxCustomTextEdit::HandleEditKeyPress(char& key) {
  Inherited::HandleEditKeyPress(key);
  if (!key || !IsLookupUsed() || !IsTextOrBackspace(key)) return;
  const ScopedValue byUser(userInput_, true);
  const ScopedCount assigning(valueAssigning_);
  const auto leading = typeAhead_.Leading();
  const Variant before = lookupData_->GetCurrentKey();
  const auto search = [&] {
    if (key == '\b')
      SearchBack(key);
    else if (SearchWith(key))
      key = '\0';
  };
  // A fixed list has nothing to undo: one chooses in it.
  if (ActiveProperties()->GetEditingStyle() == esFixedList)
    search();
  else
    ShowingByLetter(search);
  if (IsDying() || VarEqualsSameType(before, lookupData_->GetCurrentKey())) return;
  ModifiedByUser();
}

// Shows the first item that begins with the text, its rest selected; with `next` the one behind the
// current item, round the end.
bool TcxCustomTextEdit::Locate(std::string text, bool next) {
  const std::string typed = text;
  std::string tail;
  bool found =
      (next && lookupData_->Locate(text, tail, true)) || lookupData_->Locate(text, tail, false);
  // Of two that differ by capitals alone, the one that is written so.
  if (std::string whole = typed + tail, rest; found && !next && !tail.empty()) {
    lookupData_->Locate(whole, rest, false);
    text = whole.substr(0, typed.size());
  }
  // One that is too long completes nothing.
  const auto longest = static_cast<std::size_t>(ActiveProperties()->MaxLength());
  if (ActiveProperties()->GetEditingStyle() == esFreeText && longest > 0 &&
      text.size() + tail.size() > longest)
    found = false;
  findSelection_ = found && !text.empty();
  if (text.empty() && ActiveProperties()->GetEditingStyle() != esFixedList)
    SetInternalDisplayValue(Variant(std::string()));
  if (found)
    DataBinding()->ShowDisplayValue(
        Variant(ConvertCharCase(text + tail, ActiveProperties()->CharCase())));
  if (IsDying()) return false;
  if (found) PutSelection(static_cast<int>(text.size()), static_cast<int>(tail.size()));
  UpdateDrawValue();
  return found;
}

bool TcxCustomTextEdit::SearchWith(char& key) {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  const TcxEditEditingStyle style = properties->GetEditingStyle();
  const bool isList = style == esListText || style == esFixedList;
  if (!isList && !properties->IncrementalSearch()) return false;
  const std::string text = GetDisplayText();
  const int start = innerTextEdit_->GetSelStart();
  const int length = innerTextEdit_->GetSelLength();
  const auto size = static_cast<int>(text.size());
  // In free text only what is typed at its end can be completed.
  if (!isList && start + length != size) return false;
  const auto taking = TakingLookupItem();
  if (style == esFixedList) {
    SearchInFixedList(key);
    return true;
  }
  std::string typed = text;
  typed.replace(start, length, 1, key);
  // What is no item shows, and is refused as a whole.
  return Locate(typed);
}

void TcxCustomTextEdit::SearchInFixedList(char key) {
  // After a pause a letter begins anew or, where no item does so, goes on with what is marked.
  std::string marked;
  if (typeAhead_.IsOver()) {
    textBeforeWord_ = GetDisplayText();
    if (findSelection_) marked = textBeforeWord_.substr(0, SelStart()) + key;
  }
  // The letter that has found the item leads on to the next one, also after a pause.
  const bool leadsOn = findSelection_ && typeAhead_.IsOnly(key);
  const std::string word = typeAhead_.Add(key);
  for (const auto& [beginning, next] : {std::pair{word, leadsOn && word.size() == 1},
                                        {typeAhead_.RepeatedLetter(), leadsOn},
                                        {marked, false}}) {
    if (IsDying()) return;
    if (beginning.empty() || !Locate(beginning, next)) continue;
    if (beginning == marked) {
      typeAhead_.End();
      for (const char letter : marked) typeAhead_.Add(letter);
    }
    const std::string item = GetDisplayText();
    if (item.size() == typeAhead_.Text().size()) textBeforeWord_ = item;
    return;
  }
  if (IsDying()) return;
  if (key != '\b') Beep();
  // Who hears of the text finds its item.
  LockingChangeEvents([&] {
    DataBinding()->ShowDisplayValue(textBeforeWord_);
    lookupData_->SyncWithEditText();
    lookupData_->RestoreListItemIndex();
  });
}

void TcxCustomTextEdit::EndWord() {
  if (typeAhead_.Text().empty()) return;
  typeAhead_.End();
  SetFindSelection(false);
}

// Where the program chooses an item, perhaps the same one, a slip leaves that, and nothing of it is
// marked as found.
void TcxCustomTextEdit::NoteChosen() {
  if (typeAhead_.IsLeading() || typeAhead_.Text().empty()) return;
  textBeforeWord_ = GetDisplayText();
  SetFindSelection(false);
}

void TcxCustomTextEdit::SearchBack(char& key) {
  TcxCustomTextEditProperties* properties = ActiveProperties();
  const TcxEditEditingStyle style = properties->GetEditingStyle();
  if (style == esFixedList && !typeAhead_.IsOver()) {
    const auto taking = TakingLookupItem();
    return SearchInFixedList(std::exchange(key, '\0'));
  }
  if (style == esFixedList && !properties->FixedListSelection()) {
    key = '\0';
    return SetFindSelection(false);
  }
  // From a free text it takes what was proposed, or else the last letter.
  if (style == esNoTyping || style == esFreeText) return;
  const std::string text = GetDisplayText();
  if (style == esListText && !text.empty() && !findSelection_) {
    innerTextEdit_->SetSelLength(static_cast<int>(text.size()) - innerTextEdit_->GetSelStart());
    findSelection_ = true;
  }
  if (findSelection_) {
    const auto taking = TakingLookupItem();
    const int start = innerTextEdit_->GetSelStart();
    if (Locate(text.substr(0, std::max(start - 1, 0)))) key = '\0';
  }
  if (style == esFixedList) key = '\0';
}

void TcxCustomTextEdit::CharHandled(bool changedText) {
  if (changedText) SetFindSelection(false);
}

// --- Other keys ---

void TcxCustomTextEdit::UseUpKey(std::uint16_t& key, TShiftState shift) {
  DoAfterKeyDown(key, shift);
  key = 0;
}

namespace {

TcxLookupStep StepOf(std::uint16_t key, bool far) {
  switch (key) {
    case VK_PRIOR:
      return far ? lsFirst : lsPageUp;
    case VK_NEXT:
      return far ? lsLast : lsPageDown;
    case VK_HOME:
      return lsFirst;
    case VK_END:
      return lsLast;
    default:
      return key == VK_UP ? lsPrior : lsNext;
  }
}

}  // namespace

void TcxCustomTextEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  typeAhead_.KeyDown(key);
  if (key == VK_ESCAPE && ActiveProperties()->GetEditingStyle() == esFixedList)
    SetFindSelection(false);
  // Who selects all, say, begins anew; both together write letters. The key alone may lead to a
  // command that leaves all as it is.
  const bool isOther = key != VK_CONTROL && shift.Has(ssCtrl) && !shift.Has(ssAlt);
  if (isOther) typeAhead_.End();
  Inherited::KeyDown(key, shift);
}

void TcxCustomTextEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  const bool isList = ActiveProperties()->GetEditingStyle() == esFixedList;
  const bool isOwnKey =
      ShortCut(key, shift) == ActiveProperties()->ClearKey || IsButtonClickKey(key, shift);
  if (isList && !isOwnKey && (key == VK_LEFT || key == VK_RIGHT || key == VK_DELETE)) {
    SetFindSelection(false);
    if (!IsDying()) UseUpKey(key, shift);
    return;
  }
  if (key == VK_DELETE) StepOverThousandSeparator();
  const bool takesFound = key == VK_RETURN && findSelection_ && IsLookupUsed();
  Inherited::HandleEditKeyDown(key, shift);
  if (IsDying()) return;
  if (takesFound) {
    lookupData_->SelectItem();
    SelectAllText();
  }
  switch (key) {
    case VK_LEFT:
    case VK_RIGHT:
    case VK_DELETE:
      return SetFindSelection(false);
    case VK_HOME:
    case VK_END:
      if (!isList) {
        if (key == VK_END && innerTextEdit_->GetSelLength() == 0) SetFindSelection(false);
        return;
      }
      [[fallthrough]];
    case VK_PRIOR:
    case VK_NEXT:
    case VK_UP:
    case VK_DOWN:
      if (HasLookupItems() && CanStepItemByKeyOrWheel(false)) {
        return StepItem(StepOf(std::exchange(key, 0), shift.Has(ssCtrl)));
      }
      if (!innerTextEdit_->IsMultiLine()) UseUpKey(key, shift);
      return;
    default:
      return;
  }
}

void TcxCustomTextEdit::StepItem(TcxLookupStep step, bool cycle) {
  // In an open list only the highlight moves.
  if (!HasPopupWindow() && !DoEditing()) return;
  LockingChangeEvents([&] {
    const Variant before = lookupData_->GetCurrentKey();
    {
      const ScopedCount assigning(valueAssigning_);
      const ScopedValue stepping(steppingItem_, true);
      lookupData_->Go(step, cycle);
    }
    if (IsDying() || VarEqualsSameType(before, lookupData_->GetCurrentKey())) return;
    ModifiedByUser();
    PostChoice();
  });
}

bool TcxCustomTextEdit::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  if (HasPopupWindow() || !HasLookupItems() || !CanStepItemByKeyOrWheel(true)) return false;
  if (IsInplace() && !ActiveProperties()->UseMouseWheel && !shift.Has(ssCtrl)) return false;
  StepItem(wheelDelta > 0 ? lsPrior : lsNext);
  return true;
}

// --- Started by a key ---

void TcxCustomTextEdit::ActivationKeyWndProc(TMessage& message) {
  Inherited::ActivationKeyWndProc(message);
  if (IsDying() || message.Msg != WM_SETFOCUS || !ActiveProperties()->AutoSelect()) return;
  // The character replaces what stands there, and stays after a message that it has set off.
  if (!IsTellingChange()) SelectAllText();
}
