#include "TcxEditRegisteredRepositoryItems.h"

#include <algorithm>
#include <tuple>

namespace {

constexpr auto kKey = [](const auto& entry) { return std::tuple(entry.dataType, entry.version); };

}  // namespace

TcxEditRepositoryItem* TcxEditRegisteredRepositoryItems::ItemForDataType(DataType dataType) {
  const auto behind = std::ranges::upper_bound(typed_, dataType, {}, &Entry::dataType);
  if (behind == typed_.begin() || std::prev(behind)->dataType != dataType) return FallbackItem();
  return std::prev(behind)->item;
}

TcxEditRepositoryItem* TcxEditRegisteredRepositoryItems::FallbackItem() {
  return fallback_.empty() ? nullptr : fallback_.front().item;
}

void TcxEditRegisteredRepositoryItems::AddTypedItem(DataType dataType, int version,
                                                    TcxEditRepositoryItem* item) {
  Insert(typed_, {dataType, version, item});
}

void TcxEditRegisteredRepositoryItems::RemoveTypedItem(DataType dataType, int version) {
  Remove(typed_, dataType, version);
}

void TcxEditRegisteredRepositoryItems::AddFallbackItem(int version, TcxEditRepositoryItem* item) {
  Insert(fallback_, {0, version, item});
}

void TcxEditRegisteredRepositoryItems::RemoveFallbackItem(int version) {
  Remove(fallback_, 0, version);
}

void TcxEditRegisteredRepositoryItems::Insert(Table& table, const Entry& entry) {
  const auto place = std::ranges::lower_bound(table, kKey(entry), {}, kKey);
  if (place != table.end() && kKey(*place) == kKey(entry)) return;
  table.insert(place, entry);
  entry.item->AddListener(this);
  TableChanged();
}

void TcxEditRegisteredRepositoryItems::Remove(Table& table, DataType dataType, int version) {
  const auto found = std::ranges::find(table, std::tuple(dataType, version), kKey);
  if (found != table.end()) Delete(table, found);
}

void TcxEditRegisteredRepositoryItems::Delete(Table& table, Table::iterator entry) {
  TcxEditRepositoryItem* const item = entry->item;
  table.erase(entry);
  if (!IsNamed(item)) item->RemoveListener(this);
  TableChanged();
}

bool TcxEditRegisteredRepositoryItems::IsNamed(const TcxEditRepositoryItem* item) const {
  const auto names = [&](const Table& table) {
    return std::ranges::find(table, item, &Entry::item) != table.end();
  };
  return names(typed_) || names(fallback_);
}

void TcxEditRegisteredRepositoryItems::ItemRemoved(TcxEditRepositoryItem* sender) {
  for (Table* table : {&fallback_, &typed_})
    for (std::size_t i = table->size(); i-- > 0;)
      if ((*table)[i].item == sender) Delete(*table, table->begin() + i);
}

void TcxEditRegisteredRepositoryItems::Destroy() {
  for (Table* table : {&fallback_, &typed_})
    while (!table->empty()) Delete(*table, std::prev(table->end()));
}
