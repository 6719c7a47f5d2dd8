#include "Bitmaps.h"
#include "Brushes.h"
#include "DesktopTest.h"
#include "DeviceContexts.h"
#include "Fills.h"
#include "Input.h"
#include "Messages.h"
#include "ScrollBars.h"
#include "TestWindow.h"
#include "WindowPainting.h"

namespace {

class FrameTest : public DesktopTest {
 protected:
  Owned<TestWindow> Make(std::uint32_t style, std::uint32_t exStyle = 0) {
    const TCreateParams params{.Style = WS_POPUP | WS_VISIBLE | style,
                               .ExStyle = exStyle,
                               .X = 100,
                               .Y = 100,
                               .Width = 200,
                               .Height = 150};
    auto window = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(1, 2, 3));
    ProcessMessages();
    return window;
  }
};

TEST_F(FrameTest, AWindowSmallerThanItsFrameHasAnEmptyClientArea) {
  TCreateParams params;
  params.Style = WS_VISIBLE | WS_CAPTION;
  params.Width = 100;
  params.Height = 10;
  const auto dialog = MakeOwned<TestWindow>();
  dialog->CreateFrom(params, 0);
  EXPECT_EQ(GetClientRect(*dialog).Height(), 0);
  EXPECT_GT(GetClientRect(*dialog).Width(), 0);
  ProcessMessages();
}

TEST_F(FrameTest, SizeLimitsHoldFromTheStart) {
  TCreateParams params;
  params.Style = WS_CAPTION | WS_THICKFRAME;
  params.Width = params.Height = 10;
  const auto form = MakeOwned<TestWindow>();
  form->onMessage = [](TMessage& message) {
    if (message.Msg != WM_GETMINMAXINFO) return false;
    reinterpret_cast<TMinMaxInfo*>(message.LParam)->MinTrackSize = {300, 200};
    return true;
  };
  form->CreateFrom(params, 0);
  const TRect rect = GetWindowRect(*form);
  EXPECT_EQ((TSize{rect.Width(), rect.Height()}), (TSize{300, 200}));
}

