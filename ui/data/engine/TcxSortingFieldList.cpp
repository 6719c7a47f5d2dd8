#include "TcxSortingFieldList.h"

#include <algorithm>
#include <utility>

#include "IndexIn.h"

int TcxSortingFieldList::IndexOfField(const TcxCustomDataField* field) const {
  return IndexWhere(entries_, [&](const Entry& entry) { return entry.field == field; });
}

TcxDataSortOrder TcxSortingFieldList::GetSortOrder(const TcxCustomDataField* field) const {
  const int index = IndexOfField(field);
  return index < 0 ? soNone : At(index).order;
}

void TcxSortingFieldList::SetFieldSortOrder(TcxCustomDataField* field, TcxDataSortOrder order) {
  if (GetSortOrder(field) == order) return;
  const int index = IndexOfField(field);
  if (order == soNone)
    entries_.erase(entries_.begin() + index);
  else if (index < 0)
    entries_.push_back({field, order});
  else
    entries_[index].order = order;
  Changed();
}

void TcxSortingFieldList::PlaceField(TcxCustomDataField* field, int index) {
  if (index < 0) return RemoveField(field);
  const int old = IndexOfField(field);
  Entry entry{field, soAscending};
  if (old >= 0) {
    index = std::min(index, Count() - 1);
    if (index == old) return;
    entry = At(old);
    entries_.erase(entries_.begin() + old);
  }
  entries_.insert(entries_.begin() + std::min(index, Count()), entry);
  Changed();
}

void TcxSortingFieldList::RemoveField(const TcxCustomDataField* field) {
  if (std::erase_if(entries_, [&](const Entry& entry) { return entry.field == field; }) > 0)
    Changed();
}

void TcxSortingFieldList::RemoveAll() {
  if (entries_.empty()) return;
  entries_.clear();
  Changed();
}

void TcxSortingFieldList::NotifyIfListed(const TcxCustomDataField* field) const {
  if (IndexOfField(field) >= 0) Changed();
}

void TcxGroupingFieldList::SetFieldSortOrder(TcxCustomDataField* field, TcxDataSortOrder order) {
  TcxSortingFieldList::SetFieldSortOrder(field, order == soNone ? soAscending : order);
}

void TcxGroupingFieldList::CopySortOrders(const TcxSortingFieldList& sorting) {
  bool changed = false;
  for (Entry& entry : entries_) {
    const TcxDataSortOrder sorted = sorting.GetSortOrder(entry.field);
    const TcxDataSortOrder order = sorted == soNone ? soAscending : sorted;
    changed |= std::exchange(entry.order, order) != order;
  }
  if (changed) Changed();
}
