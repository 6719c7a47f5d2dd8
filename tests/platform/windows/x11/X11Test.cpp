#include <signal.h>
#include <unistd.h>

#include <thread>

#include "Keys.h"
#include "X11Fixture.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;
using testing::StartsWith;

TEST_F(X11Test, MouseEventsComeInOrder) {
  AddMain();
  Shell("xdotool mousemove 150 150 click 1 mousemove 160 150 mousedown 3");
  EXPECT_TRUE(log.WaitFor("down2 main"));
  Shell(
      "xdotool mousemove 700 500 mouseup 3 mousemove 200 200 click 4 click 5 click 7 mousemove 700 "
      "500");
  EXPECT_TRUE(log.WaitFor("across120 main"));
  log.Settle();
  EXPECT_THAT(log.Take(),
              ElementsAre("move main", "down1 main", "up1 main", "move main", "down2 main",
                          "leave main", "move -", "up2 -", "move main", "wheel120 main",
                          "wheel-120 main", "across120 main", "leave main"));
  EXPECT_EQ(log.mouse[1].screen, (TPoint{150, 150}));
}

// The window manager looks at each press first, and no key waits for it.
TEST_F(X11Test, WhatIsTypedAfterAClickComesBehindItOnABusyMachine) {
  AddMain();
  desktop->Manager().Send(SIGSTOP);
  std::thread busy([] {
    Shell("sleep 0.3");
    desktop->Manager().Send(SIGCONT);
  });
  Shell("xdotool mousemove 150 150 click 1 key x click 1 key y");
  EXPECT_TRUE(log.WaitFor("up 89"));
  busy.join();
  log.Settle();
  EXPECT_THAT(log.Take(), ElementsAre("move main", "down1 main", "up1 main", "down 88 x", "up 88",
                                      "down1 main", "up1 main", "down 89 y", "up 89"));
}

// A keyboard on the screen types while its key is pressed, and leaves the focus where it is.
TEST_F(X11Test, KeysWaitForNoPressOnAnotherProgramInFrontOfTheWindow) {
  AddMain();
  ::Display* const other = desktop->Connection().Get();
  XSetWindowAttributes attributes = {};
  attributes.override_redirect = 1;
  attributes.event_mask = ButtonPressMask;
  const ::Window keyboard =
      XCreateWindow(other, desktop->Connection().Root(), 120, 120, 100, 100, 0, CopyFromParent,
                    InputOutput, nullptr, CWOverrideRedirect | CWEventMask, &attributes);
  XMapRaised(other, keyboard);
  XSync(other, 0);
  Shell("xdotool mousemove 150 150 mousedown 1 key x");
  const std::int64_t start = device->Now();
  EXPECT_TRUE(log.WaitFor("down 88 x"));
  EXPECT_LT(device->Now() - start, 1000);
  Shell("xdotool mouseup 1");
  XDestroyWindow(other, keyboard);
  XSync(other, 0);
}

// What an input method has written knows of no button.
TEST_F(X11Test, KeysWaitForNothingWhileTheMouseDragsAndAnInputMethodWrites) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 150 mousedown 1");
  EXPECT_TRUE(log.WaitFor("down1 main"));
  XEvent text = {};
  text.xkey.type = KeyPress;
  text.xkey.window = main;
  text.xkey.keycode = XKeysymToKeycode(desktop->Connection().Get(), XK_a);
  XSendEvent(desktop->Connection().Get(), main, 0, KeyPressMask, &text);
  XSync(desktop->Connection().Get(), 0);
  Shell("xdotool key x");
  const std::int64_t start = device->Now();
  EXPECT_TRUE(log.WaitFor("down 88 x"));
  EXPECT_LT(device->Now() - start, 1000);
  Shell("xdotool mouseup 1");
}

// Tools that type for people do so where the keyboard lacks a letter.
TEST_F(X11Test, AKeyWithoutACodeFromAnotherProgramDoesNothing) {
  const DeviceWindow main = AddMain();
  XEvent press = {};
  press.xkey.type = KeyPress;
  press.xkey.window = main;
  XSendEvent(desktop->Connection().Get(), main, 0, KeyPressMask, &press);
  XSync(desktop->Connection().Get(), 0);
  Shell("xdotool key x");
  EXPECT_TRUE(log.WaitFor("up 88"));
  EXPECT_THAT(log.Take(), ElementsAre("down 88 x", "up 88"));
}

