#pragma once

#include "TcxAlphaBitmap.h"

// Washes an area with a hatch of small squares; what is there shines through.
void HatchDCArea(HDC dc, const TRect& area, const TcxHatch& hatch);

enum TcxStripedBoxKind : std::uint8_t { sbGreen, sbRed };
// A striped box with a shadow, which then leaves the clip region.
void DrawStripedBox(TcxCanvas* canvas, const TRect& rect, TcxStripedBoxKind kind);
