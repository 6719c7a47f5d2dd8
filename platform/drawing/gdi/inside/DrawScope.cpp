#include "DrawScope.h"

#include <algorithm>

#include "Numbers.h"

namespace {

// What Cairo draws in an area, as coverage alone.
class CoverageMask {
 public:
  CoverageMask(const TRect& area, cairo_antialias_t smoothing, double middle,
               const std::function<void(cairo_t*)>& draw)
      : area_(area),
        surface_(cairo_image_surface_create(CAIRO_FORMAT_A8, area.Width(), area.Height())) {
    cairo_t* cairo = cairo_create(surface_);
    cairo_set_antialias(cairo, smoothing);
    cairo_translate(cairo, middle - area.Left, middle - area.Top);
    draw(cairo);
    cairo_destroy(cairo);
    cairo_surface_flush(surface_);
    pixels_ = cairo_image_surface_get_data(surface_);
    stride_ = cairo_image_surface_get_stride(surface_);
  }
  ~CoverageMask() { cairo_surface_destroy(surface_); }
  CoverageMask(const CoverageMask&) = delete;
  CoverageMask& operator=(const CoverageMask&) = delete;

  std::uint32_t At(int x, int y) const {
    return pixels_ ? pixels_[std::ptrdiff_t{y - area_.Top} * stride_ + x - area_.Left] : 0;
  }

 private:
  TRect area_;
  cairo_surface_t* surface_;
  const unsigned char* pixels_;
  int stride_;
};

// Where it draws at most. The target may be a large photograph, and the line short.
TRect AreaOf(const std::function<void(cairo_t*)>& draw) {
  cairo_surface_t* record = cairo_recording_surface_create(CAIRO_CONTENT_ALPHA, nullptr);
  cairo_t* cairo = cairo_create(record);
  draw(cairo);
  cairo_destroy(cairo);
  double left, top, width, height;
  cairo_recording_surface_ink_extents(record, &left, &top, &width, &height);
  cairo_surface_destroy(record);
  return {Floor(left) - 1, Floor(top) - 1, Ceil(left + width) + 2, Ceil(top + height) + 2};
}

}  // namespace

DrawScope::DrawScope(DeviceContext& dc) : dc_(dc), target_(dc.Target()) {
  if (!target_) return;
  buffer_ = target_->Pixels();
  limits_ = dc.Limits(buffer_);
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
  if (!target_) return;
  dc_.ForVisible(buffer_, rect, [&](const TRect& part) {
    ink.Lay(buffer_, part, operation, dc_.InkAlpha());
    Touch(part);
  });
}

void DrawScope::Plot(int x, int y, std::uint32_t pixel, const TruthTable& operation) {
  if (!PtInRect(limits_, {x, y})) return;
  dc_.ForVisible(buffer_, {x, y, x + 1, y + 1}, [&](const TRect& part) {
    std::uint32_t& old = buffer_.pixels[std::ptrdiff_t{y} * buffer_.stride + x];
    old = operation.On(dc_.InkAlpha())(pixel, 0, old);
    Touch(part);
  });
}

void DrawScope::Stencil(const std::function<void(cairo_t*)>& draw, const Ink& ink,
                        const TruthTable& operation) {
  TRect area;
  if (!IntersectRect(area, AreaOf(draw), limits_)) return;
  const CoverageMask mask(area, CAIRO_ANTIALIAS_NONE, 0.5, draw);
  for (int y = area.Top; y < area.Bottom; ++y)
    for (int x = area.Left; x < area.Right; ++x) {
      const int left = x;
      while (x < area.Right && mask.At(x, y)) ++x;
      if (x > left) Span({y, left, x}, ink, operation);
    }
}

void DrawScope::Shade(const TRect& area, std::uint32_t pixel,
                      const std::function<void(cairo_t*)>& draw) {
  TRect visible;
  if (!IntersectRect(visible, area, limits_)) return;
  const CoverageMask mask(visible, CAIRO_ANTIALIAS_DEFAULT, 0, draw);
  pixel |= dc_.InkAlpha();
  dc_.ForVisible(buffer_, visible, [&](const TRect& part) {
    for (int y = part.Top; y < part.Bottom; ++y) {
      std::uint32_t* row = buffer_.pixels + std::ptrdiff_t{y} * buffer_.stride;
      for (int x = part.Left; x < part.Right; ++x)
        if (const std::uint32_t coverage = mask.At(x, y))
          row[x] = MixPixel(row[x], pixel, coverage);
    }
    Touch(part);
  });
}
