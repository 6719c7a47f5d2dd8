#include "Keys.h"
#include "LastWork.h"
#include "X11Fixture.h"

namespace {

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
  device->IsKeyDown(VK_SHIFT);  // answered when everything before it is done
  const std::vector<std::uint32_t> painted = Copy(device->Pixels(main), 0xFFFFFF);
  EXPECT_EQ(desktop->Screenshot(area), painted);

  // Another window shows nothing before its own picture comes. What it has covered comes back, and
  // nothing that isn't presented yet is shown.
  DeviceWindowKind kind;
  kind.popup = true;
  const DeviceWindow cover = Add("cover", kind, Bounds(150, 150, 50, 50));
  log.Settle();
  EXPECT_EQ(desktop->Screenshot(area), painted);
  const TRect corner = Bounds(0, 0, 50, 50);
  device->Present(cover, {&corner, 1});
  device->IsKeyDown(VK_SHIFT);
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
  device->IsKeyDown(VK_SHIFT);  // without shared memory the pixels have just been sent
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
  // Also while the program works, and asks the server nothing.
  for (int i = 0; i < 500 && CursorOf(desktop->Connection().Get()) == arrow; ++i) usleep(10'000);
  EXPECT_NE(CursorOf(desktop->Connection().Get()), arrow);
  // Half transparent red, with the hot spot at a pixel of its own.
  std::vector<std::uint32_t> pixels(12 * 8, 0);
  pixels[3 * 12 + 2] = 0x80FF0000;
  const DeviceCursorPicture picture = {{pixels.data(), 12, 8, 12}, {2, 3}};
  device->SetCursor(main, DeviceCursor::Picture, &picture);
  device->IsKeyDown(VK_SHIFT);  // answered when everything before it is done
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

// At the end of a session it goes before the programs have stored where their windows are.
TEST(X11ManagerTest, AWindowKeepsItsFrameWhenTheWindowManagerEnds) {
  TestDesktop closing;
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log(*device);
  const DeviceWindow window = device->MakeWindow({}, Bounds(100, 100, 300, 200));
  device->Show(window, true);
  EXPECT_TRUE(log.WaitFor("focus -"));
  log.Settle();
  const TRect frame = device->FrameWidths(window);
  ASSERT_GT(frame.Top, 10);
  closing.Manager().Send(SIGTERM);
  closing.Manager().Wait();
  log.Settle();
  EXPECT_EQ(device->FrameWidths(window), frame);
}

// `--replace`: the next one is there before the program has handled all that the last one did.
TEST(X11ManagerTest, TheNextWindowManagersFrameCounts) {
  TestDesktop closing;
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  class Busy : public EventLog {
   public:
    using EventLog::EventLog;
    std::function<void()> meanwhile;
    void BoundsChanged(DeviceWindow, const TRect&) override {
      if (meanwhile) std::exchange(meanwhile, nullptr)();
    }
  } log(*device);
  const DeviceWindow window = device->MakeWindow({}, Bounds(100, 100, 300, 200));
  device->Show(window, true);
  EXPECT_TRUE(log.WaitFor("focus -"));
  log.Settle();
  log.meanwhile = [&] {
    const long widths[] = {7, 7, 40, 7};
    closing.Connection().SetNumbers(window, "_NET_FRAME_EXTENTS", XA_CARDINAL, widths);
    closing.Connection().ServerTime();  // answered when that is done
  };
  closing.Manager().Send(SIGTERM);
  closing.Manager().Wait();
  log.Settle();
  EXPECT_EQ(device->FrameWidths(window), (TRect{7, 40, 7, 7}));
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
  device->IsKeyDown(VK_SHIFT);  // answered when everything before it is done
  EXPECT_EQ(remote.Screenshot(Bounds(30, 30, 1, 1))[0], 0xF822u);
}

TEST(X11DensityTest, ADesktopAt200PercentShowsWindowsEnlarged) {
  TestDesktop fine;
  ::Display* const display = fine.Connection().Get();
  const std::string settings = "Xft.dpi:\t192\n";
  XChangeProperty(display, fine.Connection().Root(), XA_RESOURCE_MANAGER, XA_STRING, 8,
                  PropModeReplace, reinterpret_cast<const unsigned char*>(settings.data()),
                  static_cast<int>(settings.size()));
  XSync(display, 0);
  const std::unique_ptr<DisplayDevice> device = OpenDisplay();
  EventLog log(*device);
  EXPECT_EQ(device->Monitors()[0].bounds, Bounds(0, 0, 400, 300));
  const DeviceWindow window = device->MakeWindow({}, Bounds(50, 60, 100, 40));
  device->Show(window, true);
  EXPECT_EQ(fine.PlaceOf(window), Bounds(100, 120, 200, 80));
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
  // A start that goes on would send more than the connection's buffer holds.
  for (int i = 0; i < 300; ++i) {
    const DeviceWindow next = device->MakeWindow({}, Bounds(10, 10, 100, 50));
    device->SetTitle(next, u"title");
    device->Show(next, true);
    device->MousePosition();
    device->Present(next, {&part, 1});
    device->EndWindow(next);
  }
  {
    const LastWork upload;
    device->Wait(device->Now() + 20, {});
  }
  std::fputs("finished\n", stderr);
  device->Wait(device->Now() + 100, {});
}

TEST(X11LossTest, ALostServerEndsTheProgram) {
  testing::GTEST_FLAG(death_test_style) = "threadsafe";
  EXPECT_EXIT(LoseTheServer(), testing::ExitedWithCode(1),
              "^(The X server has ended the connection.\n)+finished\n$");
}

}  // namespace
