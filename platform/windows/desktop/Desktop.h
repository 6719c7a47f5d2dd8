#pragma once

#include <memory>
#include <string>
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
// The nearest one, also for points outside all.
TMonitorInfo MonitorFromPoint(TPoint screen);
TMonitorInfo MonitorFromRect(const TRect& screen);
TMonitorInfo MonitorFromWindow(HWND window);

enum SystemMetric : int {
  SM_CXSCREEN,
  SM_CYSCREEN,
  SM_CXVSCROLL,
  SM_CYVSCROLL,
  SM_CXHSCROLL,
  SM_CYHSCROLL,
  SM_CXHTHUMB,
  SM_CYVTHUMB,
  SM_CXBORDER,
  SM_CYBORDER,
  SM_CXEDGE,
  SM_CYEDGE,
  SM_CXFRAME,
  SM_CYFRAME,
  SM_CYCAPTION,
  SM_CYSMCAPTION,
  SM_CXSIZE,
  SM_CYSIZE,
  SM_CXSMSIZE,
  SM_CYSMSIZE,
  SM_CXMENUSIZE,
  SM_CYMENUSIZE,
  SM_CYMENU,
  SM_CXICON,
  SM_CYICON,
  SM_CXSMICON,
  SM_CYSMICON,
  SM_CXCURSOR,
  SM_CYCURSOR,
  SM_CXDRAG,
  SM_CYDRAG,
  SM_CXDOUBLECLK,
  SM_CYDOUBLECLK,
  SM_SWAPBUTTON,
  SM_MOUSEWHEELPRESENT,
  SM_XVIRTUALSCREEN,
  SM_YVIRTUALSCREEN,
  SM_CXVIRTUALSCREEN,
  SM_CYVIRTUALSCREEN
};
int GetSystemMetrics(SystemMetric metric);

enum SystemParameter : int {
  SPI_GETWORKAREA = 48,
  SPI_SETWORKAREA = 47,
  SPI_GETNONCLIENTMETRICS = 41,
  SPI_SETNONCLIENTMETRICS = 42,
  SPI_GETICONTITLELOGFONT = 31,
  SPI_GETWHEELSCROLLLINES = 104,
  SPI_GETMENUANIMATION = 4098,
  SPI_GETTOOLTIPANIMATION = 4118,
  SPI_GETTOOLTIPFADE = 4120
};
// The system's own fonts, as a control's font takes them.
struct TSystemFont {
  std::string Name;
  int Height = 0;  // negative: the letters' height without the leading
  bool Bold = false;
};
struct TNonClientMetrics {
  TSystemFont CaptionFont;
  TSystemFont SmCaptionFont;
  TSystemFont MenuFont;
  TSystemFont StatusFont;
  TSystemFont MessageFont;
  int SmCaptionHeight = 0;
};
// Each asks only what its type fits; False otherwise.
bool SystemParametersInfo(SystemParameter what, TRect& value);
bool SystemParametersInfo(SystemParameter what, int& value);
bool SystemParametersInfo(SystemParameter what, bool& value);
bool SystemParametersInfo(SystemParameter what, TNonClientMetrics& value);
bool SystemParametersInfo(SystemParameter what, TSystemFont& value);
