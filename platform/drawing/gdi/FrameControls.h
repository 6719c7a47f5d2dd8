#pragma once

#include "GdiObjects.h"

enum FrameControl : unsigned { DFC_CAPTION = 1, DFC_SCROLL = 3, DFC_BUTTON = 4 };
enum FrameControlState : unsigned {
  DFCS_CAPTIONCLOSE = 0,
  DFCS_CAPTIONMIN = 1,
  DFCS_CAPTIONMAX = 2,
  DFCS_CAPTIONRESTORE = 3,
  DFCS_CAPTIONHELP = 4,

  DFCS_SCROLLUP = 0,
  DFCS_SCROLLDOWN = 1,
  DFCS_SCROLLLEFT = 2,
  DFCS_SCROLLRIGHT = 3,
  DFCS_SCROLLSIZEGRIP = 8,  // in the bottom right corner

  DFCS_BUTTONCHECK = 0,
  DFCS_BUTTONRADIOIMAGE = 1,  // over a mask: without its surroundings
  DFCS_BUTTONRADIOMASK = 2,   // 0 inside the round button, white outside
  DFCS_BUTTONRADIO = 4,
  DFCS_BUTTON3STATE = 8,
  DFCS_BUTTONPUSH = 0x10,

  DFCS_INACTIVE = 0x0100,
  DFCS_PUSHED = 0x0200,
  DFCS_CHECKED = 0x0400,
  DFCS_FLAT = 0x4000,
};

// The controls as they look without visual styles, in the system colours.
bool DrawFrameControl(HDC dc, const TRect& rect, FrameControl control, unsigned state);

// Four columns and three rows of check boxes; in the first row the empty box and the checked one.
constexpr int kCheckBoxSize = 13;
HBITMAP CreateCheckBoxesBitmap();
