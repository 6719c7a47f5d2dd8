// What the mouse finds of a line or area series.

#include <algorithm>
#include <array>
#include <cstdlib>

#include "ChartGeometry.h"
#include "TCustomAxisPanel.h"
#include "TCustomSeries.h"

bool TCustomSeries::HitsPointSymbol(int index, int x, int y) {
  const TPoint place = PointPosition(index);
  return PointerStyleOf(index) != psNothing &&
         std::abs(x - place.X) < pointer_->HorizSize() + clickTolerance_ &&
         std::abs(y - place.Y) < pointer_->VertSize() + clickTolerance_;
}

// Whether the piece from one point to the next lies there.
bool TCustomSeries::HitsPiece(int from, int to, TPoint mouse) {
  if (stairs_) return HitsStair(from, to, mouse);
  const auto hits = [&](const LinePlace& a, const LinePlace& b) {
    return PointNearLine(mouse, a.point, b.point, clickTolerance_) ||
           (drawArea_ && PointInPolygon(mouse, std::array{a.foot, a.point, b.point, b.foot}));
  };
  LinePlace last = PlaceOf(from);
  for (const SeriesCurve::Step& step : curve_.StepsTo(to)) {
    const LinePlace next = PlaceOf(step, to);
    if (hits(last, next)) return true;
    last = next;
  }
  return hits(last, PlaceOf(to));
}

bool TCustomSeries::HitsStair(int from, int to, TPoint mouse) {
  const auto [a, footA] = PlaceOf(from);
  const auto [b, footB] = PlaceOf(to);
  const TPoint corner = invertedStairs_ ? TPoint{a.X, b.Y} : TPoint{b.X, a.Y};
  return PointNearLine(mouse, a, corner, clickTolerance_) ||
         PointNearLine(mouse, corner, b, clickTolerance_) ||
         (drawArea_ && PointInPolygon(mouse, std::array{footA, a, corner, b, footB}));
}

// The points whose pieces or symbols can lie there; of millions the mouse is near a few.
TCustomSeries::PointRange TCustomSeries::PointsNear(TPoint mouse) const {
  PointRange range{firstVisible_, lastVisible_};
  const TChartValueList& positions = *NotMandatoryList();
  if (!positions.IsAscending()) return range;
  const int size = MainIsY() ? pointer_->HorizSize() : pointer_->VertSize();
  const int reach = clickTolerance_ + std::max(size, 1) + 1;
  const TChartAxis* axis = NotMandatoryAxis();
  const int place = MainIsY() ? mouse.X : mouse.Y;
  double low = axis->PixelToValue(place - reach);
  double high = axis->PixelToValue(place + reach);
  if (low > high) std::swap(low, high);
  const double* begin = positions.Data();
  const double* end = begin + positions.Count();
  // With the ends of the pieces that come in from both sides.
  const int first = static_cast<int>(std::lower_bound(begin, end, low) - begin) - 1;
  const int last = static_cast<int>(std::upper_bound(begin, end, high) - begin);
  range = {std::max(range.first, first), std::min(range.last, last)};
  while (range.first > firstVisible_ && !IsDrawn(range.first)) --range.first;
  while (range.last < lastVisible_ && !IsDrawn(range.last)) ++range.last;
  return range;
}

int TCustomSeries::PointAt(int x, int y) {
  if (firstVisible_ < 0) FindVisibleRange();  // the points have changed since they were painted
  const int found = Inherited::PointAt(x, y);
  if (found != -1 || firstVisible_ < 0 || lastVisible_ >= PointCount()) return found;
  TPoint mouse{x, y};
  if (ParentChart()->View3D()) mouse = ParentChart()->DrawSurface()->UnprojectPoint(mouse, NearZ());
  const PointRange near = PointsNear(mouse);
  int previous = clickableLine_ && near.first > 0 ? near.first - 1 : -1;
  for (int i = near.first; i <= near.last; ++i) {
    if (!IsDrawn(i)) {
      if (TreatNulls() == tnDontPaint) previous = -1;
      continue;
    }
    if (pointer_->Visible() && HitsPointSymbol(i, mouse.X, mouse.Y)) return i;
    if (!ParentChart() || i > lastVisible_) return -1;  // by a handler
    if (mouse == PointPosition(i)) return i;
    if (clickableLine_ && previous >= 0 && HitsPiece(previous, i, mouse)) return previous;
    previous = i;
  }
  return -1;
}

void TCustomSeries::FireClick(int index, TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::FireClick(index, button, shift, x, y);
  if (!IsDying() && OnClickPointer && pointer_->Visible() && index < PointCount() &&
      HitsPointSymbol(index, x, y))
    OnClickPointer(this, index, x, y);
}
