#include "BarRows.h"

#include <algorithm>

namespace {

int FindRowEnd(std::span<const BarRowItem> items, int first, const BarRowRules& rules) {
  const int count = static_cast<int>(items.size());
  const auto at = [items](int i) { return items[static_cast<std::size_t>(i)]; };
  // What is left of a group that fills rows has the last of them for itself.
  const bool isRest =
      rules.keepsGroups && first > 0 && !at(first).beginsGroup && !at(first - 1).endsRow;
  int length = at(first).length;
  int group = -1;
  for (int i = first + 1; i < count; ++i) {
    if (at(i - 1).endsRow) return i;
    const bool begins = at(i).beginsGroup;
    length += (begins ? rules.groupGap : 0) + at(i).length;
    if (begins && isRest) return i;
    if (length > rules.available) return begins || group < 0 || !rules.keepsGroups ? i : group;
    if (begins) group = i;
  }
  return count;
}

}  // namespace

std::vector<BarRow> BreakIntoRows(std::span<const BarRowItem> items, const BarRowRules& rules) {
  std::vector<BarRow> rows;
  const int count = static_cast<int>(items.size());
  if (rules.cutsFirst && count > 0 && items.front().length > rules.available) rows.push_back({});
  for (int first = 0; first < count; first = rows.back().end) {
    BarRow row{.first = first, .end = FindRowEnd(items, first, rules)};
    for (int i = first; i < row.end; ++i) {
      const BarRowItem& item = items[static_cast<std::size_t>(i)];
      const int gap = item.beginsGroup && i > 0 ? rules.groupGap : 0;
      (i == first ? row.gap : row.length) += gap;
      row.length += item.length;
      row.thickness = std::max(row.thickness, item.thickness);
    }
    rows.push_back(row);
  }
  return rows;
}
