#include "Desktop.h"

#include <limits>

#include "Activation.h"
#include "DisplayDevice.h"
#include "GuiWindow.h"
#include "InputRouter.h"
#include "Mouse.h"

namespace {

std::unique_ptr<DisplayDevice> display;

std::int64_t Distance(const TRect& rect, TPoint point) {
  const std::int64_t dx = std::max({rect.Left - point.X, 0, point.X - (rect.Right - 1)});
  const std::int64_t dy = std::max({rect.Top - point.Y, 0, point.Y - (rect.Bottom - 1)});
  return dx * dx + dy * dy;
}

}  // namespace

void OpenDisplay(std::unique_ptr<DisplayDevice> device) {
  CloseDisplay();
  display = std::move(device);
  display->SetEvents(&Inbox());
  EventLoop::Instance().SetClock(display.get());
}

void CloseDisplay() {
  if (!display) return;
  while (!DesktopWindow().children.empty()) DestroyWindow(DesktopWindow().children.back()->handle);
  EventLoop::Instance().SetClock(nullptr);
  display->SetEvents(nullptr);
  display.reset();
  Inbox().news.clear();
  ForgetDeviceFocus();
  MouseHasLeft();
  BeginAnew();
}

DisplayDevice* GetDisplay() {
  return display.get();
}

std::vector<TMonitorInfo> GetMonitors() {
  std::vector<TMonitorInfo> monitors;
  if (display)
    for (const DeviceMonitor& one : display->Monitors())
      monitors.push_back({one.bounds, one.workArea, one.primary});
  if (monitors.empty()) monitors.push_back({{0, 0, 1024, 768}, {0, 0, 1024, 768}, true});
  return monitors;
}

TMonitorInfo PrimaryMonitor() {
  const std::vector<TMonitorInfo> monitors = GetMonitors();
  for (const TMonitorInfo& monitor : monitors)
    if (monitor.Primary) return monitor;
  return monitors.front();
}

TMonitorInfo MonitorFromPoint(TPoint screen) {
  TMonitorInfo nearest;
  std::int64_t least = std::numeric_limits<std::int64_t>::max();
  for (const TMonitorInfo& monitor : GetMonitors()) {
    const std::int64_t distance = Distance(monitor.Monitor, screen);
    if (distance >= least) continue;
    least = distance;
    nearest = monitor;
  }
  return nearest;
}

// The one with the largest part of it, else the nearest.
TMonitorInfo MonitorFromRect(const TRect& screen) {
  TMonitorInfo best =
      MonitorFromPoint({screen.Left + screen.Width() / 2, screen.Top + screen.Height() / 2});
  std::int64_t most = 0;
  for (const TMonitorInfo& monitor : GetMonitors()) {
    TRect part;
    if (!IntersectRect(part, monitor.Monitor, screen)) continue;
    const std::int64_t size = std::int64_t{part.Width()} * part.Height();
    if (size <= most) continue;
    most = size;
    best = monitor;
  }
  return best;
}

TMonitorInfo MonitorFromWindow(HWND window) {
  return IsWindow(window) ? MonitorFromRect(GetWindowRect(window)) : PrimaryMonitor();
}
