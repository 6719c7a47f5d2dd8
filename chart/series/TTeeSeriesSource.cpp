#include "TTeeSeriesSource.h"

#include "Guards.h"
#include "Published.h"

std::span<const Published> TTeeSeriesSource::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(false),
      PROPERTY(Series),
  };
  return items;
}

void TTeeSeriesSource::Destroy() {
  Deactivate();
  SetSeries(nullptr);
}

void TTeeSeriesSource::FreeParts() {
  PutSeries(nullptr);  // the series' handlers may have raised
}

void TTeeSeriesSource::Loaded() {
  Inherited::Loaded();
  Refresh();
}

void TTeeSeriesSource::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation == opRemove && component == series_) series_ = nullptr;
}

void TTeeSeriesSource::SetActive(bool value) {
  if (active_ == value) return;
  const MessageScope memory;  // the series' handlers may free both
  if (series_ && value && !IsIn(csLoading)) LoadPoints();
  if (series_ && !value) series_->Clear();
  active_ = value;
}

void TTeeSeriesSource::Deactivate() {
  if (!IsIn(csLoading)) SetActive(false);
}

void TTeeSeriesSource::Refresh() {
  if (active_ && series_ && !IsIn(csLoading)) LoadPoints();
}

void TTeeSeriesSource::PutSeries(TChartSeries* value) {
  if (series_ == value) return;
  if (series_) {
    series_->RemoveFreeNotification(this);
    series_->ForgetSource(this);
  }
  series_ = value;
  if (series_) series_->FreeNotification(this);
}

void TTeeSeriesSource::SetSeries(TChartSeries* value) {
  if (series_ == value) return;
  const MessageScope scope;
  Deactivate();
  if (value) return value->SetDataSource(this);  // which takes it, or refuses
  if (series_) series_->RemoveDataSource(this);
  PutSeries(nullptr);
}