// Its procedure may belong to a control that goes now.
TEST_F(FrameTest, AWindowThatCannotBeMadeLeavesNothingBehind) {
  TCreateParams params;
  params.Style = WS_CAPTION;
  params.Width = params.Height = 200;
  display().LimitMemory(10'000);
  auto form = MakeOwned<TestWindow>();
  form->name = "form";
  EXPECT_ANY_THROW(form->CreateFrom(params, 0));
  form.reset();
  EXPECT_FALSE(GetTopWindow({}));
  BroadcastMessage(WM_DISPLAYCHANGE);
}

TEST_F(FrameTest, StylesMakeTheClientAreaSmaller) {
  EXPECT_EQ(GetClientRect(*Make(0)), (TRect{0, 0, 200, 150}));
  EXPECT_EQ(GetClientRect(*Make(WS_BORDER)), (TRect{0, 0, 198, 148}));
  EXPECT_EQ(GetClientRect(*Make(WS_BORDER, WS_EX_CLIENTEDGE)), (TRect{0, 0, 194, 144}));
  // With a caption the frame is the desktop's and counts in the window's size.
  const auto form = Make(WS_CAPTION | WS_THICKFRAME);
  const TRect frame = display().UsualFrame(DeviceWindowKind::Sizeable);
  EXPECT_EQ(GetClientRect(*form),
            (TRect{0, 0, 200 - frame.Left - frame.Right, 150 - frame.Top - frame.Bottom}));
  TRect rect = GetClientRect(*form);
  AdjustWindowRectEx(rect, GetWindowStyle(*form), 0);
  EXPECT_EQ(rect.Width(), 200);
}

TEST_F(FrameTest, AHandlerMakesItsOwnFrame) {
  const auto window = Make(0);
  window->onMessage = [](TMessage& message) {
    if (message.Msg == WM_NCCALCSIZE)
      reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect.Top += 20;
    return message.Msg == WM_NCCALCSIZE;
  };
  SetWindowPos(*window, {}, 0, 0, 0, 0,
               SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
  EXPECT_EQ(GetClientRect(*window), (TRect{0, 0, 200, 130}));
  TPoint origin;
  ClientToScreen(*window, origin);
  EXPECT_EQ(origin, (TPoint{100, 120}));
}

// The desktop may put one around a window that it has just shown.
TEST_F(FrameTest, AFrameThatComesLaterLeavesNothingUnpainted) {
  const auto window = Make(0);
  window->onMessage = [](TMessage& message) {
    if (message.Msg != WM_NCCALCSIZE) return false;
    TRect& rect = reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect;
    rect.Left += 5;
    rect.Top += 20;
    return true;
  };
  window->colour = RGB(9, 8, 7);
  InvalidateRect(*window, nullptr, true);
  SetWindowPos(*window, {}, 95, 80, 205, 170, SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
  ProcessMessages();
  for (const TPoint corner : {TPoint{100, 100}, TPoint{299, 249}})
    EXPECT_EQ(display().PixelAt(corner), 0x090807U) << corner.X;
}

// A window that scrolls by its bar as a list does.
TEST_F(FrameTest, TheUserScrollsWithTheBar) {
  const auto list = Make(0);
  SetScrollInfo(*list, SB_VERT, {.Max = 99, .Page = 10});
  ProcessMessages();
  EXPECT_TRUE(GetWindowStyle(*list) & WS_VSCROLL);
  EXPECT_EQ(GetScrollBarRect(*list, SB_VERT), (TRect{283, 100, 300, 250}));

  std::string codes;
  list->onMessage = [&](TMessage& message) {
    if (message.Msg != WM_VSCROLL) return false;
    const ScrollCode code = ScrollParamCode(message.WParam);
    codes += std::to_string(code) + " ";
    int position = GetScrollPos(*list, SB_VERT);
    if (code == SB_LINEDOWN) ++position;
    if (code == SB_PAGEDOWN) position += 10;
    if (code == SB_THUMBTRACK || code == SB_THUMBPOSITION)
      position = ScrollParamPos(message.WParam);
    SetScrollPos(*list, SB_VERT, position);
    return true;
  };
  // Held for a while, an arrow repeats.
  display().MoveMouse({290, 245});
  display().PressButton();
  display().WhenIdle([&] { display().Advance(400); });
  display().WhenIdle([&] { display().ReleaseButton(); });
  ProcessMessages();
  EXPECT_EQ(codes, "1 1 8 ");
  EXPECT_EQ(GetScrollPos(*list, SB_VERT), 2);

  codes.clear();
  display().MoveMouse({290, 125});  // the thumb, at its upper end
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse({290, 900}); });
  display().WhenIdle([&] { display().ReleaseButton(); });
  ProcessMessages();
  EXPECT_EQ(codes, "5 4 8 ");
  EXPECT_EQ(GetScrollPos(*list, SB_VERT), 90);

  SetScrollInfo(*list, SB_VERT, {.Max = 5, .Page = 10});
  EXPECT_FALSE(GetWindowStyle(*list) & WS_VSCROLL);
  EXPECT_EQ(GetScrollBarRect(*list, SB_VERT), TRect());
}

TEST_F(FrameTest, ABarIsPaintedOnlyWhenItsThumbMoves) {
  const auto list = Make(0);
  int paints = 0;
  list->onMessage = [&](TMessage& message) {
    paints += message.Msg == WM_NCPAINT;
    return false;
  };
  const auto paintsFor = [&](const TScrollInfo& info) {
    paints = 0;
    SetScrollInfo(*list, SB_VERT, info);
    ProcessMessages();
    return paints;
  };
  EXPECT_EQ(paintsFor({.Max = 99, .Page = 10}), 1);
  EXPECT_EQ(paintsFor({.Max = 99, .Page = 10}), 0);
  EXPECT_EQ(paintsFor({.Max = 99, .Page = 10, .Pos = 50}), 1);
  EXPECT_EQ(paintsFor({.Max = 99, .Page = 50, .Pos = 50}), 1);
}

TEST_F(FrameTest, ThePositionIsNotCutTo16Bits) {
  const WPARAM param = ScrollParam(SB_THUMBTRACK, 1234567);
  EXPECT_EQ(ScrollParamPos(param), 1234567);
  EXPECT_EQ(ScrollParamCode(param), SB_THUMBTRACK);
  EXPECT_EQ(ScrollParamPos(ScrollParam(SB_THUMBTRACK, -3)), -3);
}

TEST_F(FrameTest, AGripInAChildSizesItsWindow) {
  const auto form = Make(0);
  const auto grip = MakeOwned<TestWindow>(TRect{180, 130, 200, 150}, RGB(9, 9, 9), form.get());
  ProcessMessages();
  grip->onMessage = [](TMessage& message) {
    message.Result = HTBOTTOMRIGHT;
    return message.Msg == WM_NCHITTEST;
  };
  form->onMessage = [](TMessage& message) {
    if (message.Msg == WM_GETMINMAXINFO)
      reinterpret_cast<TMinMaxInfo*>(message.LParam)->MinTrackSize = {120, 120};
    return false;
  };
  display().MoveMouse({290, 240});
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse({300, 260}); });
  display().WhenIdle([&] {
    EXPECT_EQ(GetWindowRect(*form), (TRect{100, 100, 310, 270}));
    display().MoveMouse({110, 250});
  });
  display().WhenIdle([&] { display().ReleaseButton(); });
  ProcessMessages();
  EXPECT_EQ(GetWindowRect(*form), (TRect{100, 100, 220, 260}));
  EXPECT_FALSE(GetCapture());
}

