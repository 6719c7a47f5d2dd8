#pragma once

#include <sys/types.h>

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "X11Connection.h"
#include "X11Window.h"

// A program that ends with this object.
class ChildProcess {
 public:
  ChildProcess() = default;
  explicit ChildProcess(const std::vector<std::string>& command, int keptFile = -1);
  ~ChildProcess() { Kill(); }
  ChildProcess(ChildProcess&& other) noexcept : id_(std::exchange(other.id_, 0)) {}
  ChildProcess& operator=(ChildProcess&& other) noexcept {
    std::swap(id_, other.id_);
    return *this;
  }
  void Kill();
  void Send(int signal) const;
  bool IsRunning() const { return id_ != 0; }
  // For its end; answers the exit code, or -1 if a signal ended it.
  int Wait();

 private:
  pid_t id_ = 0;
};

// An X server of its own with a window manager; DISPLAY names it from here on.
class TestDesktop {
 public:
  explicit TestDesktop(const std::vector<std::string>& serverOptions = {}, bool managed = true);
  ~TestDesktop();
  // The one that DISPLAY names.
  static TestDesktop& Current() { return *current_; }

  // Handles everything that comes of what was done so far: server and window manager have answered,
  // and `handle` finds nothing more to do. It answers whether it found anything.
  void Settle(DisplayDevice& device, const std::function<bool()>& handle);

  void KillServer() { server_.Kill(); }
  ChildProcess& Manager() { return manager_; }
  // The screen as people see it.
  std::vector<std::uint32_t> Screenshot(const TRect& area);
  // Two monitors side by side, the right one the primary, with a panel at the foot of the left one.
  void SplitScreen();
  static constexpr TRect kLeft = {0, 0, 500, 600};
  static constexpr TRect kLeftWorkArea = {0, 0, 500, 570};
  static constexpr TRect kRight = {500, 0, 800, 600};
  // Where the server has a window's client area.
  TRect PlaceOf(DeviceWindow window);
  // A window's property, up to its first zero.
  std::string TextOf(::Window window, Atom property);
  // A window that is not the program's comes to the front.
  ::Window ShowOtherProgram();
  X11Connection& Connection() { return *connection_; }
  // Until the window manager has done all that it was told before.
  bool AskManager(int milliseconds = 60'000);

 private:
  static inline TestDesktop* current_ = nullptr;
  ChildProcess server_;
  std::unique_ptr<X11Connection> connection_;
  ChildProcess manager_;
};

// Runs a command to its end and answers what it prints.
std::string Shell(const std::string& command);

// Writes down what the device reports, one word group each: "down A 'a'".
class EventLog : public DeviceEvents {
 public:
  explicit EventLog(DisplayDevice& device) : device_(device) { device.SetEvents(this); }

  // Handles events until it is so; false after a minute.
  bool WaitFor(const std::function<bool()>& done);
  bool WaitFor(const std::string& line);
  // Handles events until nothing more comes.
  void Settle();
  // What has been written since the last call.
  std::vector<std::string> Take() { return std::exchange(lines, {}); }

  void MouseEvent(const DeviceMouse& event) override;
  void KeyEvent(const DeviceKey& event) override;
  void FocusChanged(DeviceWindow window, bool focused) override;
  void BoundsChanged(DeviceWindow window, const TRect& client) override;
  void StateChanged(DeviceWindow window, bool minimized, bool maximized) override;
  void CloseRequested(DeviceWindow window) override { Add("close", window); }
  void MouseLeft(DeviceWindow window) override { Add("leave", window); }
  void GrabLost() override { lines.emplace_back("grab lost"); }
  void MonitorsChanged() override { lines.emplace_back("monitors"); }
  void ClipboardLost() override { lines.emplace_back("clipboard lost"); }
  void DesktopLost() override { lines.emplace_back("desktop lost"); }

  // Windows are written by these names.
  std::vector<std::pair<DeviceWindow, std::string>> names;
  std::vector<std::string> lines;
  std::vector<DeviceMouse> mouse;
  std::vector<DeviceKey> keys;

 private:
  void Add(const std::string& what, DeviceWindow window);

  DisplayDevice& device_;
  int events_ = 0;
};
