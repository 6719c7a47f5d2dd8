#include "TChartValueList.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "ChartEngine.h"
#include "Published.h"
#include "Store.h"
#include "TChartSeries.h"
#include "TReader.h"

std::span<const Published> TChartValueList::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(DateTime).Stored<&TChartValueList::IsDateTimeStored>(),
      PROPERTY(Name),
      PROPERTY(Order).Default(loNone).NoDefault(),
      PROPERTY(ValueSource),
  };
  return items;
}

void TChartValueList::CreateForSeries(TChartSeries* owner, const std::string& name) {
  owner_ = owner;
  name_ = name;
  if (owner) owner->AddValueList(this);
}

void TChartValueList::Assign(TPersistent* source) {
  auto* other = Cast<TChartValueList>(source);
  if (!other) return Inherited::Assign(source);
  SetOrder(other->order_);
  SetDateTime(other->dateTime_);
  SetValueSource(other->valueSource_);
}

void TChartValueList::DefineProperties(TFiler* filer) {
  Inherited::DefineProperties(filer);
  filer->DefineProperty(
      "Multiplier",
      [](TReader& reader) {
        if (reader.ReadFloat() != 1)
          ShowChartError("Error: the Multiplier property is no longer supported.");
      },
      nullptr, false);
}

void TChartValueList::SetDateTime(bool value) {
  if (Store(dateTime_, value) && owner_) owner_->RequestRepaint();
}

void TChartValueList::SetValueSource(const std::string& value) {
  if (Store(valueSource_, value) && owner_) owner_->CheckDataSource();
}

int TChartValueList::AddValue(double value) {
  // Equal values keep the order in which they came. Most come in order.
  const auto isBefore = [this](double a, double b) { return IsBefore(a, b); };
  int index = Count();
  if (index > 0 && IsBefore(value, LastValue()))
    index = static_cast<int>(std::upper_bound(values_.begin(), values_.end(), value, isBefore) -
                             values_.begin());
  InsertValue(index, value);
  return index;
}

void TChartValueList::InsertValue(int index, double value) {
  values_.Insert(index, value);
  Modified();
}

void TChartValueList::Modified() {
  isStale_ = true;
  if (owner_) owner_->ValuesModified();
}

void TChartValueList::RemoveAllValues() {
  values_ = {};
  Modified();
}

void TChartValueList::DeleteRange(int start, int quantity) {
  const int end = start + std::min(quantity, Count() - start);
  if (start < 0 || end <= start) return;
  values_.Erase(start, end);
  Modified();
}

void TChartValueList::Exchange(int a, int b) {
  std::swap(values_[static_cast<std::size_t>(a)], values_[static_cast<std::size_t>(b)]);
  Modified();
  if (owner_) owner_->NotifyDependents(SeriesChange::Modified, a);
}

void TChartValueList::RotateValues() {
  if (!values_.empty()) std::rotate(values_.begin(), values_.begin() + 1, values_.end());
  Modified();
}

void TChartValueList::FillSequence() {
  std::iota(values_.begin(), values_.end(), 0.0);
  Modified();
  if (owner_) owner_->NotifyDependents(SeriesChange::Modified, 0);
}

bool TChartValueList::IsBefore(double a, double b) const {
  if (order_ == loNone || std::isnan(a)) return false;
  return std::isnan(b) || (order_ == loAscending ? a < b : a > b);
}

int TChartValueList::CompareIndexes(int a, int b) const {
  return IsBefore(ValueAt(a), ValueAt(b)) ? -1 : IsBefore(ValueAt(b), ValueAt(a)) ? 1 : 0;
}

int TChartValueList::LocateIn(double value, int first, int last) const {
  const auto begin = values_.begin() + std::max(first, 0);
  const auto end = values_.begin() + std::min(last + 1, Count());
  if (begin >= end) return -1;
  const auto place =
      IsAscending() ? std::lower_bound(begin, end, value) : std::find(begin, end, value);
  return place != end && *place == value ? static_cast<int>(place - values_.begin()) : -1;
}

const TChartValueList::Summary& TChartValueList::Statistics() const {
  if (!isStale_) return statistics_;
  isStale_ = false;
  statistics_ = {};
  statistics_.isInOrder = std::is_sorted(values_.begin(), values_.end(),
                                         [this](double a, double b) { return IsBefore(a, b); });
  bool isFirst = true;
  for (double value : values_) {
    if (!std::isfinite(value)) {
      statistics_.hasOthers = true;
      continue;
    }
    statistics_.lowest = isFirst ? value : std::min(statistics_.lowest, value);
    statistics_.highest = isFirst ? value : std::max(statistics_.highest, value);
    statistics_.sum += value;
    statistics_.absolutes += std::abs(value);
    isFirst = false;
  }
  return statistics_;
}
