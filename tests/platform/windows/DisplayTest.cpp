#include "Bitmaps.h"
#include "Clipboard.h"
#include "DesktopTest.h"
#include "DeviceContexts.h"
#include "EnlargedDisplay.h"
#include "Input.h"
#include "Messages.h"
#include "SystemMetrics.h"
#include "TestWindow.h"
#include "Text.h"
#include "WindowPainting.h"

// What the desktop offers, and what reaches it.

namespace {

class DisplayTest : public DesktopTest {};

TEST_F(DisplayTest, OnlyFinishedPixelsReachTheScreen) {
  const auto form = MakeOwned<TestWindow>(TRect{0, 0, 200, 100}, RGB(1, 0, 0));
  const auto left = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(2, 0, 0), form.get());
  const auto right = MakeOwned<TestWindow>(TRect{100, 0, 150, 50}, RGB(3, 0, 0), form.get());
  ProcessMessages();
  const std::int64_t before = display().PresentedPixels();
  left->colour = RGB(4, 0, 0);
  const TRect part{0, 0, 10, 10};
  InvalidateRect(*left, &part, false);
  ProcessMessages();
  EXPECT_EQ(display().PresentedPixels() - before, 100);

  // A window that has moved but is not painted yet stays as it was on the screen.
  MoveWindow(*right, 0, 50, 60, 50);
  UpdateWindow(*left);
  EXPECT_EQ(display().PixelAt({110, 10}), 0x030000u);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({110, 10}), 0x010000u);
  EXPECT_EQ(display().PixelAt({55, 60}), 0x030000u);
}

// Everything is twice as large, and the program knows nothing of it.
TEST_F(DisplayTest, AFineScreenShowsEnlargedPixels) {
  auto device = std::make_unique<OffscreenDisplay>();
  OffscreenDisplay& screen = *device;
  OpenDisplay(std::make_unique<EnlargedDisplay>(std::move(device), 2));
  EXPECT_EQ(PrimaryMonitor().WorkArea, (TRect{0, 0, 640, 460}));
  TCreateParams params;
  params.Style = WS_VISIBLE | WS_CAPTION | WS_THICKFRAME;
  params.X = params.Y = 50;
  params.Width = params.Height = 100;
  const auto form = MakeOwned<TestWindow>();
  form->CreateFrom(params, RGB(1, 0, 0));
  const auto child = MakeOwned<TestWindow>(TRect{10, 10, 20, 20}, RGB(2, 0, 0), form.get());
  const auto pressed = [&](TPoint at) {
    TPoint place{-1, -1};
    child->onMessage = [&](TMessage& message) {
      if (message.Msg == WM_LBUTTONDOWN) place = ParamToPoint(message.LParam);
      return false;
    };
    screen.Click(at);
    ProcessMessages();
    return place;
  };
  ProcessMessages();
  TPoint origin;
  ClientToScreen(*form, origin);
  const auto at = [&](int x, int y) { return TPoint{2 * origin.X + x, 2 * origin.Y + y}; };
  EXPECT_EQ(screen.PixelAt(at(19, 20)), 0x010000u);
  EXPECT_EQ(screen.PixelAt(at(20, 20)), 0x020000u);
  EXPECT_EQ(screen.PixelAt(at(39, 39)), 0x020000u);
  EXPECT_EQ(screen.PixelAt(at(40, 39)), 0x010000u);
  EXPECT_EQ(pressed(at(25, 39)), (TPoint{2, 9}));

  // A person can give the window a size that is no multiple.
  const DeviceWindow id = screen.WindowAt(at(0, 0));
  for (const int rest : {0, 1}) {
    screen.DragWindow(id, Bounds(301, 201, 100 + rest, 80 + rest));
    ProcessMessages();
  }
  EXPECT_EQ(GetClientRect(*form), (TRect{0, 0, 50, 40}));
  EXPECT_EQ(screen.PixelAt({401, 281}), 0x010000u) << "to the last pixel";
  const TRect rect = GetWindowRect(*form);
  MoveWindow(*form, rect.Left, rect.Top, rect.Width() + 5, rect.Height());
  ProcessMessages();
  EXPECT_EQ(screen.WindowAt({301, 201}), id) << "what the program leaves alone stays";
  EXPECT_EQ(screen.WindowAt({300, 201}), 0u);
  CloseDisplay();
}

