#include "TCustomForm.h"
#include "TcxCustomEdit.h"

// Coming to an editor and leaving it. Who leaves has the value validated; a refused one keeps the
// focus here.

void TcxCustomEdit::DoEnter() {
  const Alive alive(this);
  HandleEnter();
  if (alive) RefreshAtCursor();
}

void TcxCustomEdit::HandleEnter() {
  if (IsDestroying() || ignoreFocusEvents_) return;
  const Alive alive(this);
  {
    const auto kept = KeepModifiedFlags();
    Inherited::DoEnter();
    if (!alive) return;
    if (NeedsBindingUpdateOnFocusChange()) dataBinding_->RefreshDisplay();
    if (!alive) return;
    KeepForEsc();
    if (NeedsBindingUpdateOnFocusChange()) RefreshDisplayValue();
  }
  EndEditing();
}

void TcxCustomEdit::KeepForEsc() {
  if (ActiveProperties()->CanRestorePreviousValue()) valueAtEntry_ = GetEditValue();
}

bool TcxCustomEdit::AcceptEntry() {
  const Alive alive(this);
  bool accepted = false;
  LockingChangeEvents([&] {
    accepted = ValidateEdit(true);
    if (alive && accepted && !inplace_ && CanPostEditValue()) PostEditValue(false);
  });
  return accepted;
}

void TcxCustomEdit::FinishEditing() {
  const Alive alive(this);
  const ScopedValue byCode(userInput_, false);
  AcceptEntry();
  if (alive) Inherited::FinishEditing();
}

void TcxCustomEdit::DoExit() {
  const Alive alive(this);
  if (IsDestroying() || ignoreFocusEvents_) return;
  const ScopedValue byCode(userInput_, false);
  bool accepted = false;
  try {
    accepted = AcceptEntry();
  } catch (...) {
    // Nobody can come back and put it right: the value is shown again.
    if (alive && !CanFocus()) {
      RefreshDisplayValue();
      if (alive) EndEditing();
    }
    throw;
  }
  if (!alive || !accepted) return;
  {
    const auto kept = KeepModifiedFlags();
    if (NeedsBindingUpdateOnFocusChange()) dataBinding_->RefreshDisplay();
    if (!alive) return;
    UpdateDrawValue();
    RefreshAtCursor();
  }
  Inherited::DoExit();
  if (alive) EndEditing();
}

void TcxCustomEdit::FocusChanged() {
  if (IsDestroying() || ignoreFocusEvents_) return;
  const bool isFocused = Focused() && (HasPopupWindow() || IsFormActive(GetParentForm(this)));
  if (isFocused == wasFocused_) return;
  wasFocused_ = isFocused;
  const Alive alive(this);
  Inherited::FocusChanged();
  if (alive) OnFocusChanged(this);
  if (alive) EditFocusChanged();
}

void TcxCustomEdit::EditFocusChanged() {
  UpdateDrawValue();
}

bool TcxCustomEdit::IsActiveControl() {
  if (Focused()) return true;
  const TCustomForm* form = GetParentForm(this);
  const TWinControl* active = form ? form->ActiveControl() : nullptr;
  return active && (active == this || active == InnerControl());
}

void TcxCustomEdit::CreateHandle() {
  const Alive alive(this);
  Inherited::CreateHandle();
  if (alive && Focused()) FocusInnerControl();
}
