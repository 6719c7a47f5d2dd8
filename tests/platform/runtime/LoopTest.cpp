#include <gtest/gtest.h>
#include <unistd.h>

#include "Dates.h"
#include "SimulatedClock.h"
#include "TTimer.h"

namespace {

class TRecorder : public TObject {
  CLASS(TRecorder, TObject)
 public:
  std::string seen;
  TTimer* timer = nullptr;
  TTimer* other = nullptr;
  int file = -1;

  void A() { seen += 'a'; }
  void B() { seen += 'b'; }
  void PostsMore() {
    seen += 'p';
    EventLoop::Instance().Post(EventLoop::Callback::Of<&TRecorder::A>(this));
  }
  void Dawdle() { clock->Advance(15); }
  void Throws() { throw EConvertError("no"); }
  void Caught() { seen += '!'; }
  void ReadByte() {
    char byte = 0;
    ASSERT_EQ(read(file, &byte, 1), 1);
    seen += byte;
  }

  void Tick(TObject*) { seen += std::to_string(clock->Now() - start) + " "; }
  void FreeBoth(TObject* sender) {
    Tick(sender);
    Free(other);
    Free(timer);
  }
  void Slower(TObject* sender) {
    Tick(sender);
    timer->SetInterval(timer->Interval() * 2);
  }
  void OffAndOn(TObject* sender) {
    Tick(sender);
    timer->SetEnabled(false);
    clock->Advance(7);
    timer->SetEnabled(true);
  }
  SimulatedClock* clock = nullptr;
  std::int64_t start = 0;
};

class LoopTest : public testing::Test {
 protected:
  void SetUp() override {
    loop.SetClock(&clock);
    recorder->clock = &clock;
  }
  void TearDown() override {
    loop.SetClock(nullptr);
    loop.OnException = shown;
  }
  template <auto Method>
  EventLoop::Callback Call() {
    return EventLoop::Callback::Of<Method>(recorder.get());
  }
  void RunUntil(std::int64_t time) {
    while (clock.Now() < time) loop.RunOnce();
  }

