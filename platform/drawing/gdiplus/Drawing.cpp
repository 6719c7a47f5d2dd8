#include "Drawing.h"

#include <algorithm>
#include <cmath>

#include "DeviceContext.h"
#include "Guards.h"

namespace {

// Gives the context the origins and clip that it had when the graphics object was made.
template <class Body>
void InFormerState(GpGraphics& graphics, Body body) {
  DeviceContext* dc = FindDC(graphics.dc);
  if (!dc) return;
  auto& state = dc->state;
  if (state.windowOrigin == graphics.windowOrigin &&
      state.viewportOrigin == graphics.viewportOrigin && dc->Clip() == graphics.contextClip)
    return body(*dc);
  const ScopeExit end([dc] { dc->ClipChanged(); });
  const ScopedValue window(state.windowOrigin, graphics.windowOrigin);
  const ScopedValue viewport(state.viewportOrigin, graphics.viewportOrigin);
  const ScopedValue clip(state.clip, graphics.contextClip);
  dc->ClipChanged();
  body(*dc);
}

}  // namespace

Extent Transformed(const cairo_matrix_t& matrix, const Extent& box) {
  Extent result{1e9, 1e9, -1e9, -1e9};
  for (double x : {box.left, box.right})
    for (double y : {box.top, box.bottom}) {
      double px = x, py = y;
      cairo_matrix_transform_point(&matrix, &px, &py);
      result = {std::min(result.left, px), std::min(result.top, py), std::max(result.right, px),
                std::max(result.bottom, py)};
    }
  return result;
}

TRect ToPixels(const GpGraphics& graphics, const Extent& bounds) {
  const auto whole = [](double value) { return static_cast<int>(std::clamp(value, -1e8, 1e8)); };
  const Extent box = Transformed(graphics.world, bounds);
  return {whole(std::floor(box.left)), whole(std::floor(box.top)), whole(std::ceil(box.right)),
          whole(std::ceil(box.bottom))};
}

TRect VisibleBounds(GpGraphics& graphics) {
  TRect bounds;
  InFormerState(graphics, [&](DeviceContext& dc) {
    DrawTarget* target = dc.Target();
    if (!target) return;
    bounds = dc.Visible(target->Pixels()).Bounds();
    const TPoint shift = dc.Shift();
    OffsetRect(bounds, -shift);
  });
  if (graphics.clip) IntersectRect(bounds, bounds, graphics.clip->Bounds());
  return bounds;
}

Drawing::Drawing(GpGraphics& graphics, const Extent& bounds) {
  TRect area = ToPixels(graphics, bounds);
  if (graphics.clip && !IntersectRect(area, area, graphics.clip->Bounds())) return;
  InFormerState(graphics, [&](DeviceContext&) { cairo_.emplace(graphics.dc, area); });
  if (!IsVisible()) return;
  cairo_t* cairo = *cairo_;
  if (graphics.clip && graphics.clip->Count() > 1) {
    for (int i = 0; i < graphics.clip->Count(); ++i) {
      const TRect r = graphics.clip->Rect(i);
      cairo_rectangle(cairo, r.Left, r.Top, r.Width(), r.Height());
    }
    cairo_clip(cairo);
  }
  for (const auto& shape : graphics.shapes) {
    shape->AddTo(cairo);
    cairo_clip(cairo);
  }
  cairo_transform(cairo, &graphics.world);
  cairo_set_antialias(cairo, graphics.smooth ? CAIRO_ANTIALIAS_GOOD : CAIRO_ANTIALIAS_NONE);
  if (graphics.sourceCopy) cairo_set_operator(cairo, CAIRO_OPERATOR_SOURCE);
}
