#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestWindow.h"
#include "WindowPainting.h"

// Who gets which message when: handlers all over the program rely on it.

namespace {

class MessageOrderTest : public DesktopTest {
 protected:
  Owned<TestWindow> Make(const std::string& name, const TRect& rect, TestWindow* parent = nullptr) {
    auto window = MakeOwned<TestWindow>(rect, RGB(0, 0, 0), parent);
    ProcessMessages();
    TakeLog();
    window->name = name;
    return window;
  }
};

TEST_F(MessageOrderTest, QueuedMessagesComeByRank) {
  const auto a = Make("a", {0, 0, 100, 100});
  SetTimer(*a, 1, 10);
  display().Advance(20);
  InvalidateRect(*a, nullptr, false);
  display().TypeKey('A');
  PostMessage(*a, WM_USER);
  PostMessage(*a, WM_USER + 1);
  SendMessage(*a, WM_USER + 2);
  ProcessMessages();
  display().Advance(25);  // another letter might come
  ProcessMessages();
  // The key's character stands in front of its release.
  EXPECT_EQ(TakeLog(), "a.USER2 a.USER a.USER1 a.KEYDOWN a.CHAR a.KEYUP a.PAINT a.TIMER");
}

TEST_F(MessageOrderTest, ACharacterIsQueuedBeforeItsKeyIsHandled) {
  const auto a = Make("a", {0, 0, 100, 100});
  TMsg waiting;
  bool found = false;
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_KEYDOWN) found = PeekMessage(waiting, *a, WM_CHAR, WM_CHAR, PM_REMOVE);
    return false;
  };
  display().TypeKey('B');
  ProcessMessages();
  EXPECT_TRUE(found);
  EXPECT_EQ(waiting.WParam, WPARAM{'b'});
  EXPECT_EQ(TakeLog(), "a.KEYDOWN a.KEYUP");
}

TEST_F(MessageOrderTest, FocusLeavesTheOldWindowFirst) {
  const auto form = Make("form", {0, 0, 200, 200});
  const auto a = Make("a", {0, 0, 50, 50}, form.get());
  const auto b = Make("b", {50, 0, 100, 50}, form.get());
  SetFocus(*a);
  TakeLog();
  HWND during;
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_KILLFOCUS) during = GetFocus();
    return false;
  };
  SetFocus(*b);
  EXPECT_EQ(TakeLog(), "a.KILLFOCUS b.SETFOCUS");
  EXPECT_EQ(during, b->window);

  // Who refuses to lose it ends with it, and the other never had it.
  b->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_KILLFOCUS) SetFocus(*b);
    return false;
  };
  SetFocus(*a);
  EXPECT_EQ(GetFocus(), b->window);
  EXPECT_EQ(TakeLog(), "b.KILLFOCUS b.SETFOCUS");
}

TEST_F(MessageOrderTest, ActivationTellsTheLosingWindowFirst) {
  const auto a = Make("a", {0, 0, 100, 100});
  const auto b = Make("b", {100, 0, 200, 100});
  EXPECT_EQ(GetActiveWindow(), b->window);
  SetActiveWindow(*a);
  EXPECT_EQ(TakeLog(), "b.NCACTIVATE b.ACTIVATE a.NCACTIVATE a.ACTIVATE b.KILLFOCUS a.SETFOCUS");
  display().LeaveProgram();
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.NCACTIVATE a.ACTIVATE a.ACTIVATEAPP b.ACTIVATEAPP a.KILLFOCUS");
  EXPECT_FALSE(GetForegroundWindow());
}

TEST_F(MessageOrderTest, TheLosingWindowMayEndTheNextOne) {
  const auto a = Make("a", {0, 0, 100, 100});
  auto b = Make("b", {100, 0, 200, 100});
  SetActiveWindow(*a);
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_ACTIVATE && LoWord(message.WParam) == WA_INACTIVE) b.reset();
    return false;
  };
  SetActiveWindow(*b);
  EXPECT_EQ(GetActiveWindow(), a->window);
  EXPECT_EQ(GetFocus(), a->window);
}

TEST_F(MessageOrderTest, AWindowEndsFromTheTopDownWithAllHandlesValid) {
  const auto form = Make("form", {0, 0, 200, 200});
  const auto child = Make("child", {0, 0, 50, 50}, form.get());
  const auto inner = Make("inner", {0, 0, 20, 20}, child.get());
  bool innerWasValid = false;
  form->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_DESTROY) innerWasValid = IsWindow(*inner);
    return false;
  };
  DestroyWindow(*form);
  const std::string log = TakeLog();
  EXPECT_NE(log.find("form.DESTROY child.DESTROY inner.DESTROY inner.NCDESTROY child.NCDESTROY "
                     "form.NCDESTROY"),
            std::string::npos)
      << log;
  EXPECT_TRUE(innerWasValid);
  EXPECT_FALSE(IsWindow(*inner));
  EXPECT_EQ(SendMessage(*inner, WM_USER), 0);
}

TEST_F(MessageOrderTest, AMoveIsToldBeforeTheCallReturns) {
  const auto a = Make("a", {0, 0, 100, 100});
  const auto b = Make("b", {0, 0, 50, 50}, a.get());
  MoveWindow(*b, 5, 5, 60, 50);
  EXPECT_EQ(TakeLog(), "b.POSCHANGING b.POSCHANGED b.MOVE b.SIZE");
  MoveWindow(*b, 5, 5, 60, 50);
  EXPECT_EQ(TakeLog(), "b.POSCHANGING");
  b->onMessage = [](TMessage& message) {
    if (message.Msg == WM_WINDOWPOSCHANGING)
      reinterpret_cast<TWindowPos*>(message.LParam)->Width = 33;
    return false;
  };
  MoveWindow(*b, 0, 0, 500, 50);
  EXPECT_EQ(GetWindowRect(*b), (TRect{0, 0, 33, 50}));
}

TEST_F(MessageOrderTest, QuitWaitsForWhatWasPosted) {
  const auto a = Make("a", {0, 0, 100, 100});
  PostQuitMessage(7);
  PostMessage(*a, WM_USER);
  TMsg message;
  EXPECT_EQ(GetMessage(message), 1);
  EXPECT_EQ(message.Message, WM_USER + 0u);
  EXPECT_EQ(GetMessage(message), 0);
  EXPECT_EQ(message.WParam, 7u);
}

TEST_F(MessageOrderTest, ALoopThatNothingCanWakeFails) {
  const auto a = Make("a", {0, 0, 100, 100});
  TMsg message;
  EXPECT_THROW(GetMessage(message), EInvalidOperation);
  int steps = 0;
  display().WhenIdle([&] { ++steps; });
  display().WhenIdle([&] { PostMessage(*a, WM_USER); });
  EXPECT_EQ(GetMessage(message), 1);
  EXPECT_EQ(steps, 1);
}

}  // namespace