  EventLoop& loop = EventLoop::Instance();
  const EventLoop::Callback shown = loop.OnException;
  SimulatedClock clock;
  Owned<TRecorder> recorder = MakeOwned<TRecorder>();
};

TEST_F(LoopTest, TheCalendarGoesWithTheClock) {
  const TDateTime before = Now();
  clock.Advance(600000);
  EXPECT_NEAR(Now() - before, 600000.0 / MSecsPerDay, 1e-6);
}

TEST_F(LoopTest, PostedCallsRunInOrderOneAStep) {
  const auto other = MakeOwned<TRecorder>();
  loop.Post(Call<&TRecorder::PostsMore>());
  loop.Post(EventLoop::Callback::Of<&TRecorder::A>(other.get()));
  loop.Post(Call<&TRecorder::B>());
  loop.CancelPosted(EventLoop::Callback::Of<&TRecorder::A>(other.get()));
  EXPECT_TRUE(loop.RunPosted());
  EXPECT_EQ(recorder->seen, "p");
  while (loop.RunPosted()) {
  }
  EXPECT_EQ(recorder->seen, "pba");
  EXPECT_EQ(other->seen, "");
  EXPECT_THROW(loop.Wait(), EInvalidOperation);
}

TEST_F(LoopTest, WhatAnEndedObjectHasPostedIsLeftOut) {
  auto other = MakeOwned<TRecorder>();
  const auto call = EventLoop::Callback::Of<&TRecorder::A>(other.get());
  loop.Post(call);
  loop.Post(Call<&TRecorder::A>());
  loop.Post(call);
  loop.PostOnce(Call<&TRecorder::B>());
  loop.PostOnce(Call<&TRecorder::A>());
  other.reset();
  EXPECT_TRUE(loop.RunPosted());
  EXPECT_TRUE(loop.RunPosted());
  EXPECT_FALSE(loop.RunPosted());
  EXPECT_EQ(recorder->seen, "ba");
}

TEST_F(LoopTest, AnExceptionIsShownAndTheLoopGoesOn) {
  const auto timer = loop.StartTimer(10, Call<&TRecorder::Throws>());
  loop.OnException = Call<&TRecorder::Caught>();
  RunUntil(31);
  EXPECT_EQ(recorder->seen, "!!!");
  loop.OnException = nullptr;
  EXPECT_THROW(RunUntil(100), EConvertError);
  loop.StopTimer(timer);
}

Owned<TTimer> endsBehindMain;

TEST_F(LoopTest, AGlobalTimerEndsWithTheProgram) {
  endsBehindMain = MakeOwned<TTimer>(static_cast<TComponent*>(nullptr));
}

TEST_F(LoopTest, MissedTicksAreNotMadeUpFor) {
  const auto timer = loop.StartTimer(10, Call<&TRecorder::A>());
  clock.Advance(55);
  EXPECT_TRUE(loop.RunTimer());
  EXPECT_FALSE(loop.RunTimer());
  clock.Advance(10);
  loop.StopTimer(timer);  // due already
  EXPECT_FALSE(loop.RunTimer());
  EXPECT_EQ(recorder->seen, "a");
}

TEST_F(LoopTest, ATickThatTakesLongerThanItsIntervalLeavesOthersTheirTurn) {
  const auto timer = loop.StartTimer(10, Call<&TRecorder::Dawdle>());
  clock.Advance(10);
  EXPECT_TRUE(loop.RunTimer());
  EXPECT_FALSE(loop.RunTimer());
  clock.Advance(10);
  EXPECT_TRUE(loop.RunTimer());
  loop.StopTimer(timer);
}

TEST_F(LoopTest, TimersLetTheFirstOfManyLettersPassAndThenTick) {
  const auto timer = loop.StartTimer(10, Call<&TRecorder::A>());
  for (int i = 0; i < 15; ++i) {
    loop.LetterIsTyped();
    clock.Advance(10);
    loop.RunTimer();
  }
  EXPECT_EQ(recorder->seen, "aaaaaa");
  loop.StopTimer(timer);
}

TEST_F(LoopTest, ATimerMayChangeStopOrFreeItselfInItsTick) {
  const struct {
    TNotifyEvent onTimer;
    const char* ticks;
  } cases[] = {
      {TNotifyEvent::Of<&TRecorder::Tick>(recorder.get()), "25 50 75 100 125 150 175 200 "},
      {TNotifyEvent::Of<&TRecorder::Slower>(recorder.get()), "25 75 175 "},
      {TNotifyEvent::Of<&TRecorder::OffAndOn>(recorder.get()), "25 57 89 121 153 185 "},
      {TNotifyEvent::Of<&TRecorder::FreeBoth>(recorder.get()), "25 "},
  };
  for (const auto& c : cases) {
    recorder->seen.clear();
    recorder->start = clock.Now();
    const auto end = MakeOwned<TTimer>(nullptr);  // keeps the loop going
    for (TTimer** timer : {&recorder->timer, &recorder->other}) {
      *timer = New<TTimer>(nullptr);
      (*timer)->SetInterval(25);
    }
    recorder->timer->OnTimer = c.onTimer;
    RunUntil(recorder->start + 201);
    EXPECT_EQ(recorder->seen, c.ticks);
    Free(recorder->timer);
    Free(recorder->other);
  }
}

TEST_F(LoopTest, SleepsUntilAFileIsReady) {
  loop.SetClock(nullptr);
  int pipe[2];
  ASSERT_EQ(::pipe(pipe), 0);
  recorder->file = pipe[0];
  loop.WatchFile(pipe[0], Call<&TRecorder::ReadByte>());
  EXPECT_FALSE(loop.RunFiles());
  ASSERT_EQ(write(pipe[1], "xy", 2), 2);
  loop.Wait();  // no timer runs: only the file ends it
  while (loop.RunFiles()) {
  }
  EXPECT_EQ(recorder->seen, "xy");
  const std::int64_t start = loop.Now();
  const auto timer = loop.StartTimer(20, Call<&TRecorder::A>());
  while (recorder->seen != "xya") loop.RunOnce();
  EXPECT_GE(loop.Now() - start, 20);
  loop.StopTimer(timer);
  loop.UnwatchFile(pipe[0]);
  close(pipe[0]);
  close(pipe[1]);
}

}  // namespace
