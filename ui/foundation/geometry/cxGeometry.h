#pragma once

#include "Rect.h"

// Rectangles, points and sizes as values: every routine answers a new one.

constexpr TRect EmptyRect{};

constexpr int RectWidthOf(const TRect& r) {
  return r.Right - r.Left;
}
constexpr int RectHeightOf(const TRect& r) {
  return r.Bottom - r.Top;
}
constexpr TSize RectSizeOf(const TRect& r) {
  return {RectWidthOf(r), RectHeightOf(r)};
}
constexpr bool RectIsEmpty(const TRect& r) {
  return r.Left >= r.Right || r.Top >= r.Bottom;
}
constexpr bool RectsEqual(const TRect& a, const TRect& b) {
  return a == b;
}

// False, and the empty rectangle, when the two do not meet.
inline bool IntersectRects(const TRect& a, const TRect& b, TRect& result) {
  return IntersectRect(result, a, b);
}
inline bool RectsIntersect(const TRect& a, const TRect& b) {
  TRect unused;
  return IntersectRect(unused, a, b);
}
// A second rectangle without extent adds nothing; the first one always counts.
constexpr TRect RectUnionOf(const TRect& a, const TRect& b) {
  if (RectIsEmpty(b)) return a;
  return {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right),
          std::max(a.Bottom, b.Bottom)};
}

constexpr bool RectContainsRect(const TRect& bounds, const TRect& inner) {
  return inner.Left >= bounds.Left && inner.Right <= bounds.Right && inner.Top >= bounds.Top &&
         inner.Bottom <= bounds.Bottom;
}
constexpr bool PointXYInRect(const TRect& r, int x, int y) {
  return x >= r.Left && x < r.Right && y >= r.Top && y < r.Bottom;
}
constexpr bool PointInRect(const TRect& r, TPoint p) {
  return PointXYInRect(r, p.X, p.Y);
}

constexpr TRect RectFromCoords(int left, int top, int right, int bottom) {
  return {left, top, right, bottom};
}
constexpr TRect MakeRectFromBounds(int left, int top, int width, int height) {
  return {left, top, left + width, top + height};
}

constexpr TRect RectInflatedBySides(const TRect& r, int left, int top, int right, int bottom) {
  return {r.Left - left, r.Top - top, r.Right + right, r.Bottom + bottom};
}
constexpr TRect RectInflatedBy(const TRect& r, int dx, int dy) {
  return RectInflatedBySides(r, dx, dy, dx, dy);
}
constexpr TRect RectInsideMargins(const TRect& r, const TRect& margins) {
  return RectInflatedBySides(r, -margins.Left, -margins.Top, -margins.Right, -margins.Bottom);
}
constexpr int HorizontalMarginsSum(const TRect& margins) {
  return margins.Left + margins.Right;
}

constexpr TRect RectOffsetBy(const TRect& r, int dx, int dy, bool positive = true) {
  if (!positive) return RectOffsetBy(r, -dx, -dy);
  return {r.Left + dx, r.Top + dy, r.Right + dx, r.Bottom + dy};
}
constexpr TRect RectOffsetByPoint(const TRect& r, TPoint p, bool positive = true) {
  return RectOffsetBy(r, p.X, p.Y, positive);
}
constexpr TRect RectShiftedHorizontally(const TRect& r, int dx) {
  return RectOffsetBy(r, dx, 0);
}

constexpr TRect RectFromTopLeftAndPoint(const TRect& r, TPoint p) {
  return {r.Left, r.Top, p.X, p.Y};
}
// X and y exchanged.
constexpr TRect RectTransposed(const TRect& r) {
  return {r.Top, r.Left, r.Bottom, r.Right};
}

constexpr TRect RectWithLeftAndWidth(const TRect& r, int left, int width) {
  return {left, r.Top, left + width, r.Bottom};
}
constexpr TRect RectWithTopAndHeight(const TRect& r, int top, int height) {
  return {r.Left, top, r.Right, top + height};
}
constexpr TRect RectWithRightAndWidth(const TRect& r, int right, int width) {
  return {right - width, r.Top, right, r.Bottom};
}
constexpr TRect RectWithBottomAndHeight(const TRect& r, int bottom, int height) {
  return {r.Left, bottom - height, r.Right, bottom};
}
constexpr TRect RectWithWidth(const TRect& r, int width) {
  return RectWithLeftAndWidth(r, r.Left, width);
}
constexpr TRect RectWithHeight(const TRect& r, int height) {
  return RectWithTopAndHeight(r, r.Top, height);
}
constexpr TRect RectMovedToLeft(const TRect& r, int left) {
  return RectWithLeftAndWidth(r, left, RectWidthOf(r));
}

constexpr TRect RectCenteredBox(const TRect& r, int width, int height) {
  return MakeRectFromBounds((r.Left + r.Right - width) / 2, (r.Top + r.Bottom - height) / 2, width,
                            height);
}
constexpr TRect RectCenteredBoxOfSize(const TRect& r, TSize size) {
  return RectCenteredBox(r, size.cx, size.cy);
}
constexpr TPoint RectCenterPoint(const TRect& r) {
  return {(r.Left + r.Right) / 2, (r.Top + r.Bottom) / 2};
}
// The largest part from the top left corner that is a wide and b high.
constexpr TRect RectFittedToProportion(const TRect& r, int a, int b) {
  const int width = RectWidthOf(r);
  const int height = RectHeightOf(r);
  if (width <= 0 || height <= 0 || a <= 0 || b <= 0) return r;
  const double ratio = static_cast<double>(a) / b;
  if (static_cast<double>(width) / height >= ratio)
    return RectWithWidth(r, static_cast<int>(height * ratio));
  return RectWithHeight(r, static_cast<int>(width / ratio));
}

constexpr TPoint MakePoint(int x, int y) {
  return {x, y};
}
constexpr TPoint PointFromSize(TSize size) {
  return {size.cx, size.cy};
}
constexpr TPoint PointNegated(TPoint p) {
  return {-p.X, -p.Y};
}
constexpr bool PointsMatch(TPoint a, TPoint b) {
  return a == b;
}
constexpr TPoint PointOffsetBy(TPoint p, int dx, int dy, bool positive = true) {
  return positive ? TPoint{p.X + dx, p.Y + dy} : TPoint{p.X - dx, p.Y - dy};
}
constexpr TPoint PointOffsetByRectOrigin(TPoint p, const TRect& r, bool positive = true) {
  return PointOffsetBy(p, r.Left, r.Top, positive);
}
constexpr TSize SizeFromWidthHeight(int width, int height) {
  return {width, height};
}
constexpr bool SizesEqual(TSize a, TSize b) {
  return a == b;
}
