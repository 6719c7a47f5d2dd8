#include <algorithm>
#include <vector>

#include "Delivery.h"
#include "EventLoop.h"
#include "Messages.h"

namespace {

constexpr int kLeastInterval = 10;

// Its tick only notes that it is due; the queue makes the message when nothing else waits.
class WindowTimer : public TObject {
  CLASS(WindowTimer, TObject)
 public:
  using TObject::Create;
  virtual void Create(HWND window, std::uintptr_t id, int interval, TimerProcedure callback) {
    window_ = window;
    id_ = id;
    callback_ = callback;
    timer_ = EventLoop::Instance().StartTimer(std::max(interval, kLeastInterval),
                                              EventLoop::Callback::Of<&WindowTimer::Tick>(this));
  }
  bool Is(HWND window, std::uintptr_t id) const { return window_ == window && id_ == id; }

  HWND window_;
  std::uintptr_t id_;
  TimerProcedure callback_;
  bool due_;

 protected:
  void Destroy() override {
    EventLoop::Instance().StopTimer(timer_);
  }

 private:
  void Tick() { due_ = true; }
  EventLoop::TimerId timer_;
};

std::vector<Owned<WindowTimer>> timers;
std::uintptr_t lastFreeId = 0;

WindowTimer* Find(HWND window, std::uintptr_t id) {
  for (const auto& timer : timers)
    if (timer->Is(window, id)) return timer.get();
  return nullptr;
}

}  // namespace

std::uintptr_t SetTimer(HWND window, std::uintptr_t id, int milliseconds, TimerProcedure callback) {
  if (window && !WindowOf(window)) return 0;
  if (!window && !Find(window, id)) id = ++lastFreeId;
  KillTimer(window, id);
  timers.push_back(MakeOwned<WindowTimer>(window, id, milliseconds, callback));
  return window && id == 0 ? 1 : id;
}

bool KillTimer(HWND window, std::uintptr_t id) {
  return std::erase_if(timers, [&](const auto& timer) { return timer->Is(window, id); }) > 0;
}

void StopTimersOf(HWND window) {
  std::erase_if(timers, [&](const auto& timer) { return timer->window_ == window; });
}

bool TakeTimer(TMsg& message, HWND window, bool remove) {
  for (auto timer = timers.begin(); timer != timers.end(); ++timer) {
    WindowTimer& one = **timer;
    if (!one.due_ || (window && one.window_ != window)) continue;
    message = {.Window = one.window_, .Message = WM_TIMER, .WParam = one.id_};
    if (remove) {
      one.due_ = false;
      std::rotate(timer, timer + 1, timers.end());  // the others have their turn
    }
    return true;
  }
  return false;
}

bool RunTimerProcedure(const TMsg& message) {
  const WindowTimer* timer = Find(message.Window, message.WParam);
  // One that was stopped after its message was taken never fires again.
  if (!timer) return true;
  if (!timer->callback_) return false;
  const TimerProcedure callback = timer->callback_;
  Guarded([&] { callback(message.Window, message.WParam); });
  return true;
}
