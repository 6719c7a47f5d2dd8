#include "PixelRegion.h"

#include <cairo.h>

#include <algorithm>
#include <vector>

namespace {

cairo_rectangle_int_t ToCairo(const TRect& r) {
  if (r.IsEmpty()) return {0, 0, 0, 0};
  // Widths fit, whatever the edges.
  const auto near = [](int value) { return std::clamp(value, -(1 << 29), 1 << 29); };
  const int left = near(r.Left);
  const int top = near(r.Top);
  return {left, top, near(r.Right) - left, near(r.Bottom) - top};
}

TRect FromCairo(const cairo_rectangle_int_t& r) {
  return Bounds(r.x, r.y, r.width, r.height);
}

}  // namespace

PixelRegion::PixelRegion() : data_(cairo_region_create()) {}

PixelRegion::PixelRegion(const TRect& rect) {
  const cairo_rectangle_int_t r = ToCairo(rect);
  data_ = cairo_region_create_rectangle(&r);
}

PixelRegion::PixelRegion(std::span<const TRect> rects) {
  std::vector<cairo_rectangle_int_t> converted;
  converted.reserve(rects.size());
  for (const TRect& r : rects) converted.push_back(ToCairo(r));
  data_ = cairo_region_create_rectangles(converted.data(), static_cast<int>(converted.size()));
}

PixelRegion::PixelRegion(const PixelRegion& other) : data_(cairo_region_copy(other.data_)) {}

PixelRegion::~PixelRegion() {
  cairo_region_destroy(data_);
}

bool PixelRegion::IsEmpty() const {
  return cairo_region_is_empty(data_);
}

TRect PixelRegion::Bounds() const {
  cairo_rectangle_int_t r;
  cairo_region_get_extents(data_, &r);
  return FromCairo(r);
}

int PixelRegion::Count() const {
  return cairo_region_num_rectangles(data_);
}

TRect PixelRegion::Rect(int index) const {
  cairo_rectangle_int_t r;
  cairo_region_get_rectangle(data_, index, &r);
  return FromCairo(r);
}

bool PixelRegion::Contains(TPoint point) const {
  return cairo_region_contains_point(data_, point.X, point.Y);
}

bool PixelRegion::Meets(const TRect& rect) const {
  if (rect.IsEmpty()) return false;
  const cairo_rectangle_int_t r = ToCairo(rect);
  return cairo_region_contains_rectangle(data_, &r) != CAIRO_REGION_OVERLAP_OUT;
}

bool PixelRegion::operator==(const PixelRegion& other) const {
  return cairo_region_equal(data_, other.data_);
}

void PixelRegion::Unite(const PixelRegion& other) {
  cairo_region_union(data_, other.data_);
}

void PixelRegion::Unite(const TRect& rect) {
  const cairo_rectangle_int_t r = ToCairo(rect);
  cairo_region_union_rectangle(data_, &r);
}

void PixelRegion::Subtract(const PixelRegion& other) {
  cairo_region_subtract(data_, other.data_);
}

void PixelRegion::Subtract(const TRect& rect) {
  const cairo_rectangle_int_t r = ToCairo(rect);
  cairo_region_subtract_rectangle(data_, &r);
}

void PixelRegion::Intersect(const PixelRegion& other) {
  cairo_region_intersect(data_, other.data_);
}

void PixelRegion::Intersect(const TRect& rect) {
  const cairo_rectangle_int_t r = ToCairo(rect);
  cairo_region_intersect_rectangle(data_, &r);
}

void PixelRegion::Offset(int dx, int dy) {
  cairo_region_translate(data_, dx, dy);
}
