#include "TcxCustomDropDownEdit.h"

#include "ContainerBorders.h"
#include "LibraryMessages.h"
#include "MessageLoop.h"
#include "PendingMessages.h"
#include "TcxCustomEditPopupWindow.h"
#include "TcxDropDownEditView.h"
#include "TcxEditPopupControlLookAndFeel.h"

// Life of a drop-down editor, its look, and how it works in a cell.

void TcxCustomDropDownEdit::Initialize() {
  popupLookAndFeel_ =
      New<TcxEditPopupControlLookAndFeel>(&TcxEditPopupControlLookAndFeel::CreateOwned, this);
  Inherited::Initialize();
}

void TcxCustomDropDownEdit::Destroy() {
  if (popupInitialized_) DoFinalizePopup();
  if (IcxTextEditLookupData* lookup = LookupData()) lookup->EditDestroying();
  Free(popupWindow_);
}

void TcxCustomDropDownEdit::FreeParts() {
  Free(popupLookAndFeel_);
}

// The window belongs to the editor's own: its handle goes first.
void TcxCustomDropDownEdit::DestroyWnd() {
  if (!IsDestroying()) {
    CloseUp(curNone);
    DoFinalizePopup();
    if (IsDying()) return;
  }
  Free(popupWindow_);
  layoutWaits_ = false;
  Inherited::DestroyWnd();
}

TcxCustomEditPopupWindow* TcxCustomDropDownEdit::PopupWindow() {
  if (popupWindow_ || IsDestroying()) return popupWindow_;
  popupWindow_ = ActiveProperties()->GetPopupWindowClass().New(
      &TcxCustomEditPopupWindow::CreateForOwner, this);
  popupWindow_->SetBiDiMode(BiDiMode());
  popupWindow_->OnShowed = TNotifyEvent::Of<&TcxCustomDropDownEdit::PopupShown>(this);
  popupWindow_->OnClosed = TNotifyEvent::Of<&TcxCustomDropDownEdit::PopupClosed>(this);
  popupWindow_->OnCloseQuery = TCloseQueryEvent::Of<&TcxCustomDropDownEdit::AskCloseQuery>(this);
  return popupWindow_;
}

bool TcxCustomDropDownEdit::HasPopupWindow() const {
  return popupWindow_ && popupWindow_->IsOpen();
}

bool TcxCustomDropDownEdit::Focused() {
  return Inherited::Focused() || (popupWindow_ && popupWindow_->Focused());
}

USES_CLASS(TcxCustomDropDownEdit, GetInnerEditClass, TcxCustomDropDownInnerEdit)
USES_CLASS(TcxCustomDropDownEdit, GetEditDataClass, TcxCustomDropDownEditData)

TcxContainerStyleValues TcxCustomDropDownEdit::GetUnpublishedStyleValues() const {
  return Inherited::GetUnpublishedStyleValues() -
         TcxContainerStyleValues{csvButtonStyle, csvButtonTransparency, csvPopupBorderStyle,
                                 csvGradientButtons};
}

// --- Look ---

void TcxCustomDropDownEdit::InitializeViewData(TcxCustomEditViewData* viewData) {
  Inherited::InitializeViewData(viewData);
  auto* own = static_cast<TcxCustomDropDownEditViewData*>(viewData);
  own->HasPopupWindow = HasPopupWindow();
  own->HotAndOpen = hotAndOpen_;
}

bool TcxCustomDropDownEdit::RefreshContainer(TPoint point, TcxMouseButton button, TShiftState shift,
                                             bool isMouseEvent) {
  // First, or the arrow would stay lit until the mouse comes back.
  if (isMouseEvent && !PtInRect(GetBounds(), point)) hotAndOpen_ = false;
  if (!Inherited::RefreshContainer(point, button, shift, isMouseEvent)) return false;
  if (isMouseEvent) hotAndOpen_ = HasPopupWindow() && PtInRect(GetBounds(), point);
  popupLookAndFeel_->Synchronize();
  return true;
}

