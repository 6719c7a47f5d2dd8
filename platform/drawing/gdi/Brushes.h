#pragma once

#include "GdiObjects.h"

enum BrushStyle : std::uint8_t { BS_SOLID = 0, BS_HOLLOW = 1, BS_HATCHED = 2, BS_PATTERN = 3 };
enum HatchStyle : std::uint8_t {
  HS_HORIZONTAL,
  HS_VERTICAL,
  HS_FDIAGONAL,
  HS_BDIAGONAL,
  HS_CROSS,
  HS_DIAGCROSS
};

struct LOGBRUSH {
  BrushStyle lbStyle = BS_SOLID;
  COLORREF lbColor = 0;
  HatchStyle lbHatch = HS_HORIZONTAL;
};

HBRUSH CreateSolidBrush(COLORREF color);
// Its gaps take the context's background colour, or show what is there when that is transparent.
HBRUSH CreateHatchBrush(HatchStyle hatch, COLORREF color);
// Copies the bitmap. One of depth 1 is drawn in the context's text colour (0) and background
// colour (1).
HBRUSH CreatePatternBrush(HBITMAP bitmap);
HBRUSH CreateBrushIndirect(const LOGBRUSH& brush);
bool GetObject(HGDIOBJ brush, LOGBRUSH& result);

// The system's own; nobody deletes them.
HBRUSH WhiteBrush();
HBRUSH BlackBrush();
HBRUSH HollowBrush();
