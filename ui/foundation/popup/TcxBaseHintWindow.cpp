#include "TcxBaseHintWindow.h"

#include "WindowRoutines.h"

void TcxBaseHintWindow::ActivateHint(const TRect& rect, const std::string& hint) {
  SetCaption(hint);
  TRect place = rect;
  AdjustActivateRect(place);
  SetBoundsRect(place);
  StackWindow(Handle(), HWND_TOPMOST);
  if (animation_) animation_->Finish();
  EnableRegion();
  LetAppear(hint);
  ShowHintWindow();
  Invalidate();
  hintArea_ = {};
}

void TcxBaseHintWindow::Destroy() {
  Free(animation_);
}

// A long text is to be read at once, and a hint that only moves on is there already.
void TcxBaseHintWindow::LetAppear(const std::string& hint) {
  constexpr std::size_t kLongHint = 100;
  const bool isAnimated = hint.size() < kLongHint && !IsWindowVisible(WindowHandle());
  const TcxHintAnimation kind = isAnimated ? ResolveHintAnimation(AnimationKind) : hanNone;
  if (kind == hanNone) return;
  if (!animation_) {
    animation_ = New<HintAnimation>(this);
    animation_->OnFinished = TNotifyEvent::Of<&TcxBaseHintWindow::Appeared>(this);
  }
  animation_->Start(kind, AnimationTime);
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
