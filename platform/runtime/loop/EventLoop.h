#pragma once

#include <cstdint>

#include "Event.h"

// What time it is, and how to wait. The displays bring their own: a real one sleeps, the tests'
// jumps.
class LoopClock {
 public:
  virtual ~LoopClock() = default;
  // Milliseconds since some start; never goes back.
  virtual std::int64_t Now() = 0;
  // Waits until a watched file is ready or the time has come (-1: no timer runs). The loop calls it
  // only when nothing else is to be done.
  virtual void Wait(std::int64_t until) = 0;
};

// The one loop that every event of the program comes through. Files, posted calls and timers each
// call an event inside a MessageScope; an exception of a handler goes to OnException and the loop
// goes on. Nothing runs and nothing wakes while nothing is due.
class EventLoop {
 public:
  using Callback = Event<void()>;
  using TimerId = std::uint32_t;

  static EventLoop& Instance();

  std::int64_t Now() const;
  // Nil goes back to the real clock.
  void SetClock(LoopClock* clock);

  // Runs after what is being handled now, in posting order.
  void Post(Callback call);
  void CancelPosted(const TObject* object);

  // Ticks every `interval` milliseconds until it is stopped, never inside another handler unless
  // that runs a loop of its own. Ticks that were missed are not made up for.
  TimerId StartTimer(int interval, Callback tick);
  void StopTimer(TimerId id);

  // Calls while the file has something to read, or has an error.
  void WatchFile(int file, Callback ready);
  void UnwatchFile(int file);

  // One step each, in the order of their rank; the message queue puts its own between them. False
  // when there was nothing to do.
  bool RunFiles();  // looks without waiting
  bool RunPosted();
  bool RunTimer();  // at most one that is due
  // Sleeps until one of them has work.
  void Wait();

  // All three, waiting if there is nothing: the whole loop of a program without windows.
  void RunOnce();

  // Shows what a handler has thrown; called inside the catch.
  Event<void()> OnException;

 private:
  LoopClock* clock_ = nullptr;
};
