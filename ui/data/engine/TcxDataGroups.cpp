#include "TcxDataGroups.h"

#include <algorithm>
#include <limits>

#include "TList.h"
#include "cxVariants.h"

void TcxDataGroups::Clear(std::vector<TcxCustomDataField*> levelFields) {
  groups_.clear();
  levelFields_ = std::move(levelFields);
}

// --- Looking up

int TcxDataGroups::GroupAtOrBefore(TcxRowIndex row) const {
  // Hidden groups carry the row of the one that hides them and stand behind it: the first of a row
  // is the one that is seen.
  const auto firstOf = [this](int sought) {
    return std::ranges::lower_bound(groups_, sought, {},
                                    [](const auto& group) { return int{group.RowIndex}; });
  };
  auto found = firstOf(row);
  if (found == groups_.end() || found->RowIndex != row) {
    if (found == groups_.begin()) return -1;
    found = firstOf(std::prev(found)->RowIndex);
  }
  return static_cast<int>(found - groups_.begin());
}

int TcxDataGroups::FindByRow(TcxRowIndex row) const {
  const int group = GroupAtOrBefore(row);
  return group >= 0 && Group(group).RowIndex == row ? group : -1;
}

int TcxDataGroups::Ancestor(int group, int level) const {
  while (group >= 0 && Group(group).Level > level) group = Group(group).Parent;
  return group;
}

std::vector<Variant> TcxDataGroups::ValuesOf(int group) const {
  std::vector<Variant> values;
  for (; group >= 0; group = Group(group).Parent) values.push_back(Group(group).Value);
  return values;
}

TcxRowIndex TcxDataGroups::FindRowByValues(const std::vector<Variant>& values) const {
  for (int i = 0; i < Count(); ++i)
    if (std::ranges::equal(ValuesOf(i), values, VarEqualsSafe)) return Group(i).RowIndex;
  return -1;
}

bool TcxDataGroups::IsInside(int group, int ancestor) const {
  return group >= 0 && ancestor >= 0 && Ancestor(group, Group(ancestor).Level) == ancestor;
}

int TcxDataGroups::FindGroupOfRow(TcxRowIndex row, int level) const {
  int group = GroupAtOrBefore(row);
  if (group < 0 || level < 0) return group;
  // The first group inside is the next in the list.
  while (Group(group).Level < level && !IsLowest(group)) ++group;
  return Ancestor(group, level);
}

int TcxDataGroups::FindGroupOfListIndex(int listIndex, int level) const {
  for (int i = 0; i < Count(); ++i)
    if (IsLowest(i) && listIndex >= Group(i).FirstIndex && listIndex <= Group(i).LastIndex)
      return Ancestor(i, level);
  return -1;
}

std::vector<int> TcxDataGroups::Children(int group) const {
  std::vector<int> children;
  if (group >= 0 && IsLowest(group)) return children;
  const int first = group < 0 ? 0 : group + 1;
  const int last = group < 0 ? Count() - 1 : Group(group).LastIndex;
  for (int i = first; i <= last; i = NextSibling(i)) children.push_back(i);
  return children;
}

int TcxDataGroups::GetChildCount(int group) const {
  if (group < -1 || group >= Count()) return 0;
  if (group >= 0 && IsLowest(group)) return Group(group).LastIndex - Group(group).FirstIndex + 1;
  return static_cast<int>(Children(group).size());
}

int TcxDataGroups::GetChildGroup(int group, int n) const {
  if (group < -1 || group >= Count() || n < 0) return -1;
  const std::vector<int> children = Children(group);
  return n < static_cast<int>(children.size()) ? children[n] : -1;
}

int TcxDataGroups::GetFirstListIndex(int group) const {
  while (!IsLowest(group)) ++group;
  return Group(group).FirstIndex;
}

int TcxDataGroups::GetRowCount() const {
  if (groups_.empty()) return 0;
  const TcxDataGroupInfo& last = Group(FindByRow(groups_.back().RowIndex));
  const int records = last.Expanded ? last.LastIndex - last.FirstIndex + 1 : 0;
  return last.RowIndex + 1 + records;
}

TcxRowInfo TcxDataGroups::GetRowInfo(TcxRowIndex row) const {
  const int index = GroupAtOrBefore(row);
  if (index < 0) return {};
  const TcxDataGroupInfo& group = Group(index);
  if (group.RowIndex == row)
    return {.Expanded = group.Expanded,
            .Level = group.Level,
            .RecordListIndex = GetFirstListIndex(index)};
  return {.Level = LevelCount(), .RecordListIndex = group.FirstIndex + row - group.RowIndex - 1};
}

// --- Expanding

void TcxDataGroups::SetRowExpanded(TcxRowIndex row, bool expanded, bool recursive) {
  const int index = FindByRow(row);
  if (index < 0) return;
  const int end = recursive ? NextSibling(index) : index + 1;
  for (int i = index; i < end; ++i) Group(i).Expanded = expanded;
  RenumberRows();
}

void TcxDataGroups::SetAllExpanded(bool expanded) {
  for (TcxDataGroupInfo& group : groups_) group.Expanded = expanded;
  RenumberRows();
}

bool TcxDataGroups::ExpandParents(int group, bool includingSelf) {
  bool changed = false;
  for (int i = includingSelf ? group : Group(group).Parent; i >= 0; i = Group(i).Parent)
    changed |= !std::exchange(Group(i).Expanded, true);
  if (changed) RenumberRows();
  return changed;
}

void TcxDataGroups::RenumberRows() {
  constexpr int kNothingHidden = std::numeric_limits<int>::max();
  int hiddenBelow = kNothingHidden;
  int row = 0;
  std::vector<int> open(levelFields_.size(), -1);  // the last group of each level
  for (int i = 0; i < Count(); ++i) {
    TcxDataGroupInfo& group = Group(i);
    open[group.Level] = i;
    group.Parent = group.Level > 0 ? open[group.Level - 1] : -1;
    if (group.Level > hiddenBelow) {
      group.RowIndex = row - 1;
      continue;
    }
    group.RowIndex = row++;
    hiddenBelow = group.Expanded ? kNothingHidden : group.Level;
    if (group.Expanded && IsLowest(i)) row += group.LastIndex - group.FirstIndex + 1;
  }
}

// --- Sorting whole groups

void TcxDataGroups::SortSiblings(const Compare& compare) {
  std::vector<TcxDataGroupInfo> sorted;
  sorted.reserve(groups_.size());
  MoveSorted(Children(-1), compare, sorted);
  groups_ = std::move(sorted);
  RenumberRows();
}

void TcxDataGroups::MoveSorted(std::vector<int> siblings, const Compare& compare,
                               std::vector<TcxDataGroupInfo>& target) {
  SafeSort(siblings.data(), 0, static_cast<int>(siblings.size()),
           [&](int a, int b) { return compare(Group(a), Group(b)); });
  for (const int i : siblings) {
    const std::vector<int> children = Children(i);
    const std::size_t place = target.size();
    target.push_back(std::move(Group(i)));
    if (children.empty()) continue;
    MoveSorted(children, compare, target);
    target[place].FirstIndex = static_cast<int>(place) + 1;
    target[place].LastIndex = static_cast<int>(target.size()) - 1;
  }
}