TEST_F(DisplayTest, NothingShowsWhileRedrawingIsOff) {
  const auto form = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(1, 0, 0));
  const auto child = MakeOwned<TestWindow>(TRect{0, 0, 50, 50}, RGB(2, 0, 0), form.get());
  ProcessMessages();
  SendMessage(*form, WM_SETREDRAW, 0);
  child->colour = form->colour = RGB(9, 0, 0);
  RedrawWindow(*form, nullptr, {}, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW);
  EXPECT_EQ(display().PixelAt({10, 10}), 0x020000u);
  SendMessage(*form, WM_SETREDRAW, 1);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x020000u);  // the caller repaints
  RedrawWindow(*form, nullptr, {}, RDW_INVALIDATE | RDW_ALLCHILDREN | RDW_UPDATENOW);
  EXPECT_EQ(display().PixelAt({10, 10}), 0x090000u);
}

TEST_F(DisplayTest, TheCaretStandsAboveWhatIsDrawn) {
  const auto edit = MakeOwned<TestWindow>(TRect{0, 0, 100, 20}, RGB(255, 255, 255));
  ProcessMessages();
  CreateCaret(*edit, 1, 10);
  SetCaretPos({30, 5});
  ShowCaret(*edit);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({30, 7}), 0u);
  EXPECT_EQ(display().PixelAt({31, 7}), 0xFFFFFFu);
  edit->colour = RGB(255, 255, 0);
  InvalidateRect(*edit, nullptr, true);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({30, 7}), 0x0000FFu);
  SetCaretPos({40, 5});
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({30, 7}), 0xFFFF00u);
  EXPECT_EQ(GetCaretPos(), (TPoint{40, 5}));

  // It blinks for a while and then lets the program sleep.
  display().Advance(GetCaretBlinkTime());
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({40, 7}), 0xFFFF00u);
  const auto runOn = [] {
    TMsg message;
    for (int i = 0; i < 1000; ++i) GetMessage(message);
  };
  EXPECT_THROW(runOn(), EInvalidOperation);
  EXPECT_EQ(display().PixelAt({40, 7}), 0x0000FFu);
  DestroyCaret();
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({40, 7}), 0xFFFF00u);
}

TEST_F(DisplayTest, PlacesAreFoundOnTheNearestMonitor) {
  display().SetMonitors({{{0, 0, 1000, 800}, {0, 0, 1000, 760}, true},
                         {{1000, 200, 1800, 800}, {1000, 230, 1800, 800}, false}});
  EXPECT_EQ(MonitorFromPoint({1500, 300}).WorkArea, (TRect{1000, 230, 1800, 800}));
  EXPECT_EQ(MonitorFromPoint({1200, 10}).Monitor.Left, 1000);
  EXPECT_EQ(MonitorFromPoint({-50, 900}).Monitor.Left, 0);
  EXPECT_EQ(MonitorFromRect({900, 300, 1300, 400}).Monitor.Left, 1000);
  EXPECT_EQ(GetSystemMetrics(SM_CXVIRTUALSCREEN), 1800);
  EXPECT_EQ(PrimaryMonitor().WorkArea, (TRect{0, 0, 1000, 760}));
  bool told = false;
  const auto window = MakeOwned<TestWindow>(TRect{0, 0, 10, 10}, RGB(0, 0, 0));
  window->onMessage = [&](TMessage& message) {
    told |= message.Msg == WM_DISPLAYCHANGE;
    return false;
  };
  ProcessMessages();
  EXPECT_TRUE(told);
}

TEST_F(DisplayTest, TextsAndPicturesGoThroughTheClipboard) {
  SetClipboardText(Tr("İki\r\nsatır"));
  EXPECT_EQ(display().ClipboardData("text/plain;charset=utf-8"), "İki\nsatır");
  EXPECT_EQ(GetClipboardText(), Tr("İki\r\nsatır"));
  display().PutIntoClipboard({{"text/plain;charset=utf-8", "a\nb"}});
  EXPECT_EQ(GetClipboardText(), "a\r\nb");
  EXPECT_FALSE(ClipboardHasPicture());

  PixelImage picture(2, 1);
  picture.pixels = {0xFF112233, 0x80445566};
  SetClipboardPicture(picture);
  EXPECT_FALSE(ClipboardHasText());
  EXPECT_EQ(GetClipboardPicture().pixels, picture.pixels);
  display().PutIntoClipboard({{"image/png", "damaged"}});
  EXPECT_TRUE(GetClipboardPicture().pixels.empty());
  // Some programs have nothing else of a photo.
  display().PutIntoClipboard({{"image/jpeg", EncodeJpeg(picture, 90)}});
  EXPECT_TRUE(ClipboardHasPicture());
  EXPECT_EQ(GetClipboardPicture().width, 2);
}

