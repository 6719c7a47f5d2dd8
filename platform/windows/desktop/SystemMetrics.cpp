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

LOGFONT InterfaceFont() {
  LOGFONT font;
  font.lfHeight = -13;
  font.lfFaceName = "Calibri";
  return font;
}

}  // namespace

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

bool SystemParametersInfo(SystemParameter what, TRect& value) {
  if (what != SPI_GETWORKAREA) return false;
  value = PrimaryMonitor().WorkArea;
  return true;
}

bool SystemParametersInfo(SystemParameter what, int& value) {
  if (what != SPI_GETWHEELSCROLLLINES) return false;
  value = 3;
  return true;
}

// A hint fades in where the desktop blends its windows; elsewhere it is there at once.
bool SystemParametersInfo(SystemParameter what, bool& value) {
  if (what != SPI_GETMENUANIMATION && what != SPI_GETTOOLTIPANIMATION && what != SPI_GETTOOLTIPFADE)
    return false;
  DisplayDevice* const display = GetDisplay();
  value = what == SPI_GETMENUANIMATION ||
          (System().hasWindowAnimation && display && display->BlendsWindows());
  return true;
}

bool SystemParametersInfo(SystemParameter what, TNonClientMetrics& value) {
  if (what != SPI_GETNONCLIENTMETRICS) return false;
  const LOGFONT font = InterfaceFont();
  value = {font, font, font, font, font, GetSystemMetrics(SM_CYSMCAPTION)};
  value.CaptionFont.lfWeight = FW_BOLD;
  return true;
}

bool SystemParametersInfo(SystemParameter what, LOGFONT& value) {
  if (what != SPI_GETICONTITLELOGFONT) return false;
  value = InterfaceFont();
  return true;
}
