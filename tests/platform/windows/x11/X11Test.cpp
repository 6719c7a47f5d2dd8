#include <gmock/gmock.h>
#include <unistd.h>

#include <thread>

#include "Keys.h"
#include "TestDesktop.h"

namespace {

using testing::ElementsAre;

std::unique_ptr<DisplayDevice> OpenDisplay() {
  std::string error;
  std::unique_ptr<DisplayDevice> device = MakeX11Display(error);
  if (!device) throw std::runtime_error(error);
  return device;
}

class X11Test : public testing::Test {
 protected:
  static void SetUpTestSuite() { desktop = new TestDesktop(); }
  static void TearDownTestSuite() { delete std::exchange(desktop, nullptr); }

  DeviceWindow Add(const std::string& name, const DeviceWindowKind& kind, const TRect& client,
                   bool activate = true) {
    const DeviceWindow window = device->MakeWindow(kind, client);
    log.names.emplace_back(window, name);
    device->Show(window, activate);
    EXPECT_TRUE(!activate || kind.popup || log.WaitFor("focus " + name));
    log.Settle();
    log.Take();
    return window;
  }
  DeviceWindow AddMain() { return Add("main", {}, Bounds(100, 100, 300, 200)); }

  static inline TestDesktop* desktop = nullptr;
  std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log{*device};
};

TEST_F(X11Test, MouseEventsComeInOrder) {
  AddMain();
  Shell(
      "xdotool mousemove 150 150 click 1 mousemove 160 150 mousedown 3 sleep 0.05 mousemove 700 "
      "500 "
      "mouseup 3 mousemove 200 200 click 4 click 5 click 7 mousemove 700 500");
  EXPECT_TRUE(log.WaitFor("across120 main"));
  log.Settle();
  EXPECT_THAT(log.Take(),
              ElementsAre("move main", "down1 main", "up1 main", "move main", "down2 main",
                          "leave main", "move -", "up2 -", "move main", "wheel120 main",
                          "wheel-120 main", "across120 main", "leave main"));
  EXPECT_EQ(log.mouse[1].screen, (TPoint{150, 150}));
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
        KeyCase{"us", "KP_Add KP_Home KP_Enter", {"down 107 +", "down 36", "down 13 \r"}},
        // ğ ş ı i, and with Shift; the letter I of shortcuts is the one without a dot.
        KeyCase{"tr",
                "34 47 31 48 shift+34 shift+31 shift+48 ctrl+31",
                {"down 219 ğ", "down 186 ş", "down 73 ı", "down 222 i", "down 219 Ğ", "down 73 I",
                 "down 222 İ", "down 73 \t"}},
        // The right Alt key types a third character.
        KeyCase{"tr", "ISO_Level3_Shift+24", {"down 81 @"}},
        KeyCase{"us -variant intl", "shift+15 a shift+15 space", {"down 65 â", "down 32 ^"}},
        KeyCase{"ru", "38 ctrl+54", {"down 65 ф", "down 67 \3"}}));

