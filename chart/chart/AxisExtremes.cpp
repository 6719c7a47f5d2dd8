// What the axes of a panel ask of its series.

#include <algorithm>
#include <cmath>

#include "TCustomAxisPanel.h"

namespace {

// Keeps the smallest or the largest of some values.
class Extreme {
 public:
  explicit Extreme(bool highest) : highest_(highest) {}
  void Take(double value) {
    if (!std::isfinite(value)) return;
    if (isEmpty_ || (highest_ ? value > value_ : value < value_)) value_ = value;
    isEmpty_ = false;
  }
  double Value() const { return value_; }

 private:
  double value_ = 0;
  bool highest_;
  bool isEmpty_ = true;
};

}  // namespace

void TCustomAxisPanel::AxisDying(TChartAxis* axis) {
  std::erase(axes_, axis);
  // Whoever stood on it has lost the link already.
  for (TChartSeries* series : series_) {
    if (series->HorizAxis() == aCustomHorizAxis && !series->CustomHorizAxis())
      series->SetCustomHorizAxis(nullptr);
    if (series->VertAxis() == aCustomVertAxis && !series->CustomVertAxis())
      series->SetCustomVertAxis(nullptr);
  }
}

bool TCustomAxisPanel::IsAxisVisible(const TChartAxis* axis) const {
  if (!axisVisible_ || !axis->Visible()) return false;
  if (axis->IsDepthAxis()) return View3D();
  if (ActiveSeriesCount() == 0) return true;
  for (const TChartSeries* series : series_) {
    if (!series->Active()) continue;
    if (!series->UsesAxes()) return false;
    if (series->BoundToAxis(axis)) return true;
  }
  return false;
}

bool TCustomAxisPanel::CountsForAxis(const TChartSeries* series, const TChartAxis* axis) const {
  if (series->Active()) return true;
  return std::none_of(series_.begin(), series_.end(), [axis](const TChartSeries* other) {
    return other->Active() && other->BoundToAxis(axis);
  });
}

double TCustomAxisPanel::LowestValueOf(TChartAxis* axis) {
  return ExtremeOf(axis, false);
}

double TCustomAxisPanel::HighestValueOf(TChartAxis* axis) {
  return ExtremeOf(axis, true);
}

double TCustomAxisPanel::LowestPositiveValueOf(const TChartAxis* axis) const {
  double lowest = INFINITY;
  for (const TChartSeries* series : series_) {
    const TChartValueList* values = series->AxisValueList(axis);
    if (!values || !CountsForAxis(series, axis)) continue;
    for (int i = 0; i < values->Count(); ++i)
      if (values->ValueAt(i) > 0 && !series->IsNull(i))
        lowest = std::min(lowest, values->ValueAt(i));
  }
  return lowest;
}

double TCustomAxisPanel::ExtremeOf(TChartAxis* axis, bool highest) {
  Extreme extreme(highest);
  if (const auto* depthAxis = Cast<TChartDepthAxis>(axis)) {
    if (depthAxis->EffectiveLabelStyle() != talValue && depthAxis->LabelsAsSeriesTitles())
      return highest ? highestZOrder_ + 0.5 : -0.5;
    for (TChartSeries* series : series_)
      if (series->Active()) extreme.Take(highest ? series->HighestZ() : series->LowestZ());
    return extreme.Value();
  }
  const bool isX = axis->Horizontal();
  const TChartSeries* longest = nullptr;
  for (TChartSeries* series : series_) {
    if (!series->BoundToAxis(axis) || series->PointCount() == 0 || !CountsForAxis(series, axis))
      continue;
    if (!longest || series->PointCount() > longest->PointCount()) longest = series;
    const TChartPage::Range page = pages_->PointsOf(series);
    if (pages_->IsPaging() && pages_->AutoScale()) {
      for (int i = page.first; i <= page.last; ++i)
        if (series->IsFinite(i)) extreme.Take(isX ? series->PointX(i) : series->PointY(i));
    } else if (isX) {
      extreme.Take(highest ? series->HighestX() : series->LowestX());
    } else {
      extreme.Take(highest ? series->HighestY() : series->LowestY());
    }
  }
  // The axis of the positions shows one page.
  if (pages_->IsPaging() && longest && longest->MainIsY() == isX)
    return ExtremeOfPage(longest, isX, highest);
  return extreme.Value();
}

double TCustomAxisPanel::ExtremeOfPage(const TChartSeries* series, bool isX, bool highest) const {
  const TChartValueList& values = isX ? *series->XValues() : *series->YValues();
  const TChartPage::Range page = pages_->PointsOf(series);
  const double first = values[page.first];
  const double last = values[page.last];
  if (!highest) return first;
  const int count = page.last - page.first + 1;
  const int full = pages_->MaxPointsPerPage();
  if (pages_->ScaleLastPage() || count >= full) return last;
  // As wide as a full page.
  return last == first ? first + static_cast<double>(full) / count
                       : first + full * (last - first) / count;
}
