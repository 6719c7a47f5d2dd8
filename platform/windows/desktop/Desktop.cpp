#include "Desktop.h"

#include <cstdlib>
#include <limits>

#include "DisplayDevice.h"
#include "GuiWindow.h"
#include "InputRouter.h"

namespace {

std::unique_ptr<DisplayDevice> display;

std::int64_t Distance(const TRect& rect, TPoint point) {
  const std::int64_t dx = std::max({rect.Left - point.X, 0, point.X - (rect.Right - 1)});
  const std::int64_t dy = std::max({rect.Top - point.Y, 0, point.Y - (rect.Bottom - 1)});
  return dx * dx + dy * dy;
}

TMonitorInfo PrimaryMonitor() {
  const std::vector<TMonitorInfo> monitors = GetMonitors();
  for (const TMonitorInfo& monitor : monitors)
    if (monitor.Primary) return monitor;
  return monitors.front();
}

TRect WholeDesktop() {
  TRect whole;
  for (const TMonitorInfo& monitor : GetMonitors()) UnionRect(whole, whole, monitor.Monitor);
  return whole;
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
  while (!DesktopWindow().children.empty()) DestroyWindow(DesktopWindow().children.front()->handle);
  EventLoop::Instance().SetClock(nullptr);
  display->SetEvents(nullptr);
  display.reset();
  Inbox().news.clear();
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

int GetSystemMetrics(SystemMetric metric) {
  switch (metric) {
    case SM_CXSCREEN:
      return PrimaryMonitor().Monitor.Width();
    case SM_CYSCREEN:
      return PrimaryMonitor().Monitor.Height();
    case SM_XVIRTUALSCREEN:
      return WholeDesktop().Left;
    case SM_YVIRTUALSCREEN:
      return WholeDesktop().Top;
    case SM_CXVIRTUALSCREEN:
      return WholeDesktop().Width();
    case SM_CYVIRTUALSCREEN:
      return WholeDesktop().Height();
    case SM_CXVSCROLL:
    case SM_CYVSCROLL:
    case SM_CXHSCROLL:
    case SM_CYHSCROLL:
    case SM_CXHTHUMB:
    case SM_CYVTHUMB:
      return 17;
    case SM_CXBORDER:
    case SM_CYBORDER:
      return 1;
    case SM_CXEDGE:
    case SM_CYEDGE:
      return 2;
    case SM_CXFRAME:
    case SM_CYFRAME:
    case SM_CXDRAG:
    case SM_CYDRAG:
    case SM_CXDOUBLECLK:
    case SM_CYDOUBLECLK:
      return 4;
    case SM_CYCAPTION:
      return 24;
    case SM_CYSMCAPTION:
    case SM_CXSIZE:
    case SM_CYSIZE:
      return 20;
    case SM_CXMENUSIZE:
    case SM_CYMENUSIZE:
    case SM_CYMENU:
      return 20;
    case SM_CXSMSIZE:
    case SM_CYSMSIZE:
      return 16;
    case SM_CXICON:
    case SM_CYICON:
    case SM_CXCURSOR:
    case SM_CYCURSOR:
      return 32;
    case SM_CXSMICON:
    case SM_CYSMICON:
      return 16;
    case SM_SWAPBUTTON:
      return 0;
    case SM_MOUSEWHEELPRESENT:
      return 1;
  }
  return 0;
}
