#include "X11Monitors.h"

#include <algorithm>

namespace {

constexpr int kMoment = 1000;  // milliseconds

TRect ScreenOf(X11Connection& connection) {
  XWindowAttributes root = {};
  XGetWindowAttributes(connection.Get(), connection.Root(), &root);
  return Bounds(0, 0, root.width, root.height);
}

std::vector<DeviceMonitor> FindBounds(X11Connection& connection, const TRect& screen) {
  std::vector<DeviceMonitor> monitors;
  int count = 0;
  XRRMonitorInfo* const list = XRRGetMonitors(connection.Get(), connection.Root(), 1, &count);
  for (const XRRMonitorInfo& info : std::span(list, list ? std::max(count, 0) : 0)) {
    const TRect bounds = Bounds(info.x, info.y, info.width, info.height);
    monitors.push_back({bounds, bounds, info.primary != 0});
  }
  if (list) XRRFreeMonitors(list);
  if (monitors.empty()) monitors.push_back({screen, screen, true});
  std::ranges::stable_partition(monitors, &DeviceMonitor::primary);
  monitors[0].primary = true;
  return monitors;
}

// A panel says how far it reaches in from an edge of the whole desktop, and along which part of it.
void CutPanel(const std::vector<long>& strut, const TRect& screen, DeviceMonitor& monitor) {
  const TRect& bounds = monitor.bounds;
  TRect& area = monitor.workArea;
  const auto meets = [](long from, long to, int start, int end) {
    return from < end && to >= start;
  };
  const auto width = [&](int edge) {
    return static_cast<int>(std::clamp(strut[edge], 0l, 32767l));
  };
  const int left = width(0);
  const int right = screen.Right - width(1);
  const int top = width(2);
  const int bottom = screen.Bottom - width(3);
  if (meets(strut[4], strut[5], bounds.Top, bounds.Bottom)) {
    if (left > bounds.Left && left < bounds.Right) area.Left = std::max(area.Left, left);
  }
  if (meets(strut[6], strut[7], bounds.Top, bounds.Bottom)) {
    if (right < bounds.Right && right > bounds.Left) area.Right = std::min(area.Right, right);
  }
  if (meets(strut[8], strut[9], bounds.Left, bounds.Right)) {
    if (top > bounds.Top && top < bounds.Bottom) area.Top = std::max(area.Top, top);
  }
  if (meets(strut[10], strut[11], bounds.Left, bounds.Right)) {
    if (bottom < bounds.Bottom && bottom > bounds.Top) area.Bottom = std::min(area.Bottom, bottom);
  }
}

void CutPanels(X11Connection& connection, const TRect& screen,
               std::vector<DeviceMonitor>& monitors) {
  for (const long window : connection.Numbers(connection.Root(), "_NET_CLIENT_LIST", XA_WINDOW)) {
    const std::vector<long> strut =
        connection.Numbers(window, "_NET_WM_STRUT_PARTIAL", XA_CARDINAL);
    if (strut.size() != 12) continue;
    for (DeviceMonitor& monitor : monitors) CutPanel(strut, screen, monitor);
  }
}

std::vector<DeviceMonitor> Find(X11Connection& connection) {
  const TRect screen = ScreenOf(connection);
  std::vector<DeviceMonitor> monitors = FindBounds(connection, screen);
  if (monitors.size() > 1) {
    // The desktop's own figure is one rectangle for all of them.
    CutPanels(connection, screen, monitors);
    return monitors;
  }
  const std::vector<long> all = connection.Numbers(connection.Root(), "_NET_WORKAREA", XA_CARDINAL);
  if (all.size() < 4) return monitors;
  TRect area = Bounds(static_cast<int>(all[0]), static_cast<int>(all[1]), static_cast<int>(all[2]),
                      static_cast<int>(all[3]));
  if (IntersectRect(area, area, screen)) monitors[0].workArea = area;
  return monitors;
}

}  // namespace

X11Monitors::X11Monitors(X11Connection& connection) : connection_(connection) {
  int errorBase = 0;
  if (!XRRQueryExtension(connection.Get(), &events_, &errorBase)) return;
  XRRSelectInput(connection.Get(), connection.Root(), RRScreenChangeNotifyMask);
}

const std::vector<DeviceMonitor>& X11Monitors::Get() {
  const std::int64_t now = SystemClock().Now();
  if (now >= knownUntil_ && !connection_.IsLost()) {
    known_ = Find(connection_);
    knownUntil_ = now + kMoment;
  }
  return known_;
}

bool X11Monitors::Handle(XEvent& event) {
  if (!events_ || event.type != events_ + RRScreenChangeNotify) return false;
  XRRUpdateConfiguration(&event);
  knownUntil_ = 0;
  return true;
}
