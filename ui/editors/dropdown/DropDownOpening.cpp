#include "ContainerBorders.h"
#include "LibraryMessages.h"
#include "PendingMessages.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxTextEditView.h"
#include "WindowRoutines.h"

// How the window opens: it is prepared and laid out, and shown when the message that opened it has
// been handled.

void TcxCustomDropDownEdit::SetDroppedDown(bool value) {
  if (value == HasPopupWindow()) return;
  if (!value)
    CloseUp(curNone);
  else if (!IsPopupWaiting())
    DropDown();
}

bool TcxCustomDropDownEdit::IsPopupWaiting() const {
  return popupWindow_ && popupWindow_->HandleAllocated() &&
         HasPendingMessage(popupWindow_->WindowHandle(), CXM_SHOWPOPUP);
}

bool TcxCustomDropDownEdit::UsesPopupList() const {
  return IsLookupUsed() && !IsDesigning() && ActiveProperties()->HasPopupLookupList();
}

void TcxCustomDropDownEdit::DropDown() {
  if (IsDesigning() || !IsControlWindowVisible(this)) return;
  const Alive alive(this);
  DoInitPopup();
  if (!alive || !popupInitialized_ || HasPopupWindow()) return;
  if (!CanDropDown()) return DoFinalizePopup();
  try {
    LayoutPopupWindow();
    if (alive) PostPopupShowMessage(PopupWindow(), GetPopupFocusedControl());
  } catch (...) {
    if (alive) DoFinalizePopup();
    throw;
  }
}

void TcxCustomDropDownEdit::DoInitPopup() {
  if (popupInitialized_) return;
  popupInitialized_ = true;
  try {
    // Who only looks into a list that is filled anew for him has chosen nothing else.
    ActiveProperties()->Updating(
        [this] { FireOfAll(&TcxCustomDropDownEditProperties::OnInitPopup, this); });
  } catch (...) {
    popupInitialized_ = false;
    throw;
  }
  if (IsLookupUsed()) LookupData()->DropDownStarting();
}

// --- Layout ---

void TcxCustomDropDownEdit::LayoutPopupWindow() {
  TcxCustomEditPopupWindow* window = PopupWindow();
  window->SetCaptureFocus(ActiveProperties()->PopupTakesFocus());
  if (UsesPopupList()) LookupData()->PrepareList(window);
  if (IsDying()) return;
  SetupPopupWindow();
  window->Arrange();
}

void TcxCustomDropDownEdit::SetupPopupWindow() {
  const TcxCustomDropDownEditProperties* properties = ActiveProperties();
  const TcxCustomEditViewInfo* look = ViewInfo();
  constexpr TcxPopupHorzAlignment alignments[] = {phaLeft, phaRight, phaCenter};
  TcxCustomEditPopupWindow* window = PopupWindow();
  window->PopupDirection = properties->PopupDirection;
  window->HorzAlignment = alignments[properties->PopupAlignment()];
  window->VertAlignment = properties->PopupVertAlignment;
  window->Settings = {.AutoSize = properties->PopupAutoSize,
                      .Sizeable = properties->PopupSizeable(),
                      .MinWidth = properties->PopupMinWidth(),
                      .MinHeight = properties->PopupMinHeight(),
                      .Width = properties->PopupWidth(),
                      .Height = properties->PopupHeight()};
  if (const auto* data = static_cast<TcxCustomDropDownEditData*>(EditData());
      IsInplace() && properties->PopupSizeable() && data) {
    window->Settings.Width = data->PopupWidth;
    window->Settings.Height = data->PopupHeight;
  }
  TcxCustomEditPopupWindowViewInfo* info = window->ViewInfo();
  info->PopupBorderStyle = look->PopupBorderStyle;
  info->HasClientEdge = properties->PopupClientEdge();
  info->HasSysPanel = properties->PopupSysPanelStyle();
  info->HasCloseButton = Style()->PopupCloseButton();
  info->IsSizeable = properties->PopupSizeable();
  info->NativeStyle = look->NativeStyle;
  info->Shadow = look->Shadow;
}

void TcxCustomDropDownEdit::SetPopupContentBounds(const TRect& bounds) {
  if (UsesPopupList()) LookupData()->SetListSize(bounds);
}

TRect TcxCustomDropDownEdit::GetPopupOwnerBounds() {
  return {0, 0, Width(), Height() - (ViewInfo()->Shadow ? kContainerShadowWidth : 0)};
}

TWinControl* TcxCustomDropDownEdit::GetPopupFocusedControl() {
  if (UsesPopupList() && ActiveProperties()->PopupTakesFocus())
    if (auto* list = Cast<TWinControl>(LookupData()->GetActiveControl())) return list;
  return InnerControl();
}

// --- Shown ---

void TcxCustomDropDownEdit::PopupShown(TObject*) {
  // It may have opened under a mouse that rests.
  hotAndOpen_ = PtInRect(GetBounds(), ScreenToClient(GetMouseCursorPosition()));
  RefreshAtCursor();
  if (HasPopupWindow()) popupWindow_->ArrangeContent();
  if (IsDying()) return;
  DoPopup();
  UpdateDrawValue();
  const TcxCustomDropDownEditProperties* properties = ActiveProperties();
  if (IsLookupUsed() && FindSelection() && properties->ImmediateDropDown &&
      ActiveProperties()->PopupTakesFocus())
    LookupData()->DropDownShown(GetDisplayText().substr(0, SelStart()));
}

void TcxCustomDropDownEdit::DoPopup() {
  closeUpReason_ = curNone;
  // As before it opens: who only looks has chosen nothing else. It stays open where that has gone.
  const auto telling = Telling();
  ActiveProperties()->Updating(
      [this] { FireOfAll(&TcxCustomDropDownEditProperties::OnPopup, this); });
}
