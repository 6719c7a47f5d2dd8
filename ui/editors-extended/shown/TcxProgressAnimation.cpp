#include "TcxProgressAnimation.h"

#include <algorithm>

#include "TcxProgressBar.h"
#include "TcxTimer.h"
#include "WindowRoutines.h"

namespace {
constexpr int kTick = 30;
constexpr int kHalf = TcxCustomProgressBarViewInfo::kBlockSize / 2;
}  // namespace

void TcxProgressAnimation::Create(TcxCustomProgressBar* bar) {
  bar_ = bar;
  timer_ = NewWaitingTimer(TNotifyEvent::Of<&TcxProgressAnimation::Tick>(this), kTick);
}

void TcxProgressAnimation::Destroy() {
  Free(timer_);
}

bool TcxProgressAnimation::IsRunning() const {
  return timer_->Running();
}

bool TcxProgressAnimation::IsWanted() const {
  return (IsAnimationStyle(course_.style) || course_.marquee) && course_.speed > 0 &&
         !bar_->IsInplace() && !bar_->IsDesigning() && !bar_->IsDestroying();
}

void TcxProgressAnimation::Update() {
  const TcxCustomProgressBarProperties* properties = bar_->ActiveProperties();
  const Course course{properties->BarStyle(), properties->Orientation(),
                      properties->AnimationPath(), properties->AnimationSpeed(),
                      properties->Marquee()};
  if (course == course_ && timer_->Enabled() == IsWanted()) return;
  course_ = course;
  Restart();
  timer_->SetInterval(kTick);
  timer_->SetEnabled(IsWanted());
}

void TcxProgressAnimation::Restart() {
  bar_->ViewInfo()->BlockCenter = course_.path == cxapCycle ? -kHalf : kHalf;
  direction_ = 1;
  isPausing_ = false;
}

void TcxProgressAnimation::Tick(TObject*) {
  // The next painting starts it again.
  const bool isSeen = bar_->HandleAllocated() && IsWindowVisible(bar_->Handle()) &&
                      !IsIconic(GetTopLevelWindow(bar_->Handle()));
  if (!isSeen) return timer_->SetEnabled(false);
  if (std::exchange(isPausing_, false)) timer_->SetInterval(kTick);
  Advance();
  bar_->Invalidate();
}

void TcxProgressAnimation::Advance() {
  int& center = bar_->ViewInfo()->BlockCenter;
  const TRect& track = bar_->ViewInfo()->Places.track;
  const TRect& done = bar_->ViewInfo()->Places.done;
  const TRect& overload = bar_->ViewInfo()->Places.overload;
  const int end = course_.orientation == cxorHorizontal
                      ? std::max(done.Right, overload.Right) - track.Left
                      : track.Bottom - (overload.IsEmpty() ? done.Top : overload.Top);
  center += 2 * course_.speed * direction_;
  if (course_.path == cxapCycle) {
    if (center <= end + kHalf) return;
    Restart();
    return Pause();
  }
  const int nearest = std::min(kHalf, end / 2);
  const int farthest = std::max(end - kHalf, end / 2);
  const bool isTurning = direction_ > 0 ? center > farthest : center < nearest;
  if (!isTurning) return;
  center = direction_ > 0 ? farthest : nearest;
  direction_ = -direction_;
  Pause();
}

void TcxProgressAnimation::Pause() {
  const int delay = bar_->ActiveProperties()->AnimationRestartDelay();
  if (delay == 0) return;
  isPausing_ = true;
  timer_->SetInterval(delay);
}
