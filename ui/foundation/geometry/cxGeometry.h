#pragma once

#include "Rect.h"

// Rectangles, points and sizes as values: every routine answers a new one.

inline bool RectsIntersect(const TRect& a, const TRect& b) {
  TRect unused;
  return IntersectRect(unused, a, b);
}
// A second rectangle without extent adds nothing; the first one always counts.
inline TRect RectUnionOf(const TRect& a, const TRect& b) {
  if (b.IsEmpty()) return a;
  return {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right),
          std::max(a.Bottom, b.Bottom)};
}

constexpr bool RectContainsRect(const TRect& bounds, const TRect& inner) {
  return inner.Left >= bounds.Left && inner.Right <= bounds.Right && inner.Top >= bounds.Top &&
         inner.Bottom <= bounds.Bottom;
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

constexpr TRect RectOffsetBy(const TRect& r, int dx, int dy, bool positive = true) {
  if (!positive) return RectOffsetBy(r, -dx, -dy);
  return {r.Left + dx, r.Top + dy, r.Right + dx, r.Bottom + dy};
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
constexpr TRect RectWithWidth(const TRect& r, int width) {
  return RectWithLeftAndWidth(r, r.Left, width);
}
constexpr TRect RectWithHeight(const TRect& r, int height) {
  return RectWithTopAndHeight(r, r.Top, height);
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
inline TRect RectFittedToProportion(const TRect& r, int a, int b) {
  const int width = r.Width();
  const int height = r.Height();
  if (width <= 0 || height <= 0 || a <= 0 || b <= 0) return r;
  const double ratio = static_cast<double>(a) / b;
  if (static_cast<double>(width) / height >= ratio)
    return RectWithWidth(r, static_cast<int>(height * ratio));
  return RectWithHeight(r, static_cast<int>(width / ratio));
}
