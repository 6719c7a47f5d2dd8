// Where the points of a line or area series lie, alone and on top of others, and the room that they
// need on the axes.

#include <algorithm>
#include <cmath>

#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TCustomSeries.h"
#include "TSeriesMarks.h"

namespace {

double NumberInStack(const TChartSeries* series, int index) {
  const double number = series->MarkNumber(index);
  return std::isfinite(number) ? number : 0;
}

}  // namespace

TCustomSeries::StackSum TCustomSeries::StackSumOf(int index) const {
  const auto place = static_cast<std::size_t>(index);
  if (stackSums_.changes == ParentChart()->SeriesChanges() && place < stackSums_.below.size())
    return {stackSums_.below[place], (*stackSums_.totals)[place]};
  StackSum sum;
  bool isBelow = true;
  for (const TChartSeries* other : ParentChart()->SeriesList()) {
    if (other == this) isBelow = false;
    if (index >= other->PointCount() || !CountsInStack(other)) continue;
    const double number = NumberInStack(other, index);
    if (isBelow) sum.below += number;
    sum.total += std::abs(number);
  }
  return sum;
}

void TCustomSeries::AddUpStack() const {
  if (!IsStacked() || !ParentChart()) return;
  const std::uint64_t changes = ParentChart()->SeriesChanges();
  if (stackSums_.changes == changes) return;
  const auto totals = std::make_shared<std::vector<double>>();
  std::vector<double> below;
  for (const TChartSeries* other : ParentChart()->SeriesList()) {
    const auto count = static_cast<std::size_t>(other->PointCount());
    if (count > below.size()) {
      below.resize(count);
      totals->resize(count);
    }
    // Series of one class that share a stack share all of it.
    if (other->ClassType() == ClassType() && SharesStack(other))
      static_cast<const TCustomSeries*>(other)->stackSums_ = {
          {below.begin(), below.begin() + other->PointCount()}, totals, changes};
    if (!CountsInStack(other)) continue;
    for (std::size_t i = 0; i < count; ++i) {
      const double number = NumberInStack(other, static_cast<int>(i));
      below[i] += number;
      (*totals)[i] += std::abs(number);
    }
  }
}

double TCustomSeries::StackedValue(int index, double value) const {
  if (!IsStacked() || !ParentChart()) return value;
  const auto [below, total] = StackSumOf(index);
  if (stackMode_ == StackMode::Stacked) return below + value;
  return total == 0 ? 0 : (below + value) * 100 / total;
}

double TCustomSeries::ValuePosition(int index) const {
  return MandatoryAxis()->Scale().ValueToPosition(
      StackedValue(index, MandatoryList()->ValueAt(index)));
}

double TCustomSeries::BasePosition(int index) const {
  const AxisScale& scale = MandatoryAxis()->Scale();
  if (IsStacked()) return OnAxis(scale.ValueToPosition(StackedValue(index, 0)));
  return scale.LowEndPixel();
}

// No further than the axis goes.
double TCustomSeries::OnAxis(double position) const {
  const AxisScale& scale = MandatoryAxis()->Scale();
  return scale.CountsFromStart() ? std::max<double>(position, scale.StartPixel)
                                 : std::min<double>(position, scale.EndPixel);
}

double TCustomSeries::BasePositionOf(const SeriesCurve::Step& step, int index) const {
  return IsStacked() ? OnAxis(MandatoryAxis()->Scale().ValueToExactPosition(step.base))
                     : BasePosition(index);
}

namespace {

TPoint OnLine(const TPoint& point, double base, bool isUpright) {
  constexpr double kFarthest = 1 << 29;  // as far as points themselves
  const int end = Round(std::clamp(base, -kFarthest, kFarthest));
  return isUpright ? TPoint{point.X, end} : TPoint{end, point.Y};
}

}  // namespace

TPoint TCustomSeries::FootOf(int index, TPoint point) const {
  return OnLine(point, BasePosition(index), MainIsY());
}

TCustomSeries::LinePlace TCustomSeries::PlaceOf(int index) {
  const TPoint point = PointPosition(index);
  return {point, FootOf(index, point)};
}

TCustomSeries::LinePlace TCustomSeries::PlaceOf(const SeriesCurve::Step& step, int index) const {
  const TPoint point = MainIsY()
                           ? TPoint{ScreenXOfValue(step.position), ScreenYOfValue(step.value)}
                           : TPoint{ScreenXOfValue(step.value), ScreenYOfValue(step.position)};
  return {point, OnLine(point, BasePositionOf(step, index), MainIsY())};
}

