#include "DesktopTest.h"
#include "Input.h"
#include "Messages.h"
#include "TestWindow.h"
#include "WindowPainting.h"

namespace {

class MouseTest : public DesktopTest {
 protected:
  void SetUp() override {
    DesktopTest::SetUp();
    form = MakeOwned<TestWindow>(TRect{100, 100, 300, 300}, RGB(1, 0, 0));
    a = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(2, 0, 0), form.get());
    b = MakeOwned<TestWindow>(TRect{100, 0, 200, 100}, RGB(3, 0, 0), form.get());
    ProcessMessages();
    form->name = "form";
    a->name = "a";
    b->name = "b";
    TakeLog();
  }
  void TearDown() override {
    a.reset();
    b.reset();
    form.reset();
    DesktopTest::TearDown();
  }

  Owned<TestWindow> form, a, b;
};

TEST_F(MouseTest, ASecondPressInTimeAndPlaceIsADoubleClick) {
  display().DoubleClick({110, 110});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.LDOWN a.LUP a.LDOUBLE a.LUP");
  SetClassStyle(*a, 0);
  display().DoubleClick({110, 110});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.LDOWN a.LUP a.LDOWN a.LUP");
}

TEST_F(MouseTest, WhoTypesInBetweenBeginsAnew) {
  display().MoveMouse({110, 110});
  for (const auto& [key, second] : {std::pair{int{'X'}, "a.LDOWN"}, {int{VK_SHIFT}, "a.LDOUBLE"}}) {
    display().PressButton();
    display().ReleaseButton();
    display().TypeKey(key);
    ProcessMessages();
    TakeLog();
    display().PressButton();
    ProcessMessages();
    EXPECT_EQ(TakeLog(), second);
    display().ReleaseButton();
    display().Advance(1000);
  }
}

TEST_F(MouseTest, ADragIsNoFirstClick) {
  display().MoveMouse({110, 110});
  display().PressButton();
  display().MoveMouse({110, 150});
  display().ReleaseButton();
  display().MoveMouse({110, 110});
  display().PressButton();
  display().ReleaseButton();
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.LDOWN a.MOVED a.LUP a.MOVED a.LDOWN a.LUP");
}

TEST_F(MouseTest, TheCaptureGetsEverythingAndHearsOfItsLoss) {
  TPoint place;
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_LBUTTONDOWN) SetCapture(*a);
    if (message.Msg == WM_MOUSEMOVE) place = ParamToPoint(message.LParam);
    return false;
  };
  display().MoveMouse({110, 110});
  display().PressButton();
  ProcessMessages();
  display().MoveMouse({50, 40});  // outside the program
  ProcessMessages();
  EXPECT_EQ(place, (TPoint{-50, -60}));
  SetCapture(*b);
  EXPECT_EQ(TakeLog(), "a.MOVED a.LDOWN a.MOVED a.CAPTURECHANGED");
  EnableWindow(*b, false);
  EXPECT_FALSE(GetCapture());
  EXPECT_EQ(TakeLog(), "b.CANCELMODE b.CAPTURECHANGED b.CANCELMODE");
}

TEST_F(MouseTest, TheMouseGoesThroughWindowsThatSayTransparent) {
  const auto cover = MakeOwned<TestWindow>(TRect{100, 100, 200, 200}, RGB(4, 0, 0));
  cover->onMessage = [](TMessage& message) {
    if (message.Msg != WM_NCHITTEST) return false;
    message.Result = HTTRANSPARENT;
    return true;
  };
  EXPECT_EQ(WindowFromPoint({110, 110}), a->window);
  EnableWindow(*a, false);
  EXPECT_EQ(WindowFromPoint({110, 110}), form->window);
}

TEST_F(MouseTest, AskedForTheMouseAWindowMayEndOthers) {
  // Above b, which is asked next.
  const auto cover = MakeOwned<TestWindow>(TRect{100, 0, 200, 100}, RGB(4, 0, 0), form.get());
  cover->onMessage = [&](TMessage& message) {
    if (message.Msg != WM_NCHITTEST) return false;
    b.reset();
    message.Result = HTTRANSPARENT;
    return true;
  };
  EXPECT_EQ(WindowFromPoint({210, 110}), form->window);
}

TEST_F(MouseTest, LeavingIsToldOnce) {
  display().MoveMouse({110, 110});
  ProcessMessages();
  display().MoveMouse({210, 110});
  ProcessMessages();
  display().MoveMouse({900, 900});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.LEAVE b.MOVED b.LEAVE");
}

