#include "TList.h"

#include <algorithm>

#include "At.h"
#include "IndexIn.h"

std::size_t TList::Checked(int index) const {
  At(items_, index);
  return static_cast<std::size_t>(index);
}

void TList::Destroy() {
  Clear();
}

void TList::SetCount(int count) {
  if (count < 0) throw EListError("List count out of bounds (" + std::to_string(count) + ")");
  while (Count() > count) Delete(Count() - 1);
  items_.resize(static_cast<std::size_t>(count));
}

void TList::SetItem(int index, void* item) {
  void* old = std::exchange(items_[Checked(index)], item);
  if (old == item) return;
  if (old) Notify(old, ListAction::Deleted);
  if (item) Notify(item, ListAction::Added);
}

int TList::Add(void* item) {
  const int index = Count();
  items_.push_back(item);
  if (item) Notify(item, ListAction::Added);
  return index;
}

void TList::Insert(int index, void* item) {
  if (index != Count()) Checked(index);
  items_.insert(items_.begin() + index, item);
  if (item) Notify(item, ListAction::Added);
}

void TList::Delete(int index) {
  void* item = items_[Checked(index)];
  items_.erase(items_.begin() + index);
  if (item) Notify(item, ListAction::Deleted);
}

int TList::Remove(void* item) {
  const int index = IndexOf(item);
  if (index >= 0) Delete(index);
  return index;
}

void* TList::Extract(void* item) {
  const int index = IndexOf(item);
  if (index < 0) return nullptr;
  items_.erase(items_.begin() + index);
  Notify(item, ListAction::Extracted);
  return item;
}

int TList::IndexOf(const void* item) const {
  return IndexIn(items_, item);
}

void TList::Exchange(int a, int b) {
  std::swap(items_[Checked(a)], items_[Checked(b)]);
}

void TList::Move(int from, int to) {
  Checked(from);
  Checked(to);
  MoveIn(items_, from, to);
}

void TList::Clear() {
  while (Count() > 0) Delete(Count() - 1);
}

void TObjectList::Notify(void* item, ListAction action) {
  if (ownsObjects_ && action == ListAction::Deleted) Free(static_cast<TObject*>(item));
}
