// Where a series' points come from when the program does not add them: other series, a function of
// them, a source component, or samples while a form is designed.

#include <algorithm>
#include <cmath>

#include "ChartSettings.h"
#include "ChartStrings.h"
#include "Dates.h"
#include "EventLoop.h"
#include "Format.h"
#include "Guards.h"
#include "Living.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TSeriesMarks.h"
#include "TTeeFunction.h"
#include "TTeeSeriesSource.h"

// --- Links ---

void TChartSeries::SetDataSource(TComponent* value) {
  if (!value) {
    if (DataSource()) RemoveDataSource(DataSource());
    return;
  }
  if (value == DataSource()) return;
  const Alive alive(this);  // handlers may free both
  // A stored series may have lost its chart.
  const bool isValid = ParentChart() ? ParentChart()->IsValidDataSource(this, value)
                                     : AcceptsSource(value) || IsIn(csLoading);
  if (!alive || value->IsDying()) return;
  if (!isValid && !ParentChart()) throw ChartException(kNoParentChart);
  if (!isValid)
    throw ChartException(Format(kNoValidDataSource, value->Name().empty()
                                                        ? std::string(value->ClassName())
                                                        : value->Name()));
  AddDataSource(value, true);
}

bool TChartSeries::AcceptsSource(TComponent* source) const {
  auto* series = Cast<TChartSeries>(source);
  return series && series != this && (!function_ || function_->AcceptsSource(series));
}

void TChartSeries::CheckCircle(const TChartSeries* source) const {
  if (source == this) throw ChartException(kCircularSeries);
  for (TComponent* next : source->dataSources_)
    if (const auto* series = Cast<TChartSeries>(next)) CheckCircle(series);
}

int TChartSeries::AddDataSource(TComponent* source, bool replaces) {
  const Alive alive(this);
  if (std::find(dataSources_.begin(), dataSources_.end(), source) != dataSources_.end()) return -1;
  auto* series = Cast<TChartSeries>(source);
  if (series) CheckCircle(series);
  if (replaces && !IsIn(csLoading)) ClearDataSources();
  if (!alive || source->IsDying()) return -1;
  dataSources_.push_back(source);
  hasManualData_ = false;
  if (series) {
    series->dependents_.push_back(this);
  } else {
    source->FreeNotification(this);
    if (auto* component = Cast<TTeeSeriesSource>(source)) TakeSource(component);
  }
  CheckDataSource();
  return static_cast<int>(dataSources_.size()) - 1;
}

// It may have filled another series until now.
void TChartSeries::TakeSource(TTeeSeriesSource* source) {
  if (source->Series() == this) return;
  const bool wasActive = source->Active();
  source->Deactivate();
  // A handler may have taken it away again.
  const bool isListed =
      std::find(dataSources_.begin(), dataSources_.end(), source) != dataSources_.end();
  if (!isListed) return;
  source->PutSeries(this);
  if (wasActive) source->Activate();
}

void TChartSeries::DetachFromSources() {
  for (TComponent* source : std::exchange(dataSources_, {})) Detach(source);
}

void TChartSeries::Detach(TComponent* source) {
  if (auto* series = Cast<TChartSeries>(source)) {
    std::erase(series->dependents_, this);
    return;
  }
  source->RemoveFreeNotification(this);
  auto* component = Cast<TTeeSeriesSource>(source);
  if (component && component->Series() == this) component->PutSeries(nullptr);
}

void TChartSeries::ClearDataSources() {
  if (dataSources_.empty()) return;
  DetachFromSources();
  if (!hasManualData_) Clear();
}

void TChartSeries::RemoveDataSource(TComponent* source) {
  const MessageScope scope;
  const auto place = std::find(dataSources_.begin(), dataSources_.end(), source);
  if (place == dataSources_.end()) return;
  if (place == dataSources_.begin()) {
    ClearDataSources();
  } else {
    dataSources_.erase(place);
    Detach(source);
  }
  CheckDataSource();
}

void TChartSeries::Notification(TComponent* component, TOperation operation) {
  Inherited::Notification(component, operation);
  if (operation != opRemove || IsDying()) return;
  if (component == function_) function_ = nullptr;
  RemoveDataSource(component);
}

void TChartSeries::AttachFunction(TTeeFunction* function) {
  if (function_ == function) return;
  Free(function_);
  if (function && function->ParentSeries()) function->ParentSeries()->ForgetFunction();
  function_ = function;
  if (!function) return;
  function->SetParentSeries(this);
  function->FreeNotification(this);
  // Stored points stay beside a function that has no source.
  if (!IsIn(csLoading)) hasManualData_ = false;
  CheckDataSource();
}

