// How focus and selection stay with their records and groups while the rows change.

#include <algorithm>

#include "Guards.h"
#include "TcxCustomDataController.h"
#include "TcxCustomDataControllerInfo.h"
#include "TcxCustomDataProvider.h"
#include "TcxDataSummary.h"

// --- Focus

int TcxCustomDataControllerInfo::FocusedRecordListIndex() const {
  const bool valid = focus_.RowIndex >= 0 && focus_.RowIndex < GetRowCount();
  return valid ? GetRowInfo(focus_.RowIndex).RecordListIndex : -1;
}

TcxDataFocusingInfo TcxCustomDataControllerInfo::PreviousFocus() const {
  // A handler's own changes may have begun another batch since.
  TcxDataFocusingInfo focus = previousFocus_;
  focus.RecordIndex = reportedRecord_;
  return focus;
}

void TcxCustomDataControllerInfo::FocusReported() {
  reportedRecord_ = focus_.RecordIndex;
  focus_.HasOtherValues = false;
  previousFocus_ = focus_;
  previousFocus_.Changed = false;
}

void TcxCustomDataControllerInfo::RememberFocus() {
  // Only at the first change of a batch: it is reported as one.
  if (changes_.Has(chFocus)) return;
  const TcxDataFocusingInfo before = std::exchange(previousFocus_, focus_);
  previousFocus_.Changed = before.Changed;
  previousFocus_.Gone = before.Gone;
}

bool TcxCustomDataControllerInfo::CanLeaveFocusedRecord() {
  const ScopedValue asking(askingForFocus_, true);
  controller_.PostBeforeLeavingRecord(nextRecord_);
  return !controller_.IsDying() && controller_.SourceRecords().MakeCurrent(nextRecord_) &&
         !controller_.IsDying();
}

bool TcxCustomDataControllerInfo::ChangeFocusedRow(TcxRowIndex row) {
  row = std::clamp<int>(row, -1, GetRowCount() - 1);
  if (row == focus_.RowIndex && (row < 0 || ShowsFocusedRecord(row))) return true;
  const MessageScope scope;  // the edit that is posted now has handlers
  RememberFocus();
  focus_.HasOtherValues = false;
  TcxRowInfo next = row < 0 ? TcxRowInfo() : GetRowInfo(row);
  const ScopedValue following(nextRecord_, next.RecordIndex);
  // Who goes to the line of a group leaves its first record, too, by which that is known.
  if (row >= 0 && next.Level < groups_.LevelCount()) controller_.LeaveRecord();
  if (controller_.IsDying() || !CanLeaveFocusedRecord()) return false;
  if (nextRecord_ == next.RecordIndex) {
    MoveFocus(row);
  } else {
    // Records have come or gone, and the rows are not up to date.
    next.RecordIndex = nextRecord_;
    FocusWhenRecalculated(next);
  }
  return true;
}

bool TcxCustomDataControllerInfo::FocusNewRecord(TcxRecordIndex record) {
  const MessageScope scope;
  RememberFocus();
  const ScopedValue following(nextRecord_, record);
  if (!CanLeaveFocusedRecord()) return false;
  TcxRowInfo next;
  next.RecordIndex = nextRecord_;
  next.Level = groups_.LevelCount();
  RecordChanged(nextRecord_, nullptr);
  FocusWhenRecalculated(next);
  Mark({chFocus});
  return true;
}

void TcxCustomDataControllerInfo::MoveFocus(TcxRowIndex row) {
  controller_.FocusedRowIndexChanging(row);
  focus_.RowIndex = std::min<int>(row, GetRowCount() - 1);
  UpdateFocusFromRow();
  if (IsSameFocus()) return;
  Mark({chFocus});
  FocusingChanged(false);
  if (controller_.IsSingleSelect() && controller_.Summary().Options().Has(soSelectedRecords))
    Mark({chSummary});
  controller_.ResetNewItemRowFocused();
  controller_.SourceRecords().MakeCurrent(focus_.RecordIndex);
  controller_.FocusedRecordChanged();
  controller_.SetFocusedSelected(true);
}

void TcxCustomDataControllerInfo::UpdateFocusFromRow() {
  const bool valid = focus_.RowIndex >= 0;
  const TcxRowInfo info = valid ? GetRowInfo(focus_.RowIndex) : TcxRowInfo();
  focus_.Level = valid ? info.Level : -1;
  focus_.RecordIndex = info.RecordIndex;
  focus_.WantsRecord = false;
}

bool TcxCustomDataControllerInfo::IsSameFocus() const {
  return !previousFocus_.Gone && focus_.RecordIndex == previousFocus_.RecordIndex &&
         focus_.Level == previousFocus_.Level &&
         (!changes_.Has(chSorting) || focus_.RowIndex == previousFocus_.RowIndex);
}

