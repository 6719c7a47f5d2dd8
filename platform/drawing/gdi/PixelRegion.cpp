#include "PixelRegion.h"

#include <algorithm>
#include <vector>

namespace {

// Widths fit, whatever the edges.
constexpr int Near(int value) {
  return std::clamp(value, -(1 << 29), 1 << 29);
}

pixman_box32_t ToBox(const TRect& r) {
  if (r.IsEmpty()) return {0, 0, 0, 0};
  return {Near(r.Left), Near(r.Top), Near(r.Right), Near(r.Bottom)};
}

TRect FromBox(const pixman_box32_t& box) {
  return {box.x1, box.y1, box.x2, box.y2};
}

}  // namespace

PixelRegion::PixelRegion(const TRect& rect) {
  region_.extents = ToBox(rect);
  region_.data = nullptr;
  if (Bounds().IsEmpty()) pixman_region32_init(&region_);
}

PixelRegion::PixelRegion(std::span<const TRect> rects) {
  std::vector<pixman_box32_t> boxes;
  boxes.reserve(rects.size());
  for (const TRect& r : rects) boxes.push_back(ToBox(r));
  pixman_region32_init_rects(&region_, boxes.data(), static_cast<int>(boxes.size()));
}

TRect PixelRegion::Bounds() const {
  return FromBox(region_.extents);
}

TRect PixelRegion::Rect(int index) const {
  return FromBox(pixman_region32_rectangles(&region_, nullptr)[index]);
}

bool PixelRegion::Contains(TPoint point) const {
  return pixman_region32_contains_point(&region_, point.X, point.Y, nullptr);
}

bool PixelRegion::Meets(const TRect& rect) const {
  if (rect.IsEmpty()) return false;
  const pixman_box32_t box = ToBox(rect);
  return pixman_region32_contains_rectangle(&region_, &box) != PIXMAN_REGION_OUT;
}

void PixelRegion::Copy(const PixelRegion& other) {
  pixman_region32_init(&region_);
  pixman_region32_copy(&region_, &other.region_);
}

void PixelRegion::Unite(const PixelRegion& other) {
  if (IsEmpty())
    *this = other;
  else if (!other.IsEmpty())
    pixman_region32_union(&region_, &region_, &other.region_);
}

void PixelRegion::Subtract(const PixelRegion& other) {
  TRect common;
  if (IsEmpty() || !IntersectRect(common, Bounds(), other.Bounds())) return;
  if (other.IsRect() && common == Bounds())
    *this = PixelRegion();
  else
    pixman_region32_subtract(&region_, &region_, &other.region_);
}

void PixelRegion::Intersect(const PixelRegion& other) {
  if (other.IsRect()) return Intersect(other.Bounds());
  // Quickly seen, also among hundreds of parts.
  if (IsRect() &&
      pixman_region32_contains_rectangle(&other.region_, &region_.extents) == PIXMAN_REGION_IN)
    return;
  pixman_region32_intersect(&region_, &region_, &other.region_);
}

void PixelRegion::Intersect(const TRect& rect) {
  if (!IsRect()) {
    const PixelRegion other(rect);
    pixman_region32_intersect(&region_, &region_, &other.region_);
    return;
  }
  TRect common;
  if (IntersectRect(common, Bounds(), rect))
    region_.extents = {common.Left, common.Top, common.Right, common.Bottom};
  else
    *this = PixelRegion();
}

void PixelRegion::Offset(TPoint by) {
  if (!IsRect()) return pixman_region32_translate(&region_, by.X, by.Y);
  TRect moved = Bounds();
  OffsetRect(moved, Near(by.X), Near(by.Y));
  region_.extents = ToBox(moved);
  if (Bounds().IsEmpty()) *this = PixelRegion();  // beyond all that counts
}
