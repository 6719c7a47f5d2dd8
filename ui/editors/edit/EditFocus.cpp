#include "TCustomForm.h"
#include "TcxCustomEdit.h"

// Coming to an editor and leaving it. Who leaves has the value validated; a refused one keeps the
// focus here.

void TcxCustomEdit::DoEnter() {
  HandleEnter();
  RefreshAtCursor();
}

void TcxCustomEdit::HandleEnter() {
  if (IsDestroying() || ignoreFocusEvents_) return;
  {
    const auto kept = KeepState();
    // One types here also where the program's handler raises.
    Finally([this] { Inherited::DoEnter(); },
            [this] {
              if (!IsDying()) ShowForFocus();
              if (!IsDying()) KeepForEsc();
            });
    if (IsDying()) return;
  }
  EndEditing();
}

// Who edits a value may see it otherwise, without a unit or with a mask: that is no change.
void TcxCustomEdit::ShowForFocus() {
  LockingChangeEvents([&] { dataBinding_->RefreshDisplay(); }, false);
}

void TcxCustomEdit::KeepForEsc() {
  if (ActiveProperties()->CanRestorePreviousValue()) valueAtEntry_ = EditValue();
}

bool TcxCustomEdit::AcceptEntry(bool goesOnTyping) {
  bool accepted = false;
  try {
    LockingChangeEvents([&] {
      accepted = ValidateEntry(true, goesOnTyping);
      if (accepted && !inplace_ && CanPostEditValue()) PostEditValue(false);
    });
  } catch (...) {
    // Nobody can come back and put it right: the value is shown again.
    if (!IsDying() && !CanFocus()) {
      RefreshDisplayValue();
      EndEditing();
    }
    throw;
  }
  return accepted;
}

void TcxCustomEdit::FinishTyping() {
  FinishEntry(true);
  if (!IsDying()) Inherited::FinishTyping();
}

void TcxCustomEdit::FinishEntry(bool goesOnTyping) {
  const ScopedValue byCode(userInput_, false);
  const bool accepted = AcceptEntry(goesOnTyping);
  if (IsDying() || !accepted || inplace_) return;
  // It may have been stored: Esc goes back no further.
  KeepForEsc();
  EndEditing();
}

void TcxCustomEdit::DoExit() {
  if (IsDestroying() || ignoreFocusEvents_) return;
  const ScopedValue byCode(userInput_, false);
  const bool accepted = AcceptEntry(false);
  if (IsDying() || !accepted) return;
  ShowAsLeft();
  if (IsDying()) return;
  Inherited::DoExit();
  EndEditing();
}

void TcxCustomEdit::ShowAsLeft() {
  const auto kept = KeepState();
  ShowForFocus();
  if (IsDying()) return;
  UpdateDrawValue();
  RefreshAtCursor();
}

// Enter has closed it from here: nobody leaves the field, and it is shown again as it stands.
void TcxCustomEdit::WindowClosed() {
  if (!inplace_ && !ModifiedAfterEnter() && !IsActiveControl()) ShowAsLeft();
}

void TcxCustomEdit::FocusChanged() {
  if (IsDestroying() || ignoreFocusEvents_) return;
  const bool isFocused = Focused() && (HasPopupWindow() || IsFormActive(GetParentForm(this)));
  if (isFocused == wasFocused_) {
    // Its window has closed while another program had the keyboard.
    if (isFocused && HasFocus() && !ViewInfo()->Focused) RefreshAtCursor();
    return;
  }
  wasFocused_ = isFocused;
  Inherited::FocusChanged();
  if (!IsDying()) OnFocusChanged(this);
  if (!IsDying()) EditFocusChanged();
}

void TcxCustomEdit::EditFocusChanged() {
  UpdateDrawValue();
}

bool TcxCustomEdit::IsActiveControl() {
  // Its page has closed under the hands that were typing.
  if (Focused() || (IsDestroying() && IsEntryOpen())) return true;
  const TCustomForm* form = GetParentForm(this);
  const TWinControl* active = form ? form->ActiveControl() : nullptr;
  return active && (active == this || active == InnerControl());
}

void TcxCustomEdit::CreateHandle() {
  Inherited::CreateHandle();
  if (Focused()) FocusInnerControl();
}