void TChartSeries::SetColorSource(const std::string& value) {
  if (Store(colorSource_, value)) CheckDataSource();
}

void TChartSeries::SetXLabelsSource(const std::string& value) {
  if (Store(labelsSource_, value)) CheckDataSource();
}

// --- Filling ---

void TChartSeries::CheckDataSource() {
  if (IsIn(csLoading) || IsDying() || IsUpdating()) return;
  if (ParentChart())
    ParentChart()->RecheckSeriesData(this);
  else
    RefillFromSource();
}

// A function takes all points anew: once for many that come one by one.
void TChartSeries::RefillLater() {
  EventLoop::Instance().PostOnce(EventLoop::Callback::Of<&TChartSeries::CheckDataSource>(this));
}

void TChartSeries::RefillFromSource() {
  TComponent* source = DataSource();
  if (auto* series = Cast<TChartSeries>(source)) return CopyPointsFrom(series);
  if (auto* component = Cast<TTeeSeriesSource>(source)) return component->Refresh();
  if (!source && function_ && !function_->NeedsSource())
    return Update([&] {
      Clear();
      if (!IsDying() && function_) function_->AddPointsFrom(nullptr);
    });
  const bool isDesigned = ParentChart() && ParentChart()->IsIn(csDesigning);
  if (!source && !function_ && !hasManualData_ && isDesigned) FillSampleValues();
}

void TChartSeries::CopyPointsFrom(TChartSeries* source) {
  Update([&] {
    Clear();
    if (IsDying() || source->IsDying()) return;
    if (function_)
      function_->AddPointsFrom(source);
    else
      for (int i = 0; i < source->PointCount(); ++i) CopyPoint(source, i);
  });
}

int TChartSeries::CopyPointValues(TChartSeries* source, int index) {
  double x = source->PointX(index);
  double y = source->PointY(index);
  if (source->mainIsY_ != mainIsY_) std::swap(x, y);
  const int place = xValues_->AddValue(x);
  yValues_->InsertValue(place, y);
  for (std::size_t i = 2; i < lists_.size(); ++i)
    lists_[i]->InsertValue(place,
                           i < source->lists_.size() ? source->lists_[i]->ValueAt(index) : 0);
  return place;
}

int TChartSeries::CopyPoint(TChartSeries* source, int index) {
  const int place = CopyPointValues(source, index);
  const auto& colors = source->colors_;
  InsertDetails(place, source->labels_.Get(index),
                colors.empty() ? clDefault : colors[static_cast<std::size_t>(index)]);
  if (!IsUpdating()) PointAdded(place);
  return place;
}

void TChartSeries::NotifyDependents(SeriesChange change, int index) {
  if (IsUpdating() || dependents_.empty()) return;
  for (TChartSeries* dependent : Living(dependents_)) {
    // Handlers may have given others a source of their own.
    if (std::ranges::find(dependents_, dependent) == dependents_.end()) continue;
    const Set<TFollowedChange> followed = dependent->Style();
    switch (change) {
      case SeriesChange::Cleared:
        if (followed.Has(fcClears)) dependent->Clear();
        break;
      case SeriesChange::Added:
        if (index >= PointCount()) return;  // it has gone again
        if (!followed.Has(fcAdditions)) break;
        if (dependent->function_)
          dependent->RefillLater();
        else
          dependent->CopyPoint(this, index);
        break;
      case SeriesChange::Removed:
        if (!followed.Has(fcDeletions)) break;
        if (dependent->function_)
          dependent->RefillLater();
        else if (index >= 0 && dependent->MirrorsDeletionIn(*this))
          dependent->SourcePointDeleted(this, index);
        else
          dependent->CopyPointsFrom(this);
        break;
      case SeriesChange::Modified:
        if (followed.Has(fcModifications)) dependent->CopyPointsFrom(this);
        break;
      case SeriesChange::ValuesChanged:
        dependent->CopyPointsFrom(this);
        break;
    }
  }
}

bool TChartSeries::MirrorsDeletionIn(const TChartSeries& source) const {
  return mainIsY_ == source.mainIsY_ && xValues_->Order() == source.xValues_->Order() &&
         PointCount() == source.PointCount() + 1;
}

// --- Order ---

void TChartSeries::SortPoints() {
  if (IsDying()) return;
  Update([&] {
    if (MandatoryList()->Order() != loNone) {
      MandatoryList()->Sort();
      if (NotMandatoryList()->ValueSource().empty()) NotMandatoryList()->FillSequence();
    }
    NotMandatoryList()->Sort();
  });
}

