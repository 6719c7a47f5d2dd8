#include "AxisLabels.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"

namespace {

constexpr double kMostLabels = 10000;
constexpr int kMostAskedLabels = 2001;

int SideOf(double distance) {
  constexpr double kNearlyNothing = 1e-6;
  return distance > kNearlyNothing ? 1 : distance < -kNearlyNothing ? -1 : 0;
}

class LabelMaker {
 public:
  explicit LabelMaker(TChartAxis& axis)
      : axis_(axis), chart_(*axis.ParentChart()), scale_(axis.Scale()) {}

  AxisLabels Make() {
    if (!axis_.Items()->IsAutomatic()) {
      AddItems();
      return std::move(result_);
    }
    const TAxisLabelStyle style = axis_.EffectiveLabelStyle();
    const auto* depthAxis = Cast<TChartDepthAxis>(&axis_);
    if (style == talNone) return {};
    if (style == talValue)
      AddValues();
    else if (style == talText && depthAxis && depthAxis->LabelsAsSeriesTitles())
      AddSeriesTitles();
    else
      AddPoints(style);
    return std::move(result_);
  }

 private:
  std::string TextOf(double value) {
    std::string text = axis_.LabelText(value);
    axis_.StopIfDying();
    return text;
  }

  void AddItems() {
    const auto items = axis_.Items()->Items();
    for (const auto& item : items) {
      if (!scale_.Contains(item->Value)) continue;
      const std::string text = item->Text.empty() ? TextOf(item->Value) : item->Text;
      Place(item->Value, scale_.ValueToPixel(item->Value), text, item);
    }
  }

  void AddValues() {
    if (chart_.OnGetNextAxisLabel && AddAskedValues()) return;
    if (scale_.Logarithmic && axis_.Increment() == 0) return AddPowers();
    for (double value : LabelValuesOf(axis_)) AddValue(value);
  }

  // False when the program leaves the labels to the axis.
  bool AddAskedValues() {
    constexpr double kTolerance = 1e-7;
    double value = scale_.Minimum;
    for (int i = 0; i < kMostAskedLabels; ++i) {
      bool stop = true;
      chart_.OnGetNextAxisLabel(&axis_, i, value, stop);
      axis_.StopIfDying();
      if (stop) return i > 0;
      if (!(value >= scale_.Minimum - kTolerance && value <= scale_.Maximum + kTolerance)) break;
      AddValue(value);
    }
    return true;
  }

  void AddPowers() {
    const double base = axis_.LogarithmicBase();
    if (!axis_.HasRange() || scale_.Maximum <= 0) return;
    const double exponent =
        scale_.Minimum > 0 ? std::nearbyint(std::log(scale_.Minimum) / std::log(base)) : -1;
    const double start = scale_.Minimum > 0 ? std::pow(base, exponent) : 0.1;
    if (axis_.StepsByBase()) {
      double value = start;
      for (int i = 0; value <= scale_.Maximum && i < kMostLabels; ++i, value *= base)
        if (value >= scale_.Minimum) AddValueWithRoom(value);
    }
    if (!result_.labels.empty()) return;
    // Less than a power is shown.
    for (double value : LabelValuesOf(axis_)) AddValueWithRoom(value);
  }

  void AddValueWithRoom(double value) {
    if (TakeRoom(scale_.ValueToPixel(value), TextOf(value))) AddValue(value);
  }

  void AddValue(double value) {
    const int pixel = scale_.ValueToPixel(value);
    const bool isInside = pixel > scale_.StartPixel && pixel < scale_.EndPixel;
    const bool isOnAxis = pixel >= scale_.StartPixel && pixel <= scale_.EndPixel;
    if (!isInside && !(axis_.LabelsOnAxis() && isOnAxis)) return;
    // Of several at one place only one can be read.
    if (!result_.labels.empty() && result_.labels.back().pixel == pixel) return;
    Place(value, pixel, axis_.Labels() ? TextOf(value) : "");
  }

  void AddSeriesTitles() {
    const int last = std::min(Trunc(scale_.Maximum), chart_.SeriesCount() - 1);
    for (int i = std::max(Trunc(scale_.Minimum), 0); i <= last && i < chart_.SeriesCount(); ++i) {
      const double value = scale_.Maximum - i - 0.5;
      std::string text = chart_.GetSeries(i)->TitleOrName();
      chart_.OnGetAxisLabel(&axis_, nullptr, i, text);
      axis_.StopIfDying();
      Place(value, scale_.ValueToPixel(value), text);
    }
  }

  // The points' own labels, as many as have room.
  void AddPoints(TAxisLabelStyle style) {
    std::vector<TChartSeries*> all;
    int first = 0;
    int last = -1;
    for (TChartSeries* series : chart_.SeriesList()) {
      if (!series->Active() || !series->BoundToAxis(&axis_)) continue;
      series->FindVisibleRange();
      if (series->FirstVisible() < 0) continue;
      first = all.empty() ? series->FirstVisible() : std::min(first, series->FirstVisible());
      last = std::max(last, series->LastVisible());
      all.push_back(series);
    }
    for (int i = first; i <= last; ++i)
      for (TChartSeries* series : all)
        if (series->ParentChart() == &chart_ && i < series->PointCount())
          AddPoint(series, i, style);
  }

  void AddPoint(TChartSeries* series, int index, TAxisLabelStyle style) {
    if (!series->IsFinite(index)) return;
    const double position = axis_.IsDepthAxis()  ? series->ComputedZOrder()
                            : axis_.Horizontal() ? series->PointX(index)
                                                 : series->PointY(index);
    if (!scale_.Contains(position)) return;
    std::string text = style == talMark   ? series->MarkText(index)
                       : style == talText ? series->PointLabel(index)
                                          : TextOf(position);
    if (series->ParentChart() == &chart_) chart_.OnGetAxisLabel(&axis_, series, index, text);
    axis_.StopIfDying();
    if (text.empty()) return;
    const int pixel = scale_.ValueToPixel(position);
    if (!axis_.TickOnLabelsOnly()) AddTick(pixel);
    if (TakeRoom(pixel, text)) Place(position, pixel, text);
  }