TEST_F(X11Test, AGrabFollowsTheMouseOutOfTheWindow) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 150 mousedown 1");
  EXPECT_TRUE(log.WaitFor("down1 main"));
  device->GrabMouse(main);
  log.Take();
  Shell("xdotool mousemove 700 500 mouseup 1");
  EXPECT_TRUE(log.WaitFor("up1 main"));
  EXPECT_THAT(log.Take(), ElementsAre("move main", "up1 main"));
  EXPECT_EQ(log.mouse.back().screen, (TPoint{700, 500}));
  device->ReleaseMouse();
  EXPECT_TRUE(log.WaitFor("leave main"));
}

TEST_F(X11Test, AGrabEndsWhenTheWindowManagerHidesTheWindow) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 150 mousedown 1");
  EXPECT_TRUE(log.WaitFor("down1 main"));
  device->GrabMouse(main);
  log.Take();
  Shell("xdotool windowminimize " + std::to_string(main) + " mouseup 1");
  EXPECT_TRUE(log.WaitFor("grab lost"));
}

// The window manager knows of nothing later than the press.
TEST_F(X11Test, AfterAGrabOthersCanTakeTheMouse) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 150 mousedown 1");
  EXPECT_TRUE(log.WaitFor("down1 main"));
  const ::Time press = log.mouse.back().time;
  Shell("sleep 0.02");
  device->GrabMouse(main);
  device->ReleaseMouse();
  log.Settle();
  ::Display* const other = desktop->Connection().Get();
  EXPECT_EQ(XGrabPointer(other, desktop->Connection().Root(), 0, ButtonReleaseMask, GrabModeAsync,
                         GrabModeAsync, 0, 0, press),
            GrabSuccess);
  XUngrabPointer(other, CurrentTime);
  XSync(other, 0);
  Shell("xdotool mouseup 1");
}

TEST_F(X11Test, AnOpenMenuHearsPressesOutside) {
  AddMain();
  DeviceWindowKind kind;
  kind.popup = kind.hearsOutside = true;
  const DeviceWindow menu = Add("menu", kind, Bounds(350, 250, 200, 200));
  Shell("xdotool mousemove 360 260 click 1 mousemove 120 120 click 1 mousemove 700 500 click 1");
  EXPECT_TRUE(log.WaitFor("up1 -"));
  EXPECT_THAT(log.Take(),
              ElementsAre("move menu", "down1 menu", "up1 menu", "leave menu", "move main",
                          "down1 main", "up1 main", "leave main", "move -", "down1 -", "up1 -"));
  device->EndWindow(menu);
  Shell("xdotool click 1 mousemove 120 120");
  EXPECT_TRUE(log.WaitFor("move main"));
  EXPECT_THAT(log.Take(), ElementsAre("move main"));
}

TEST_F(X11Test, AReleaseComesWhereTheMenuThatHeldTheMouseHasClosed) {
  AddMain();
  DeviceWindowKind kind;
  kind.popup = kind.hearsOutside = true;
  const DeviceWindow menu = Add("menu", kind, Bounds(350, 250, 200, 200));
  device->GrabMouse(menu);
  Shell("xdotool mousemove 120 120 mousedown 1");
  EXPECT_TRUE(log.WaitFor("down1 menu"));
  Shell("xdotool mouseup 1");
  device->ReleaseMouse();
  device->EndWindow(menu);
  EXPECT_TRUE(log.WaitFor("up1 main"));
}

struct KeyCase {
  const char* layout;
  const char* keys;  // for xdotool; numbers are the keys' codes
  std::vector<std::string> expected;
};

class X11KeyTest : public X11Test, public testing::WithParamInterface<KeyCase> {
 protected:
};