// A window that paints its caption, 20 pixels high, itself.
class CaptionTest : public FrameTest {
 protected:
  void SetUp() override {
    FrameTest::SetUp();
    form = Make(WS_CAPTION | WS_THICKFRAME | WS_MAXIMIZEBOX, WS_EX_OWNFRAME);
    form->onMessage = [this](TMessage& message) {
      if (message.Msg == WM_ENTERSIZEMOVE) ++drags;
      if (message.Msg == WM_NCCALCSIZE && !IsZoomed(*form))
        reinterpret_cast<TNcCalcSize*>(message.LParam)->Rect.Left += 4;
      if (message.Msg == WM_NCHITTEST)
        message.Result =
            ParamToPoint(message.LParam).Y < GetWindowRect(*form).Top + 20 ? HTCAPTION : HTCLIENT;
      return message.Msg == WM_NCCALCSIZE || message.Msg == WM_NCHITTEST;
    };
    SetWindowPos(*form, {}, 0, 0, 0, 0,
                 SWP_NOMOVE | SWP_NOSIZE | SWP_NOZORDER | SWP_NOACTIVATE | SWP_FRAMECHANGED);
  }
  void TearDown() override {
    form.reset();
    FrameTest::TearDown();
  }

  Owned<TestWindow> form;
  int drags = 0;
};

TEST_F(CaptionTest, ADoubleClickMaximizesAndRestores) {
  EXPECT_EQ(GetClientRect(*form), (TRect{0, 0, 196, 150}));
  display().DoubleClick({150, 110});
  ProcessMessages();
  EXPECT_TRUE(IsZoomed(*form));
  // All of the screen is the window's, and its frame has gone.
  EXPECT_EQ(GetWindowRect(*form), PrimaryMonitor().WorkArea);
  EXPECT_EQ(GetClientRect(*form).Width(), PrimaryMonitor().WorkArea.Width());
  display().DoubleClick({150, 10});
  ProcessMessages();
  EXPECT_FALSE(IsZoomed(*form));
  EXPECT_EQ(GetWindowRect(*form), Bounds(100, 100, 200, 150));
  EXPECT_EQ(GetClientRect(*form), (TRect{0, 0, 196, 150}));
  EXPECT_EQ(drags, 0);
}

