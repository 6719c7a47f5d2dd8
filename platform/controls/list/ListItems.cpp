#include "ListItems.h"

#include <algorithm>
#include <utility>

#include "FindWhole.h"

void ListItems::Resize(int count) {
  ++changes_;
  const auto before = items_.size();
  items_.resize(static_cast<std::size_t>(count));
  for (std::size_t i = before; i < items_.size(); ++i) items_[i] = std::make_unique<Item>();
}

void ListItems::Sort() {
  ++changes_;
  std::ranges::stable_sort(
      items_, [](const auto& a, const auto& b) { return AnsiCompareText(a->text, b->text) < 0; });
}

void ListItems::Move(int from, int to) {
  ++changes_;
  auto item = std::move(items_[static_cast<std::size_t>(from)]);
  items_.erase(items_.begin() + from);
  items_.insert(items_.begin() + to, std::move(item));
}

int ListItems::PlaceOf(std::string_view text) const {
  const auto place = std::upper_bound(
      items_.begin(), items_.end(), text,
      [](std::string_view a, const auto& b) { return AnsiCompareText(a, b->text) < 0; });
  return static_cast<int>(place - items_.begin());
}

int ListItems::Find(int start, std::string_view text, bool whole) const {
  const auto find = [&](auto isSame) {
    const int count = Count();
    for (int step = 1; step <= count; ++step) {
      const int index = (std::max(start, -1) + step) % count;
      const std::string_view item = (*this)[index].text;
      if (isSame(whole ? item : item.substr(0, text.size()), text)) return index;
    }
    return -1;
  };
  return whole ? FindWhole(find) : FindTyped(find);
}

int ListItems::SelectedCount() const {
  return static_cast<int>(
      std::count_if(items_.begin(), items_.end(), [](const auto& item) { return item->selected; }));
}

bool ListItems::SelectRange(int first, int last, bool selected) {
  if (first > last) std::swap(first, last);
  bool changed = false;
  for (int i = std::max(first, 0); i <= std::min(last, Count() - 1); ++i)
    changed |= std::exchange((*this)[i].selected, selected) != selected;
  return changed;
}

bool ListItems::SelectOnly(int first, int last) {
  if (first > last) std::swap(first, last);
  bool changed = false;
  for (int i = 0; i < Count(); ++i) {
    const bool selected = i >= first && i <= last;
    changed |= std::exchange((*this)[i].selected, selected) != selected;
  }
  return changed;
}
