#include "TcxDataSelection.h"

#include <algorithm>

bool TcxDataSelection::FindByRowIndex(TcxRowIndex row, int& index) const {
  // Rows are mostly selected from top to bottom.
  if (entries_.empty() || entries_.back().RowIndex < row) {
    index = Count();
    return false;
  }
  const auto found = std::ranges::lower_bound(entries_, row, {}, &Entry::RowIndex);
  index = static_cast<int>(found - entries_.begin());
  return found != entries_.end() && found->RowIndex == row;
}

bool TcxDataSelection::ContainsRow(TcxRowIndex row) const {
  int index;
  return FindByRowIndex(row, index);
}

int TcxDataSelection::FindGroupEntry(int group) const {
  for (int i = 0; i < Count(); ++i)
    if (At(i).IsGroup() && At(i).RecordIndex == group) return i;
  return -1;
}

void TcxDataSelection::Select(const Entry& entry) {
  int index;
  if (FindByRowIndex(entry.RowIndex, index)) return;
  entries_.insert(entries_.begin() + index, entry);
  Changed();
}

void TcxDataSelection::Deselect(int index) {
  if (At(index).RowIndex == anchorRow_) anchorRow_ = -1;
  entries_.erase(entries_.begin() + index);
  Changed();
}

void TcxDataSelection::Clear() {
  if (entries_.empty()) return;
  entries_.clear();
  Changed();
}

void TcxDataSelection::SortByRow() {
  std::ranges::sort(entries_, {}, &Entry::RowIndex);
}
