#pragma once

#include <pixman.h>

#include <span>
#include <utility>

#include "Rect.h"

// A set of pixels, kept as rectangles in rows; one rectangle takes no memory of its own.
class PixelRegion {
 public:
  PixelRegion() { pixman_region32_init(&region_); }
  explicit PixelRegion(const TRect& rect);
  explicit PixelRegion(std::span<const TRect> rects);
  PixelRegion(const PixelRegion& other) : PixelRegion() {
    pixman_region32_copy(&region_, &other.region_);
  }
  PixelRegion(PixelRegion&& other) noexcept : PixelRegion() { std::swap(region_, other.region_); }
  PixelRegion& operator=(PixelRegion other) noexcept {
    std::swap(region_, other.region_);
    return *this;
  }
  ~PixelRegion() { pixman_region32_fini(&region_); }

  bool IsEmpty() const { return !pixman_region32_not_empty(&region_); }
  TRect Bounds() const;
  // The rectangles do not overlap and come from top to bottom, in a row from left to right.
  int Count() const { return pixman_region32_n_rects(&region_); }
  TRect Rect(int index) const;
  bool Contains(TPoint point) const;
  bool Meets(const TRect& rect) const;
  bool operator==(const PixelRegion& other) const {
    return pixman_region32_equal(&region_, &other.region_);
  }

  void Unite(const PixelRegion& other);
  void Unite(const TRect& rect) { Unite(PixelRegion(rect)); }
  void Subtract(const PixelRegion& other);
  void Subtract(const TRect& rect) { Subtract(PixelRegion(rect)); }
  void Intersect(const PixelRegion& other);
  void Intersect(const TRect& rect) { Intersect(PixelRegion(rect)); }
  void Offset(int dx, int dy) { pixman_region32_translate(&region_, dx, dy); }

 private:
  pixman_region32_t region_;
};