TEST_F(DisplayTest, ALayeredWindowBlendsWithWhatIsBelow) {
  const auto below = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(200, 0, 0));
  const TCreateParams params{.Style = WS_POPUP, .ExStyle = WS_EX_LAYERED | WS_EX_TOPMOST};
  const auto shadow = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(0, 0, 0));
  const HDC dc = CreateCompatibleDC({});
  const HBITMAP bitmap = CreateBitmap(10, 10);
  const HBITMAP old = SelectObject(dc, bitmap);
  std::fill_n(GetBitmapPixels(bitmap).pixels, 100, 0x80000000u);  // half black
  ASSERT_TRUE(UpdateLayeredWindow(*shadow, {20, 20}, {10, 10}, dc, {}, 255));
  shadow->onMessage = [](TMessage& message) { return message.Msg == WM_PAINT; };
  ShowWindow(*shadow, SW_SHOWNA);
  ProcessMessages();
  const PixelImage screen = display().Screen();
  EXPECT_EQ(screen.Row(10)[10], 0xC80000u);
  EXPECT_NEAR(screen.Row(25)[25] >> 16, 100, 1);
  SelectObject(dc, old);
  DeleteObject(bitmap);
  DeleteDC(dc);
}

TEST_F(DisplayTest, AColourKeyCutsTheWindowsShape) {
  const TCreateParams params{
      .Style = WS_POPUP, .ExStyle = WS_EX_LAYERED, .Width = 20, .Height = 20};
  const auto arrow = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(255, 0, 255));
  const auto tip = MakeOwned<TestWindow>(TRect{5, 5, 10, 10}, RGB(1, 0, 0), arrow.get());
  ASSERT_TRUE(SetLayeredWindowAttributes(*arrow, RGB(255, 0, 255), 0, LWA_COLORKEY));
  ShowWindow(*arrow, SW_SHOWNA);
  ProcessMessages();
  EXPECT_EQ(display().WindowAt({2, 2}), 0u);
  EXPECT_NE(display().WindowAt({7, 7}), 0u);
}

TEST_F(DisplayTest, OwnedWindowsStayAboveAndGoWithTheirOwner) {
  const auto owner = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(1, 0, 0));
  const auto other = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(2, 0, 0));
  const TCreateParams params{
      .Style = WS_POPUP | WS_VISIBLE, .Width = 50, .Height = 50, .WndParent = *owner};
  const auto popup = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(3, 0, 0));
  SetActiveWindow(*other);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x020000u);
  SetActiveWindow(*owner);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x030000u);
  EXPECT_EQ(display().PixelAt({60, 60}), 0x010000u);
  EXPECT_EQ(GetParent(*popup), owner->window);
  ShowWindow(*owner, SW_HIDE);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x020000u);
  ShowWindow(*owner, SW_SHOW);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x030000u);
}

// The mouse finds what people see: all that belongs to a window comes up with it, in its order.
TEST_F(DisplayTest, AWindowComesUpWithAllThatItOwns) {
  const auto make = [](std::uint8_t colour, TestWindow* owner) {
    TCreateParams params{.Style = WS_POPUP | WS_VISIBLE, .Width = 50, .Height = 50};
    if (owner) params.WndParent = *owner;
    return MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(colour, 0, 0));
  };
  const auto owner = make(1, nullptr);
  const auto first = make(2, owner.get());
  const auto inner = make(3, first.get());
  const auto second = make(4, owner.get());
  const auto other = make(5, nullptr);
  SetActiveWindow(*other);
  SetActiveWindow(*owner);
  ProcessMessages();
  for (TestWindow* top : {second.get(), inner.get(), first.get(), owner.get(), other.get()}) {
    EXPECT_EQ(WindowFromPoint({10, 10}), top->window);
    EXPECT_EQ(display().PixelAt({10, 10}), top->colour << 16);
    ShowWindow(*top, SW_HIDE);
    ProcessMessages();
  }
}

// The others would come up again, one after the other, without end.
TEST_F(DisplayTest, OnlyTheWindowThatComesUpIsRaised) {
  display().SetActivatesRaised(true);
  const auto low = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(1, 0, 0));
  ProcessMessages();
  const DeviceWindow id = display().FocusWindow();
  const auto middle = MakeOwned<TestWindow>(TRect{50, 0, 150, 100}, RGB(2, 0, 0));
  const auto high = MakeOwned<TestWindow>(TRect{100, 0, 200, 100}, RGB(3, 0, 0));
  ProcessMessages();
  ASSERT_EQ(GetActiveWindow(), high->window);
  display().Click({10, 10});
  for (int i = 0; i < 10; ++i) ProcessMessages();
  EXPECT_EQ(GetActiveWindow(), low->window);
  EXPECT_EQ(display().FocusWindow(), id);
  EXPECT_EQ(display().PixelAt({75, 10}), 0x010000u);
  EXPECT_EQ(display().PixelAt({125, 10}), 0x030000u);
}

