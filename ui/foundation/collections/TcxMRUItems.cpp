#include "TcxMRUItems.h"

#include <algorithm>

#include "IndexIn.h"
#include "Store.h"

void TcxMRUItems::Destroy() {
  ClearItems();
}

void TcxMRUItems::AddToFront(TcxMRUItem* item) {
  Owned<TcxMRUItem> added(item);
  const int index = IndexOfItem(item);
  if (index >= 0) {
    std::rotate(items_.begin(), items_.begin() + index, items_.begin() + index + 1);
    if (items_.front().get() == item) added.release();  // it was this very item
    return;
  }
  items_.insert(items_.begin(), std::move(added));
  Trim();
}

int TcxMRUItems::IndexOfItem(TcxMRUItem* item) const {
  return IndexWhere(items_, [item](const auto& one) { return one->SameItem(item); });
}

void TcxMRUItems::DeleteAt(int index) {
  ItemAt(index);  // checks the index
  items_.erase(items_.begin() + index);
}

void TcxMRUItems::SetMaxCount(int value) {
  value = std::max(value, 0);
  if (Store(maxCount_, value)) Trim();
}

void TcxMRUItems::TrimTo(int count) {
  while (ItemCount() > count) items_.pop_back();
}
