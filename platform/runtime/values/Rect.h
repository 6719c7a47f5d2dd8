#pragma once

#include <algorithm>

struct TPoint {
  int X = 0;
  int Y = 0;
  bool operator==(const TPoint&) const = default;
  TPoint operator+(TPoint by) const { return {X + by.X, Y + by.Y}; }
  TPoint operator-(TPoint by) const { return {X - by.X, Y - by.Y}; }
  TPoint operator-() const { return {-X, -Y}; }
};

struct TSize {
  int cx = 0;
  int cy = 0;
  bool operator==(const TSize&) const = default;
};

// Right and Bottom are exclusive.
struct TRect {
  int Left = 0;
  int Top = 0;
  int Right = 0;
  int Bottom = 0;

  int Width() const { return Right - Left; }
  int Height() const { return Bottom - Top; }
  bool IsEmpty() const { return Right <= Left || Bottom <= Top; }
  bool operator==(const TRect&) const = default;
};

inline TRect Bounds(int left, int top, int width, int height) {
  return {left, top, left + width, top + height};
}

inline bool PtInRect(const TRect& r, TPoint p) {
  return p.X >= r.Left && p.X < r.Right && p.Y >= r.Top && p.Y < r.Bottom;
}

inline void OffsetRect(TRect& r, int dx, int dy) {
  r = {r.Left + dx, r.Top + dy, r.Right + dx, r.Bottom + dy};
}

inline void OffsetRect(TRect& r, TPoint by) {
  OffsetRect(r, by.X, by.Y);
}

inline void InflateRect(TRect& r, int dx, int dy) {
  r = {r.Left - dx, r.Top - dy, r.Right + dx, r.Bottom + dy};
}

// Each edge inwards, or outwards, by its own margin.
constexpr TRect RectInsideMargins(const TRect& r, const TRect& margins) {
  return {r.Left + margins.Left, r.Top + margins.Top, r.Right - margins.Right,
          r.Bottom - margins.Bottom};
}
constexpr TRect RectOutsideMargins(const TRect& r, const TRect& margins) {
  return {r.Left - margins.Left, r.Top - margins.Top, r.Right + margins.Right,
          r.Bottom + margins.Bottom};
}

// False, and the empty rectangle, when the two do not meet.
inline bool IntersectRect(TRect& result, const TRect& a, const TRect& b) {
  result = {std::max(a.Left, b.Left), std::max(a.Top, b.Top), std::min(a.Right, b.Right),
            std::min(a.Bottom, b.Bottom)};
  if (!result.IsEmpty()) return true;
  result = {};
  return false;
}

// An empty rectangle adds nothing.
inline bool UnionRect(TRect& result, const TRect& a, const TRect& b) {
  if (a.IsEmpty() || b.IsEmpty()) {
    result = a.IsEmpty() ? b : a;
    if (result.IsEmpty()) result = {};
  } else {
    result = {std::min(a.Left, b.Left), std::min(a.Top, b.Top), std::max(a.Right, b.Right),
              std::max(a.Bottom, b.Bottom)};
  }
  return !result.IsEmpty();
}