// A window that stays on top would take the keyboard when a toolbar is dragged off.
TEST_F(DisplayTest, APopupThatComesRaisesNoWindow) {
  display().SetActivatesRaised(true);
  const auto owner = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(1, 0, 0));
  const auto high = MakeOwned<TestWindow>(TRect{100, 0, 200, 100}, RGB(2, 0, 0));
  SetWindowPos(*high, HWND_TOPMOST, 0, 0, 0, 0, SWP_NOMOVE | SWP_NOSIZE);
  SetActiveWindow(*owner);
  ProcessMessages();
  TCreateParams params{.Style = WS_POPUP, .Width = 50, .Height = 50, .WndParent = *owner};
  params.WindowClass.Style = CS_SAVEBITS;
  const auto popup = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(3, 0, 0));
  ShowWindow(*popup, SW_SHOWNOACTIVATE);
  ProcessMessages();
  EXPECT_EQ(GetActiveWindow(), owner->window);
}

// The display would keep it above the dialog.
TEST_F(DisplayTest, ADropDownThatWaitsForADialogLiesBelow) {
  const auto owner = MakeOwned<TestWindow>(TRect{0, 0, 100, 100}, RGB(1, 0, 0));
  TCreateParams params{
      .Style = WS_POPUP | WS_VISIBLE, .Width = 50, .Height = 50, .WndParent = *owner};
  params.WindowClass.Style = CS_SAVEBITS;
  const auto popup = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(3, 0, 0));
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x030000u);
  EnableWindow(*popup, false);
  SetActiveWindow(*owner);
  ProcessMessages();
  EXPECT_EQ(display().PixelAt({10, 10}), 0x010000u);
  EnableWindow(*popup, true);
  EXPECT_EQ(display().PixelAt({10, 10}), 0x030000u);
}

TEST_F(DisplayTest, TheWindowManagerMovesSizesAndCloses) {
  const TCreateParams params{.Style = WS_CAPTION | WS_THICKFRAME | WS_VISIBLE,
                             .X = 100,
                             .Y = 100,
                             .Width = 300,
                             .Height = 200};
  const auto form = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(1, 0, 0));
  ProcessMessages();
  form->name = "form";
  TakeLog();
  const DeviceWindow id = display().FocusWindow();
  display().DragWindow(id, {200, 200, 600, 500});
  ProcessMessages();
  EXPECT_EQ(GetClientRect(*form), (TRect{0, 0, 400, 300}));
  EXPECT_EQ(GetWindowRect(*form), (TRect{199, 172, 601, 501}));
  EXPECT_EQ(TakeLog(), "form.POSCHANGED form.MOVE form.SIZE form.PAINT form.ERASE");
  EXPECT_EQ(display().PixelAt({590, 490}), 0x010000u);
  ShowWindow(*form, SW_SHOWMAXIMIZED);
  ProcessMessages();
  EXPECT_TRUE(IsZoomed(*form));
  EXPECT_EQ(GetWindowRect(*form), MonitorFromWindow(*form).WorkArea);
  TakeLog();
  display().CloseWindow(id);
  ProcessMessages();
  EXPECT_EQ(TakeLog().substr(0, 26), "form.SYSCOMMAND form.CLOSE");
}

TEST_F(DisplayTest, AWindowThatWasSmallerForAMomentIsWhole) {
  const TCreateParams params{.Style = WS_CAPTION | WS_THICKFRAME | WS_VISIBLE,
                             .X = 100,
                             .Y = 100,
                             .Width = 300,
                             .Height = 200};
  const auto form = MakeOwned<TestWindow>(&TestWindow::CreateFrom, params, RGB(1, 0, 0));
  ProcessMessages();
  const DeviceWindow id = display().FocusWindow();
  TPoint corner;
  ClientToScreen(*form, corner);
  const TRect client = GetClientRect(*form);
  const auto drag = [&](int less) {
    display().DragWindow(id, Bounds(corner.X, corner.Y, client.Right - less, client.Bottom - less));
  };
  for (const bool isInterrupted : {false, true}) {  // by other news
    drag(50);
    if (isInterrupted) display().SetState(id, false, false);
    drag(0);
    ProcessMessages();
    EXPECT_EQ(display().PixelAt({corner.X + client.Right - 2, corner.Y + client.Bottom - 2}),
              0x010000u);
  }
}

}  // namespace
