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
  Change(automatic_, value);
  // One end may have been set alone before.
  if (!chart_->IsIn(csLoading)) automaticMinimum_ = automaticMaximum_ = value;
}

void TChartAxis::Loaded() {
  if (!automatic_ && automaticMinimum_ && automaticMaximum_)
    automaticMinimum_ = automaticMaximum_ = false;
}

void TChartAxis::SetAutomaticMinimum(bool value) {
  if (Change(automaticMinimum_, value)) automatic_ = value && automaticMaximum_;
}

void TChartAxis::SetAutomaticMaximum(bool value) {
  if (Change(automaticMaximum_, value)) automatic_ = value && automaticMinimum_;
}

// An end that follows the series, or what somebody zooms to, is no limit for the other.
void TChartAxis::SetMinimum(double value) {
  const Range own = OwnRange();
  if (value > own.maximum && !own.automaticMaximum && !chart_->IsIn(csLoading))
    throw AxisException(kAxisMinimumRange);
  SetAutomaticMinimum(false);
  Change(minimum_, value);
}

void TChartAxis::SetMaximum(double value) {
  const Range own = OwnRange();
  if (value < own.minimum && !own.automaticMinimum && !chart_->IsIn(csLoading))
    throw AxisException(kAxisMaximumRange);
  SetAutomaticMaximum(false);
  Change(maximum_, value);
}

void TChartAxis::SetMinMax(double minimum, double maximum) {
  if (minimum > maximum) std::swap(minimum, maximum);
  if (maximum - minimum < kShortestRange) maximum = minimum + kShortestRange;
  SetRange({false, false, false, minimum, maximum});
  // Several moves of the mouse may come before the next pass.
  scale_.SetRange(minimum, maximum);
  RequestRepaint();
}

TChartAxis::Range TChartAxis::GetRange() const {
  return {automatic_, automaticMinimum_, automaticMaximum_, minimum_, maximum_};
}

void TChartAxis::SetRange(const Range& range) {
  automatic_ = range.automatic;
  automaticMinimum_ = range.automaticMinimum;
  automaticMaximum_ = range.automaticMaximum;
  minimum_ = range.minimum;
  maximum_ = range.maximum;
}

void TChartAxis::Zoom(double minimum, double maximum) {
  own_ = OwnRange();
  SetMinMax(minimum, maximum);
  zoomed_ = GetRange();
}

void TChartAxis::UndoZoom() {
  SetRange(OwnRange());
  zoomed_.reset();
}

TChartAxis::Range TChartAxis::OwnRange() const {
  Range range = GetRange();
  if (!zoomed_) return range;
  if (!range.automaticMinimum && range.minimum == zoomed_->minimum) {
    range.automaticMinimum = own_.automaticMinimum;
    range.minimum = own_.minimum;
  }
  if (!range.automaticMaximum && range.maximum == zoomed_->maximum) {
    range.automaticMaximum = own_.automaticMaximum;
    range.maximum = own_.maximum;
  }
  range.automatic = range.automaticMinimum && range.automaticMaximum;
  return range;
}

void TChartAxis::Scroll(double offset, bool checkLimits) {
  if (checkLimits) {
    const bool goesOn = offset > 0 ? chart_->HighestValueOf(this) > maximum_
                                   : offset < 0 && chart_->LowestValueOf(this) < minimum_;
    if (!goesOn) return;
  }
  const bool isZoomed = IsZoomed();
  SetRange({false, false, false, minimum_ + offset, maximum_ + offset});
  if (isZoomed) {
    // What people look at goes along, and so does what they come back to.
    own_.minimum += offset;
    own_.maximum += offset;
    zoomed_ = GetRange();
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
  if (automatic_ || automaticMaximum_) maximum_ = chart_->HighestValueOf(this);
  if (automatic_ || automaticMinimum_) minimum_ = chart_->LowestValueOf(this);
  scale_.IsDepth = IsDepthAxis();
  // A fixed end may lie beyond all values.
  scale_.SetRange(std::min(minimum_, maximum_), std::max(minimum_, maximum_));
  if (scale_.Logarithmic && scale_.Minimum <= 0 && scale_.Maximum > 0) {
    // Such an axis has no 0: it begins at the smallest value that it can show.
    const double least = chart_->LowestPositiveValueOf(this);
    scale_.SetRange(least < scale_.Maximum ? least : scale_.Maximum / 10, scale_.Maximum);
  }
  UpdateDepthPixel();
  RoundRange();
}

void TChartAxis::RoundRange() {
  const bool roundsMaximum = maximumRound_ && (automatic_ || automaticMaximum_);
  const bool roundsMinimum = minimumRound_ && (automatic_ || automaticMinimum_);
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
