// What an axis shows: the series' range or a fixed one, and where its ends lie.

#include <algorithm>
#include <cmath>

#include "ChartGeometry.h"
#include "ChartStrings.h"
#include "TCustomAxisPanel.h"

namespace {

constexpr double kShortestRange = 1e-10;

}  // namespace

void TChartAxis::SetAutomatic(bool value) {
  Change(range_.automatic, value);
  if (chart_->IsIn(csLoading)) return;
  // One end may have been set alone before.
  SetAutomaticMinimum(value);
  SetAutomaticMaximum(value);
}

void TChartAxis::Loaded() {
  if (!range_.automatic && range_.automaticMinimum && range_.automaticMaximum)
    range_.automaticMinimum = range_.automaticMaximum = false;
}

void TChartAxis::SetAutomaticEnd(bool AxisRange::* end, bool value) {
  // One that stops following the series stays where it is, also while they are filled anew.
  const bool hasValues = std::ranges::any_of(chart_->SeriesList(), [this](const auto* series) {
    return series->BoundToAxis(this) && series->PointCount() > 0;
  });
  if (!value && range_.*end && hasValues && !chart_->IsIn(csLoading)) {
    range_.minimum = Minimum();
    range_.maximum = Maximum();
  }
  const auto set = [&](AxisRange& range) {
    if (Change(range.*end, value))
      range.automatic = range.automaticMinimum && range.automaticMaximum;
  };
  set(range_);
  if (own_) set(*own_);
  if (Automatic()) own_.reset();  // nobody looks at a part any more
}

double TChartAxis::Minimum() {
  return Automatic() || AutomaticMinimum() ? chart_->LowestValueOf(this) : range_.minimum;
}

double TChartAxis::Maximum() {
  return Automatic() || AutomaticMaximum() ? chart_->HighestValueOf(this) : range_.maximum;
}

// An end that follows the series, or what somebody zooms to, is no limit for the other.
void TChartAxis::SetMinimum(double value) {
  const AxisRange& own = OwnRange();
  if (value > own.maximum && !own.automaticMaximum && !chart_->IsIn(csLoading))
    throw AxisException(kAxisMinimumRange);
  SetAutomaticMinimum(false);
  if (own_) own_->minimum = value;
  Change(range_.minimum, value);
}

void TChartAxis::SetMaximum(double value) {
  const AxisRange& own = OwnRange();
  if (value < own.minimum && !own.automaticMinimum && !chart_->IsIn(csLoading))
    throw AxisException(kAxisMaximumRange);
  SetAutomaticMaximum(false);
  if (own_) own_->maximum = value;
  Change(range_.maximum, value);
}

void TChartAxis::SetMinMax(double minimum, double maximum) {
  if (minimum > maximum) std::swap(minimum, maximum);
  if (maximum - minimum < kShortestRange) maximum = minimum + kShortestRange;
  range_ = {minimum, maximum, false, false, false};
  own_.reset();
  // Several moves of the mouse may come before the next pass.
  scale_.SetRange(minimum, maximum);
  RequestRepaint();
}

void TChartAxis::Zoom(double minimum, double maximum) {
  const AxisRange own = OwnRange();
  SetMinMax(minimum, maximum);
  own_ = own;
}

void TChartAxis::UndoZoom() {
  range_ = OwnRange();
  own_.reset();
  RequestRepaint();
}

void TChartAxis::Scroll(double offset, bool checkLimits) {
  if (checkLimits) {
    const bool goesOn = offset > 0 ? chart_->HighestValueOf(this) > range_.maximum
                                   : offset < 0 && chart_->LowestValueOf(this) < range_.minimum;
    if (!goesOn) return;
  }
  range_ = {range_.minimum + offset, range_.maximum + offset, false, false, false};
  if (own_) {
    // What people look at goes along, and so does what they come back to.
    own_->minimum += offset;
    own_->maximum += offset;
  }
  RequestRepaint();
}

