#include "TcxBaseHintWindow.h"

#include "WindowRoutines.h"

void TcxBaseHintWindow::ActivateHint(const TRect& rect, const std::string& hint) {
  SetCaption(hint);
  TRect place = rect;
  AdjustActivateRect(place);
  SetBoundsRect(place);
  SetWindowPos(Handle(), HWND_TOPMOST, 0, 0, 0, 0, SWP_NOACTIVATE | SWP_NOMOVE | SWP_NOSIZE);
  EnableRegion();
  ShowHintWindow();
  Invalidate();
  hintArea_ = {};
}

void TcxBaseHintWindow::ShowHintWindow() {
  ShowWindow(Handle(), SW_SHOWNOACTIVATE);
}

void TcxBaseHintWindow::SetBounds(int left, int top, int width, int height) {
  TRect rect = Bounds(left, top, width, height);
  MakeRectVisibleOnDesktop(rect, {left, top});
  Inherited::SetBounds(rect.Left, rect.Top, width, height);
}

void TcxBaseHintWindow::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_TEXTCHANGED:  // the size is the activation's
      return;
    case WM_ERASEBKGND:
      if (StandardErase) return Inherited::Dispatch(message);
      message.Result = 1;
      return;
    default:
      Inherited::Dispatch(message);
  }
}