TEST_P(X11KeyTest, KeysTypeWhatTheLayoutSays) {
  Shell(std::string("setxkbmap ") + GetParam().layout);
  AddMain();
  Shell(std::string("xdotool key --delay 0 ") + GetParam().keys + " F12");
  EXPECT_TRUE(log.WaitFor("up 123"));
  std::vector<std::string> lines = log.Take();
  std::erase_if(lines, [](const std::string& line) {
    return line.starts_with("up") || line == "down 123" || line == "down 16" || line == "down 17";
  });
  EXPECT_EQ(lines, GetParam().expected);
}

INSTANTIATE_TEST_SUITE_P(
    Layouts, X11KeyTest,
    testing::Values(
        KeyCase{"us",
                "a shift+a ctrl+c Delete Up space",
                {"down 65 a", "down 65 A", "down 67 \3", "down 46", "down 38", "down 32  "}},
        KeyCase{"us",
                "BackSpace Tab shift+Tab Return ctrl+Return Escape ctrl+1",
                {"down 8 \b", "down 9 \t", "down 9 \t", "down 13 \r", "down 13 \n", "down 27 \x1b",
                 "down 49"}},
        KeyCase{"us",
                "KP_Add KP_Home KP_Enter Linefeed",
                {"down 107 +", "down 36", "down 13 \r", "down 13 \r"}},
        // ğ ş ı i, and with Shift; the letter I of shortcuts is the one without a dot.
        KeyCase{"tr",
                "34 47 31 48 shift+34 shift+31 shift+48 ctrl+31",
                {"down 219 ğ", "down 186 ş", "down 73 ı", "down 222 i", "down 219 Ğ", "down 73 I",
                 "down 222 İ", "down 73 \t"}},
        // The right Alt key types a third character.
        KeyCase{"tr", "ISO_Level3_Shift+24", {"down 81 @"}},
        KeyCase{"us -variant intl", "shift+15 a shift+15 space", {"down 65 â", "down 32 ^"}},
        KeyCase{"ru", "38 ctrl+54", {"down 65 ф", "down 67 \3"}}));

// It moves windows with Alt. The program hears of no press, but the key was used.
TEST_F(X11Test, APressThatTheWindowManagerKeepsIsKnownToItsKey) {
  AddMain();
  for (const std::string press : {"", " click 1 "}) {
    Shell("xdotool mousemove 150 150 keydown Alt_L" + press + " keyup Alt_L");
    EXPECT_TRUE(log.WaitFor("up 18"));
    log.Settle();
    EXPECT_THAT(log.Take(), testing::Not(testing::Contains("down1 main")));
    EXPECT_EQ(log.keys.back().alone, press.empty());
  }
}

TEST_F(X11Test, AHeldKeyRepeatsItsPress) {
  AddMain();
  XkbSetAutoRepeatRate(desktop->Connection().Get(), XkbUseCoreKbd, 50, 20);
  XSync(desktop->Connection().Get(), 0);
  Shell("xdotool keydown x");
  EXPECT_TRUE(log.WaitFor([&] { return std::ranges::count(log.lines, "repeat 88 x") >= 2; }));
  Shell("xdotool keyup x");
  EXPECT_TRUE(log.WaitFor("up 88"));
  const std::vector<std::string> lines = log.Take();
  EXPECT_EQ(lines.front(), "down 88 x");
  EXPECT_EQ(std::ranges::count(lines, "repeat 88 x"), static_cast<int>(lines.size()) - 2);
}

// This one ends with two line breaks. On a loaded machine it may type as slowly as a hand.
TEST_F(X11Test, AScannerIsKnownByItsQuickLetters) {
  AddMain();
  std::string quick;
  for (int i = 0; i < 20 && quick != "-++++-"; ++i) {
    quick.clear();
    log.keys.clear();
    Shell("xdotool type --delay 2 'A1b\n\n'; sleep 0.1; xdotool key y");
    EXPECT_TRUE(log.WaitFor("up 89"));
    log.Take();
    for (const DeviceKey& key : log.keys)
      if (key.down && !IsModifier(key.key)) quick += key.scanned ? '+' : '-';
  }
  EXPECT_EQ(quick, "-++++-");
}

