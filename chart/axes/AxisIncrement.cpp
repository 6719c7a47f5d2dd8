// The step between the labels of an axis, by the room that they need.

#include <algorithm>
#include <cmath>

#include "Guards.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"

namespace {

constexpr double kLeastIncrement = 1e-12;
constexpr double kMostDateSteps = 1e6;

}  // namespace

double TChartAxis::LabelIncrement() {
  chart_->DrawSurface()->AssignFont(LabelsFont());
  double increment = IncrementForSamples();
  if (!labelsAlternate_ && increment_ == 0 && increment >= 2) {
    // The labels will be whole numbers, which are shorter.
    const ScopedValue whole(increment_, 1.0);
    increment = IncrementForSamples();
  }
  if (!labelsAlternate_) return increment;
  return increment / (Logarithmic() ? logarithmicBase_ : 2);
}

double TChartAxis::IncrementForSamples() {
  double low = scale_.Minimum;
  double high = scale_.Maximum;
  if (roundFirstLabel_ && increment_ != 0) {
    low = increment_ * std::nearbyint(low);
    high = increment_ * std::trunc(high);
  }
  double middle = (low + high) / 2;
  // With as many digits as the labels can get.
  while (middle != 0 && std::isfinite(middle) && middle == std::trunc(middle)) middle /= 2;
  int size = std::max({LabelSizeOf(middle), LabelSizeOf(high), LabelSizeOf(low)});
  if (increment_ != 0)
    size = std::max({size, LabelSizeOf(high - increment_), LabelSizeOf(low + increment_)});
  return IncrementForLabelSize(size);
}

int TChartAxis::LabelSizeOf(double value) {
  if (ignoresLabelSize_) return 1;
  const std::string text = LabelText(value);
  StopIfDying();
  const TSize extent = LabelExtent(text);
  const bool liesAcross = std::abs(labelsAngle_) % 180 == (Horizontal() ? 90 : 0);
  return liesAcross ? extent.cy : extent.cx;
}

double TChartAxis::IncrementForLabelSize(int size) {
  int maxLabels = 1;
  const double length = scale_.Length() * std::abs(ShownScale());
  if (size > 0 && length > 0) {
    const int gap = labelsSeparation_ > 0 ? Round(labelsSeparation_ / 100.0 * size) : 0;
    maxLabels = Round(length / (size + gap));
  }
  return IncrementForLabelCount(maxLabels);
}

double TChartAxis::IncrementForLabelCount(int maxLabels) {
  const bool isDateTime = IsDateTime();
  if (maxLabels < 1) return isDateTime ? DateTimeStep(kMicrosecondStep) : kLeastIncrement;
  return isDateTime ? DateTimeIncrement(maxLabels) : NumericIncrement(maxLabels);
}

double TChartAxis::DateTimeIncrement(int maxLabels) const {
  const double range = scale_.Range;
  double step = std::max({DateTimeStep(kMicrosecondStep), increment_, range / kMostDateSteps});
  while (std::nearbyint(range / step) > maxLabels) step = CoarserStep(step);
  return std::isfinite(step) ? step : range;
}

double TChartAxis::CoarserStep(double step) const {
  if (!IsDateTime()) return NiceStep(step);
  // Nice numbers of seconds, not of days.
  const double second = DateTimeStep(kSecondStep);
  if (step < 5 * second) return NiceStep(step / second) * second;
  return step >= DateTimeStep(kYearStep) ? step * 2 : NextDateTimeStep(step);
}

bool TChartAxis::CanReadLabels(const std::vector<double>& values, double increment) {
  // As far as the next ones beyond the ends: "1" at 0.5 and a date at noon would mislead.
  const int step = FindLabelStep(increment);
  for (const bool up : {true, false}) {
    const double last = up ? values.front() : values.back();
    double next = last;
    if (StepLabelValue(up, next, step, increment) && ValueText(next) == ValueText(last))
      return false;
  }
  for (std::size_t i = 1; i < values.size(); ++i)
    if (ValueText(values[i]) == ValueText(values[i - 1])) return false;
  if (ignoresLabelSize_ || labelsSeparation_ == 0) return true;
  struct Label {
    int place = 0;
    int size = 0;
  };
  Label previous[2];  // of each row
  const std::size_t rows = labelsAlternate_ ? 2 : 1;
  for (std::size_t i = 0; i < values.size(); ++i) {
    Label& before = previous[i % rows];
    const int size = LabelSizeOf(values[i]);
    const int place = LabelPlace(scale_.ValueToPixel(values[i]), size);
    const double room = (size + before.size) / 2.0 * (1 + labelsSeparation_ / 100.0);
    if (i >= rows && std::abs((place - before.place) * ShownScale()) < std::floor(room))
      return false;
    before = {place, size};
  }
  return true;
}