  // Slanted texts lie beside each other or behind each other, whichever is shorter.
  int SizeAlongAxis(TSize text) const {
    const int angle = std::abs(axis_.LabelsAngle() - (axis_.Horizontal() ? 0 : 90)) % 180;
    if (angle == 0) return text.cx;
    if (angle == 90) return text.cy;
    const double radians = angle * std::numbers::pi / 180;
    return Round(std::min(text.cx / std::abs(std::cos(radians)), text.cy / std::sin(radians)));
  }

  // False when the label would touch the one before it in its row.
  bool TakeRoom(int pixel, const std::string& text) {
    const int separation = axis_.LabelsSeparation();
    if (separation == 0) return true;
    const TSize extent = axis_.LabelExtent(text);
    const int size = SizeAlongAxis(extent);
    const int half = (size + Trunc(size * separation * 0.02)) / 2;
    const TurnedLabel turned(axis_, axis_.LabelsAngle(), axis_.Outward(1));
    const int place = turned.PlaceInside(axis_, pixel, extent);
    Label& before = previous_[axis_.LabelsAlternate() ? result_.labels.size() % 2 : 0];
    const double distance = std::abs((place - before.place) * axis_.ShownScale());
    if (before.half >= 0 && distance < half + before.half) return false;
    before = {place, half};
    return true;
  }

  void Place(double value, int pixel, const std::string& text,
             const std::shared_ptr<const TAxisItem>& item = nullptr) {
    TTeeShape* format = item ? axis_.Items()->FormatOf(*item) : axis_.Items()->Format();
    if (format->Visible() || !axis_.Labels() || !axis_.TickOnLabelsOnly()) AddTick(pixel);
    if (format->Visible()) result_.labels.push_back({value, pixel, text, format, item});
  }

  void AddTick(int pixel) {
    std::vector<int>& ticks = result_.ticks;
    if (ticks.empty() || ticks.back() != pixel) ticks.push_back(pixel);
  }

  TChartAxis& axis_;
  TCustomAxisPanel& chart_;
  const AxisScale& scale_;
  AxisLabels result_;
  struct Label {
    int place = 0;
    int half = -1;  // of its size; -1: none yet
  };
  Label previous_[2];  // of each row
};

// The highest value that a label can have.
double FirstLabelValue(TChartAxis& axis, double increment, int stepIndex) {
  const AxisScale& scale = axis.Scale();
  if (stepIndex >= kDayStep && stepIndex <= kYearStep)
    return RoundDate(stepIndex, scale.Maximum, increment);
  if (!axis.RoundFirstLabel() || !axis.HasRange()) return scale.Maximum;
  return increment * std::trunc(scale.Maximum / increment);
}

std::vector<double> ValuesInSteps(TChartAxis& axis, double increment) {
  const AxisScale& scale = axis.Scale();
  const int stepIndex = axis.FindLabelStep(increment);
  double value = FirstLabelValue(axis, increment, stepIndex);
  while (value > scale.Maximum && axis.StepLabelValue(false, value, stepIndex, increment)) {
  }
  std::vector<double> values;
  // Sums of steps end a little beside the minimum.
  const double limit = scale.Minimum - std::abs(scale.Minimum) * 1e-12 - scale.Range * 1e-12;
  while (value >= limit && values.size() < kMostLabels) {
    values.push_back(std::abs(value) < increment * 1e-9 ? 0 : value);
    if (!axis.HasRange() || !axis.StepLabelValue(false, value, stepIndex, increment)) break;
  }
  return values;
}

}  // namespace

TurnedLabel::TurnedLabel(const TChartAxis& axis, int angle, int outward)
    : isHorizontal(axis.Horizontal() && !axis.IsDepthAxis()) {
  const double radians = angle * std::numbers::pi / 180;
  alongX = downY = std::cos(radians);
  downX = std::sin(radians);
  alongY = -downX;
  alongSide = SideOf(outward * (isHorizontal ? alongY : alongX));
  downSide = SideOf(outward * (isHorizontal ? downY : downX));
}

int TurnedLabel::PlaceInside(const TChartAxis& axis, int place, TSize text) const {
  const double along = isHorizontal ? alongX : alongY;
  const double down = isHorizontal ? downX : downY;
  const int middle = Round(place + (along * alongSide * text.cx + down * downSide * text.cy) / 2.0);
  const int size = Round(std::abs(along) * text.cx + std::abs(down) * text.cy);
  return place + axis.LabelPlace(middle, size) - middle;
}

AxisLabels LabelsOf(TChartAxis& axis) {
  axis.ParentChart()->DrawSurface()->AssignFont(axis.LabelsFont());
  return LabelMaker(axis).Make();
}

std::vector<double> LabelValuesOf(TChartAxis& axis) {
  const AxisScale& scale = axis.Scale();
  double increment = axis.LabelIncrement();
  if (!(increment > 0) || scale.Range / increment >= kMostLabels) return {};
  std::vector<double> values = ValuesInSteps(axis, increment);
  while (values.size() > 1 && !axis.CanReadLabels(values, increment)) {
    increment = axis.CoarserStep(increment);
    std::vector<double> fewer;
    if (std::isfinite(increment)) fewer = ValuesInSteps(axis, increment);
    // One label is better than none.
    if (fewer.empty()) fewer.push_back(values[values.size() / 2]);
    values = std::move(fewer);
  }
  return values;
}