TEST_F(X11Test, TheStateOfKeysNeedsNoEvents) {
  EXPECT_FALSE(device->IsKeyToggled(VK_CAPITAL));
  Shell("xdotool key Caps_Lock key Num_Lock keydown Control_L keydown x mousedown 1");
  EXPECT_TRUE(device->IsKeyToggled(VK_CAPITAL));
  EXPECT_TRUE(device->IsKeyToggled(VK_NUMLOCK));
  EXPECT_TRUE(device->IsKeyDown(VK_CONTROL));
  EXPECT_TRUE(device->IsKeyDown('X'));
  EXPECT_TRUE(device->IsKeyDown(VK_LBUTTON));
  EXPECT_FALSE(device->IsKeyDown(VK_SHIFT));
  Shell("xdotool key Caps_Lock key Num_Lock keyup Control_L keyup x mouseup 1");
  EXPECT_FALSE(device->IsKeyToggled(VK_CAPITAL));
  EXPECT_FALSE(device->IsKeyDown('X'));
}

TEST_F(X11Test, AWindowIntroducesItself) {
  const DeviceWindow main = AddMain();
  device->SetTitle(main, u"Dönün ş");
  std::uint32_t pixel = 0x70123456;
  const PixelBuffer icon = {&pixel, 1, 1, 1};
  device->SetIcon(main, {&icon, 1});
  DeviceWindowKind kind;
  kind.frame = DeviceWindowKind::Dialog;
  kind.owner = main;
  const DeviceWindow dialog = Add("dialog", kind, Bounds(200, 200, 100, 100));

  X11Connection& other = desktop->Connection();
  const auto numbers = [&](DeviceWindow window, const char* name, Atom type) {
    return other.Numbers(window, name, type);
  };
  for (const char* name : {"_NET_WM_NAME", "WM_NAME"})
    EXPECT_EQ(desktop->TextOf(main, other.AtomOf(name)), "Dönün ş") << name;
  // Also while the program works, and asks the server nothing.
  device->SetTitle(main, u"50 %");
  for (int i = 0; i < 500 && desktop->TextOf(main, XA_WM_NAME) != "50 %"; ++i) usleep(10'000);
  EXPECT_EQ(desktop->TextOf(main, XA_WM_NAME), "50 %");
  device->SetTitle(main, u"Übersicht");
  log.Settle();
  EXPECT_EQ(desktop->TextOf(main, XA_WM_NAME),
            "\xDC"
            "bersicht");  // Latin-1, as the oldest of them read it
  EXPECT_EQ(desktop->TextOf(main, XA_WM_CLASS), "x11_tests");
  EXPECT_THAT(numbers(main, "_NET_WM_PID", XA_CARDINAL), ElementsAre(getpid()));
  EXPECT_THAT(numbers(main, "_NET_WM_ICON", XA_CARDINAL), ElementsAre(1, 1, 0x70123456));
  EXPECT_THAT(numbers(dialog, "WM_TRANSIENT_FOR", XA_WINDOW), ElementsAre(main));
  EXPECT_THAT(numbers(dialog, "_NET_WM_WINDOW_TYPE", XA_ATOM),
              ElementsAre(other.AtomOf("_NET_WM_WINDOW_TYPE_DIALOG")));
}

TEST_F(X11Test, OnlySizeableWindowsCanBeSized) {
  for (const auto frame : {DeviceWindowKind::Sizeable, DeviceWindowKind::SizeableTool,
                           DeviceWindowKind::FixedTool, DeviceWindowKind::Dialog}) {
    DeviceWindowKind kind;
    kind.frame = frame;
    const DeviceWindow window = Add("window", kind, Bounds(200, 200, 100, 90));
    XSizeHints hints;
    long given = 0;
    X11Connection& other = desktop->Connection();
    ASSERT_TRUE(XGetWMNormalHints(other.Get(), window, &hints, &given));
    const bool isSizeable =
        frame == DeviceWindowKind::Sizeable || frame == DeviceWindowKind::SizeableTool;
    EXPECT_EQ(!(hints.flags & PMaxSize), isSizeable) << int{frame};
  }
}

TEST_F(X11Test, TheWindowManagerSizesMinimizesAndCloses) {
  const DeviceWindow main = AddMain();
  const std::string id = std::to_string(main);
  EXPECT_GT(device->FrameWidths(main).Top, 10);
  device->Pixels(main).pixels[0] = 7;

  Shell("xdotool windowsize " + id + " 350 250");
  EXPECT_TRUE(log.WaitFor("bounds 350x250 main"));
  const PixelBuffer pixels = device->Pixels(main);
  EXPECT_EQ((TSize{pixels.width, pixels.height}), (TSize{350, 250}));
  EXPECT_EQ(pixels.pixels[0], 7u);

  device->SetState(main, false, true);
  EXPECT_TRUE(log.WaitFor("maximized main"));
  device->SetState(main, false, false);
  EXPECT_TRUE(log.WaitFor("restored main"));
  log.Take();
  Shell("xdotool windowminimize " + id);
  EXPECT_TRUE(log.WaitFor("minimized main"));
  device->SetState(main, false, false);
  EXPECT_TRUE(log.WaitFor("restored main"));

  desktop->Connection().AskManager(main, "_NET_CLOSE_WINDOW", {});
  XFlush(desktop->Connection().Get());
  EXPECT_TRUE(log.WaitFor("close main"));
}

// The window manager moves and sizes it as it does with its own frames.
TEST_F(X11Test, AWindowIsDraggedByAFrameOfItsOwn) {
  DeviceWindowKind kind;
  kind.ownFrame = true;
  const DeviceWindow main = Add("main", kind, Bounds(100, 100, 300, 200));
  device->SetSizeLimits(main, {250, 150}, {});
  EXPECT_EQ(device->FrameWidths(main), TRect());
  EXPECT_EQ(desktop->PlaceOf(main), Bounds(100, 100, 300, 200));
  const auto drag = [&](TPoint from, TPoint edges, const std::string& to) {
    Shell("xdotool mousemove " + std::to_string(from.X) + " " + std::to_string(from.Y) +
          " mousedown 1");
    EXPECT_TRUE(log.WaitFor("down1 main"));
    EXPECT_TRUE(device->DragFrame(main, edges, from));
    log.Settle();
    Shell("xdotool mousemove " + to + " mouseup 1");
    log.Settle();
    log.Take();
    return desktop->PlaceOf(main);
  };
  EXPECT_EQ(drag({150, 110}, {0, 0}, "250 160"), Bounds(200, 150, 300, 200));
  EXPECT_EQ(drag({499, 349}, {1, 1}, "530 360"), Bounds(200, 150, 331, 211));
  EXPECT_EQ(drag({200, 200}, {-1, 0}, "600 200"), Bounds(281, 150, 250, 211));
}

// It would follow a mouse that nobody holds.
TEST_F(X11Test, ADragThatBeginsAfterTheReleaseDoesNothing) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 110 click 1");
  EXPECT_TRUE(log.WaitFor("up1 main"));
  EXPECT_TRUE(device->DragFrame(main, {}, {150, 110}));
  log.Settle();
  Shell("xdotool mousemove 250 160");
  log.Settle();
  EXPECT_EQ(desktop->PlaceOf(main), Bounds(100, 100, 300, 200));
}