int TCustomSeries::ScreenXOfPoint(int index) {
  return MainIsY() || !IsStacked() ? Inherited::ScreenXOfPoint(index)
                                   : ScreenXOfValue(StackedValue(index, PointX(index)));
}

int TCustomSeries::ScreenYOfPoint(int index) {
  return !MainIsY() || !IsStacked() ? Inherited::ScreenYOfPoint(index)
                                    : ScreenYOfValue(StackedValue(index, PointY(index)));
}

double TCustomSeries::ExtremeOfStack(bool highest) const {
  if (stackMode_ == StackMode::Stacked100 && highest) return 100;
  const TChartValueList& values = *MandatoryList();
  double extreme = 0;
  bool isFirst = stackMode_ != StackMode::Stacked100;
  const auto take = [&](double value) {
    if (isFirst || (highest ? value > extreme : value < extreme)) extreme = value;
    isFirst = false;
  };
  AddUpStack();
  // Without stacks and null points the list knows.
  if (!IsStacked() && !HasPointColors() && NotMandatoryList()->HasOnlyFinite()) {
    take(highest ? values.HighestValue() : values.LowestValue());
  } else {
    for (int i = 0; i < values.Count(); ++i)
      if (IsDrawn(i)) take(StackedValue(i, values[i]));
  }
  // A curve swings beyond its points.
  const SeriesCurve curve(*this);
  for (const SeriesCurve::Step& step : curve.Steps()) take(step.value);
  return extreme;
}

SeriesMargins TCustomSeries::WidenMargins(SeriesMargins margins, bool isHorizontal) const {
  pointer_->WidenMargins(margins.first, margins.second, isHorizontal);
  if (!connectPoints_) return margins;
  const int line = std::max(stairs_ ? LinePen()->VisibleWidth() : 0, outlinePen_->VisibleWidth());
  return {std::max(margins.first, line), std::max(margins.second, line)};
}

SeriesMargins TCustomSeries::HorizontalMargins() {
  SeriesMargins margins = WidenMargins(Inherited::HorizontalMargins(), true);
  if (MainIsY() || !Marks()->Visible()) return margins;
  const int width = Marks()->UsualSize().cx;
  if (ParentChart()) margins.second = std::max(margins.second, Marks()->CalloutSpace() + width);
  return margins;
}

SeriesMargins TCustomSeries::VerticalMargins() {
  SeriesMargins margins = WidenMargins(Inherited::VerticalMargins(), false);
  if (MainIsY() && Marks()->Visible()) {
    const int height = Marks()->UsualSize().cy;
    if (!ParentChart()) return margins;
    margins.first = std::max(margins.first, Marks()->CalloutSpace() + height);
  }
  if (ribbonHeight_ > 0 && !drawArea_ && ParentChart()->View3D())
    margins.second = std::max(margins.second, ribbonHeight_);
  return margins;
}

bool TCustomSeries::IsPointInPlotRect(int index) {
  const auto [x, y] = PointPosition(index);
  const int width = pointer_->HorizSize();
  const int height = pointer_->VertSize();
  TRect common;
  return IntersectRect(common, ParentChart()->PlotRect(),
                       {x - width, y - height, x + width + 1, y + height + 1});
}

// Symbols whose middle is outside can still be seen, and points at one position belong together.
void TCustomSeries::FindVisibleRange() {
  AddUpStack();
  segment_ = {};
  Inherited::FindVisibleRange();
  curve_ = SeriesCurve(*this);
  if (firstVisible_ < 0) return;
  const TChartValueList& positions = *NotMandatoryList();
  const auto goesOn = [&](int from, int to) {
    return (pointer_->Visible() && IsPointInPlotRect(to)) || positions[from] == positions[to];
  };
  // A line may pass over null points, to one far outside.
  const bool passesNulls = DrawsBetweenPoints() && TreatNulls() != tnDontPaint;
  const auto passes = [&](int index) { return passesNulls && !IsDrawn(index); };
  while (lastVisible_ + 1 < PointCount() &&
         (passes(lastVisible_) || goesOn(lastVisible_, lastVisible_ + 1)))
    ++lastVisible_;
  while (firstVisible_ > 0 &&
         (passes(firstVisible_ - 1) || goesOn(firstVisible_, firstVisible_ - 1)))
    --firstVisible_;
  ThinOutDepth();
}

void TCustomSeries::AssignZOrder() {
  if (stackMode_ == StackMode::None) return Inherited::AssignZOrder();
  SetComputedZOrder(0);
  ParentChart()->ReserveZOrder(0);
}
