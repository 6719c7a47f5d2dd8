#pragma once

#include <span>

#include "Brushes.h"
#include "Regions.h"

// An empty rectangle draws nothing, and so does a brush that there is not. Bitmaps get alpha 0.
bool FillRect(HDC dc, const TRect& rect, HBRUSH brush);
// One pixel wide, inside the rectangle.
bool FrameRect(HDC dc, const TRect& rect, HBRUSH brush);
// The region is in logical coordinates here.
bool FillRgn(HDC dc, HRGN region, HBRUSH brush);
// A frame inside the region, `width` at its sides and `height` at top and bottom.
bool FrameRgn(HDC dc, HRGN region, HBRUSH brush, int width, int height);

// A corner of a gradient; channels are multiplied by 256.
struct TRIVERTEX {
  int x = 0;
  int y = 0;
  std::uint16_t Red = 0;
  std::uint16_t Green = 0;
  std::uint16_t Blue = 0;
  std::uint16_t Alpha = 0;
};
struct GRADIENT_RECT {
  unsigned UpperLeft = 0;
  unsigned LowerRight = 1;
};
enum GradientMode : unsigned { GRADIENT_FILL_RECT_H = 0, GRADIENT_FILL_RECT_V = 1 };
bool GradientFill(HDC dc, std::span<const TRIVERTEX> vertices, std::span<const GRADIENT_RECT> rects,
                  GradientMode mode);