void TChartAxis::SetIncrement(double value) {
  if (value < 0) throw AxisException(kAxisIncrementRange);
  Change(increment_, value);
}

void TChartAxis::SetLogarithmicBase(double value) {
  if (!(value > 0) || value == 1) throw AxisException(kLogarithmicBaseRange);
  Change(logarithmicBase_, value);
}

void TChartAxis::SetLogarithmic(bool value) {
  if (value && IsDateTime()) throw AxisException(kDateTimeLogarithmic);
  if (value) {
    ComputeRange();
    if (scale_.Minimum < 0 || scale_.Maximum < 0) throw AxisException(kLogarithmicRange);
  }
  Change(scale_.Logarithmic, value);
}

bool TChartAxis::IsDateTime() const {
  for (const TChartSeries* series : chart_->SeriesList()) {
    if (!series->Active()) continue;
    if (const TChartValueList* list = series->AxisValueList(this)) return list->DateTime();
  }
  return false;
}

void TChartAxis::ComputeRange() {
  const double minimum = range_.minimum = Minimum();
  const double maximum = range_.maximum = Maximum();
  scale_.IsDepth = IsDepthAxis();
  // A fixed end may lie beyond all values.
  scale_.SetRange(std::min(minimum, maximum), std::max(minimum, maximum));
  if (scale_.Logarithmic && scale_.Minimum <= 0 && scale_.Maximum > 0) {
    // Such an axis has no 0: it begins at the smallest value that it can show.
    const double least = chart_->LowestPositiveValueOf(this);
    scale_.SetRange(least < scale_.Maximum ? least : scale_.Maximum / 10, scale_.Maximum);
  }
  UpdateDepthPixel();
  RoundRange();
}

void TChartAxis::RoundRange() {
  const bool roundsMaximum = maximumRound_ && (Automatic() || AutomaticMaximum());
  const bool roundsMinimum = minimumRound_ && (Automatic() || AutomaticMinimum());
  if (scale_.Length() == 0 || !HasRange() || (!roundsMaximum && !roundsMinimum)) return;
  const double increment = LabelIncrement();
  if (increment == 0) return;
  const int stepIndex = FindLabelStep(increment);
  const auto below = [&](double value) {
    return IsCalendarStep(stepIndex) ? RoundDate(stepIndex, value, increment)
                                     : increment * std::floor(value / increment);
  };
  const auto above = [&](double value) {
    if (!IsCalendarStep(stepIndex)) return increment * std::ceil(value / increment);
    const TDateTime date = below(value);
    return date < value ? StepDate(date, true, true, stepIndex, increment) : date;
  };
  if (roundsMaximum) scale_.Maximum = above(scale_.Maximum);
  if (roundsMinimum) scale_.Minimum = below(scale_.Minimum);
  scale_.Recalculate();
}

void TChartAxis::UpdateDepthPixel() {
  const int depth = IsDepthAxis() ? chart_->PlotHeight() : chart_->DepthWidth();
  depthPixel_ = PercentOf(depth, zPosition_);
}

void TChartAxis::PlacePixels(const TRect& plotRect) {
  const int base = IsDepthAxis() ? 0 : Horizontal() ? plotRect.Left : plotRect.Top;
  const int length = IsDepthAxis()  ? chart_->DepthWidth()
                     : Horizontal() ? plotRect.Width()
                                    : plotRect.Height();
  scale_.SetPixels(base + PercentOf(length, startPosition_),
                   base + PercentOf(length, endPosition_));
  UpdateDepthPixel();
}

void TChartAxis::AdjustRangeForPixels(const TRect& plotRect, int first, int second) {
  if (first == 0 && second == 0) return;
  const int start = scale_.StartPixel;
  const int end = scale_.EndPixel;
  if (end - start - first - second < 1) return;
  scale_.SetPixels(start + first, end - second);
  const double atStart = PixelToValue(start);
  const double atEnd = PixelToValue(end);
  PlacePixels(plotRect);
  scale_.SetRange(std::min(atStart, atEnd), std::max(atStart, atEnd));
}