TcxRowIndex TcxCustomDataControllerInfo::FindFocusedRow() {
  const int listIndex = GetRecordListIndex(focus_.RecordIndex);
  if (listIndex < 0 || groups_.LevelCount() == 0) return listIndex;
  const int levels = groups_.LevelCount();
  const int lowest = groups_.FindGroupOfListIndex(listIndex, levels - 1);
  int group = focus_.Level < levels ? groups_.Ancestor(lowest, std::max(focus_.Level, 0)) : -1;
  // The record by which it was known may be in another one now.
  const auto isSame = [&](int other) {
    return groups_.Group(other).Level == focus_.Level &&
           controller_.CompareComparedValues(groups_.Group(other).Value, focusedGroup_) == 0;
  };
  if (group >= 0 && !isSame(group)) {
    group = groups_.Count() - 1;
    while (group >= 0 && !isSame(group)) --group;
  }
  if (groups_.ExpandParents(group < 0 ? lowest : group, group < 0)) ExpandingChanged();
  return group < 0 ? groups_.RowOfRecord(lowest, listIndex) : groups_.Group(group).RowIndex;
}

void TcxCustomDataControllerInfo::CheckFocusedRow() {
  const bool isNone = focus_.RowIndex < 0 && focus_.RecordIndex < 0;
  const bool wasOnRecord = focus_.WantsRecord || IsOnRecord();
  if (!isNone && !ShowsFocusedRecord(focus_.RowIndex)) {
    RememberFocus();
    const bool isDeleted = focus_.RecordIndex < 0;
    MoveFocus(isDeleted ? FindRowAfterDeleted() : FindFocusedRow());
    if (isDeleted) previousFocus_.Gone = true;
  }
  if (previousFocus_.RowIndex >= GetRowCount()) previousFocus_.RowIndex = -1;
  // Who has chosen nothing gets no whole group.
  const bool wasNowhere = isNone && !wasOnRecord && groups_.LevelCount() > 0;
  if (std::exchange(filterChanged_, false) && focus_.RowIndex < 0 && !wasNowhere &&
      !controller_.IsNewItemRowEditing())
    FocusTopRow(wasOnRecord);
}

bool TcxCustomDataControllerInfo::IsOnRecord() const {
  return focus_.Level == groups_.LevelCount();
}

// A deleted record leaves its row to the next one. A group's line stands for all of its records:
// only who was on one comes to another by himself.
TcxRowIndex TcxCustomDataControllerInfo::FindRowAfterDeleted() {
  const TcxRowIndex row = std::min<int>(focus_.RowIndex, GetRowCount() - 1);
  if (row < 0 || !IsOnRecord() || groups_.FindByRow(row) < 0) return row;
  if (row > 0 && groups_.FindByRow(row - 1) < 0) return row - 1;
  focus_.RecordIndex = GetRowInfo(row).RecordIndex;
  return FindFocusedRow();
}

bool TcxCustomDataControllerInfo::ShowsFocusedRecord(TcxRowIndex row) const {
  if (row < 0 || row >= GetRowCount()) return false;
  const TcxRowInfo info = GetRowInfo(row);
  return info.RecordIndex == focus_.RecordIndex && info.Level == focus_.Level;
}

void TcxCustomDataControllerInfo::SyncFocusedRow() {
  // The focused record may be hidden now: the group that hides it takes the focus.
  ChangeFocusedRow(FindShownRow());
}

TcxRowIndex TcxCustomDataControllerInfo::FindShownRow() const {
  const int listIndex = GetRecordListIndex(focus_.RecordIndex);
  if (listIndex < 0) return -1;
  const int levels = groups_.LevelCount();
  const int lowest = groups_.FindGroupOfListIndex(listIndex, levels - 1);
  if (lowest < 0) return focus_.RowIndex;  // the groups are still to be built anew
  const bool isShown = groups_.IsVisibleGroup(lowest) && groups_.Group(lowest).Expanded;
  if (focus_.Level == levels && isShown) return groups_.RowOfRecord(lowest, listIndex);
  const int group = groups_.Ancestor(lowest, std::clamp(focus_.Level, 0, levels - 1));
  return groups_.Group(group).RowIndex;
}

void TcxCustomDataControllerInfo::FocusWhenRecalculated(const TcxRowInfo& row) {
  RememberFocus();
  focus_.RecordIndex = row.RecordIndex;
  focus_.Level = row.Level;
}

void TcxCustomDataControllerInfo::FocusNone() {
  RememberFocus();
  focus_ = {};
  previousFocus_.Gone = true;
  refocusAfterFilter_ = false;
  Mark({chFocus});
}

