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
  SM_CXSMICON,
  SM_CYSMICON,
  SM_CXCURSOR,
  SM_CYCURSOR,
  SM_CXDRAG,
  SM_CYDRAG,
  SM_CXDOUBLECLK,
  SM_CYDOUBLECLK,
  SM_CXVIRTUALSCREEN
};
int GetSystemMetrics(SystemMetric metric);

enum SystemParameter : int {
  SPI_SETNONCLIENTMETRICS = 42,  // with WM_SETTINGCHANGE
  SPI_GETMENUANIMATION = 4098,
  SPI_GETTOOLTIPANIMATION = 4118,
  SPI_GETTOOLTIPFADE = 4120
};
// Whether the desktop animates it.
bool SystemParametersInfo(SystemParameter what);

struct TNonClientMetrics {
  LOGFONT CaptionFont;
  LOGFONT SmCaptionFont;
  LOGFONT MenuFont;
  LOGFONT StatusFont;
};
TNonClientMetrics GetNonClientMetrics();
