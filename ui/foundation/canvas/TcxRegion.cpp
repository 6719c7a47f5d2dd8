#include "TcxRegion.h"

#include "Regions.h"

TcxRegion::TcxRegion(const TRect& rect) : handle_(CreateRectRgnIndirect(rect)) {}

TcxRegion TcxRegion::RoundRect(const TRect& r, int ellipseWidth, int ellipseHeight) {
  return TcxRegion(
      CreateRoundRectRgn(r.Left + 1, r.Top + 1, r.Right, r.Bottom, ellipseWidth, ellipseHeight));
}

TcxRegion::~TcxRegion() {
  if (handle_) DeleteObject(handle_);
}

bool TcxRegion::IsEmpty() const {
  TRect box;
  return GetRgnBox(handle_, box) == NULLREGION;
}

bool TcxRegion::SameAs(const TcxRegion& other) const {
  return EqualRgn(handle_, other.handle_) || (IsEmpty() && other.IsEmpty());
}

bool TcxRegion::Contains(TPoint point) const {
  return PtInRegion(handle_, point.X, point.Y);
}

void TcxRegion::CombineWith(const TcxRegion& other, TcxRegionOperation operation) {
  if (operation == roSet) {
    CombineRgn(handle_, other.handle_, nullptr, RGN_COPY);
    return;
  }
  static constexpr RegionCombination combinations[] = {RGN_COPY, RGN_OR, RGN_DIFF, RGN_AND};
  CombineRgn(handle_, handle_, other.handle_, combinations[operation]);
}

void TcxRegion::Translate(int dx, int dy) {
  OffsetRgn(handle_, dx, dy);
}