void TcxCustomDropDownEdit::ContainerStyleChanged(TObject* sender) {
  const Alive alive(this);
  Inherited::ContainerStyleChanged(sender);
  if (alive && popupLookAndFeel_) popupLookAndFeel_->Synchronize();
}

void TcxCustomDropDownEdit::ActivePropertiesChanged(TObject* sender) {
  if (!ActiveProperties()->PopupSizeable()) popupSizeChangedByUser_ = false;
  Inherited::ActivePropertiesChanged(sender);
  if (IsDying() || !HasPopupWindow()) return;
  if (!UsesPopupList() || !HandleAllocated()) return LayoutPopupWindow();
  // Once for all items of a list that is filled while it is open.
  if (!std::exchange(layoutWaits_, true)) PostMessage(Handle(), CXM_LAYOUTPOPUP);
}

// --- In a cell ---

void TcxCustomDropDownEdit::InitializeEditData() {
  auto* data = static_cast<TcxCustomDropDownEditData*>(EditData());
  data->HasPopupSize = false;
  data->PopupWidth = ActiveProperties()->PopupWidth();
  data->PopupHeight = ActiveProperties()->PopupHeight();
}

void TcxCustomDropDownEdit::Activate(TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::Activate(editData);
  if (!alive) return;
  const auto* data = static_cast<TcxCustomDropDownEditData*>(EditData());
  popupSizeChangedByUser_ = ActiveProperties()->PopupSizeable() && data && data->HasPopupSize;
  if (ActiveProperties()->ImmediatePopup) SetDroppedDown(true);
}

void TcxCustomDropDownEdit::ActivateByKey(char key, TcxCustomEditData*& editData) {
  const Alive alive(this);
  Inherited::ActivateByKey(key, editData);
  if (!alive || !IsTextChar(key) || CanForwardActivationKey(key)) return;
  if (!ActiveProperties()->ImmediatePopup) SetDroppedDown(true);
  // Where nobody in the window takes it, it belongs to the text.
  if (alive && !PassCharToPopup(key) && HandleAllocated())
    SendMessage(Handle(), WM_CHAR, static_cast<unsigned char>(key), 0);
}

void TcxCustomDropDownEdit::ActivateByMouse(TShiftState shift, int x, int y,
                                            TcxCustomEditData*& editData) {
  const ScopedValue activating(mouseActivating_, true);
  Inherited::ActivateByMouse(shift, x, y, editData);
}

bool TcxCustomDropDownEdit::Deactivate() {
  const Alive alive(this);
  CloseUp(curNone);
  if (alive) CancelWaitingPopup();
  if (!alive) return false;
  if (auto* data = static_cast<TcxCustomDropDownEditData*>(EditData()))
    data->HasPopupSize = popupSizeChangedByUser_;
  return Inherited::Deactivate();
}

void TcxCustomDropDownEdit::PopupResizedByUser() {
  TcxCustomDropDownEditProperties* properties = ActiveProperties();
  popupSizeChangedByUser_ = true;
  if (!properties->PopupSizeable()) return;
  const int width = popupWindow_->Width();
  const int height = popupWindow_->Height();
  if (!IsInplace()) {
    properties->SetPopupWidth(width);
    properties->SetPopupHeight(height);
  } else if (auto* data = static_cast<TcxCustomDropDownEditData*>(EditData())) {
    data->HasPopupSize = true;
    data->PopupWidth = width;
    data->PopupHeight = height;
  }
}

// --- Inner edit ---

void TcxCustomDropDownInnerEdit::Dispatch(TMessage& message) {
  if (message.Msg == CM_HINTSHOW && GetControlContainer() &&
      GetControlContainer()->HasPopupWindow()) {
    message.Result = 1;
    return;
  }
  Inherited::Dispatch(message);
}
