#pragma once

#include <array>
#include <span>
#include <vector>

#include "Numbers.h"
#include "Rect.h"

inline int PercentOf(int length, double percent) {
  return Round(percent * length / 100);
}

// By the even-odd rule; points on the upper edges are inside, those on the lower ones not.
bool PointInPolygon(TPoint point, std::span<const TPoint> polygon);
double DistanceToSegment(TPoint point, TPoint a, TPoint b);
// Up to a pixel more than the tolerance.
bool PointNearLine(TPoint point, TPoint a, TPoint b, int tolerance = 0);

// The corners of a rectangle that is turned around its middle, counter-clockwise in degrees; from
// the top left one on, clockwise.
std::array<TPoint, 4> RectToRotatedPolygon(const TRect& rect, double angle);
// Right and Bottom are the largest coordinates.
TRect PolygonBoundsRect(std::span<const TPoint> points);
// The smallest polygon without dents around all points.
std::vector<TPoint> ConvexHull(std::vector<TPoint> points);
