#include "MenuAnimation.h"

#include <algorithm>

#include "Blits.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TcxTimer.h"
#include "TdxBarSubMenuControl.h"

namespace {

constexpr int kFrameTime = 16;
constexpr int kFadeFrames = 9;  // 150 ms
constexpr int kUnfoldStep = 8;
constexpr int kSlideStep = 17;

}  // namespace

void MenuAnimation::Create(TdxBarSubMenuControl* menu) {
  menu_ = menu;
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&MenuAnimation::Tick>(this), kFrameTime);
  picture_ = New<TBitmap>();
}

void MenuAnimation::Destroy() {
  Free(timer_);
  Free(picture_);
}

void MenuAnimation::Start(TdxBarMenuAnimations kind, bool leftward, bool upward) {
  bounds_ = menu_->BoundsRect();
  isLeftward_ = leftward;
  isUpward_ = upward;
  const int width = bounds_.Width();
  const int height = bounds_.Height();
  frameCount_ = kind == maFade    ? kFadeFrames
                : kind == maSlide ? height / kSlideStep
                                  : std::min(width, height) / kUnfoldStep;
  const HWND window = menu_->WindowHandle();
  if (kind == maFade) {
    SetWindowExStyle(window, GetWindowExStyle(window) | WS_EX_LAYERED);
  } else {
    picture_->SetSize(width, height);
    menu_->PaintTo(picture_->Canvas()->Handle(), 0, 0);
  }
  kind_ = kind;
  frame_ = 1;
  ShowFrame();
  timer_->SetEnabled(true);
}

void MenuAnimation::Finish() {
  if (!IsRunning()) return;
  timer_->SetEnabled(false);
  const HWND window = menu_->WindowHandle();
  if (std::exchange(kind_, maNone) == maFade) {
    SetLayeredWindowAttributes(window, 0, 255, LWA_ALPHA);
    SetWindowExStyle(window, GetWindowExStyle(window) & ~WS_EX_LAYERED);
    return;
  }
  menu_->SetBoundsRect(bounds_);
  menu_->Invalidate();
  picture_->SetSize(0, 0);
}

void MenuAnimation::Tick(TObject*) {
  ++frame_ > frameCount_ ? Finish() : ShowFrame();
}

// --- Frames ---

TSize MenuAnimation::FrameSize() const {
  const int width = bounds_.Width();
  const int height = bounds_.Height();
  if (kind_ == maSlide) return {width, frame_ * kSlideStep};
  const int side = frame_ * kUnfoldStep;
  return {side + std::max(width - height, 0), side + std::max(height - width, 0)};
}

void MenuAnimation::ShowFrame() {
  const HWND window = menu_->WindowHandle();
  if (kind_ == maFade) {
    SetLayeredWindowAttributes(window, 0, static_cast<std::uint8_t>(255 * frame_ / kFadeFrames),
                               LWA_ALPHA);
    return;
  }
  const TSize size = FrameSize();
  menu_->SetBounds(isLeftward_ ? bounds_.Right - size.cx : bounds_.Left,
                   isUpward_ ? bounds_.Bottom - size.cy : bounds_.Top, size.cx, size.cy);
  menu_->Invalidate();
}

bool MenuAnimation::PaintFrame(HDC dc) {
  if (!IsRunning() || kind_ == maFade) return false;
  // The end that is away from the opener comes first.
  const TSize size = FrameSize();
  BitBlt(dc, 0, 0, size.cx, size.cy, picture_->Canvas()->Handle(),
         isLeftward_ ? bounds_.Width() - size.cx : 0, isUpward_ ? 0 : bounds_.Height() - size.cy,
         SRCCOPY);
  return true;
}
