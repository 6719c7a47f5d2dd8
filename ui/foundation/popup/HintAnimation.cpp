#include "HintAnimation.h"

#include <utility>

#include "Regions.h"
#include "SystemMetrics.h"
#include "TWinControl.h"
#include "TcxTimer.h"

namespace {
constexpr int kFrameTime = 16;
}

TcxHintAnimation ResolveHintAnimation(TcxHintAnimation wanted) {
  if (!SystemParametersInfo(SPI_GETTOOLTIPANIMATION)) return hanNone;
  if (wanted == hanHide || wanted == hanActivate) return hanNone;
  if (wanted != hanAuto) return wanted;
  return SystemParametersInfo(SPI_GETTOOLTIPFADE) ? hanFade : hanFromTop;
}

void HintAnimation::Create(TWinControl* window) {
  window_ = window;
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&HintAnimation::Tick>(this), kFrameTime);
}

void HintAnimation::Destroy() {
  Free(timer_);
}

void HintAnimation::Start(TcxHintAnimation kind, int time) {
  Finish();
  frameCount_ = time / kFrameTime;
  if (kind == hanNone || frameCount_ <= 1) return;
  kind_ = kind;
  frame_ = 1;
  const HWND window = window_->WindowHandle();
  if (kind == hanFade) SetWindowExStyle(window, GetWindowExStyle(window) | WS_EX_LAYERED);
  ShowFrame();
  timer_->SetEnabled(true);
}

void HintAnimation::Finish() {
  if (kind_ == hanNone) return;
  timer_->SetEnabled(false);
  const bool faded = std::exchange(kind_, hanNone) == hanFade;
  if (!window_->HandleAllocated()) return;
  const HWND window = window_->WindowHandle();
  if (!faded) {
    SetWindowRgn(window, {}, true);
  } else {
    SetLayeredWindowAttributes(window, 0, 255, LWA_ALPHA);
    SetWindowExStyle(window, GetWindowExStyle(window) & ~WS_EX_LAYERED);
  }
}

void HintAnimation::Tick(TObject*) {
  if (++frame_ < frameCount_ && window_->HandleAllocated()) return ShowFrame();
  Finish();
  OnFinished(this);
}

void HintAnimation::ShowFrame() {
  const HWND window = window_->WindowHandle();
  if (kind_ == hanFade)
    SetLayeredWindowAttributes(window, 0, static_cast<std::uint8_t>(255 * frame_ / frameCount_),
                               LWA_ALPHA);
  else
    SetWindowRgn(window, CreateRectRgnIndirect(ShownPart()), true);
}

TRect HintAnimation::ShownPart() const {
  const int width = window_->Width();
  const int height = window_->Height();
  const int x = width * frame_ / frameCount_;
  const int y = height * frame_ / frameCount_;
  switch (kind_) {
    case hanFromLeft:
      return {0, 0, x, height};
    case hanFromRight:
      return {width - x, 0, width, height};
    case hanFromTop:
      return {0, 0, width, y};
    case hanFromBottom:
      return {0, height - y, width, height};
    default:
      return {(width - x) / 2, (height - y) / 2, (width + x) / 2, (height + y) / 2};
  }
}
