#include "PixelRegion.h"

#include <algorithm>
#include <vector>

namespace {

pixman_box32_t ToBox(const TRect& r) {
  if (r.IsEmpty()) return {0, 0, 0, 0};
  // Widths fit, whatever the edges.
  const auto near = [](int value) { return std::clamp(value, -(1 << 29), 1 << 29); };
  return {near(r.Left), near(r.Top), near(r.Right), near(r.Bottom)};
}

TRect FromBox(const pixman_box32_t& box) {
  return {box.x1, box.y1, box.x2, box.y2};
}

}  // namespace

PixelRegion::PixelRegion(const TRect& rect) {
  const pixman_box32_t box = ToBox(rect);
  pixman_region32_init_with_extents(&region_, &box);
}

PixelRegion::PixelRegion(std::span<const TRect> rects) {
  std::vector<pixman_box32_t> boxes;
  boxes.reserve(rects.size());
  for (const TRect& r : rects) boxes.push_back(ToBox(r));
  pixman_region32_init_rects(&region_, boxes.data(), static_cast<int>(boxes.size()));
}

TRect PixelRegion::Bounds() const {
  return FromBox(*pixman_region32_extents(&region_));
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

void PixelRegion::Unite(const PixelRegion& other) {
  pixman_region32_union(&region_, &region_, &other.region_);
}

void PixelRegion::Subtract(const PixelRegion& other) {
  pixman_region32_subtract(&region_, &region_, &other.region_);
}

void PixelRegion::Intersect(const PixelRegion& other) {
  pixman_region32_intersect(&region_, &region_, &other.region_);
}