void TChartValueList::Sort() {
  if (order_ == loNone) return;
  const auto sort = [this] {
    SortByCallbacks(
        0, Count() - 1, [this](int a, int b) { return CompareIndexes(a, b); },
        [this](int a, int b) { owner_ ? owner_->SwapPoints(a, b) : Exchange(a, b); });
  };
  owner_ ? owner_->Update(sort) : sort();
}

// --- Samples ---

void TChartSeries::FillSampleValues(int count) {
  if (count < 0) throw ChartException(kSampleValuesNeeded);
  const MessageScope scope;
  if (count == 0) count = DefaultSampleCount();
  Update([&] {
    Clear();
    AddSampleValues(count);
    SortPoints();
  });
  hasManualData_ = false;
}

void TChartSeries::AddSampleValues(int count) {
  double minX = xValues_->DateTime() ? Date() : 0;
  double maxX = minX + count - 1;
  double minY = 0;
  double maxY = 1000;
  TCustomAxisPanel* chart = ParentChart();
  if (chart && chart->LargestPointCount() > 0) {
    // Beside the points that are there already.
    minX = chart->LowestValueOf(GetHorizAxis());
    maxX = chart->HighestValueOf(GetHorizAxis());
    minY = chart->LowestValueOf(GetVertAxis());
    maxY = chart->HighestValueOf(GetVertAxis());
    if (maxX == minX) maxX = minX == 0 ? count - 1 : 2 * minX;
    if (maxY == minY) maxY = minY == 0 ? 1000 : 2 * minY;
    if (!mainIsY_) {
      std::swap(minX, minY);
      std::swap(maxX, maxY);
    }
  }
  const double step = (maxX - minX) / std::max(1, count - 1);
  const double height = std::clamp(maxY - minY, -2147483647.0, 2147483647.0);
  double y = minY + height * Random(100) / 100;
  for (int i = 0; i < count; ++i) {
    y = std::abs(y + height / 4 * Random(100) / 100 - height / 8);
    const double x = minX + i * step;
    if (mainIsY_)
      AddXY(x, y);
    else
      AddXY(y, x);
  }
}

void TChartSeries::PrepareForGallery(bool isEnabled) {
  FillSampleValues(4);
  marks_->SetVisible(false);
  marks_->Font()->SetSize(7);
  marks_->Callout()->SetLength(4);
  marks_->SetDrawEvery(2);
  SetColorEachPoint(true);
  const bool isFirst = !ParentChart() || SeriesIndex() == 0;
  if (!isEnabled)
    SetSeriesColor(clSilver);
  else if (ParentChart())
    SetSeriesColor(ParentChart()->ChartPaletteColor(isFirst ? 0 : 3));
}

// --- Copies ---

void TChartSeries::Assign(TPersistent* source) {
  auto* other = Cast<TChartSeries>(source);
  if (!other) return Inherited::Assign(source);
  if (other == this) return;
  // Handlers may free both.
  const MessageScope scope;
  const auto isOver = [&] { return IsDying() || other->IsDying(); };
  Inherited::Assign(source);
  if (!isOver()) SetDataSource(nullptr);
  if (isOver()) return;
  const bool isCrossed = mainIsY_ != other->mainIsY_;
  SetXValues(isCrossed ? other->yValues_ : other->xValues_);
  SetYValues(isCrossed ? other->xValues_ : other->yValues_);
  labelsSource_ = other->labelsSource_;
  colorSource_ = other->colorSource_;
  SetColorEachPoint(other->colorEachPoint_);
  for (std::size_t i = 2; i < std::min(lists_.size(), other->lists_.size()); ++i)
    lists_[i]->Assign(other->lists_[i]);
  CopyLook(other);
  if (color_ == clDefault) automaticColor_ = other->automaticColor_;
  if (other->function_ && !function_) {
    auto* function = other->function_->ClassType().As<TTeeFunction>().New(Owner());
    function->Assign(other->function_);
    AttachFunction(function);
    if (isOver()) return;
  }
  // A component fills one series alone: what it has brought is the copy's own.
  const auto& sources = other->dataSources_;
  const bool isFilled = !sources.empty() && std::none_of(sources.begin(), sources.end(),
                                                         &Is<TChartSeries>);
  hasManualData_ = other->hasManualData_ || isFilled;
  if (sources.empty() || hasManualData_)
    Update([&] {
      Clear();
      for (int i = 0; !isOver() && i < other->PointCount(); ++i) CopyPoint(other, i);
    });
  else
    for (std::size_t i = 0; !isOver() && i < other->dataSources_.size(); ++i)
      if (AcceptsSource(other->dataSources_[i])) AddDataSource(other->dataSources_[i]);
}
