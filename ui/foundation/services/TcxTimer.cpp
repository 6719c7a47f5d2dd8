#include "TcxTimer.h"

#include <utility>

#include "MessageLoop.h"
#include "Published.h"
#include "Store.h"

std::span<const Published> TcxTimer::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Enabled).Default(true),
      PROPERTY(Interval).Default(1000),
      PROPERTY(OnTimer),
  };
  return items;
}

void TcxTimer::Destroy() {
  StopTimer();
}

void TcxTimer::SetEnabled(bool value) {
  if (Store(enabled_, value)) RestartTimer();
}

void TcxTimer::SetInterval(int value) {
  if (value <= 0 || interval_ == value) return;
  interval_ = value;
  RestartTimer();
}

void TcxTimer::SetOnTimer(TNotifyEvent value) {
  onTimer_ = value;
  RestartTimer();
}

void TcxTimer::RestartTimer() {
  StopTimer();
  if (!enabled_ || !onTimer_) return;
  timer_ = SetTimer({}, 0, interval_, {this, [](TObject* timer, HWND, std::uintptr_t) {
                                         static_cast<TcxTimer*>(timer)->FireTimer();
                                       }});
}

void TcxTimer::StopTimer() {
  if (timer_) KillTimer({}, std::exchange(timer_, 0));
}

TcxTimer* NewWaitingTimer(TNotifyEvent onTimer, int interval) {
  auto* timer = New<TcxTimer>(nullptr);
  timer->SetEnabled(false);
  timer->SetInterval(interval);
  timer->SetOnTimer(onTimer);
  return timer;
}
