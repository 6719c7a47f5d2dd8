#include "TcxDataControllerGroups.h"

#include "TcxCustomDataController.h"

TcxCustomDataControllerInfo& TcxDataControllerGroups::Info() const {
  return controller_.Info();
}

int TcxDataControllerGroups::GetLevelCount() const {
  return Info().GroupingFields().Count();
}

int TcxDataControllerGroups::GetLevelItemIndex(int level) const {
  return Info().GroupingFields().At(level).field->Index();
}

int TcxDataControllerGroups::GetItemGroupIndex(int item) const {
  return Info().GroupingFields().IndexOfField(controller_.ItemField(item));
}

// Rows that go take their selection along: then the focused one is selected.
template <class F>
void TcxDataControllerGroups::KeepingSelection(F change) {
  const MessageScope scope;
  const bool wereSelected = !controller_.IsSingleSelect() && controller_.GetSelectedCount() > 0;
  change();
  if (wereSelected && !controller_.IsDying()) controller_.SelectFocusedIfNone();
}

void TcxDataControllerGroups::ChangeItemGroupIndex(int item, int groupIndex) {
  if (GetItemGroupIndex(item) == groupIndex) return;
  TcxCustomDataField* field = controller_.ItemField(item);
  KeepingSelection([&] {
    if (controller_.GroupingChanging(field)) Info().ChangeGroupIndex(field, groupIndex);
  });
}

void TcxDataControllerGroups::ClearGrouping() {
  if (!Info().IsGrouped()) return;
  KeepingSelection([this] {
    if (controller_.GroupingChanging()) Info().ClearGroupingFields();
  });
}

void TcxDataControllerGroups::ChangeExpanding(TcxRowIndex row, bool expanded, bool recursive) {
  KeepingSelection([&] { Info().ChangeRowExpanding(row, expanded, recursive); });
}

void TcxDataControllerGroups::ExpandAllGroups() {
  Info().ChangeAllExpanding(true);
}

void TcxDataControllerGroups::CollapseAllGroups() {
  KeepingSelection([this] { Info().ChangeAllExpanding(false); });
}

int TcxDataControllerGroups::GetGroupIndexOfRow(TcxRowIndex row) const {
  return Info().Groups().FindByRow(row);
}

int TcxDataControllerGroups::GetGroupLevel(int group) const {
  const TcxDataGroups& groups = Info().Groups();
  return group < 0 || group >= groups.Count() ? -1 : groups.Group(group).Level;
}

bool TcxDataControllerGroups::IsRowInsideGroup(TcxRowIndex row, TcxRowIndex groupRow) const {
  const TcxDataGroups& groups = Info().Groups();
  return groups.IsInside(groups.FindGroupOfRow(row, -1), groups.FindGroupOfRow(groupRow, -1));
}

int TcxDataControllerGroups::GetChildCount(int group) const {
  return Info().Groups().GetChildCount(group);
}

int TcxDataControllerGroups::GetChildGroupIndex(int group, int n) const {
  return Info().Groups().GetChildGroup(group, n);
}

int TcxDataControllerGroups::GetGroupRecordIndex(int group, int n) const {
  const TcxDataGroups& groups = Info().Groups();
  const bool valid = group >= 0 && group < groups.Count() && groups.IsLowest(group) && n >= 0 &&
                     n < groups.GetChildCount(group);
  return valid ? controller_.GetDataRecordIndex(groups.Group(group).FirstIndex + n) : -1;
}

void TcxDataControllerGroups::CollectRecordIndexes(std::vector<int>& records, int group) const {
  const TcxDataGroups& groups = Info().Groups();
  if (group < 0 || group >= groups.Count()) return;
  const int last = groups.IsLowest(group) ? group : groups.Group(group).LastIndex;
  for (int i = group; i <= last; ++i) {
    if (!groups.IsLowest(i)) continue;
    for (int k = groups.Group(i).FirstIndex; k <= groups.Group(i).LastIndex; ++k)
      records.push_back(controller_.GetDataRecordIndex(k));
  }
}

void TcxDataControllerGroups::CollectRecordIndexesOfRow(std::vector<int>& records,
                                                        TcxRowIndex row) const {
  CollectRecordIndexes(records, GetGroupIndexOfRow(row));
}
