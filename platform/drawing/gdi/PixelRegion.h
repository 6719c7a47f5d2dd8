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
  PixelRegion(const PixelRegion& other) : region_(other.region_) {
    if (other.HasMemory()) Copy(other);
  }
  PixelRegion(PixelRegion&& other) noexcept : region_(other.region_) {
    if (HasMemory()) pixman_region32_init(&other.region_);
  }
  PixelRegion& operator=(PixelRegion other) noexcept {
    std::swap(region_, other.region_);
    return *this;
  }
  ~PixelRegion() {
    if (HasMemory()) pixman_region32_fini(&region_);
  }

  bool IsEmpty() const { return region_.data && region_.data->numRects == 0; }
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
  void Intersect(const TRect& rect);
  void Offset(TPoint by);

 private:
  // Most have one rectangle or none, and are quick without Pixman's help.
  bool IsRect() const { return !region_.data; }
  bool HasMemory() const { return region_.data && region_.data->size; }
  void Copy(const PixelRegion& other);

  pixman_region32_t region_;
};

inline PixelRegion Moved(PixelRegion area, TPoint by) {
  area.Offset(by);
  return area;
}
