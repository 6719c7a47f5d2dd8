// What the mouse finds of a line or area series.

#include <algorithm>
#include <array>
#include <cstdlib>
#include <span>

#include "ChartGeometry.h"
#include "TCustomAxisPanel.h"
#include "TCustomSeries.h"

bool TCustomSeries::HitsPointSymbol(int index, int x, int y) {
  const TPoint place = PointPosition(index);
  return PointerStyleOf(index) != psNothing &&
         std::abs(x - place.X) < pointer_->HorizSize() + clickTolerance_ &&
         std::abs(y - place.Y) < pointer_->VertSize() + clickTolerance_;
}

// In 3D a line is a band from the front to the back.
bool TCustomSeries::HitsLine(TPoint a, TPoint b, TPoint mouse) {
  if (PointNearLine(mouse, a, b, clickTolerance_)) return true;
  if (!ParentChart()->View3D()) return false;
  const TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  const auto atBack = [&](TPoint point) {
    return canvas->UnprojectPoint(canvas->ProjectPoint(point, FarZ()), NearZ());
  };
  return PointInPolygon(mouse, std::array{a, b, atBack(b), atBack(a)});
}

// Whether the piece from one point to the next lies there.
bool TCustomSeries::HitsPiece(int from, int to, TPoint mouse) {
  if (stairs_) return HitsStair(from, to, mouse);
  const auto hits = [&](const LinePlace& a, const LinePlace& b) {
    return HitsLine(a.point, b.point, mouse) ||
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
  return HitsLine(a, corner, mouse) || HitsLine(corner, b, mouse) ||
         (drawArea_ && PointInPolygon(mouse, std::array{footA, a, corner, b, footB}));
}

// The points whose pieces or symbols can lie there, at the front or at the back; of millions the
// mouse is near a few.
TCustomSeries::PointRange TCustomSeries::PointsNear(TPoint front, TPoint back) const {
  PointRange range{firstVisible_, lastVisible_};
  const TChartValueList& positions = *NotMandatoryList();
  if (!positions.IsAscending()) return range;
  const int size = MainIsY() ? pointer_->HorizSize() : pointer_->VertSize();
  const int reach = clickTolerance_ + std::max(size, 1) + 1;
  const TChartAxis* axis = NotMandatoryAxis();
  const auto [start, end] =
      MainIsY() ? std::minmax({front.X, back.X}) : std::minmax({front.Y, back.Y});
  double low = axis->PixelToValue(start - reach);
  double high = axis->PixelToValue(end + reach);
  if (low > high) std::swap(low, high);
  const std::span values(positions.Data(), static_cast<std::size_t>(positions.Count()));
  // With the ends of the pieces that come in from both sides.
  const int first = static_cast<int>(std::ranges::lower_bound(values, low) - values.begin()) - 1;
  const int last = static_cast<int>(std::ranges::upper_bound(values, high) - values.begin());
  range = {std::max(range.first, first), std::min(range.last, last)};
  while (range.first > firstVisible_ && !IsDrawn(range.first)) --range.first;
  while (range.last < lastVisible_ && !IsDrawn(range.last)) ++range.last;
  return range;
}

int TCustomSeries::PointAt(int x, int y) {
  if (firstVisible_ < 0) FindVisibleRange();  // the points have changed since they were painted
  const int found = Inherited::PointAt(x, y);
  if (found != -1 || firstVisible_ < 0 || lastVisible_ >= PointCount()) return found;
  const TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  const TPoint mouse = canvas->UnprojectPoint({x, y}, NearZ());
  const PointRange near = PointsNear(mouse, canvas->UnprojectPoint({x, y}, FarZ()));
  const bool hasLine = clickableLine_ && DrawsBetweenPoints();
  int previous = hasLine && near.first > 0 ? near.first - 1 : -1;
  for (int i = near.first; i <= near.last; ++i) {
    if (!IsDrawn(i)) {
      if (TreatNulls() == tnDontPaint) previous = -1;
      continue;
    }
    if (pointer_->Visible() && HitsPointSymbol(i, mouse.X, mouse.Y)) return i;
    if (!ParentChart() || i > lastVisible_) return -1;  // by a handler
    if (mouse == PointPosition(i)) return i;
    if (hasLine && previous >= 0 && HitsPiece(previous, i, mouse)) return previous;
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
