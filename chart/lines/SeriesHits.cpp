// What the mouse finds of a line or area series.

#include <array>
#include <cstdlib>

#include "ChartGeometry.h"
#include "TCustomAxisPanel.h"
#include "TCustomSeries.h"

bool TCustomSeries::HitsPointSymbol(int index, int x, int y) {
  return PointerStyleOf(index) != psNothing &&
         std::abs(x - ScreenXOfPoint(index)) < pointer_->HorizSize() + clickTolerance_ &&
         std::abs(y - ScreenYOfPoint(index)) < pointer_->VertSize() + clickTolerance_;
}

// Whether the piece from one point to the next lies there.
bool TCustomSeries::HitsPiece(int from, int to, TPoint mouse) {
  const TPoint a{ScreenXOfPoint(from), ScreenYOfPoint(from)};
  const TPoint b{ScreenXOfPoint(to), ScreenYOfPoint(to)};
  const TPoint corner =
      stairs_ != invertedStairs_ || !stairs_ ? TPoint{b.X, a.Y} : TPoint{a.X, b.Y};
  const bool isOnLine = stairs_ ? PointNearLine(mouse, a, corner, clickTolerance_) ||
                                      PointNearLine(mouse, corner, b, clickTolerance_)
                                : PointNearLine(mouse, a, b, clickTolerance_);
  if (isOnLine || !drawArea_) return isOnLine;
  const TPoint footA = FootOf(from, a);
  const TPoint footB = FootOf(to, b);
  if (stairs_) return PointInPolygon(mouse, std::array{footA, a, corner, b, footB});
  return PointInPolygon(mouse, std::array{footA, a, b, footB});
}

int TCustomSeries::PointAt(int x, int y) {
  const int found = Inherited::PointAt(x, y);
  if (found != -1 || firstVisible_ < 0 || lastVisible_ >= PointCount()) return found;
  TPoint mouse{x, y};
  if (ParentChart()->View3D())
    mouse = ParentChart()->DrawSurface()->UnprojectPoint(mouse, StartZ());
  int previous = clickableLine_ && firstVisible_ > 0 ? firstVisible_ - 1 : -1;
  for (int i = firstVisible_; i <= lastVisible_; ++i) {
    if (!IsDrawn(i)) {
      if (TreatNulls() == tnDontPaint) previous = -1;
      continue;
    }
    if (pointer_->Visible() && HitsPointSymbol(i, mouse.X, mouse.Y)) return i;
    if (IsDying() || i > lastVisible_) return -1;  // by a handler
    if (mouse == TPoint{ScreenXOfPoint(i), ScreenYOfPoint(i)}) return i;
    if (clickableLine_ && previous >= 0 && HitsPiece(previous, i, mouse)) return previous;
    previous = i;
  }
  return -1;
}

void TCustomSeries::FireClick(int index, TMouseButton button, TShiftState shift, int x, int y) {
  const ObjectLink self(this);
  Inherited::FireClick(index, button, shift, x, y);
  if (self && OnClickPointer && pointer_->Visible() && index < PointCount() &&
      HitsPointSymbol(index, x, y))
    OnClickPointer(this, index, x, y);
}
