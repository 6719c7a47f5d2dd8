#include "ChartGeometry.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "Numbers.h"

bool PointInPolygon(TPoint point, std::span<const TPoint> polygon) {
  bool inside = false;
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const TPoint a = polygon[i];
    const TPoint b = polygon[i ? i - 1 : polygon.size() - 1];
    if ((a.Y <= point.Y) == (b.Y <= point.Y)) continue;
    const double part = (1.0 * point.Y - a.Y) / (1.0 * b.Y - a.Y);
    if (point.X < (1.0 * b.X - a.X) * part + a.X) inside = !inside;
  }
  return inside;
}

double DistanceToSegment(TPoint point, TPoint a, TPoint b) {
  const double dx = 1.0 * b.X - a.X;
  const double dy = 1.0 * b.Y - a.Y;
  const double px = 1.0 * point.X - a.X;
  const double py = 1.0 * point.Y - a.Y;
  const double length = dx * dx + dy * dy;
  const double part = length > 0 ? std::clamp((px * dx + py * dy) / length, 0.0, 1.0) : 0;
  return std::hypot(px - part * dx, py - part * dy);
}

bool PointNearLine(TPoint point, TPoint a, TPoint b, int tolerance) {
  return point == a || point == b || DistanceToSegment(point, a, b) <= tolerance + 1;
}

std::array<TPoint, 4> RectToRotatedPolygon(const TRect& rect, double angle) {
  const TPoint center{(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2};
  const double radians = angle * std::numbers::pi / 180;
  const double cosine = std::cos(radians);
  const double sine = std::sin(radians);
  std::array<TPoint, 4> corners{TPoint{rect.Left, rect.Top},
                                {rect.Right, rect.Top},
                                {rect.Right, rect.Bottom},
                                {rect.Left, rect.Bottom}};
  for (TPoint& corner : corners) {
    const int dx = corner.X - center.X;
    const int dy = corner.Y - center.Y;
    corner = {Round(dx * cosine + dy * sine) + center.X,
              Round(-dx * sine + dy * cosine) + center.Y};
  }
  return corners;
}

TRect PolygonBoundsRect(std::span<const TPoint> points) {
  if (points.empty()) return {};
  TRect bounds{points[0].X, points[0].Y, points[0].X, points[0].Y};
  for (const TPoint point : points) {
    bounds.Left = std::min(bounds.Left, point.X);
    bounds.Top = std::min(bounds.Top, point.Y);
    bounds.Right = std::max(bounds.Right, point.X);
    bounds.Bottom = std::max(bounds.Bottom, point.Y);
  }
  return bounds;
}

std::vector<TPoint> ConvexHull(std::vector<TPoint> points) {
  std::sort(points.begin(), points.end(),
            [](TPoint a, TPoint b) { return a.X != b.X ? a.X < b.X : a.Y < b.Y; });
  std::vector<TPoint> hull;
  // One side from left to right, the other one back.
  for (int side = 0; side < 2; ++side) {
    const std::size_t start = hull.size();
    for (const TPoint point : points) {
      while (hull.size() >= start + 2) {
        const TPoint a = hull[hull.size() - 2];
        const TPoint b = hull.back();
        const auto turn =
            std::int64_t{b.X - a.X} * (point.Y - a.Y) - std::int64_t{b.Y - a.Y} * (point.X - a.X);
        if (turn > 0) break;
        hull.pop_back();
      }
      hull.push_back(point);
    }
    if (!hull.empty()) hull.pop_back();  // the other side begins there
    std::reverse(points.begin(), points.end());
  }
  return hull;
}