TEST_F(MouseTest, ARestingMouseHearsWhatComesUnderIt) {
  const auto heardAfter = [&](const std::function<void()>& change) {
    change();
    UpdateWindow(*form);
    TakeLog();
    ProcessMessages();
    return TakeLog();
  };
  const auto moveTo = [](HWND window, int x) {
    SetWindowPos(window, {}, x, 0, 0, 0, SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE);
  };
  display().MoveMouse({110, 110});
  ProcessMessages();
  EXPECT_EQ(heardAfter([&] { moveTo(*a, 50); }), "a.LEAVE form.MOVED");
  EXPECT_EQ(heardAfter([&] { moveTo(*a, 5); }), "form.LEAVE a.MOVED");
  EXPECT_EQ(heardAfter([&] { moveTo(*a, 0); }), "a.MOVED") << "it is at another place of it";
  EXPECT_EQ(heardAfter([&] { moveTo(*b, 120); }), "");
  EXPECT_EQ(heardAfter([&] { a.reset(); }), "form.MOVED");
  EXPECT_EQ(heardAfter([&] { ShowWindow(*form, SW_HIDE); }), "form.LEAVE");
}

TEST_F(MouseTest, WindowsChooseTheCursorAndNewOnesShowItToo) {
  a->onMessage = [](TMessage& message) {
    if (message.Msg != WM_SETCURSOR) return false;
    SetCursor(LoadCursor(IDC_IBEAM));
    message.Result = 1;
    return true;
  };
  display().MoveMouse({110, 110});
  ProcessMessages();
  EXPECT_EQ(display().CursorAt({110, 110}), DeviceCursor::IBeam);
  const auto popup = MakeOwned<TestWindow>(TRect{0, 0, 20, 20}, RGB(5, 0, 0));
  EXPECT_EQ(display().CursorAt({10, 10}), DeviceCursor::IBeam);
  display().MoveMouse({210, 110});
  ProcessMessages();
  EXPECT_EQ(display().CursorAt({210, 110}), DeviceCursor::Arrow);
}

TEST_F(MouseTest, PaintIsNotHeldUpByAQuickMouse) {
  int painted = 0;
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_MOUSEMOVE) {
      InvalidateRect(*b, nullptr, false);
      const TPoint at = ParamToPoint(message.LParam);
      if (at.X < 90) display().MoveMouse({at.X + 101, 110});  // the next one is there already
    }
    return false;
  };
  b->onMessage = [&](TMessage& message) {
    painted += message.Msg == WM_PAINT;
    return false;
  };
  display().MoveMouse({110, 110});
  ProcessMessages();
  EXPECT_GT(painted, 10);
}

TEST_F(MouseTest, TheWheelTurnsWhatIsUnderTheMouseThenItsParent) {
  SetFocus(*a);
  display().MoveMouse({210, 110});
  ProcessMessages();
  TakeLog();
  display().Wheel(-120);
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "b.WHEEL form.WHEEL");
  // Only an open menu or list hears of wheels beside the program; its owner has the focus.
  TCreateParams params;
  params.Style = WS_POPUP | WS_VISIBLE;
  params.ExStyle = WS_EX_TOPMOST | WS_EX_TOOLWINDOW | WS_EX_NOACTIVATE;
  params.WindowClass.Style = CS_DROPSHADOW;
  params.Width = params.Height = 10;
  params.WndParent = *form;
  const auto menu = MakeOwned<TestWindow>();
  menu->CreateFrom(params, 0);
  display().MoveMouse({900, 900});
  ProcessMessages();
  TakeLog();
  display().Wheel(-120);
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.WHEEL form.WHEEL");
}

// A list may be higher than 16 bits can tell.
TEST_F(MouseTest, APlaceFarDownInAWindowArrivesThere) {
  SetWindowPos(*a, {}, 0, -40000, 100, 50000, SWP_NOZORDER | SWP_NOACTIVATE);
  TPoint place;
  a->onMessage = [&](TMessage& message) {
    if (message.Msg == WM_LBUTTONDOWN) place = ParamToPoint(message.LParam);
    return false;
  };
  display().Click({110, 200});
  ProcessMessages();
  EXPECT_EQ(place, (TPoint{10, 40100}));
}

TEST_F(MouseTest, ARightClickAsksForTheMenuUpToTheForm) {
  display().Click({110, 110}, 2);
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "a.MOVED a.RDOWN a.RUP a.CONTEXTMENU form.CONTEXTMENU");
}

TEST_F(MouseTest, APressActivatesUnlessTheWindowRefuses) {
  const TCreateParams params{.Style = WS_POPUP,
                             .ExStyle = WS_EX_TOPMOST,
                             .X = 400,
                             .Width = 50,
                             .Height = 50,
                             .WndParent = *form};
  const auto menu = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(5, 0, 0));
  ShowWindow(*menu, SW_SHOWNOACTIVATE);
  ProcessMessages();
  menu->name = "menu";
  int answer = MA_NOACTIVATE;
  menu->onMessage = [&](TMessage& message) {
    message.Result = answer;
    return message.Msg == WM_MOUSEACTIVATE;
  };
  display().Click({410, 10});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "menu.MOVED menu.LDOWN menu.LUP");
  answer = MA_ACTIVATE;
  display().Click({410, 10});
  ProcessMessages();
  EXPECT_EQ(GetActiveWindow(), menu->window);
}

