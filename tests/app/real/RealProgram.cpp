#include "RealProgram.h"

#include <unistd.h>

#include <chrono>
#include <fstream>

#include "ReferencePicture.h"

extern "C" const char* __lsan_default_suppressions();

namespace {

bool Await(const std::function<bool()>& done, int seconds = 60) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
  while (!done()) {
    if (std::chrono::steady_clock::now() > end) return false;
    usleep(20'000);
  }
  return true;
}

void Tool(const std::string& command) {
  Shell("xdotool " + command);
}

}  // namespace

void RealProgram::SetUpTestSuite() {
  // Each picture is taken anew where it is first waited for.
  updates = std::getenv("UPDATE_PICTURES");
  unsetenv("UPDATE_PICTURES");
  desktop = new TestDesktop({"-screen", "0", "1280x800x24"});
}

void RealProgram::TearDownTestSuite() {
  delete std::exchange(desktop, nullptr);
}

void RealProgram::SetUp() {
  std::filesystem::copy(PROGRAM, folder / "vx72lt");
  std::filesystem::copy(ASSETS "/logo.bmp", folder);
  setenv("HOME", folder.c_str(), 1);
  setenv("XDG_CONFIG_HOME", (folder / "config").c_str(), 1);
  setenv("METER_SOCKET", (folder / "socket").c_str(), 1);
  setenv("ASAN_OPTIONS", ("log_path=" + (folder / "fault").string()).c_str(), 1);
  // As for the tests themselves (TestMain.cpp).
  std::ofstream(folder / "known-leaks") << __lsan_default_suppressions();
  setenv("LSAN_OPTIONS",
         ("print_suppressions=0:suppressions=" + (folder / "known-leaks").string()).c_str(), 1);
}

void RealProgram::TearDown() {
  program_.Kill();
  meter_.Kill();
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (entry.path().filename().string().starts_with("fault"))
      ADD_FAILURE() << File(entry.path().filename());
}

void RealProgram::PlugMeter(const std::vector<std::string>& options) {
  std::vector<std::string> command{METER_PROGRAM, "--memory=" + (folder / "meter.bin").string()};
  command.insert(command.end(), options.begin(), options.end());
  meter_ = ChildProcess(command);
  ASSERT_TRUE(Await([&] { return std::filesystem::exists(folder / "socket"); }));
}

void RealProgram::Start(std::vector<std::string> command) {
  command.push_back(folder / "vx72lt");
  program_ = ChildProcess(command);
  AwaitWindow("VX72LT");
  Key("Return");
  window_ = AwaitWindow(kMainTitle);
}

int RealProgram::Exit() {
  Click(Button::Exit, 60);
  return program_.Wait();
}

int RealProgram::End(int signal) {
  program_.Send(signal);
  return program_.Wait();
}

// A press reaches the program when the window manager has seen it. Keys, and xdotool's next
// movement, would overtake it.
void RealProgram::Mouse(const std::string& action, TPoint point) {
  const TRect place = desktop->PlaceOf(window_);
  Tool("mousemove " + std::to_string(place.Left + point.X) + " " +
       std::to_string(place.Top + point.Y) + " " + action + " 1");
  EXPECT_TRUE(desktop->AskManager());
}

void RealProgram::Click(int x, int y) {
  Mouse("click", {x, y});
}

void RealProgram::Drag(TPoint from, TPoint to) {
  Mouse("mousedown", from);
  Mouse("mouseup", to);
}

void RealProgram::Type(const std::string& text) {
  Tool("type --delay 5 '" + text + "'");
}

void RealProgram::Key(const std::string& name) {
  Tool("key " + name);
}

::Window RealProgram::AwaitWindow(const std::string& title) {
  std::string window;
  EXPECT_TRUE(Await([&] {
    // There may be none at the moment.
    window = Shell("xdotool getactivewindow 2>/dev/null || true");
    return !window.empty() && Shell("xdotool getwindowname " + window.substr(0, window.size() - 1) +
                                    " 2>/dev/null || true") == title + "\n";
  })) << title;
  return std::strtoul(window.c_str(), nullptr, 10);
}

void RealProgram::AwaitSplashEnd() {
  EXPECT_TRUE(Await([] {
    return Shell("xdotool search --onlyvisible --name '^VX72LT$' 2>/dev/null || true").empty();
  }));
}

void RealProgram::Command(int x) {
  const auto before = StatusLine(0, 211).pixels;
  Click(x, 60);
  AwaitWindow("VX72LT");
  // Or the status that is waited for next could be the one from before.
  EXPECT_TRUE(Await([&] { return StatusLine(0, 211).pixels != before; }));
  Key("Return");
  AwaitWindow(kMainTitle);
}

void RealProgram::AwaitMeter(const std::string& memory) {
  Await([&] { return Meter() == memory; });
}

void RealProgram::AwaitOtherMeter(const std::string& memory) {
  Await([&] { return Meter() != memory; });
}

PixelImage RealProgram::StatusLine(int left, int right) {
  const TRect place = desktop->PlaceOf(window_);
  const TRect area{place.Left + left, place.Bottom - 26, place.Left + right, place.Bottom};
  PixelImage picture(area.Width(), area.Height(), 24);
  picture.pixels = desktop->Screenshot(area);
  return picture;
}

void RealProgram::AwaitPicture(const std::string& picture, int left, int right) {
  const std::string file = "app/real/" + picture;
  if (updates && updated.insert(picture).second) {
    sleep(3);
    setenv("UPDATE_PICTURES", "1", 1);
    EXPECT_TRUE(MatchesPicture(StatusLine(left, right), file));
    unsetenv("UPDATE_PICTURES");
  }
  testing::AssertionResult result = testing::AssertionSuccess();
  Await([&] {
    result = MatchesPicture(StatusLine(left, right), file);
    return bool(result);
  });
  EXPECT_TRUE(result);
}

std::string RealProgram::AwaitFile(const std::string& name) const {
  Await([&] { return std::filesystem::exists(folder / name); });
  return File(name);
}

std::string RealProgram::File(const std::string& name) const {
  std::ifstream stream(folder / name, std::ios::binary);
  return std::string(std::istreambuf_iterator<char>(stream), {});
}
