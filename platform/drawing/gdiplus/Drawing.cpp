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

TRect VisibleBounds(GpGraphics& graphics) {
  TRect bounds;
  InFormerState(graphics, [&](DeviceContext& dc) {
    DrawTarget* target = dc.Target();
    if (!target) return;
    bounds = dc.Visible(target->Pixels()).Bounds();
    const TPoint shift = dc.Shift();
    OffsetRect(bounds, -shift);
  });
  return bounds;
}

Drawing::Drawing(GpGraphics& graphics, const Extent& bounds) {
  const auto whole = [](double value) { return static_cast<int>(std::clamp(value, -1e8, 1e8)); };
  const TRect area{whole(std::floor(bounds.left)), whole(std::floor(bounds.top)),
                   whole(std::ceil(bounds.right)), whole(std::ceil(bounds.bottom))};
  InFormerState(graphics, [&](DeviceContext&) { cairo_.emplace(graphics.dc, area); });
  if (!IsVisible()) return;
  cairo_set_antialias(*cairo_, graphics.smooth ? CAIRO_ANTIALIAS_GOOD : CAIRO_ANTIALIAS_NONE);
}
