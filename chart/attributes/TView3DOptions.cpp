#include "TView3DOptions.h"

#include "Published.h"

std::span<const Published> TView3DOptions::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Elevation).Default(350),     PROPERTY(FontZoom).Default(100),
      PROPERTY(Orthogonal).Default(true),   PROPERTY(OrthoAngle).Default(45),
      PROPERTY(Rotation).Default(340),      PROPERTY(Zoom).Default(100),
      PROPERTY(ZoomText).Default(ztManual),
  };
  return items;
}

void TView3DOptions::Assign(TPersistent* source) {
  const auto* other = Cast<TView3DOptions>(source);
  if (!other) return Inherited::Assign(source);
  if (Store(values_, other->values_)) OnChange(this);
}
