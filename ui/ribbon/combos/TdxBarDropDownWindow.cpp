#include "TdxBarDropDownWindow.h"

#include "BarLookups.h"
#include "Guards.h"
#include "MessageLoop.h"
#include "TdxBarComboControl.h"
#include "TdxBarManager.h"

void TdxBarDropDownWindow::Create(TCustomdxBarCombo* combo) {
  combo_ = combo;
  frame_ = New<DropDownFrame>(this);
  frame_->SetPainter(combo->BarManager()->DefaultPainter());
  frame_->OnClose = TNotifyEvent::Of<&TdxBarDropDownWindow::CloseClicked>(this);
  Create(static_cast<TComponent*>(nullptr));
  SetVisible(false);
  // A control that stands alone shows what is in it only below some window.
  SetParentWindow(combo->BarManager()->MainWindow());
}

void TdxBarDropDownWindow::FreeParts() {
  Free(frame_);
}

void TdxBarDropDownWindow::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = (params.Style & ~WS_CHILD) | WS_POPUP;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style |= CS_SAVEBITS;
  params.WndParent = combo_->BarManager()->MainWindow();
}

void TdxBarDropDownWindow::SetContent(TWinControl* value) {
  content_ = value;
  content_->SetParent(this);
  Resize();
}

void TdxBarDropDownWindow::SetContentSize(TSize value) {
  SetClientSize(value.cx, value.cy);
}

void TdxBarDropDownWindow::Prepare(bool isResizable) {
  frame_->SetResizable(isResizable);
  frame_->SetPainter(combo_->GetPainter());
  if (TdxBarItemControl* control = combo_->ActiveControl())
    frame_->SetOwnerRect(ItemControlScreenRect(control));
}

void TdxBarDropDownWindow::Resize() {
  Inherited::Resize();
  if (content_) content_->SetBoundsRect(ClientRect());
}

void TdxBarDropDownWindow::CloseClicked(TObject*) {
  if (auto* control = Cast<TCustomdxBarComboControl>(combo_->ActiveControl()))
    control->SetDroppedDown(false);
}

void TdxBarDropDownWindow::Dispatch(TMessage& message) {
  constexpr int kMinSize = 100;
  if (frame_->TakesMessage(message)) return;
  switch (message.Msg) {
    case WM_MOUSEACTIVATE:
      message.Result = MA_NOACTIVATE;
      return;
    // The field hands over what it does not need itself.
    case WM_KEYDOWN:
    case WM_KEYUP:
    case WM_CHAR:
    case WM_MOUSEWHEEL: {
      // A wheel that the content does not need comes back from it.
      if (isPassing_) return;
      const ScopedValue passing(isPassing_, true);
      message.Result = SendMessage(content_->Handle(), message.Msg, message.WParam, message.LParam);
      return;
    }
    case WM_GETMINMAXINFO:
      Inherited::Dispatch(message);
      reinterpret_cast<TMinMaxInfo*>(message.LParam)->MinTrackSize = {kMinSize, kMinSize};
      return;
    // The combo shows and hides the window itself.
    case WM_WINDOWPOSCHANGED:
      Inherited::Dispatch(message);
      if (!IsDying()) SetVisible(IsWindowVisible(WindowHandle()));
      break;
    case WM_EXITSIZEMOVE:
      return OnUserResize(this);
    default:
      Inherited::Dispatch(message);
  }
  if (!IsDying()) frame_->AfterMessage(message);
}
