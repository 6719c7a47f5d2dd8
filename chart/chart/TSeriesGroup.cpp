#include "TSeriesGroup.h"

#include <algorithm>

#include "Living.h"
#include "Numbers.h"
#include "Published.h"
#include "Store.h"
#include "StoredList.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TSeriesGroup::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Active).Default(gaYes),
      PROPERTY(Name),
  };
  return items;
}

void TSeriesGroup::Create(TCollection* collection) {
  Inherited::Create(collection);
  if (collection) name_ = "Group" + IntToStr(collection->Count());
}

void TSeriesGroup::Assign(TPersistent* source) {
  auto* other = Cast<TSeriesGroup>(source);
  if (!other) return Inherited::Assign(source);
  name_ = other->name_;
  series_ = other->series_;
  Changed(false);
}

void TSeriesGroup::SetName(const std::string& value) {
  if (Store(name_, value)) Changed(false);
}

void TSeriesGroup::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  std::vector<std::string> indexes;
  for (const TChartSeries* series : Series()) indexes.push_back(IntToStr(series->SeriesIndex()));
  const auto take = [this](const std::vector<std::string>& read) { pendingIndexes_ = read; };
  DefineList(filer, "Series", indexes, take, !indexes.empty());
}

std::vector<TChartSeries*> TSeriesGroup::Series() const {
  const TPersistent* chart = Collection() ? Collection()->GetOwner() : nullptr;
  std::vector<TChartSeries*> all;
  for (const auto& series : series_)
    if (series && series->ParentChart() == chart) all.push_back(series.Get());
  return all;
}

void TSeriesGroup::Add(TChartSeries* series) {
  if (std::find(series_.begin(), series_.end(), series) != series_.end()) return;
  series_.emplace_back(series);
  Changed(false);
}

void TSeriesGroup::Remove(const TChartSeries* series) {
  std::erase_if(series_, [&](const auto& other) { return !other || other == series; });
}

void TSeriesGroup::ResolveSeries(const TCustomAxisPanel* panel) {
  if (pendingIndexes_.empty()) return;
  series_.clear();
  for (const std::string& text : std::exchange(pendingIndexes_, {})) {
    const int index = StrToIntDef(text, -1);
    if (index >= 0 && index < panel->SeriesCount()) Add(panel->GetSeries(index));
  }
}

TSeriesGroupActive TSeriesGroup::Active() const {
  const std::vector<TChartSeries*> all = Series();
  const auto active = std::count_if(all.begin(), all.end(),
                                    [](const TChartSeries* series) { return series->Active(); });
  if (active == static_cast<std::ptrdiff_t>(all.size())) return gaYes;
  return active == 0 ? gaNo : gaSome;
}

void TSeriesGroup::SetActive(TSeriesGroupActive value) {
  if (value == gaSome || value == Active()) return;
  for (TChartSeries* series : Living(Series())) series->SetActive(value == gaYes);
}

void TSeriesGroups::Update(TCollectionItem* item) {
  Inherited::Update(item);
  if (auto* chart = Cast<TCustomAxisPanel>(GetOwner()); chart && !chart->IsDying())
    chart->Invalidate();
}

void TSeriesGroups::ShowOnly(const TSeriesGroup* group) {
  const std::vector<TChartSeries*> shown = group->Series();
  std::vector<TChartSeries*> all;
  for (int i = 0; i < Count(); ++i)
    for (TChartSeries* series : Item(i)->Series()) all.push_back(series);
  for (TChartSeries* series : Living(all))
    series->SetActive(std::find(shown.begin(), shown.end(), series) != shown.end());
}
