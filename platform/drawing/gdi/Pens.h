#pragma once

#include "GdiObjects.h"

enum PenStyle : std::uint8_t {
  PS_SOLID,
  PS_DASH,
  PS_DOT,
  PS_DASHDOT,
  PS_DASHDOTDOT,
  PS_NULL,
  PS_INSIDEFRAME
};
enum PenCap : std::uint8_t { PS_ENDCAP_ROUND, PS_ENDCAP_SQUARE, PS_ENDCAP_FLAT };
enum PenJoin : std::uint8_t { PS_JOIN_ROUND, PS_JOIN_BEVEL, PS_JOIN_MITER };

struct LOGPEN {
  PenStyle lopnStyle = PS_SOLID;
  int lopnWidth = 1;  // 0 and 1: one pixel; only such pens are dashed
  COLORREF lopnColor = 0;
};

HPEN CreatePen(PenStyle style, int width, COLORREF color);
HPEN CreatePenIndirect(const LOGPEN& pen);
// Its dashes grow with its width.
HPEN ExtCreatePen(const LOGPEN& pen, PenCap cap, PenJoin join);
bool GetObject(HGDIOBJ pen, LOGPEN& result);

// The system's own; nobody deletes it.
HPEN BlackPen();
