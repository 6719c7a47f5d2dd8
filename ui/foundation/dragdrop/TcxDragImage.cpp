#include "TcxDragImage.h"

#include "SystemInfo.h"
#include "TScreen.h"

void TcxCustomDragImage::CreateNew(TComponent* owner) {
  Inherited::CreateNew(owner);
  SetBounds(0, 0, 0, 0);
  SetAlphaBlend(true);
  SetAlphaBlendValue(180);
}

bool TcxCustomDragImage::IsAlphaBlendingUsed() const {
  return AlphaBlend() && System().hasLayeredWindows;
}

void TcxCustomDragImage::SetImageBounds(const TRect& rect, TPoint grabbed) {
  SetBounds(Left(), Top(), rect.Width(), rect.Height());
  grabOffset_ = {grabbed.X - rect.Left, grabbed.Y - rect.Top};
}

void TcxCustomDragImage::MoveTo(TPoint mouse) {
  HandleNeeded();
  SetBounds(mouse.X - grabOffset_.X, mouse.Y - grabOffset_.Y, Width(), Height());
}

void TcxCustomDragImage::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  TCustomForm* const form = OwnerWindowControl ? OwnerWindowControl.Get() : Screen()->ActiveForm();
  if (form) params.WndParent = form->Handle();
  params.ExStyle |= WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE | WS_EX_TRANSPARENT;
  params.WindowClass.Style = CS_SAVEBITS;  // without the shadow of a drop-down window
}

void TcxCustomDragImage::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case CM_SHOWINGCHANGED:  // without activating it, and painted at once
      ShowWindow(WindowHandle(), Showing() ? SW_SHOWNA : SW_HIDE);
      return Update();
    case WM_ERASEBKGND:
      message.Result = 1;
      return;
    case WM_NCHITTEST:
      message.Result = HTTRANSPARENT;
      return;
    default:
      Inherited::Dispatch(message);
  }
}

void TcxDragImage::CreateNew(TComponent* owner) {
  bitmap_ = New<TBitmap>();
  bitmapCanvas_ = New<TcxCanvas>(bitmap_->Canvas());
  Inherited::CreateNew(owner);
}

void TcxDragImage::FreeParts() {
  Free(bitmapCanvas_);
  Free(bitmap_);
}

void TcxDragImage::SetBounds(int left, int top, int width, int height) {
  Inherited::SetBounds(left, top, width, height);
  bitmap_->SetSize(Width(), Height());
}

void TcxDragImage::Paint() {
  Inherited::Paint();
  PaintCanvas()->DrawGraphic(0, 0, bitmap_);
}