TEST_F(CaptionTest, AHiddenOneKnowsWhereItStoodBeforeItWasMaximized) {
  const TRect work = PrimaryMonitor().WorkArea;
  for (const ShowCommand command : {SW_SHOW, SW_SHOWNORMAL, SW_SHOWMAXIMIZED}) {
    SCOPED_TRACE(command);
    ShowWindow(*form, SW_SHOWMAXIMIZED);
    ProcessMessages();
    ShowWindow(*form, SW_HIDE);
    ProcessMessages();
    ShowWindow(*form, command);
    ProcessMessages();
    EXPECT_EQ(IsZoomed(*form), command != SW_SHOWNORMAL);
    if (IsZoomed(*form)) EXPECT_EQ(GetWindowRect(*form), work);
    if (IsZoomed(*form)) EXPECT_EQ(GetClientRect(*form).Width(), work.Width());
    ShowWindow(*form, SW_RESTORE);
    ProcessMessages();
    EXPECT_EQ(GetWindowRect(*form), Bounds(100, 100, 200, 150));
    EXPECT_EQ(GetClientRect(*form), (TRect{0, 0, 196, 150}));
  }
  // It may fill the screen already.
  ShowWindow(*form, SW_HIDE);
  MoveWindow(*form, work.Left, work.Top, work.Width(), work.Height());
  ShowWindow(*form, SW_SHOWMAXIMIZED);
  ProcessMessages();
  EXPECT_EQ(GetClientRect(*form).Width(), work.Width());
}

TEST_F(CaptionTest, ItMovesOnlyWhenItIsDragged) {
  display().MoveMouse({150, 110});
  display().PressButton();
  display().WhenIdle([&] { display().MoveMouse({160, 110}); });
  display().WhenIdle([&] { display().MoveMouse({180, 130}); });
  display().WhenIdle([&] { display().ReleaseButton(); });
  ProcessMessages();
  EXPECT_EQ(GetWindowRect(*form), Bounds(130, 120, 200, 150));
  EXPECT_EQ(drags, 1);
  display().Advance(1000);
  display().Click({150, 130});
  ProcessMessages();
  EXPECT_EQ(drags, 1);
  EXPECT_FALSE(GetCapture());
}

TEST_F(FrameTest, PrintPaintsAWindowThatWasNeverShown) {
  const TCreateParams params{.Style = WS_POPUP | WS_BORDER, .Width = 20, .Height = 20};
  const auto window = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(1, 2, 3));
  window->onMessage = [](TMessage& message) {
    if (message.Msg != WM_PAINT || !message.WParam) return false;
    const HBRUSH brush = CreateSolidBrush(RGB(7, 7, 7));
    FillRect(HDC(message.WParam), {0, 0, 99, 99}, brush);
    DeleteObject(brush);
    return true;
  };
  const HDC dc = CreateCompatibleDC({});
  const HBITMAP bitmap = CreateCompatibleBitmap(dc, 30, 30);
  const HBITMAP old = SelectObject(dc, bitmap);
  SendMessage(*window, WM_PRINT, HandleToParam(dc), PRF_CLIENT | PRF_NONCLIENT | PRF_CHILDREN);
  const PixelBuffer pixels = GetBitmapPixels(bitmap);
  const auto at = [&](int x, int y) { return pixels.pixels[y * pixels.stride + x] & 0xFFFFFF; };
  EXPECT_EQ(at(0, 0), 0xC9CED6u);
  EXPECT_EQ(at(1, 1), 0x070707u);
  EXPECT_EQ(at(18, 18), 0x070707u);
  EXPECT_EQ(at(19, 19), 0xC9CED6u);
  EXPECT_EQ(at(25, 25), 0u);
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteDC(dc);
}

}  // namespace