// What the program sets holds at once, and comes back as nobody else's change.
TEST_F(X11Test, OwnBoundsAreNotReported) {
  const DeviceWindow main = AddMain();
  for (int i = 0; i < 10; ++i) device->SetBounds(main, Bounds(50 + i, 60, 200 + 10 * i, 100));
  log.Settle();
  EXPECT_THAT(log.Take(), ElementsAre());
  EXPECT_EQ(desktop->PlaceOf(main), Bounds(59, 60, 290, 100));
}

TEST_F(X11Test, TheFocusMovesBetweenWindowsWithoutLeavingTheProgram) {
  const DeviceWindow main = AddMain();
  DeviceWindowKind kind;
  kind.frame = DeviceWindowKind::Dialog;
  kind.owner = main;
  const DeviceWindow dialog = device->MakeWindow(kind, Bounds(200, 200, 100, 100));
  log.names.emplace_back(dialog, "dialog");
  device->Show(dialog, true);
  EXPECT_TRUE(log.WaitFor("focus dialog"));
  device->Activate(main);
  EXPECT_TRUE(log.WaitFor("focus main"));
  EXPECT_THAT(log.Take(), ElementsAre("focus dialog", "focus main"));
  device->EndWindow(dialog);
  device->EndWindow(main);
  EXPECT_TRUE(log.WaitFor("blur main"));
}

