#include "TcxGroupStates.h"

#include <algorithm>
#include <numeric>

#include "TList.h"
#include "TcxCustomDataController.h"
#include "TcxDataGroups.h"
#include "TcxDataSelection.h"

void TcxGroupStates::Save(const TcxDataGroups& groups, const TcxDataSelection& selection,
                          bool saveExpanded) {
  levelFields_ = groups.LevelFields();
  entries_.clear();
  std::vector<bool> selected(groups.Count());
  for (int i = 0; i < selection.Count(); ++i)
    if (selection.At(i).IsGroup()) selected[selection.At(i).RecordIndex] = true;

  // What a collapsed group hides is not kept, so the parent of an entry is one too.
  std::vector<int> entryOfGroup(selected.size(), -1);
  for (int i = 0; i < groups.Count(); ++i) {
    const TcxDataGroupInfo& group = groups.Group(i);
    if (!group.Expanded && !selected[i]) continue;
    const int parent = group.Parent < 0 ? -1 : entryOfGroup[group.Parent];
    if (group.Parent >= 0 && (parent < 0 || !groups.Group(group.Parent).Expanded)) continue;
    entryOfGroup[i] = static_cast<int>(entries_.size());
    entries_.push_back({parent, group.Value, group.Expanded && saveExpanded, selected[i]});
  }
}

int TcxGroupStates::Compare(const TcxCustomDataController& controller, int parent,
                            const Variant& value, const Entry& entry) const {
  return parent != entry.parent ? parent - entry.parent
                                : controller.CompareComparedValues(value, entry.value);
}

int TcxGroupStates::Find(const TcxCustomDataController& controller, int parent,
                         const Variant& value) const {
  const auto compare = [&](int entry) {
    return Compare(controller, parent, value, entries_[entry]);
  };
  const auto found =
      std::ranges::partition_point(order_, [&](int entry) { return compare(entry) > 0; });
  return found != order_.end() && compare(*found) == 0 ? *found : -1;
}

void TcxGroupStates::Restore(const TcxCustomDataController& controller, TcxDataGroups& groups,
                             TcxDataSelection& selection) {
  if (levelFields_ != groups.LevelFields()) {
    entries_.clear();
    return selection.Clear();
  }
  std::erase_if(selection.Entries(), [](const auto& entry) { return entry.IsGroup(); });
  if (entries_.empty()) return;

  order_.resize(entries_.size());
  std::iota(order_.begin(), order_.end(), 0);
  SafeSort(order_.data(), 0, static_cast<int>(order_.size()), [&](int a, int b) {
    return Compare(controller, entries_[a].parent, entries_[a].value, entries_[b]);
  });
  std::vector<int> entryOfGroup(groups.Count(), -1);
  for (int i = 0; i < groups.Count(); ++i) {
    TcxDataGroupInfo& group = groups.Group(i);
    const int parent = group.Parent < 0 ? -1 : entryOfGroup[group.Parent];
    if (group.Parent >= 0 && parent < 0) continue;
    const int found = Find(controller, parent, group.Value);
    if (found < 0) continue;
    entryOfGroup[i] = found;
    group.Expanded = entries_[found].expanded;
    if (entries_[found].selected)
      selection.Entries().push_back({-1, i, TcxDataSelection::kGroupLevel});
  }
  groups.RenumberRows();
  entries_.clear();
}
