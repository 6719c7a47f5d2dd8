#pragma once

#include <memory>
#include <vector>

#include "Set.h"
#include "TcxDataGroups.h"
#include "TcxDataSelection.h"
#include "TcxGroupStates.h"
#include "TcxSortingFieldList.h"

class TcxCustomDataController;
class TcxRecordOrder;

// Where the focus is. A record is found again by its index, a group by its first record and level.
struct TcxDataFocusingInfo {
  int RowIndex = -1;
  int RecordIndex = -1;
  int Level = -1;
  bool Changed = false;  // to be reported even if it looks the same
};

// From a controller's records to what the user sees: which pass the filters, in which order, in
// which groups, which row has the focus and which are selected.
//
// Changes are only marked; when no lock is held one recalculation applies them all in a fixed order
// and the controller reports what came of it.
class TcxCustomDataControllerInfo {
 public:
  explicit TcxCustomDataControllerInfo(TcxCustomDataController& controller);
  ~TcxCustomDataControllerInfo();

  void BeginUpdate() { ++lockCount_; }
  void EndUpdate();
  int LockCount() const { return lockCount_; }
  bool IsRecalculating() const { return recalculating_; }

  // --- What has changed
  void RecordsChanged();
  void SummaryChanged(bool redrawOnly);
  void LayoutChanged();
  void ExpandingChanged();
  void FocusingChanged(bool markPrevious);
  void FieldChanged(TcxCustomDataField* field);
  void RemoveField(TcxCustomDataField* field);

  // --- Sorting and grouping fields
  const TcxSortingFieldList& SortingFields() const { return sorting_; }
  const TcxGroupingFieldList& GroupingFields() const { return grouping_; }
  bool IsGrouped() const { return grouping_.Count() > 0; }
  void ChangeSortOrder(TcxCustomDataField* field, TcxDataSortOrder order);
  void ChangeSortIndex(TcxCustomDataField* field, int index);
  void ClearSortingFields(bool keepGrouped);
  void ChangeGroupIndex(TcxCustomDataField* field, int index);
  void ClearGroupingFields();

  // --- Rows
  int GetRowCount() const;
  void CheckRowIndex(int row) const;
  TcxRowInfo GetRowInfo(int row) const;
  int GetNeighbourRowIndex(int row) const;  // to go to when this row is deleted
  // -1 for a record that is filtered out or, unless its groups may be expanded, hidden.
  int GetRowIndexByRecord(int record, bool expand);
  const std::vector<int>& RecordList() const { return records_; }
  int GetRecordListIndex(int record) const;  // -1 when it is filtered out
  TcxDataGroups& Groups() { return groups_; }
  const TcxDataGroups& Groups() const { return groups_; }

  void ChangeRowExpanding(int row, bool expand, bool recursive);
  void ChangeAllExpanding(bool expand);

  // --- Focus
  int FocusedRowIndex() const { return focus_.RowIndex; }
  int FocusedRecordIndex() const { return focus_.RecordIndex; }
  int FocusedRecordListIndex() const;
  const TcxDataFocusingInfo& Focus() const { return focus_; }
  const TcxDataFocusingInfo& PreviousFocus() const { return previousFocus_; }
  void FocusReported();
  bool ChangeFocusedRow(int row);  // false: it has to stay
  // For changes of records that know where the focus is to go: the row may not be there yet.
  void FocusWhenRecalculated(const TcxRowInfo& row);
  bool IsAskingForFocus() const { return askingForFocus_; }
  // If the next filter pass takes the focused record away, the first row gets the focus.
  void RefocusAfterFilter() { refocusAfterFilter_ = true; }

  // --- Selection
  TcxDataSelection& Selection() { return selection_; }
  const TcxDataSelection& Selection() const { return selection_; }
  void ChangeRowSelection(int row, bool select);
  void CheckSelection();

  // Keeps focus, selection and the edited place on their records when others come and go.
  template <class NewIndex>
  void RecordsMoved(const NewIndex& newIndex);

 private:
  enum Change : std::uint8_t {
    chRecords,
    chGrouping,
    chSorting,
    chFocus,
    chLayout,
    chExpanding,
    chSelection,
    chSummary,
    chFocusReport,
  };
  using Changes = Set<Change>;
  static constexpr Changes kRebuilding{chRecords, chGrouping, chSorting};

  void Mark(Changes changes);
  void ApplyPendingChanges();
  void Recalculate();
  void RunPasses();
  void RunPassesAgain();
  void CreateRecordList();
  void FilterRecords();
  void BuildGroups(const TcxRecordOrder& order);
  void SortBySummary();
  void ReportChanges();
  std::vector<TcxSortingFieldList::Entry> TotalSorting() const;

  bool CanLeaveFocusedRecord();
  void RememberFocus();
  void MoveFocus(int row);
  void UpdateFocusFromRow();
  bool IsSameFocus() const;
  bool ShowsFocusedRecord(int row) const;
  int FindFocusedRow();
  int FindShownRow() const;
  void CheckFocusedRow();
  void SyncFocusedRow();
  void FocusTopRow();
  void FocusTopRowAfterSorting();

  void RestoreGroupStates();
  void RecalculateSelectionRows();

  TcxCustomDataController& controller_;
  Changes changes_;
  Changes changesMeanwhile_;  // rebuilding ones that a handler made during a recalculation
  int lockCount_ = 0;
  bool recalculating_ = false;
  bool expandingChanged_ = false;
  bool askingForFocus_ = false;
  bool refocusAfterFilter_ = false;
  bool filterChanged_ = false;

  std::vector<int> records_;
  TcxSortingFieldList sorting_;
  TcxGroupingFieldList grouping_;
  TcxDataGroups groups_;
  TcxGroupStates groupStates_;
  TcxDataFocusingInfo focus_;
  TcxDataFocusingInfo previousFocus_;
  int nextRecord_ = -1;  // to which the focus is on its way
  TcxDataSelection selection_;
};

template <class NewIndex>
void TcxCustomDataControllerInfo::RecordsMoved(const NewIndex& newIndex) {
  const auto move = [&](int& record) {
    if (record >= 0) record = newIndex(record);
  };
  move(focus_.RecordIndex);
  move(previousFocus_.RecordIndex);
  move(nextRecord_);
  auto& entries = selection_.Entries();
  for (auto& entry : entries)
    if (!entry.IsGroup()) move(entry.RecordIndex);
  const auto gone = std::erase_if(
      entries, [](const auto& entry) { return !entry.IsGroup() && entry.RecordIndex < 0; });
  if (gone > 0) selection_.Changed();
}