double TChartAxis::ShownScale() const {
  if (IsDepthAxis()) return 1;
  constexpr int kFar = 10000;
  const TTeeCanvas3D* canvas = chart_->DrawSurface();
  const TPoint start = canvas->ProjectPoint(0, 0, 0);
  const double distance = Horizontal() ? canvas->ProjectPoint(kFar, 0, 0).X - start.X
                                       : canvas->ProjectPoint(0, kFar, 0).Y - start.Y;
  return distance == 0 ? 1.0 / kFar : distance / kFar;
}

int TChartAxis::LabelPlace(int pixel, int size) const {
  if (IsDepthAxis()) return pixel;
  const TRect& bounds = chart_->PanelBounds();
  const int gap = Horizontal() ? 2 : 0;  // above and below their letters texts have one themselves
  const int frame = chart_->FrameWidth() + gap;
  const TTeeCanvas3D* canvas = chart_->DrawSurface();
  const int shown = Horizontal() ? canvas->ProjectPoint(pixel, labelsPos_, depthPixel_).X
                                 : canvas->ProjectPoint(labelsPos_, pixel, depthPixel_).Y;
  const int half = (size + 1) / 2;
  const int first = (Horizontal() ? bounds.Left : bounds.Top) + frame + half;
  const int last = (Horizontal() ? bounds.Right : bounds.Bottom) - frame - half;
  if (last < first) return pixel;
  return pixel + Round((std::clamp(shown, first, last) - shown) / ShownScale());
}

double TChartAxis::NumericIncrement(int maxLabels) const {
  const double range = std::abs(scale_.Range);
  const bool growsByBase = StepsByBase();
  double step = 1;
  if (increment_ > 0) {
    step = increment_;
  } else if (range != 0) {
    step = range / (maxLabels + 1);
    if (growsByBase)
      step =
          std::pow(logarithmicBase_, std::nearbyint(std::log(step) / std::log(logarithmicBase_)));
    if (range >= 1.1 && HasFewPoints(maxLabels)) step = std::max(step, 1.0);
  }
  step = std::max(step, kLeastIncrement);
  if (labelsSeparation_ >= 1)
    while (step <= range && std::nearbyint(range / step) > maxLabels)
      step = growsByBase ? step * logarithmicBase_ : NiceStep(step);
  return std::isfinite(step) ? step : range;
}

// Points one by one are labelled at their whole positions.
bool TChartAxis::HasFewPoints(int maxLabels) const {
  return std::any_of(chart_->SeriesList().begin(), chart_->SeriesList().end(),
                     [&](const TChartSeries* series) {
                       return series->Active() && series->MainIsY() == Horizontal() &&
                              series->BoundToAxis(this) && series->PointCount() <= maxLabels;
                     });
}

int TChartAxis::FindLabelStep(double increment) const {
  if (!exactDateTime_ || !IsDateTime()) return kNoDateStep;
  if (increment >= DateTimeStep(kYearStep)) return kYearStep;
  // 31 days are a month, and 92 three.
  constexpr double kTolerance = 0.035;
  for (int i = kMonthStep; i < kYearStep; ++i)
    if (std::abs(increment / DateTimeStep(i) - 1) < kTolerance) return i;
  const int index = FindDateTimeStep(increment);
  return increment_ != 0 || index == kHalfMonthStep ? index : kNoDateStep;
}

bool TChartAxis::StepLabelValue(bool up, double& value, int stepIndex, double step) const {
  const bool isExact = exactDateTime_ && stepIndex >= kHalfMonthStep && IsDateTime();
  const double next = StepDate(value, isExact, up, stepIndex, step);
  if (next == value || !std::isfinite(next)) return false;
  value = next;
  return true;
}