TEST_F(X11Test, WhatComesByItselfLeavesTheKeyboardToAnotherProgram) {
  const DeviceWindow main = AddMain();
  std::string error;
  const auto other = MakeX11Display(error);
  const DeviceWindow letter = other->MakeWindow({}, Bounds(500, 300, 100, 100));
  other->Show(letter, true);
  EXPECT_TRUE(log.WaitFor("blur main"));
  DeviceWindowKind kind;
  kind.modal = true;
  const DeviceWindow question = device->MakeWindow(kind, Bounds(500, 100, 100, 100));
  log.names.emplace_back(question, "question");
  device->Show(question, true);
  // Who looks something up here goes on writing there.
  Shell("xdotool mousemove 150 150 click 5");
  EXPECT_TRUE(log.WaitFor("wheel-120 main"));
  device->Activate(main);
  log.Settle();
  EXPECT_THAT(log.Take(), Not(Contains(StartsWith("focus"))));
  Shell("xdotool click 1");
  EXPECT_TRUE(log.WaitFor("focus main"));
  device->Activate(question);
  EXPECT_TRUE(log.WaitFor("focus question"));
}

// Also before the window manager has found that one.
TEST_F(X11Test, WhatIsTypedWhileAWindowClosesIsForTheNext) {
  const DeviceWindow main = AddMain();
  const DeviceWindow question = Add("question", {}, Bounds(500, 100, 100, 100));
  Shell("xdotool mousemove 790 590");
  desktop->Manager().Send(SIGSTOP);
  Shell("xdotool key a");
  device->EndWindow(question);
  device->Activate(main);
  Shell("xdotool key b");
  EXPECT_TRUE(log.WaitFor("up 66"));
  desktop->Manager().Send(SIGCONT);
  EXPECT_THAT(log.Take(), IsSupersetOf({"down 65 a", "down 66 b"}));
}

TEST_F(X11Test, AWindowThatClosesLeavesTheKeyboardToItsOwner) {
  DeviceWindowKind kind;
  kind.owner = AddMain();
  const DeviceWindow question = Add("question", kind, Bounds(500, 100, 100, 100));
  Shell("xdotool mousemove 790 590");
  desktop->Manager().Send(SIGSTOP);
  device->EndWindow(question);
  device->MousePosition();  // answered when the window has gone
  Shell("xdotool key a");
  desktop->Manager().Send(SIGCONT);
  log.Settle();
  EXPECT_THAT(log.Take(), IsSupersetOf({"down 65 a", "up 65"}));
}

// A window of tools that the main one shows while it opens itself.
TEST_F(X11Test, AnOwnedWindowStaysAboveAnOwnerThatIsShownLater) {
  const DeviceWindow main = device->MakeWindow({}, Bounds(100, 100, 300, 200));
  log.names.emplace_back(main, "main");
  DeviceWindowKind kind;
  kind.owner = main;
  const DeviceWindow tools = Add("tools", kind, Bounds(150, 150, 100, 100));
  device->Show(main, true);
  EXPECT_TRUE(log.WaitFor("focus main"));
  log.Settle();
  X11Connection& x = desktop->Connection();
  EXPECT_THAT(x.Numbers(x.Root(), "_NET_CLIENT_LIST_STACKING", XA_WINDOW),
              ElementsAre(main, tools));
}

TEST_F(X11Test, AnIdleProgramDoesNotWakeUp) {
  AddMain();
  log.Settle();
  const std::int64_t end = device->Now() + 500;
  device->Wait(end, {});
  EXPECT_GE(device->Now(), end);
}

}  // namespace
