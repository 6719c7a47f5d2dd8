#include "TTimer.h"

#include "Published.h"
#include "Store.h"

std::span<const Published> TTimer::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Enabled).Default(true),
      PROPERTY(Interval).Default(1000),
      MEMBER(OnTimer),
  };
  return items;
}

void TTimer::Create(TComponent* owner) {
  Inherited::Create(owner);
  interval_ = 1000;
  enabled_ = true;
  Restart();
}

void TTimer::Destroy() {
  EventLoop::Instance().StopTimer(timer_);
}

void TTimer::SetEnabled(bool value) {
  if (Store(enabled_, value)) Restart();
}

void TTimer::SetInterval(int value) {
  if (Store(interval_, value)) Restart();
}

void TTimer::Restart() {
  EventLoop& loop = EventLoop::Instance();
  loop.StopTimer(std::exchange(timer_, 0));
  if (enabled_ && interval_ > 0)
    timer_ = loop.StartTimer(interval_, EventLoop::Callback::Of<&TTimer::Timer>(this));
}