void TcxCustomDataControllerInfo::FocusIsBack(const TcxRowInfo& row, bool wasTold, bool isSame,
                                              bool isSelected) {
  FocusWhenRecalculated(row);
  Mark({chFocusReport, chExpanding});
  focus_.HasOtherValues |= !isSame;
  if (wasTold) {
    previousFocus_.RecordIndex = reportedRecord_ = row.RecordIndex;
    previousFocus_.Gone = false;
  }
  // A group's selection comes back with its group.
  if (isSelected && row.Level == groups_.LevelCount())
    Selection().Select({focus_.RowIndex, row.RecordIndex, row.Level});
}

void TcxCustomDataControllerInfo::FocusTopRow(bool wasOnRecord) {
  const int count = GetRowCount();
  int row = 0;
  while (wasOnRecord && row < count && groups_.FindByRow(row) >= 0) ++row;
  if (row == count) row = std::min(0, count - 1);  // all groups are closed
  RememberFocus();
  MoveFocus(row);
  focus_.WantsRecord = wasOnRecord && !IsOnRecord();
  controller_.IsAdded(focus_.RecordIndex);  // it is, perhaps, but nobody has gone there for that
}

void TcxCustomDataControllerInfo::FocusTopRowAfterSorting() {
  if (!controller_.Options().Has(dcoFocusTopRowAfterSorting) || controller_.IsNotifying()) return;
  if (!controller_.IsOrderChanged()) return;
  FocusTopRow(IsOnRecord());
  selection_.Clear();
}

// --- Selection

void TcxCustomDataControllerInfo::ChangeRowSelection(TcxRowIndex row, bool select) {
  CheckRowIndex(row);
  int index;
  const bool selected = selection_.FindByRowIndex(row, index);
  if (selected == select) return;
  const Alive alive(&controller_);
  if (!select) {
    selection_.Deselect(index);
  } else if (controller_.CanSelectRow(row)) {
    if (!alive || row >= GetRowCount()) return;
    const int group = groups_.FindByRow(row);
    const TcxRowInfo info = GetRowInfo(row);
    if (group < 0 && info.RecordIndex < 0) return;  // deleted in this update
    selection_.Select(group < 0
                          ? TcxDataSelection::Entry{row, info.RecordIndex, info.Level}
                          : TcxDataSelection::Entry{row, group, TcxDataSelection::kGroupLevel});
  }
  ApplyPendingChanges();
}

void TcxCustomDataControllerInfo::RecalculateSelectionRows() {
  if (controller_.IsDying()) return;
  selectionRowsMoved_ = false;
  if (selection_.IsEmpty()) return selection_.SetAnchorRowIndex(-1);
  if (IsOvertaken()) return;
  std::vector<TcxRowIndex> rows(controller_.GetRecordCount());
  if (groups_.LevelCount() == 0) {
    for (std::size_t i = 0; i < records_.size(); ++i)
      if (records_[i] >= 0) rows[records_[i]] = static_cast<int>(i);
  } else {
    for (int i = 0; i < groups_.Count(); ++i) {
      const TcxDataGroupInfo& group = groups_.Group(i);
      if (!groups_.IsLowest(i) || !group.Expanded || !groups_.IsVisibleGroup(i)) continue;
      for (int k = group.FirstIndex; k <= group.LastIndex; ++k)
        if (records_[k] >= 0) rows[records_[k]] = groups_.RowOfRecord(i, k);
    }
  }
  auto& entries = selection_.Entries();
  const std::size_t before = entries.size();
  TcxRowIndex anchor = -1;
  for (auto& entry : entries) {
    const bool isAnchor = entry.RowIndex >= 0 && entry.RowIndex == selection_.AnchorRowIndex();
    const bool shown = entry.IsGroup() ? entry.RecordIndex < groups_.Count() &&
                                             groups_.IsVisibleGroup(entry.RecordIndex)
                                       : entry.RecordIndex < static_cast<int>(rows.size());
    entry.RowIndex = !shown            ? TcxRowIndex()
                     : entry.IsGroup() ? groups_.Group(entry.RecordIndex).RowIndex
                                       : rows[entry.RecordIndex];
    if (isAnchor) anchor = entry.RowIndex;
  }
  std::erase_if(entries, [](const auto& entry) { return entry.RowIndex < 0; });
  selection_.SortByRow();
  // A handler that selects by rows which have moved meanwhile may mean one again.
  const auto again =
      std::ranges::unique(entries, {}, [](const auto& entry) { return entry.RowIndex; });
  entries.erase(again.begin(), again.end());
  if (entries.size() != before) selection_.Changed();
  selection_.SetAnchorRowIndex(anchor);
}
