#pragma once

#include "Fonts.h"
#include "Rect.h"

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
struct TNonClientMetrics {
  LOGFONT CaptionFont;
  LOGFONT SmCaptionFont;
  LOGFONT MenuFont;
  LOGFONT StatusFont;
  LOGFONT MessageFont;
  int SmCaptionHeight = 0;
};
// Each asks only what its type fits; False otherwise.
bool SystemParametersInfo(SystemParameter what, TRect& value);
bool SystemParametersInfo(SystemParameter what, int& value);
bool SystemParametersInfo(SystemParameter what, bool& value);
bool SystemParametersInfo(SystemParameter what, TNonClientMetrics& value);
bool SystemParametersInfo(SystemParameter what, LOGFONT& value);
