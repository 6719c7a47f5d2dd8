#include "TestDesktop.h"

#include <fcntl.h>
#include <signal.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <stdexcept>

#include "Keys.h"
#include "Text.h"

ChildProcess::ChildProcess(const std::vector<std::string>& command, int keptFile) {
  std::vector<char*> arguments;
  for (const std::string& word : command) arguments.push_back(const_cast<char*>(word.c_str()));
  arguments.push_back(nullptr);
  id_ = fork();
  if (id_ != 0) return;
  // Also when the test itself is killed.
  prctl(PR_SET_PDEATHSIG, SIGKILL);
  const int nothing = open("/dev/null", O_RDWR);
  dup2(nothing, 1);
  dup2(nothing, 2);
  if (keptFile >= 0) fcntl(keptFile, F_SETFD, 0);
  execvp(arguments[0], arguments.data());
  _exit(127);
}

void ChildProcess::Kill() {
  if (!id_) return;
  const pid_t id = std::exchange(id_, 0);
  kill(id, SIGTERM);
  // A window manager that has only just begun may miss it.
  for (int i = 0; i < 300; ++i) {
    if (waitpid(id, nullptr, WNOHANG) != 0) return;
    usleep(10'000);
  }
  kill(id, SIGKILL);
  waitpid(id, nullptr, 0);
}

void ChildProcess::Send(int signal) const {
  if (id_) kill(id_, signal);
}

int ChildProcess::Wait() {
  int status = 0;
  waitpid(std::exchange(id_, 0), &status, 0);
  return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
}

std::string Shell(const std::string& command) {
  FILE* const pipe = popen(command.c_str(), "r");
  if (!pipe) throw std::runtime_error(command);
  std::string output;
  std::array<char, 65536> buffer;
  while (const std::size_t count = fread(buffer.data(), 1, buffer.size(), pipe)) {
    output.append(buffer.data(), count);
  }
  if (pclose(pipe) != 0) throw std::runtime_error("failed: " + command);
  return output;
}

TestDesktop::TestDesktop(const std::vector<std::string>& serverOptions, bool managed) {
  // The server looks for a free number and tells it.
  std::array<int, 2> number;
  if (pipe2(number.data(), O_CLOEXEC) != 0) throw std::runtime_error("pipe");
  // -r: on a busy machine a key may seem to be held, and would repeat.
  std::vector<std::string> command = {
      "Xvfb", "-displayfd", std::to_string(number[1]), "-nolisten", "tcp", "-r"};
  command.insert(command.end(), serverOptions.begin(), serverOptions.end());
  if (serverOptions.empty()) {
    command.insert(command.end(), {"-screen", "0", "800x600x24"});
  }
  server_ = ChildProcess(command, number[1]);
  close(number[1]);
  std::string name = ":";
  char digit = 0;
  while (read(number[0], &digit, 1) == 1 && digit != '\n') name += digit;
  close(number[0]);
  setenv("DISPLAY", name.c_str(), 1);
  unsetenv("XMODIFIERS");

  std::string error;
  connection_ = X11Connection::Open(error);
  if (!connection_) throw std::runtime_error(error);
  current_ = this;
  if (!managed) return;
  manager_ = ChildProcess({"openbox", "--sm-disable"});
  // While it starts, it may miss the question.
  for (int i = 0; i < 100; ++i)
    if (AskManager(600)) return;
  throw std::runtime_error("openbox does not start");
}

TestDesktop::~TestDesktop() {
  if (current_ == this) current_ = nullptr;
}

// It answers in order.
bool TestDesktop::AskManager(int milliseconds) {
  const ::Window window = connection_->Utility();
  const Atom answer = connection_->AtomOf("_NET_FRAME_EXTENTS");
  XDeleteProperty(connection_->Get(), window, answer);
  connection_->AskManager(window, "_NET_REQUEST_FRAME_EXTENTS", {});
  for (int i = 0; i < milliseconds; ++i) {
    if (!connection_->Numbers(window, "_NET_FRAME_EXTENTS", XA_CARDINAL).empty()) return true;
    usleep(1000);
  }
  return false;
}

void TestDesktop::Settle(DisplayDevice& device, const std::function<bool()>& handle) {
  // What is handled may lead to more, by way of the manager.
  for (int quiet = 0; quiet < 3; ++quiet) {
    if (manager_.IsRunning()) AskManager();
    device.IsKeyDown(VK_SHIFT);  // answered when everything before it has been sent
    if (handle()) quiet = 0;
  }
}

std::vector<std::uint32_t> TestDesktop::Screenshot(const TRect& area) {
  XImage* const image = XGetImage(connection_->Get(), connection_->Root(), area.Left, area.Top,
                                  area.Width(), area.Height(), AllPlanes, ZPixmap);
  std::vector<std::uint32_t> pixels;
  for (int y = 0; y < area.Height(); ++y) {
    for (int x = 0; x < area.Width(); ++x) {
      pixels.push_back(static_cast<std::uint32_t>(XGetPixel(image, x, y)));
    }
  }
  XDestroyImage(image);
  return pixels;
}

void TestDesktop::SplitScreen() {
  ::Display* const display = connection_->Get();
  const ::Window root = connection_->Root();
  XRRScreenResources* const resources = XRRGetScreenResources(display, root);
  for (const TRect& area : {kLeft, kRight}) {
    // The first takes the server's only output, which is no monitor of its own then.
    const bool isFirst = area == kLeft;
    XRRMonitorInfo* const monitor = XRRAllocateMonitor(display, isFirst);
    if (isFirst) monitor->outputs[0] = resources->outputs[0];
    monitor->name = connection_->AtomOf(isFirst ? "left" : "right");
    monitor->primary = !isFirst;
    monitor->x = area.Left;
    monitor->width = area.Width();
    monitor->height = area.Height();
    monitor->mwidth = monitor->mheight = 100;
    XRRSetMonitor(display, root, monitor);
    XRRFreeMonitors(monitor);
  }
  XRRFreeScreenResources(resources);

  const ::Window panel =
      XCreateSimpleWindow(display, root, 0, kLeftWorkArea.Bottom, kLeft.Right, 30, 0, 0, 0);
  const long type = static_cast<long>(connection_->AtomOf("_NET_WM_WINDOW_TYPE_DOCK"));
  connection_->SetNumbers(panel, "_NET_WM_WINDOW_TYPE", XA_ATOM, {&type, 1});
  // What it keeps free at each edge of the screen, and from where to where along each.
  const long strut[] = {0, 0, 0, 30, 0, 0, 0, 0, 0, 0, 0, kLeft.Right - 1};
  connection_->SetNumbers(panel, "_NET_WM_STRUT_PARTIAL", XA_CARDINAL, strut);
  XMapWindow(display, panel);
  while (connection_->Numbers(root, "_NET_CLIENT_LIST", XA_WINDOW).empty()) usleep(10'000);
}

::Window TestDesktop::ShowOtherProgram() {
  Display* display = connection_->Get();
  const ::Window window =
      XCreateSimpleWindow(display, connection_->Root(), 500, 400, 100, 100, 0, 0, 0);
  XMapWindow(display, window);
  XFlush(display);
  return window;
}

TRect TestDesktop::PlaceOf(DeviceWindow window) {
  ::Display* const display = connection_->Get();
  XWindowAttributes attributes = {};
  XGetWindowAttributes(display, window, &attributes);
  int x = 0;
  int y = 0;
  ::Window unused = 0;
  XTranslateCoordinates(display, window, connection_->Root(), 0, 0, &x, &y, &unused);
  return Bounds(x, y, attributes.width, attributes.height);
}

std::string TestDesktop::TextOf(::Window window, Atom property) {
  XTextProperty text = {};
  if (!XGetTextProperty(connection_->Get(), window, &text, property)) return {};
  const std::string result = reinterpret_cast<const char*>(text.value);
  XFree(text.value);
  return result;
}

bool EventLog::WaitFor(const std::function<bool()>& done) {
  const std::int64_t end = device_.Now() + 60'000;
  for (;;) {
    device_.Dispatch();
    if (done()) return true;
    if (device_.Now() >= end) return false;
    device_.Wait(std::min(end, device_.Now() + 20), {});
  }
}

bool EventLog::WaitFor(const std::string& line) {
  return WaitFor([&] { return std::ranges::count(lines, line) > 0; });
}

void EventLog::Settle() {
  TestDesktop::Current().Settle(device_, [this] {
    const int before = events_;
    device_.Dispatch();
    return events_ != before;
  });
}

void EventLog::Add(const std::string& what, DeviceWindow window) {
  ++events_;
  const auto name = std::ranges::find(names, window, &std::pair<DeviceWindow, std::string>::first);
  lines.push_back(what + " " + (name == names.end() ? "-" : name->second));
}

void EventLog::MouseEvent(const DeviceMouse& event) {
  static constexpr const char* actions[] = {"move", "down", "up", "wheel", "across"};
  mouse.push_back(event);
  std::string what = actions[static_cast<int>(event.action)];
  if (event.button) what += std::to_string(event.button);
  if (event.wheelDelta) what += std::to_string(event.wheelDelta);
  if (event.action == MouseAction::Move && !lines.empty() && lines.back().starts_with("move")) {
    lines.pop_back();
  }
  Add(what, event.window);
}

void EventLog::KeyEvent(const DeviceKey& event) {
  ++events_;
  keys.push_back(event);
  std::string line = event.down ? event.repeated ? "repeat " : "down " : "up ";
  line += std::to_string(event.key);
  if (!event.text.empty()) line += " " + WideToUtf8(event.text);
  lines.push_back(line);
}

void EventLog::FocusChanged(DeviceWindow window, bool focused) {
  Add(focused ? "focus" : "blur", window);
}

void EventLog::BoundsChanged(DeviceWindow window, const TRect& client) {
  Add("bounds " + std::to_string(client.Width()) + "x" + std::to_string(client.Height()), window);
}

void EventLog::StateChanged(DeviceWindow window, bool minimized, bool maximized) {
  Add(minimized ? "minimized" : maximized ? "maximized" : "restored", window);
}
