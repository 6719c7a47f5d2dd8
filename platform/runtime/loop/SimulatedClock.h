#pragma once

#include <algorithm>

#include "EventLoop.h"

// Time for tests: it stands still while the program works and jumps to the next timer when the
// loop would sleep. A loop that nothing can wake is an error instead of a hanging test.
class SimulatedClock : public LoopClock {
 public:
  std::int64_t Now() override { return now_; }
  std::int64_t CalendarTime() override { return started_ + now_; }
  void Wait(std::int64_t until, std::span<const int>) override {
    if (until < 0) throw EInvalidOperation("Nothing can wake the event loop");
    now_ = std::max(now_, until);
  }
  void Advance(int milliseconds) { now_ += milliseconds; }

 private:
  const std::int64_t started_ = LoopClock::CalendarTime();
  std::int64_t now_ = 0;
};
