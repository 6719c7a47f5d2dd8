#pragma once

#include <span>

#include "Brushes.h"
#include "DeviceContexts.h"
#include "Pens.h"

// Figures are filled with the context's brush and outlined with its pen, both through its raster
// mode. Their right and bottom edges are exclusive. A line's last point is not drawn.

constexpr COLORREF CLR_INVALID = 0xFFFFFFFF;

// Answers the former position.
TPoint MoveToEx(HDC dc, int x, int y);
bool LineTo(HDC dc, int x, int y);
bool Polyline(HDC dc, std::span<const TPoint> points);
bool Polygon(HDC dc, std::span<const TPoint> points);
bool Rectangle(HDC dc, int left, int top, int right, int bottom);
bool RoundRect(HDC dc, int left, int top, int right, int bottom, int ellipseWidth,
               int ellipseHeight);
bool Ellipse(HDC dc, int left, int top, int right, int bottom);
// Counter-clockwise from the ray through the start point to the one through the end point; the
// rays begin in the middle of the box.
bool Arc(HDC dc, const TRect& box, TPoint start, TPoint end);
bool Pie(HDC dc, const TRect& box, TPoint start, TPoint end);

// CLR_INVALID outside of what can be seen.
COLORREF GetPixel(HDC dc, int x, int y);
bool SetPixel(HDC dc, int x, int y, COLORREF color);
