#include "Input.h"
#include "TCustomForm.h"
#include "TMenuItem.h"
#include "TcxCustomEdit.h"
#include "TcxEditButtons.h"

// What every editor does with a key before its own kind does. What it has no use for goes to
// OnAfterKeyDown, by which a grid moves on.

void TcxCustomEdit::KeyDown(std::uint16_t& key, TShiftState shift) {
  escHandled_ = false;
  if (IsKeyForHandlers(key, shift)) Inherited::KeyDown(key, shift);
  if (key && HandleAllocated()) HandleEditKeyDown(key, shift);
  if (!IsDying() && key && IsKeyForAfterKeyDown(key, shift)) DoAfterKeyDown(key, shift);
}

void TcxCustomEdit::HandleEditKeyDown(std::uint16_t& key, TShiftState shift) {
  TcxCustomEditProperties* properties = ActiveProperties();
  const TShortCut shortCut = ShortCut(key, shift);
  if (properties->ClearKey && shortCut == properties->ClearKey) {
    key = 0;
    return ClearByUser();
  }
  if (IsButtonClickKey(key, shift)) {
    key = 0;
    UseKeyUp();
    return ClickDefaultButton();
  }
  if (!AllowKeyDown(key, shift)) {
    if (!IsDying()) DoAfterKeyDown(key, shift);
    key = 0;
    return;
  }
  switch (key) {
    case VK_TAB:
      if (Focused() && !shift.Has(ssAlt) && !shift.Has(ssCtrl) && !properties->WantsTabs())
        MoveFocusByTab(key, shift);
      return;
    case VK_RETURN:
      if (!properties->ValidateOnEnter) return;
      key = 0;
      return LockingChangeEvents([&] {
        if (ValidateEdit(true) && CanPostEditValue()) PostEditValue(false);
      });
    case VK_ESCAPE:
      if (!ModifiedAfterEnter() || (!IsDataBound() && !properties->CanRestorePreviousValue()))
        return;
      key = 0;
      escHandled_ = true;
      return LockingChangeEvents([&] {
        dataBinding_->ResetEdit();
        state_.edit = true;
      });
    default:
      if (HandlesNavigationKeys() || key < VK_PRIOR || key > VK_DOWN) return;
      DoAfterKeyDown(key, shift);
      key = 0;
  }
}

void TcxCustomEdit::ClearByUser() {
  const ScopedValue byUser(userInput_, true);
  LockingChangeEvents([&] {
    SetEditValueUnlocked(GetEmptyValue());
    if (IsDying()) return;
    PostIfImmediate();
    PutEntry(Entry::Taken);
  });
}

void TcxCustomEdit::MoveFocusByTab(std::uint16_t& key, TShiftState shift) {
  TCustomForm* form = GetParentForm(this);
  // Who hears that its list closes, or of the value as written, may lead on or switch it off.
  const ObjectLink from(form ? form->ActiveControl() : nullptr);
  HandleTabKey(shift);
  if (!IsDying()) DoAfterKeyDown(key, shift);
  if (!key) return;
  key = 0;
  if (!form || IsDying()) return;
  // He is done with it, and sees what a handler that refuses the text has made of it.
  const auto tell = [&] {
    if (!inplace_) FinishEntry(false);
  };
  const bool forward = !shift.Has(ssShift);
  const ObjectLink next(form->FindNextControl(from.Get(), forward, true, false));
  const HWND ahead = GetNextActiveWindow();
  if (form->IsLedBy(tell) || GetNextActiveWindow() != ahead) return;
  if (form->ActiveControl() && form->ActiveControl() != from.Get()) return;
  // An emptied row may have gone with its field.
  if (IsDying()) return next && next->CanFocus() ? next->SetFocus() : void();
  form->SelectNext(from.Get(), forward, true);
  if (!InnerEditLost() && HandleAllocated() && GetFocus() == WindowHandle())
    innerEdit_->SafelySetFocus();
}

bool TcxCustomEdit::AllowKeyDown(std::uint16_t& key, TShiftState shift) {
  return !IsEditModifyingKey(key, shift) || DoEditing();
}

void TcxCustomEdit::KeyPress(char& key) {
  // Of the key that took the value back.
  if (key == VK_ESCAPE && std::exchange(escHandled_, false)) {
    key = 0;
    return;
  }
  Inherited::KeyPress(key);
  if (!key || !HandleAllocated()) return;
  // Ctrl+Backspace: a Backspace to the editor, a word to its field.
  constexpr char kDeleteWord = 127;
  const bool deletesWord = key == kDeleteWord;
  if (deletesWord) key = '\b';
  HandleEditKeyPress(key);
  if (deletesWord && key) key = kDeleteWord;
}

bool TcxCustomEdit::AllowKeyPress(char& key) {
  if (static_cast<unsigned char>(key) >= ' ' && !IsValidChar(key)) {
    key = 0;
    Beep();
  } else if (IsEditModifyingChar(key) && !DoEditing()) {
    key = 0;
  }
  return key != 0;
}

bool TcxCustomEdit::IsValidChar(char key) {
  IcxEditDefaultValuesProvider* data = ActiveProperties()->DefaultValuesProvider();
  return !data || data->IsValidChar(key) || data->AllowsAnyText();
}

void TcxCustomEdit::KeyUp(std::uint16_t& key, TShiftState shift) {
  Inherited::KeyUp(key, shift);
  if (key) HandleEditKeyUp(key, shift);
}

bool TcxCustomEdit::IsButtonClickKey(std::uint16_t key, TShiftState shift) {
  TcxCustomEditProperties* properties = ActiveProperties();
  return key && properties->Buttons()->DefaultButtonIndex() >= 0 &&
         ShortCut(key, shift) == properties->ClickKey;
}
