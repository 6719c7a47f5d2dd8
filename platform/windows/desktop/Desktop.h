#pragma once

#include <memory>
#include <vector>

#include "WindowTypes.h"

class DisplayDevice;

// The display that all windows of the program stand on. Opening one makes it the event loop's
// clock; closing it ends the windows that are left.
void OpenDisplay(std::unique_ptr<DisplayDevice> display);
void CloseDisplay();
DisplayDevice* GetDisplay();

struct TMonitorInfo {
  TRect Monitor;
  TRect WorkArea;  // without the desktop's bars
  bool Primary = false;
};
// Never empty: without any monitor it is the whole desktop.
std::vector<TMonitorInfo> GetMonitors();
TMonitorInfo PrimaryMonitor();
// The nearest one, also for points outside all.
TMonitorInfo MonitorFromPoint(TPoint screen);
TMonitorInfo MonitorFromRect(const TRect& screen);
TMonitorInfo MonitorFromWindow(HWND window);
