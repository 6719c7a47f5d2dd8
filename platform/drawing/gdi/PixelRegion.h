#pragma once

#include <span>
#include <utility>

#include "Rect.h"

struct _cairo_region;

// A set of pixels, kept as rectangles in rows; quick while it is one rectangle.
class PixelRegion {
 public:
  PixelRegion();
  explicit PixelRegion(const TRect& rect);
  explicit PixelRegion(std::span<const TRect> rects);
  PixelRegion(const PixelRegion& other);
  PixelRegion(PixelRegion&& other) noexcept : data_(std::exchange(other.data_, nullptr)) {}
  PixelRegion& operator=(PixelRegion other) noexcept {
    std::swap(data_, other.data_);
    return *this;
  }
  ~PixelRegion();

  bool IsEmpty() const;
  TRect Bounds() const;
  // The rectangles do not overlap and come from top to bottom, in a row from left to right.
  int Count() const;
  TRect Rect(int index) const;
  bool Contains(TPoint point) const;
  bool Meets(const TRect& rect) const;
  bool operator==(const PixelRegion& other) const;

  void Unite(const PixelRegion& other);
  void Unite(const TRect& rect);
  void Subtract(const PixelRegion& other);
  void Subtract(const TRect& rect);
  void Intersect(const PixelRegion& other);
  void Intersect(const TRect& rect);
  void Offset(int dx, int dy);

 private:
  _cairo_region* data_;  // nil only after a move
};
