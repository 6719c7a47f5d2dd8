#include "TTeeShadow.h"

#include <algorithm>
#include <cstdlib>

#include "ChartGeometry.h"
#include "Published.h"
#include "TTeeCanvas3D.h"

std::span<const Published> TTeeShadow::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Clip).Default(false),
      PROPERTY(Color).Names(kColorNames).Stored<&TTeeShadow::IsColorStored>(),
      PROPERTY(HorizSize).Stored<&TTeeShadow::IsHorizSizeStored>(),
      PROPERTY(Smooth).Default(false),
      PROPERTY(SmoothBlur).Default(0),
      PROPERTY(Transparency).Default(0),
      PROPERTY(VertSize).Stored<&TTeeShadow::IsVertSizeStored>(),
      PROPERTY(Visible).Stored<&TTeeShadow::IsVisibleStored>(),
  };
  return items;
}

void TTeeShadow::Assign(TPersistent* source) {
  const auto* shadow = Cast<TTeeShadow>(source);
  if (!shadow) return Inherited::Assign(source);
  if (Store(values_, shadow->values_)) OnChange(this);
}

void TTeeShadow::SetTransparency(TTeeTransparency value) {
  Change(values_.transparency, std::min<TTeeTransparency>(value, 100));
}

int TTeeShadow::Size() const {
  return Visible() ? std::max(std::abs(HorizSize()), std::abs(VertSize())) : 0;
}

void TTeeShadow::SetSize(int value) {
  value = InReach(value);
  if (HorizSize() == value && VertSize() == value) return;
  values_.horizSize = values_.vertSize = value;
  OnChange(this);
}

void TTeeShadow::InitShadowValues(bool visible, TColor color, int size) {
  values_.visible = defaultVisible_ = visible;
  values_.color = defaultColor_ = color;
  values_.horizSize = values_.vertSize = defaultSize_ = size;
}

// Draws outline(offset, grow) where the shadow lies; the surface keeps its pen and brush. A soft
// edge is made of many thin layers, each a little larger.
template <class Outline>
void TTeeShadow::Draw(TTeeCanvas3D* canvas, const TRect& bounds, Outline outline) {
  if (!Size()) return;
  const SurfaceLook look(canvas);
  canvas->ClearPen();
  canvas->SolidBrush(Color());
  const int blur = Smooth() ? std::clamp(SmoothBlur(), 0, 32) : 0;
  const int layers = 2 * blur + 1;
  const int transparency = blur ? 100 - (100 - Transparency()) * 2 / layers : Transparency();
  TRect reach = bounds;
  InflateRect(reach, blur + 1, blur + 1);
  OffsetRect(reach, Offset().X, Offset().Y);
  for (int grow = blur; grow >= -blur; --grow) {
    const SurfaceBlending blending(canvas, reach, std::min(transparency, 99));
    outline(Offset(), grow);
  }
}

void TTeeShadow::DrawShadow(TTeeCanvas3D* canvas, const TRect& rect, double angle, int roundSize,
                            int z) {
  const TRect place = z ? canvas->ProjectRect(rect, z) : rect;
  const auto corners = RectToRotatedPolygon(place, angle);
  if (Clip()) canvas->ClipToPolygon(corners, true);
  Draw(canvas, PolygonBoundsRect(corners), [&](TPoint offset, int grow) {
    TRect shadow = place;
    OffsetRect(shadow, offset);
    InflateRect(shadow, grow, grow);
    if (angle != 0)
      canvas->Polygon(RectToRotatedPolygon(shadow, angle));
    else if (roundSize > 0)
      canvas->RoundRect(shadow, roundSize, roundSize);
    else
      canvas->FillRect(shadow);
  });
  if (Clip()) canvas->UnClip();
}

void TTeeShadow::DrawEllipseShadow(TTeeCanvas3D* canvas, const TRect& rect, int z) {
  const TRect place = z ? canvas->ProjectRect(rect, z) : rect;
  Draw(canvas, place, [&](TPoint offset, int grow) {
    TRect shadow = place;
    OffsetRect(shadow, offset);
    InflateRect(shadow, grow, grow);
    canvas->Ellipse(shadow);
  });
}

void TTeeShadow::DrawPolygonShadow(TTeeCanvas3D* canvas, std::span<const TPoint> points) {
  Draw(canvas, PolygonBoundsRect(points), [&](TPoint offset, int) {
    std::vector<TPoint> shadow(points.begin(), points.end());
    for (TPoint& point : shadow) point = point + offset;
    canvas->Polygon(shadow);
  });
}
