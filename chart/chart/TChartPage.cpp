#include "TChartPage.h"

#include <algorithm>
#include <array>

#include "ChartStrings.h"
#include "Published.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TChartPage::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoScale).Default(false),
      PROPERTY(Current).Default(1),
      PROPERTY(MaxPointsPerPage).Default(0),
      PROPERTY(ScaleLastPage).Default(true),
  };
  return items;
}

void TChartPage::Assign(TPersistent* source) {
  auto* other = Cast<TChartPage>(source);
  if (!other) return Inherited::Assign(source);
  SetAutoScale(other->autoScale_);
  SetMaxPointsPerPage(other->maxPointsPerPage_);
  SetCurrent(other->current_);
  SetScaleLastPage(other->scaleLastPage_);
}

void TChartPage::SetAutoScale(bool value) {
  panel_->StoreValue(autoScale_, value);
}

void TChartPage::SetScaleLastPage(bool value) {
  panel_->StoreValue(scaleLastPage_, value);
}

void TChartPage::SetCurrent(int value) {
  // The points may come after the page.
  if (!panel_->IsIn(csLoading)) value = std::min(value, Count());
  if (panel_->StoreValue(current_, std::max(value, 1))) PageChanged();
}

void TChartPage::SetMaxPointsPerPage(int value) {
  if (value < 0) throw ChartException(kMaxPointsPerPageRange);
  if (!panel_->StoreValue(maxPointsPerPage_, value) || panel_->IsIn(csLoading)) return;
  if (Count() < current_)
    SetCurrent(Count());
  else
    PageChanged();
}

void TChartPage::PageChanged() {
  const Alive alive(this);
  TChartChangePage event;
  panel_->BroadcastEvent(event);
  if (alive) panel_->OnPageChange(this);
}

int TChartPage::Count() const {
  if (!IsPaging() || panel_->SeriesCount() == 0) return 1;
  const bool isHorizontal = panel_->GetSeries(0)->MainIsY();
  const std::array axes = isHorizontal ? std::array{panel_->BottomAxis(), panel_->TopAxis()}
                                       : std::array{panel_->RightAxis(), panel_->LeftAxis()};
  int most = 1;
  for (const TChartAxis* axis : axes)
    for (const TChartSeries* series : panel_->SeriesList())
      if (series->BoundToAxis(axis) && panel_->CountsForAxis(series, axis))
        most = std::max(most, series->PointCount());
  return (most - 1) / maxPointsPerPage_ + 1;
}

TChartPage::Range TChartPage::PointsOf(const TChartSeries* series) const {
  const int count = series->PointCount();
  if (!IsPaging() || count == 0) return {0, count - 1};
  const int page = std::min(current_ - 1, (count - 1) / maxPointsPerPage_);
  const int first = page * maxPointsPerPage_;
  return {first, first + std::min(maxPointsPerPage_, count - first) - 1};
}
