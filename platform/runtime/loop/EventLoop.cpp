#include "EventLoop.h"

#include <poll.h>

#include <algorithm>
#include <chrono>
#include <limits>

#include "Surely.h"

namespace {

constexpr int kPause = 25;  // milliseconds between letters in a row

class SleepingClock : public LoopClock {
 public:
  std::int64_t Now() override {
    using namespace std::chrono;
    return duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
  }
  void Wait(std::int64_t until, std::span<const int> files) override {
    std::vector<pollfd> polls;
    for (int file : files) polls.push_back({file, POLLIN, 0});
    poll(polls.data(), polls.size(), until < 0 ? -1 : Timeout(until - Now()));
  }

 private:
  static int Timeout(std::int64_t left) {
    return static_cast<int>(std::clamp<std::int64_t>(left, 0, std::numeric_limits<int>::max()));
  }
};

bool IsReady(int file) {
  pollfd request{file, POLLIN, 0};
  return poll(&request, 1, 0) > 0;
}

}  // namespace

std::int64_t LoopClock::CalendarTime() {
  using namespace std::chrono;
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

LoopClock& SystemClock() {
  static SleepingClock clock;
  return clock;
}

// Its timers may belong to global forms, which go last.
EventLoop& EventLoop::Instance() {
  static auto* const loop = new EventLoop;
  return *loop;
}

void EventLoop::SetClock(LoopClock* clock) {
  LoopClock* const next = clock ? clock : &SystemClock();
  const std::int64_t shift = next->Now() - clock_->Now();
  for (Timer& timer : timers_) timer.due += shift;
  clock_ = next;
  firstLetterAt_ = lastLetterAt_ = Now() - 10000;  // at another display nobody has typed yet
}

void EventLoop::Post(Callback call) {
  posted_.push_back({call, call.Object(), PresentCause()});
}

void EventLoop::PostOnce(Callback call) {
  CancelPosted(call);
  Post(call);
}

void EventLoop::CancelPosted(Callback call) {
  std::erase_if(posted_, [&](const Posted& posted) { return posted.call == call; });
}

EventLoop::TimerId EventLoop::StartTimer(int interval, Callback tick) {
  interval = std::max(interval, 1);
  timers_.push_back({++lastTimer_, interval, Now() + interval, tick});
  return lastTimer_;
}

void EventLoop::StopTimer(TimerId id) {
  std::erase_if(timers_, [&](const Timer& timer) { return timer.id == id; });
}

void EventLoop::LetterIsTyped() {
  const std::int64_t now = Now();
  if (now - std::exchange(lastLetterAt_, now) > kPause) firstLetterAt_ = now;
}

std::int64_t EventLoop::TickAt(const Timer& timer) const {
  constexpr int kLongest = 100;
  return std::max(timer.due, std::min(lastLetterAt_ + kPause, firstLetterAt_ + kLongest));
}

void EventLoop::WatchFile(int file, Callback ready) {
  UnwatchFile(file);
  watches_.push_back({file, ready});
}

void EventLoop::UnwatchFile(int file) {
  std::erase_if(watches_, [&](const Watch& watch) { return watch.file == file; });
}

void ShowRaised() {
  const auto show = EventLoop::Instance().OnException;
  if (!show) throw;
  show();
}

void EventLoop::Handle(Callback call, Cause cause) {
  Surely([&] {
    const MessageScope message;
    const auto causing = CausedBy(cause);
    call();
  });
}

bool EventLoop::RunFiles() {
  const auto watch = std::ranges::find_if(watches_, IsReady, &Watch::file);
  if (watch == watches_.end()) return false;
  const Callback ready = watch->ready;
  std::rotate(watch, watch + 1, watches_.end());  // a busy file lets the others have their turn
  Handle(ready);
  return true;
}

bool EventLoop::RunPosted() {
  while (!posted_.empty() && posted_.front().HasEnded()) posted_.pop_front();
  if (posted_.empty()) return false;
  const Posted next = posted_.front();
  posted_.pop_front();
  Handle(next.call, next.cause);
  return true;
}

EventLoop::Timer* EventLoop::NextTimer() {
  const auto next = std::ranges::min_element(timers_, {}, &Timer::due);
  return next == timers_.end() ? nullptr : &*next;
}

bool EventLoop::RunTimer() {
  Timer* const timer = NextTimer();
  if (!timer || TickAt(*timer) > Now()) return false;
  const auto skipMissed = [this, id = timer->id] {
    const auto same = std::ranges::find(timers_, id, &Timer::id);
    if (same != timers_.end() && same->due <= Now()) same->due = Now() + same->interval;
  };
  timer->due += timer->interval;
  skipMissed();
  Handle(timer->tick);
  skipMissed();  // or one that takes longer than its interval would leave nobody else a turn
  return true;
}

void EventLoop::Wait() {
  if (!posted_.empty()) return;
  MessageScope::GiveBack();
  std::vector<int> files;
  for (const Watch& watch : watches_) files.push_back(watch.file);
  const Timer* const timer = NextTimer();
  clock_->Wait(timer ? TickAt(*timer) : -1, files);
}

void EventLoop::RunOnce() {
  const bool file = RunFiles();
  const bool posted = RunPosted();
  const bool timer = RunTimer();
  if (!file && !posted && !timer) Wait();
}
