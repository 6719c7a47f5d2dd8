#include "DragPicture.h"

#include "TCanvas.h"
#include "TImageList.h"

namespace {
constexpr TColor kSeeThrough = clFuchsia;
}  // namespace

void DragPicture::Create(TDragImageList* images) {
  images_ = images;
  Create(static_cast<TComponent*>(nullptr));
  SetColor(kSeeThrough);
  SetBounds(0, 0, images->Width(), images->Height());
}

void DragSheet::CreateParams(TCreateParams& params) {
  Inherited::CreateParams(params);
  params.Style = WS_POPUP;
  params.ExStyle =
      WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE | WS_EX_TRANSPARENT | WS_EX_LAYERED;
}

void DragSheet::CreateWnd() {
  Inherited::CreateWnd();
  SetLayeredWindowAttributes(WindowHandle(), static_cast<std::uint32_t>(kSeeThrough), Opacity(),
                             LWA_COLORKEY | LWA_ALPHA);
}

void DragPicture::MoveTo(TPoint screen) {
  SetWindowPos(Handle(), HWND_TOPMOST, screen.X, screen.Y, 0, 0,
               SWP_NOSIZE | SWP_NOACTIVATE | SWP_SHOWWINDOW);
}

void DragSheet::Dispatch(TMessage& message) {
  if (message.Msg == WM_NCHITTEST)
    message.Result = HTTRANSPARENT;
  else
    Inherited::Dispatch(message);
}

void DragPicture::Paint() {
  images_->Draw(Canvas(), 0, 0, 0);
}