TEST_F(X11Test, AHeldKeyRepeatsItsPress) {
  AddMain();
  XkbSetAutoRepeatRate(desktop->Connection().Get(), XkbUseCoreKbd, 50, 20);
  XSync(desktop->Connection().Get(), 0);
  Shell("xdotool keydown x sleep 0.2 keyup x");
  EXPECT_TRUE(log.WaitFor("up 88"));
  const std::vector<std::string> lines = log.Take();
  ASSERT_GE(lines.size(), 4u);
  EXPECT_EQ(lines.front(), "down 88 x");
  EXPECT_EQ(std::ranges::count(lines, "repeat 88 x"), static_cast<int>(lines.size()) - 2);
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
  EXPECT_EQ(desktop->TextOf(main, other.AtomOf("_NET_WM_NAME")), "Dönün ş");
  EXPECT_EQ(desktop->TextOf(main, XA_WM_CLASS), "x11_tests");
  EXPECT_THAT(numbers(main, "_NET_WM_PID", XA_CARDINAL), ElementsAre(getpid()));
  EXPECT_THAT(numbers(main, "_NET_WM_ICON", XA_CARDINAL), ElementsAre(1, 1, 0x70123456));
  EXPECT_THAT(numbers(dialog, "WM_TRANSIENT_FOR", XA_WINDOW), ElementsAre(main));
  EXPECT_THAT(numbers(dialog, "_NET_WM_WINDOW_TYPE", XA_ATOM),
              ElementsAre(other.AtomOf("_NET_WM_WINDOW_TYPE_DIALOG")));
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

constexpr const char* kText = "text/plain;charset=utf-8";

// Larger than what the server takes in one piece.
std::string Picture() {
  std::string bytes(3'000'000, '\0');
  for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(i * 7 + i / 251);
  return bytes;
}

// Another program takes our content, gives it back, and we read it there.
TEST_F(X11Test, TheClipboardIsSharedWithOtherPrograms) {
  const struct {
    const char* mimeType;
    const char* target;
    std::string bytes;
  } cases[] = {{kText, "UTF8_STRING", "Dönün ş"},
               {kText, "STRING", "Dönün"},
               {"image/png", "image/png", Picture()}};
  for (const auto& content : cases) {
    device->SetClipboard({{content.mimeType, content.bytes}});
    const std::string xclip = std::string("xclip -selection clipboard -t ") + content.target;
    const ChildProcess other({"sh", "-c", xclip + " -o | " + xclip});
    ASSERT_TRUE(log.WaitFor("clipboard lost"));
    log.Take();
    EXPECT_THAT(device->ClipboardTypes(), ElementsAre(content.mimeType));
    EXPECT_EQ(device->ClipboardData(content.mimeType), content.bytes);
    EXPECT_EQ(device->ClipboardData("image/bmp"), "");
    Shell("xclip -selection clipboard -i /dev/null >/dev/null");
    EXPECT_TRUE(log.WaitFor("clipboard lost"));
    log.Take();
  }
}

// Some desktops keep what a program has copied when it ends.
TEST_F(X11Test, TheClipboardManagerGetsTheContentAtTheEnd) {
  X11Connection& other = desktop->Connection();
  ::Display* const display = other.Get();
  const auto take = [&](int type) {
    XEvent event = {};
    EXPECT_TRUE(other.TakeEvent(
        event, [=](const XEvent& e) { return e.type == type; }, 5000));
    return event;
  };
  XSetSelectionOwner(display, other.AtomOf("CLIPBOARD_MANAGER"), other.Utility(), CurrentTime);
  XSync(display, 0);
  device->SetClipboard({{kText, "Kopya ş"}});
  std::thread end([&] { device.reset(); });

  const XSelectionRequestEvent request = take(SelectionRequest).xselectionrequest;
  const Atom copy = other.AtomOf("COPY");
  XConvertSelection(display, other.AtomOf("CLIPBOARD"), other.AtomOf("UTF8_STRING"), copy,
                    other.Utility(), CurrentTime);
  take(SelectionNotify);
  XEvent done = {};
  done.xselection = {SelectionNotify,
                     0,
                     0,
                     nullptr,
                     request.requestor,
                     request.selection,
                     request.target,
                     request.property,
                     request.time};
  XSendEvent(display, request.requestor, 0, 0, &done);
  XFlush(display);
  end.join();
  EXPECT_EQ(desktop->TextOf(other.Utility(), copy), "Kopya ş");
}

TEST_F(X11Test, ASilentClipboardOwnerIsGivenUp) {
  X11Connection& other = desktop->Connection();
  XSetSelectionOwner(other.Get(), other.AtomOf("CLIPBOARD"), other.Utility(), CurrentTime);
  XFlush(other.Get());
  EXPECT_TRUE(log.WaitFor("clipboard lost"));
  EXPECT_EQ(device->ClipboardData(kText), "");
  const std::int64_t start = device->Now();
  EXPECT_TRUE(device->ClipboardTypes().empty());
  EXPECT_LT(device->Now(), start + 1000);  // it isn't asked again
}

// Every pixel another colour.
void Paint(const PixelBuffer& pixels) {
  for (int y = 0; y < pixels.height; ++y) {
    for (int x = 0; x < pixels.width; ++x) {
      pixels.pixels[y * pixels.stride + x] =
          0xFF000000 | (x * 3 % 256) << 16 | (y * 5 % 256) << 8 | (x + y) % 256;
    }
  }
}

std::vector<std::uint32_t> Copy(const PixelBuffer& pixels, std::uint32_t mask) {
  std::vector<std::uint32_t> copy;
  for (int y = 0; y < pixels.height; ++y) {
    for (int x = 0; x < pixels.width; ++x)
      copy.push_back(pixels.pixels[y * pixels.stride + x] & mask);
  }
  return copy;
}

TEST_F(X11Test, TheScreenShowsWhatIsPresented) {
  const TRect area = Bounds(100, 100, 300, 200);
  const DeviceWindow main = AddMain();
  Paint(device->Pixels(main));
  const TRect whole = Bounds(0, 0, 300, 200);
  device->Present(main, {&whole, 1});
  const std::vector<std::uint32_t> painted = Copy(device->Pixels(main), 0xFFFFFF);
  EXPECT_EQ(desktop->Screenshot(area), painted);

  // What another window has covered comes back, and nothing that isn't presented yet is shown.
  DeviceWindowKind kind;
  kind.popup = true;
  const DeviceWindow cover = Add("cover", kind, Bounds(150, 150, 50, 50));
  EXPECT_NE(desktop->Screenshot(area), painted);
  device->EndWindow(cover);
  log.Settle();
  EXPECT_EQ(desktop->Screenshot(area), painted);
}

TEST_F(X11Test, AShapeCutsPartsOutOfAWindow) {
  DeviceWindowKind kind;
  kind.popup = true;
  const DeviceWindow window = Add("popup", kind, Bounds(600, 400, 20, 10));
  const PixelBuffer pixels = device->Pixels(window);
  std::fill_n(pixels.pixels, 10 * pixels.stride, 0xFF123456);
  const TRect part = Bounds(5, 0, 10, 10);
  device->SetShape(window, {&part, 1}, false);
  const TRect whole = Bounds(0, 0, 20, 10);
  device->Present(window, {&whole, 1});
  const std::vector<std::uint32_t> row = desktop->Screenshot(Bounds(600, 405, 20, 1));
  EXPECT_NE(row[4], 0x123456u);
  EXPECT_EQ(row[5], 0x123456u);
  EXPECT_EQ(row[14], 0x123456u);
  EXPECT_NE(row[15], 0x123456u);
}

// The mouse's picture as the server has it.
std::pair<TSize, std::uint32_t> CursorOf(::Display* display) {
  XFixesCursorImage* const image = XFixesGetCursorImage(display);
  const std::pair<TSize, std::uint32_t> result = {
      {image->width, image->height},
      static_cast<std::uint32_t>(image->pixels[image->yhot * image->width + image->xhot])};
  XFree(image);
  return result;
}

TEST_F(X11Test, CursorsAreNamedOrDrawn) {
  const DeviceWindow main = AddMain();
  Shell("xdotool mousemove 150 150");
  log.Settle();
  const auto arrow = CursorOf(desktop->Connection().Get());
  device->SetCursor(main, DeviceCursor::Cross, nullptr);
  device->MousePosition();
  EXPECT_NE(CursorOf(desktop->Connection().Get()), arrow);
  // Half transparent red, with the hot spot at a pixel of its own.
  std::vector<std::uint32_t> pixels(12 * 8, 0);
  pixels[3 * 12 + 2] = 0x80FF0000;
  const DeviceCursorPicture picture = {{pixels.data(), 12, 8, 12}, {2, 3}};
  device->SetCursor(main, DeviceCursor::Picture, &picture);
  device->MousePosition();
  EXPECT_EQ(CursorOf(desktop->Connection().Get()), std::pair(TSize{12, 8}, 0x80800000u));
}

TEST(X11MonitorTest, PanelsTakeFromTheMonitorTheyStandOn) {
  TestDesktop split;
  split.SplitScreen();
  const std::vector<DeviceMonitor> monitors = OpenDisplay()->Monitors();
  ASSERT_EQ(monitors.size(), 2u);
  EXPECT_TRUE(monitors[0].primary);
  EXPECT_EQ(monitors[0].bounds, TestDesktop::kRight);
  EXPECT_EQ(monitors[0].workArea, TestDesktop::kRight);
  EXPECT_EQ(monitors[1].bounds, TestDesktop::kLeft);
  EXPECT_EQ(monitors[1].workArea, TestDesktop::kLeftWorkArea);
}

TEST_F(X11Test, AnIdleProgramDoesNotWakeUp) {
  AddMain();
  log.Settle(300);
  const std::int64_t end = device->Now() + 500;
  device->Wait(end, {});
  EXPECT_GE(device->Now(), end);
}

TEST(X11CompositorTest, WindowsLetOthersShineThrough) {
  TestDesktop blending({"-screen", "0", "300x100x24", "+extension", "Composite"}, false);
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log(*device);
  EXPECT_FALSE(device->BlendsWindows());
  const ChildProcess compositor({"xcompmgr"});
  EXPECT_TRUE(log.WaitFor([&] { return device->BlendsWindows(); }));

  const auto add = [&](DeviceWindowKind kind, const TRect& area, std::uint32_t pixel) {
    kind.popup = true;
    const DeviceWindow window = device->MakeWindow(kind, area);
    device->Show(window, false);
    const PixelBuffer pixels = device->Pixels(window);
    std::fill_n(pixels.pixels, pixels.height * pixels.stride, pixel);
    const TRect whole = Bounds(0, 0, pixels.width, pixels.height);
    device->Present(window, {&whole, 1});
    return window;
  };
  DeviceWindowKind blended;
  blended.blended = true;
  add({}, Bounds(0, 0, 300, 100), 0xFFFFFFFF);
  add(blended, Bounds(0, 0, 100, 100), 0x80800000);
  device->SetOpacity(add({}, Bounds(100, 0, 100, 100), 0xFF0000FF), 64);
  EXPECT_TRUE(log.WaitFor([&] {
    const auto row = blending.Screenshot(Bounds(0, 50, 300, 1));
    return row[50] == 0xFF7F7F && row[150] == 0xBFBFFF && row[250] == 0xFFFFFF;
  }));
}

// Without shared memory and with another form of pixels, as on a remote desktop.
TEST(X11RemoteTest, PixelsAreSentAndConverted) {
  TestDesktop remote({"-extension", "MIT-SHM", "-screen", "0", "640x480x16"}, false);
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log(*device);
  const DeviceWindow window = device->MakeWindow({}, Bounds(10, 10, 100, 50));
  device->Show(window, true);
  EXPECT_TRUE(log.WaitFor("focus -"));
  const PixelBuffer pixels = device->Pixels(window);
  std::fill_n(pixels.pixels, 50 * pixels.stride, 0xFFF80410);
  const TRect part = Bounds(20, 20, 1, 1);
  device->Present(window, {&part, 1});
  device->MousePosition();  // answered when everything before it is done
  EXPECT_EQ(remote.Screenshot(Bounds(30, 30, 1, 1))[0], 0xF822u);
}

void LoseTheServer() {
  auto lost = std::make_unique<TestDesktop>();
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log(*device);
  const DeviceWindow window = device->MakeWindow({}, Bounds(10, 10, 100, 50));
  device->Show(window, true);
  device->SetClipboard({{kText, "text"}});
  std::unique_ptr<DisplayDevice> another = OpenDisplay();
  another->Show(another->MakeWindow({}, Bounds(10, 10, 100, 50)), false);
  if (!log.WaitFor("focus -")) std::exit(2);
  lost->KillServer();
  if (!log.WaitFor("desktop lost")) std::exit(3);
  another->Dispatch();
  another.reset();
  // The program goes on for a while.
  device->SetBounds(window, Bounds(10, 10, 500, 400));
  Paint(device->Pixels(window));
  const TRect part = Bounds(20, 20, 10, 10);
  device->Present(window, {&part, 1});
  device->SetTitle(window, u"title");
  device->SetCursor(window, DeviceCursor::Hand, nullptr);
  device->GrabMouse(window);
  device->MousePosition();
  device->IsKeyDown('A');
  device->IsKeyToggled(VK_CAPITAL);
  device->Monitors();
  device->SetClipboard({});
  device->ClipboardData(kText);
  device->EndWindow(window);
  device->Show(device->MakeWindow({}, Bounds(10, 10, 100, 50)), true);
  log.Settle();
}

TEST(X11LossTest, ALostServerEndsTheProgram) {
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  EXPECT_EXIT(LoseTheServer(), testing::ExitedWithCode(1),
              "^(The X server has ended the connection.\n)+$");
}

}  // namespace
