#include "DesktopTest.h"
#include "HookOrder.h"
#include "Messages.h"
#include "TestWindow.h"

namespace {

class HookTest : public DesktopTest {};

// Writes down the numbers it sees and answers one of them.
struct Hook : TObject {
  explicit Hook(HookKind kind)
      : handle(SetWindowsHookEx(kind, HookProcedure::Of<&Hook::Ask>(this))) {}
  ~Hook() { UnhookWindowsHookEx(handle); }
  void Ask(HookCall& call) {
    seen.push_back(call.Message);
    if (call.Message == failing) throw EConvertError("refused");
    if (call.Message == answered) call.Result = 1;
    if (call.Message == dropped) call.Message = WM_NULL;
  }

  HHOOK handle;
  std::vector<std::uint32_t> seen;
  std::uint32_t answered = ~0u;
  std::uint32_t dropped = ~0u;
  std::uint32_t failing = ~0u;
};

TEST_F(HookTest, ASentMessageCanBeAnsweredBeforeItArrives) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  ProcessMessages();
  a->name = "a";
  TakeLog();
  Hook older(WH_CALLWNDPROC), newer(WH_CALLWNDPROC);
  newer.answered = WM_USER;
  EXPECT_EQ(SendMessage(*a, WM_USER), 1);
  SendMessage(*a, WM_USER + 1);
  EXPECT_EQ(TakeLog(), "a.USER1");
  EXPECT_EQ(newer.seen, (std::vector<std::uint32_t>{WM_USER, WM_USER + 1}));
  EXPECT_EQ(older.seen, (std::vector<std::uint32_t>{WM_USER + 1}));
}

TEST_F(HookTest, WhoIsAboveOthersIsAskedFirstHoweverOld) {
  std::string asked;
  struct Ranked : TObject {
    Ranked(HookRank rank, char letter, std::string& asked)
        : handle(SetWindowsHookEx(WH_MOUSE, rank, HookProcedure::Of<&Ranked::Ask>(this))),
          letter(letter),
          asked(asked) {}
    ~Ranked() { UnhookWindowsHookEx(handle); }
    void Ask(HookCall& call) {
      if (call.Message != WM_LBUTTONDOWN) return;
      asked += letter;
      if (letter == 'd') UnhookWindowsHookEx(std::exchange(handle, {}));
    }
    HHOOK handle;
    char letter;
    std::string& asked;
  };
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  ProcessMessages();
  Ranked drag(HookRank::MouseDeed, 'd', asked), popup(HookRank::DropDownWindow, 'p', asked),
      bars(HookRank::Bars, 'b', asked), list(HookRank::OpenList, 'l', asked),
      newerBars(HookRank::Bars, 'n', asked);
  display().Click({10, 10});
  ProcessMessages();
  EXPECT_EQ(asked, "dlnbp");
}

TEST_F(HookTest, ATakenMessageCanBeDropped) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  ProcessMessages();
  a->name = "a";
  TakeLog();
  Hook hook(WH_GETMESSAGE);
  hook.dropped = WM_USER;
  PostMessage(*a, WM_USER);
  PostMessage(*a, WM_USER + 1);
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.USER1");
}

TEST_F(HookTest, APressCanBeDiscarded) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  ProcessMessages();
  a->name = "a";
  TakeLog();
  Hook hook(WH_MOUSE);
  hook.answered = WM_LBUTTONDOWN;
  display().Click({10, 10});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.LUP");
}

// One that fails, such as a drop-down list's that closes, takes nothing from the message.
TEST_F(HookTest, AHookThatFailsLetsTheMessageGoOn) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  ProcessMessages();
  a->name = "a";
  TakeLog();
  Hook mouse(WH_MOUSE), taken(WH_GETMESSAGE), sent(WH_CALLWNDPROC);
  mouse.failing = taken.failing = WM_LBUTTONDOWN;
  sent.failing = WM_USER;
  ExpectedExceptions shown;
  display().Click({10, 10});
  ProcessMessages();
  SendMessage(*a, WM_USER);
  EXPECT_EQ(TakeLog(), "a.MOVED a.LDOWN a.LUP a.USER");
  EXPECT_EQ(shown.messages, std::vector<std::string>(3, "refused"));
}

TEST_F(HookTest, ProceduresAreReplacedInAChain) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  struct Front : TObject {
    WindowProcedure former;
    void Handle(HWND window, TMessage& message) {
      message.Result =
          10 + CallWindowProc(former, window, message.Msg, message.WParam, message.LParam);
    }
  } front;
  a->onMessage = [](TMessage& message) {
    message.Result = 5;
    return message.Msg == WM_USER;
  };
  front.former = SetWindowProc(*a, WindowProcedure::Of<&Front::Handle>(&front));
  EXPECT_EQ(SendMessage(*a, WM_USER), 15);
  SetWindowProc(*a, front.former);
  EXPECT_EQ(SendMessage(*a, WM_USER), 5);
}

TEST_F(HookTest, AnExceptionEndsAtTheWindowsProcedure) {
  const auto a = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(0, 0, 0));
  a->onMessage = [](TMessage& message) -> bool {
    if (message.Msg == WM_USER) throw EConvertError("not a number");
    return false;
  };
  ExpectedExceptions shown;
  EXPECT_EQ(SendMessage(*a, WM_USER), 0);
  PostMessage(*a, WM_USER);
  ProcessMessages();
  EXPECT_EQ(shown.messages, (std::vector<std::string>{"not a number", "not a number"}));
  EXPECT_THROW(CallWindowProc(GetWindowProc(*a), *a, WM_USER, 0, 0), EConvertError);
}

}  // namespace
