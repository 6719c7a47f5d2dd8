#include "LibraryMessages.h"
#include "PendingMessages.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"

// How the window closes, and what becomes of the choice that was made in it. A press outside closes
// the window without asking here; then nothing is taken over.

void TcxCustomDropDownEdit::CloseUp(TcxEditCloseUpReason reason) {
  if (!HasPopupWindow()) return;
  const Alive alive(this);
  if (closeUpReason_ == curNone) closeUpReason_ = reason;
  bool accepted = false;
  Finally(
      [&] {
        LockingChangeEvents([&] {
          if (IsAccepting(reason)) TakePopupValue();
          accepted = true;
        });
      },
      [&] {
        if (!alive) return;
        // Refused, the choice stays open to be mended.
        if (!accepted) {
          closeUpReason_ = curNone;
          return;
        }
        hotAndOpen_ = false;
        if (popupWindow_) popupWindow_->CloseUp();
      });
}

void TcxCustomDropDownEdit::ShowDisplayValue(const Variant& value) {
  if (!UsesPopupList()) return Inherited::ShowDisplayValue(value);
  ClosingForAnother([&] { Inherited::ShowDisplayValue(value); });
}

void TcxCustomDropDownEdit::TakePopupValue() {
  if (IsLookupUsed()) {
    const Variant before = LookupData()->GetCurrentKey();
    {
      const ScopedCount assigning(valueAssigning_);
      LookupData()->SelectItem();
    }
    if (IsDying()) return;
    if (ModifiedAfterEnter() && !VarEqualsSameType(before, LookupData()->GetCurrentKey()))
      ModifiedByUser();
  }
  if (!IsDying() && !ActiveProperties()->PostsAfterCloseUp() && ActiveProperties()->ImmediatePost &&
      CanPostEditValue())
    PostEditValue(true);
}

void TcxCustomDropDownEdit::PopupClosed(TObject*) {
  if (IsDestroying()) return;
  DoFinalizePopup();
  RefreshAtCursor();
  if (!IsDying()) DoCloseUp();
  if (IsDying()) return;
  const TcxEditCloseUpReason reason = std::exchange(closeUpReason_, curNone);
  LockingChangeEvents([&] {
    if (IsAccepting(reason) && ActiveProperties()->PostsAfterCloseUp()) PostChoice();
  });
  RefreshAtCursor();
  if (!IsDying()) Invalidate();  // the focus frame comes back
}

void TcxCustomDropDownEdit::DoFinalizePopup() {
  if (!std::exchange(popupInitialized_, false) || IsDestroying()) return;
  if (IsLookupUsed()) LookupData()->RestoreListItemIndex();
  FireOfAll(&TcxCustomDropDownEditProperties::OnFinalizePopup, this);
}

void TcxCustomDropDownEdit::DoCloseUp() {
  const TcxEditCloseUpReason reason = closeUpReason_;
  FireOfAll(&TcxCustomDropDownEditProperties::OnClosePopup, this, reason);
  if (!IsDying()) FireOfAll(&TcxCustomDropDownEditProperties::OnCloseUp, this);
}

void TcxCustomDropDownEdit::AskCloseQuery(TObject*, bool& canClose) {
  FireOfAll(&TcxCustomDropDownEditProperties::OnCloseQuery, this, canClose);
}

// One that was to open and now will not.
void TcxCustomDropDownEdit::CancelWaitingPopup() {
  if (popupWindow_ && popupWindow_->HandleAllocated() &&
      RemovePendingMessages(popupWindow_->WindowHandle(), CXM_SHOWPOPUP, 0, true))
    PopupClosed(nullptr);
}
