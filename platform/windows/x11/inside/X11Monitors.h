#pragma once

#include <vector>

#include "DisplayDevice.h"
#include "X11Connection.h"

// The monitors, the primary one first, and what the desktop's panels leave of them.
class X11Monitors {
 public:
  explicit X11Monitors(X11Connection& connection);

  // Asked often while menus open; the answer holds for a moment.
  const std::vector<DeviceMonitor>& Get();
  // Whether the event tells of other monitors.
  bool Handle(XEvent& event);

 private:
  X11Connection& connection_;
  int events_ = 0;
  std::vector<DeviceMonitor> known_;
  std::int64_t knownUntil_ = 0;
};