TEST_F(MouseTest, ADetachedListLeavesTheKeyboardToItsEditor) {
  SetFocus(*a);
  const TCreateParams params{.Style = WS_CHILD,
                             .ExStyle = WS_EX_TOOLWINDOW,
                             .Width = 50,
                             .Height = 50,
                             .WndParent = *form};
  const auto list = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(5, 0, 0));
  SetParent(*list, {});
  SetWindowPos(*list, HWND_TOP, 400, 0, 0, 0, SWP_NOSIZE | SWP_SHOWWINDOW);
  ProcessMessages();
  list->name = "list";
  TakeLog();
  display().Click({410, 10});
  ProcessMessages();
  EXPECT_EQ(TakeLog(), "list.MOVED list.LDOWN list.LUP");
  EXPECT_EQ(GetFocus(), a->window);
  EXPECT_EQ(GetActiveWindow(), form->window);
}

TEST_F(MouseTest, ADisabledWindowSendsThePressToItsDialog) {
  const TCreateParams params{
      .Style = WS_POPUP | WS_VISIBLE, .X = 400, .Width = 50, .Height = 50, .WndParent = *form};
  const auto dialog = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(5, 0, 0));
  EnableWindow(*form, false);
  SetActiveWindow({});
  TakeLog();
  display().Click({110, 110});
  ProcessMessages();
  EXPECT_EQ(display().Beeps(), 1);
  EXPECT_EQ(GetActiveWindow(), dialog->window);
}

// On a busy machine it comes up between the press and its turn.
TEST_F(MouseTest, AQuestionIsAnsweredByNoPressFromBeforeItCame) {
  display().Click({110, 110});
  const TCreateParams params{.Style = WS_POPUP | WS_VISIBLE,
                             .ExStyle = WS_EX_MODAL,
                             .X = 100,
                             .Y = 100,
                             .Width = 50,
                             .Height = 50,
                             .WndParent = *form};
  const auto dialog = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(5, 0, 0));
  EnableWindow(*form, false);
  int presses = 0;
  dialog->onMessage = [&](const TMessage& message) {
    presses += message.Msg == WM_LBUTTONDOWN;
    return false;
  };
  ProcessMessages();
  EXPECT_EQ(presses, 0);
  display().Click({110, 110});
  ProcessMessages();
  EXPECT_EQ(presses, 1);
}

// The task bar shows the main window alone.
TEST_F(MouseTest, ADisabledWindowLeadsToTheLastOfSeveralDialogs) {
  SetActiveWindow(*form);
  ProcessMessages();
  const DeviceWindow id = display().FocusWindow();
  const auto open = [](HWND owner) {
    const TCreateParams params{
        .Style = WS_POPUP | WS_VISIBLE, .X = 400, .Width = 50, .Height = 50, .WndParent = owner};
    EnableWindow(owner, false);
    return MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(5, 0, 0));
  };
  const auto dialog = open(*form);
  const auto box = open(*dialog);
  display().LeaveProgram();
  ProcessMessages();
  ASSERT_FALSE(GetForegroundWindow());
  display().ClickFrame(id);
  ProcessMessages();
  EXPECT_EQ(GetActiveWindow(), box->window);
  EXPECT_EQ(GetFocus(), box->window);
}

TEST_F(MouseTest, IsLeftThoughTheMouseGoesOnOverIt) {
  display().MoveMouse({150, 150});
  ProcessMessages();
  ASSERT_TRUE(GetForegroundWindow());
  display().LeaveProgram();
  display().Wheel(120);
  ProcessMessages();
  EXPECT_FALSE(GetForegroundWindow());
}

// Its release goes to another window.
TEST_F(MouseTest, WhoMinimizesAWindowWhileHeDragsInItHoldsNothingWhenItIsBack) {
  SetCapture(*a);
  ShowWindow(*form, SW_MINIMIZE);
  ProcessMessages();
  EXPECT_FALSE(GetCapture());
}

TEST_F(MouseTest, AMinimizedWindowStaysDownWhenAnotherCloses) {
  const auto other = MakeOwned<TestWindow>(TRect{300, 300, 400, 400}, RGB(6, 0, 0));
  ShowWindow(*form, SW_MINIMIZE);
  SetActiveWindow(*other);
  ProcessMessages();
  ASSERT_TRUE(IsIconic(*form));
  ShowWindow(*other, SW_HIDE);
  EXPECT_FALSE(GetActiveWindow());
}

}  // namespace
