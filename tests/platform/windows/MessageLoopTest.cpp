#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestWindow.h"
#include "WindowPainting.h"

namespace {

class MessageLoopTest : public DesktopTest {};

// A loop as modal dialogs run it: until `done`, and a quit goes on to the loop outside.
void RunUntil(const bool& done) {
  TMsg message;
  while (!done) {
    if (GetMessage(message) <= 0) {
      PostQuitMessage(static_cast<int>(message.WParam));
      return;
    }
    TranslateMessage(message);
    DispatchMessage(message);
  }
}

TEST_F(MessageLoopTest, DialogsRunInsideEachOther) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  int ticks = 0;
  bool outerDone = false, innerDone = false;
  std::string order;
  main->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_TIMER) ++ticks;
    if (message.Msg == WM_USER) {
      order += "(";
      PostMessage(*main, WM_USER + 1);  // runs in the loop that opens now
      RunUntil(outerDone);
      order += ")";
    }
    if (message.Msg == WM_USER + 1) {
      order += "[";
      RunUntil(innerDone);
      order += "]";
    }
    return false;
  };
  SetTimer(*main, 1, 100);
  PostMessage(*main, WM_USER);
  display().WhenIdle([&] { display().Advance(100); });
  display().WhenIdle([&] {
    outerDone = true;  // the inner one still has to end
    PostMessage(*main, WM_NULL);
  });
  display().WhenIdle([&] {
    order += "-";
    innerDone = true;
    PostMessage(*main, WM_NULL);
  });
  ProcessMessages();
  EXPECT_EQ(order, "([-])");
  EXPECT_GE(ticks, 1);
}

// The other shape of a loop: look, wait, take.
TEST_F(MessageLoopTest, LookingAndWaitingServesTheWholeProgram) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  struct Counter : TObject {
    int ticks = 0;
    void Tick() { ++ticks; }
  } counter;
  EventLoop& loop = EventLoop::Instance();
  const auto timer = loop.StartTimer(10, EventLoop::Callback::Of<&Counter::Tick>(&counter));
  display().LeaveProgram();  // news that are no messages
  display().WhenIdle([&] { display().ClickFrame(1); });
  TMsg message;
  while (counter.ticks < 3) {
    if (!PeekMessage(message, {}, 0, 0, PM_NOREMOVE)) {
      WaitMessage();
      continue;
    }
    PeekMessage(message, message.Window, message.Message, message.Message, PM_REMOVE);
    DispatchMessage(message);
  }
  loop.StopTimer(timer);
  EXPECT_EQ(GetForegroundWindow(), main->window);
}

// What is posted has the cause of who posts it, also through a loop of its own.
TEST_F(MessageLoopTest, EachHandlerKnowsItsCause) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  ProcessMessages();
  std::string causes;
  const auto note = [&] { causes += "-P"[static_cast<int>(PresentCause())]; };
  std::uint32_t watched = 0;
  main->onMessage = [&](TMessage& message) {
    if (message.Msg == watched) {
      watched = 0;
      note();
      PostMessage(*main, WM_USER);
      ProcessMessages();
      note();
    }
    if (message.Msg == WM_USER) note();
    return false;
  };
  const struct {
    std::uint32_t message;
    std::function<void()> cause;
    const char* expected;
  } cases[] = {
      {WM_LBUTTONDOWN, [&] { display().Click({50, 50}); }, "PPP"},
      {WM_MOUSEMOVE, [&] { display().MoveMouse({60, 60}); }, "---"},
      {WM_KEYDOWN, [&] { display().TypeText(u"a"); }, "PPP"},
      {WM_CHAR, [&] { display().TypeText(u"a"); }, "PPP"},
      {WM_PAINT, [&] { InvalidateRect(*main, nullptr, false); }, "---"},
      {WM_USER + 1, [&] { PostMessage(*main, WM_USER + 1); }, "---"},
      {WM_TIMER,
       [&] {
         SetTimer(*main, 1, 50);
         display().Advance(50);
       },
       "---"},
      {WM_SYSCOMMAND, [&] { display().CloseWindow(display().FocusWindow()); }, "PPP"},
  };
  for (const auto& [message, cause, expected] : cases) {
    watched = message;
    causes.clear();
    cause();
    ProcessMessages();
    EXPECT_EQ(causes, expected) << message;
  }
}

TEST_F(MessageLoopTest, QuitEndsAllLoops) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  const bool never = false;
  main->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_USER) RunUntil(never);
    return false;
  };
  PostMessage(*main, WM_USER);
  PostMessage(*main, WM_USER);
  display().WhenIdle([] { PostQuitMessage(3); });
  RunUntil(never);
  TMsg message;
  EXPECT_EQ(GetMessage(message), 0);
  EXPECT_EQ(message.WParam, 3u);
}

TEST_F(MessageLoopTest, AStoppedTimerNeverFiresAgain) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  std::string ticks;
  main->onMessage = [&](TMessage& message) {
    if (message.Msg != WM_TIMER) return false;
    ticks += std::to_string(message.WParam);
    KillTimer(*main, 2);  // due as well
    return true;
  };
  ProcessMessages();
  SetTimer(*main, 1, 10);
  SetTimer(*main, 2, 10);
  display().Advance(10);
  ProcessMessages();
  EXPECT_EQ(ticks, "1");
  SetTimer(*main, 1, 50);  // replaces the interval
  display().Advance(40);
  ProcessMessages();
  EXPECT_EQ(ticks, "1");
  display().Advance(10);
  ProcessMessages();
  EXPECT_EQ(ticks, "11");
}

TEST_F(MessageLoopTest, AnIdleWindowNeverWakes) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  ProcessMessages();
  const int before = display().Wakes();
  SetTimer(*main, 1, 10'000);
  TMsg message;
  GetMessage(message);
  EXPECT_EQ(message.Message, std::uint32_t{WM_TIMER});
  EXPECT_EQ(display().Wakes() - before, 1);
}

TEST_F(MessageLoopTest, TenThousandWindowsComeAndGo) {
  const auto main = MakeOwned<TestWindow>(TRect{0, 0, 200, 200}, RGB(1, 0, 0));
  for (int round = 0; round < 2; ++round) {
    std::vector<HWND> windows;
    for (int i = 0; i < 5000; ++i)
      windows.push_back(CreateWindowEx({.Style = WS_CHILD | WS_VISIBLE,
                                        .X = i % 190,
                                        .Y = i / 190 * 5,
                                        .Width = 10,
                                        .Height = 5,
                                        .WndParent = *main}));
    ProcessMessages();
    if (round == 0)
      for (const HWND window : windows) DestroyWindow(window);
    EXPECT_EQ(IsWindow(windows.back()), round == 1);
  }
}

}  // namespace
