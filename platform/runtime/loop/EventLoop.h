#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "Cause.h"
#include "Event.h"
#include "ObjectLink.h"

// What time it is, and how to wait. The displays bring their own: a real one sleeps, the tests'
// jumps.
class LoopClock {
 public:
  virtual ~LoopClock() = default;
  // Milliseconds since some start; never goes back.
  virtual std::int64_t Now() = 0;
  // Milliseconds since the start of 1970, as the calendar has it.
  virtual std::int64_t CalendarTime();
  // Waits until one of the files has something to read, or an error, or the time has come (-1: no
  // timer runs). It may end early. The loop calls it only when nothing else is to be done.
  virtual void Wait(std::int64_t until, std::span<const int> files) = 0;
};

// Sleeps in the system. A display waits with it too, its own connection added to the files.
LoopClock& SystemClock();

// The one loop that every event of the program comes through. Files, posted calls and timers each
// call an event inside a MessageScope; an exception of a handler goes to OnException and the loop
// goes on. Nothing runs and nothing wakes while nothing is due.
class EventLoop {
 public:
  using Callback = Event<void()>;
  using TimerId = std::uint32_t;  // 0: none

  static EventLoop& Instance();

  std::int64_t Now() const { return clock_->Now(); }
  std::int64_t CalendarTime() const { return clock_->CalendarTime(); }
  // Nil goes back to the system's clock. Running timers keep the time that they have left, so the
  // old clock must still be there.
  void SetClock(LoopClock* clock);

  // Runs after what is being handled now, in posting order; not when its object has ended by then.
  void Post(Callback call);
  // The same, in place of an equal call that still waits.
  void PostOnce(Callback call);
  void CancelPosted(Callback call);

  // Ticks every `interval` milliseconds until it is stopped, never inside another handler unless
  // that runs a loop of its own. Ticks that were missed are not made up for. A stopped timer never
  // ticks again, also when it was due already.
  TimerId StartTimer(int interval, Callback tick);
  void StopTimer(TimerId id);
  // The next may follow in a moment, as from a barcode scanner: timers let them pass first, but for
  // letters in a row not longer than a tenth of a second.
  void LetterIsTyped();
  // He may be reaching for the next one.
  bool IsSomebodyTyping() const { return Now() - lastLetterAt_ < 2000; }

  // Calls while the file has something to read, or has an error.
  void WatchFile(int file, Callback ready);
  void UnwatchFile(int file);

  // One step each, in the order of their rank; the message queue puts its own between them. False
  // when there was nothing to do.
  bool RunFiles();  // looks without waiting
  bool RunPosted();
  bool RunTimer();
  // Sleeps until one of them has work.
  void Wait();

  // One step of each, waiting if there is nothing: the whole loop of a program without windows.
  void RunOnce();

  // Shows what a handler has thrown; called inside the catch. Unassigned, it leaves the loop.
  Event<void()> OnException;

 private:
  struct Posted {
    Callback call;
    ObjectLink<TObject> object;
    Cause cause;
    bool HasEnded() const { return call.Object() && !object; }
  };
  struct Timer {
    TimerId id;
    int interval;
    std::int64_t due;
    Callback tick;
  };
  struct Watch {
    int file;
    Callback ready;
  };

  void Handle(Callback call, Cause cause = Cause::Program);
  Timer* NextTimer();
  std::int64_t TickAt(const Timer& timer) const;

  LoopClock* clock_ = &SystemClock();
  std::deque<Posted> posted_;
  std::vector<Timer> timers_;
  std::vector<Watch> watches_;
  TimerId lastTimer_ = 0;
  std::int64_t firstLetterAt_ = 0;  // of those in a row
  std::int64_t lastLetterAt_ = -10000;
};
