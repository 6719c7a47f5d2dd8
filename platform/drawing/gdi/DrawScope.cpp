#include "DrawScope.h"

#include <algorithm>

DrawScope::DrawScope(DeviceContext& dc) : target_(dc.Target()) {
  if (!target_) return;
  buffer_ = target_->Pixels();
  const PixelRegion& visible = dc.Visible(buffer_);
  limits_ = visible.Bounds();
  const int count = visible.Count();
  if (count < 2) return;
  parts_.reserve(static_cast<std::size_t>(count));
  for (int i = 0; i < count; ++i) parts_.push_back(visible.Rect(i));
}

DrawScope::~DrawScope() {
  if (!touched_.IsEmpty()) target_->Changed(touched_);
}

void DrawScope::Touch(const TRect& area) {
  UnionRect(touched_, touched_, area);
}

void DrawScope::Span(const PixelSpan& span, const Ink& ink, const TruthTable& operation) {
  Rect({span.left, span.y, span.right, span.y + 1}, ink, operation);
}

void DrawScope::Rect(const TRect& rect, const Ink& ink, const TruthTable& operation) {
  const auto lay = [&](const TRect& part) {
    TRect area;
    if (!IntersectRect(area, rect, part)) return;
    ink.Lay(buffer_, area, operation);
    Touch(area);
  };
  if (parts_.empty()) return lay(limits_);
  for (const TRect& part : parts_) lay(part);
}

void DrawScope::Plot(int x, int y, std::uint32_t pixel, const TruthTable& operation) {
  const TPoint p{x, y};
  if (!PtInRect(limits_, p)) return;
  const auto holds = [p](const TRect& part) { return PtInRect(part, p); };
  if (!parts_.empty() && std::none_of(parts_.begin(), parts_.end(), holds)) return;
  std::uint32_t& old = buffer_.pixels[std::ptrdiff_t{y} * buffer_.stride + x];
  old = operation(pixel, 0, old);
  Touch({x, y, x + 1, y + 1});
}

void DrawScope::Stencil(const std::function<void(cairo_t*)>& draw, const Ink& ink,
                        const TruthTable& operation) {
  if (limits_.IsEmpty()) return;
  cairo_surface_t* surface =
      cairo_image_surface_create(CAIRO_FORMAT_A8, limits_.Width(), limits_.Height());
  cairo_t* cairo = cairo_create(surface);
  cairo_set_antialias(cairo, CAIRO_ANTIALIAS_NONE);
  // A whole coordinate is the middle of its pixel.
  cairo_translate(cairo, 0.5 - limits_.Left, 0.5 - limits_.Top);
  draw(cairo);
  cairo_destroy(cairo);
  cairo_surface_flush(surface);
  const unsigned char* mask = cairo_image_surface_get_data(surface);
  const int stride = cairo_image_surface_get_stride(surface);
  for (int y = 0; mask && y < limits_.Height(); ++y) {
    const unsigned char* row = mask + std::ptrdiff_t{y} * stride;
    for (int x = 0; x < limits_.Width(); ++x) {
      const int left = x;
      while (x < limits_.Width() && row[x]) ++x;
      if (x > left) Span({limits_.Top + y, limits_.Left + left, limits_.Left + x}, ink, operation);
    }
  }
  cairo_surface_destroy(surface);
}
