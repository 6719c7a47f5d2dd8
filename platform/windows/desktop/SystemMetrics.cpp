#include "SystemMetrics.h"

#include "Desktop.h"
#include "DisplayDevice.h"
#include "SystemInfo.h"

namespace {

TRect WholeDesktop() {
  TRect whole;
  for (const TMonitorInfo& monitor : GetMonitors()) UnionRect(whole, whole, monitor.Monitor);
  return whole;
}

}  // namespace

int GetSystemMetrics(SystemMetric metric) {
  switch (metric) {
    case SM_CXSCREEN:
      return PrimaryMonitor().Monitor.Width();
    case SM_CYSCREEN:
      return PrimaryMonitor().Monitor.Height();
    case SM_CXVIRTUALSCREEN:
      return WholeDesktop().Width();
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
      return 20;
    case SM_CXSMSIZE:
    case SM_CYSMSIZE:
      return 16;
    case SM_CXCURSOR:
    case SM_CYCURSOR:
      return 32;
    case SM_CXSMICON:
    case SM_CYSMICON:
      return 16;
  }
  return 0;
}

// A hint fades in where the desktop blends its windows; elsewhere it is there at once.
bool SystemParametersInfo(SystemParameter what) {
  DisplayDevice* const display = GetDisplay();
  return what == SPI_GETMENUANIMATION ||
         (System().hasWindowAnimation && display && display->BlendsWindows());
}

TNonClientMetrics GetNonClientMetrics() {
  LOGFONT font;
  font.lfHeight = -13;
  font.lfFaceName = "Calibri";
  TNonClientMetrics metrics{font, font, font, font};
  metrics.CaptionFont.lfWeight = FW_BOLD;
  return metrics;
}
