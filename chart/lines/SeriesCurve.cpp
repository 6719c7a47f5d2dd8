#include "SeriesCurve.h"

#include <algorithm>

#include "TBSpline.h"
#include "TChartAxis.h"
#include "TCustomSeries.h"

namespace {

constexpr int kMostParts = 8;  // of the line between two points
constexpr int kMostSteps = 600;

double Between(double value, double a, double b) {
  return std::clamp(value, std::min(a, b), std::max(a, b));
}

}  // namespace

SeriesCurve::SeriesCurve(const TCustomSeries& series) {
  const int count = series.PointCount();
  if (!series.SmoothCurve() || series.Stairs() || count < 3) return;
  stepsPerPiece_ = std::min(kMostSteps / count, kMostParts) - 1;
  if (stepsPerPiece_ < 1) return;
  starts_.assign(static_cast<std::size_t>(count), -1);
  std::vector<int> run;
  for (int i = 0; i < count; ++i) {
    if (series.IsDrawn(i)) {
      run.push_back(i);
    } else if (series.TreatNulls() == tnDontPaint) {
      AddRun(series, run);
      run.clear();
    }
  }
  AddRun(series, run);
}

void SeriesCurve::AddRun(const TCustomSeries& series, std::span<const int> run) {
  if (run.size() < 3) return;
  std::vector<Step> points;
  TBSpline values;
  TBSpline bases;
  for (const int i : run) {
    points.push_back({series.NotMandatoryList()->ValueAt(i),
                      series.StackedValue(i, series.MandatoryList()->ValueAt(i)),
                      series.StackedValue(i, 0)});
    values.Append({points.back().position, points.back().value});
    bases.Append({0, points.back().base});
  }
  values.SetPassThrough(true);
  bases.SetPassThrough(true);
  const TChartAxis* axis = series.MandatoryAxis();
  const bool isLogarithmic = axis && axis->Logarithmic();
  const double last = static_cast<double>(run.size()) - 1;
  for (std::size_t i = 1; i < run.size(); ++i) {
    const Step& from = points[i - 1];
    const Step& to = points[i];
    starts_[static_cast<std::size_t>(run[i])] = static_cast<int>(steps_.size());
    for (int part = 1; part <= stepsPerPiece_; ++part) {
      const double place = static_cast<double>(i) - 1 + part / (stepsPerPiece_ + 1.0);
      const TBSpline::Point point = values.At(place / last);
      // The line never turns back, and has nothing below 0 where an axis has no such values.
      steps_.push_back({Between(point.x, from.position, to.position),
                        isLogarithmic ? Between(point.y, from.value, to.value) : point.y,
                        bases.At(place / last).y});
    }
  }
}

std::span<const SeriesCurve::Step> SeriesCurve::StepsTo(int index) const {
  if (index >= static_cast<int>(starts_.size())) return {};
  const int start = starts_[static_cast<std::size_t>(index)];
  if (start < 0) return {};
  return Steps().subspan(static_cast<std::size_t>(start), static_cast<std::size_t>(stepsPerPiece_));
}
