#pragma once

#include <memory>
#include <vector>

#include "Set.h"
#include "TcxDataGroups.h"
#include "TcxDataSelection.h"
#include "TcxGroupStates.h"
#include "TcxRecordMoves.h"
#include "TcxSortingFieldList.h"

class TcxCustomDataController;
class TcxRecordOrder;

// Where the focus is. A record is found again by its index, a group by its first record and level.
struct TcxDataFocusingInfo {
  TcxRowIndex RowIndex;
  TcxRecordIndex RecordIndex;
  int Level = -1;
  bool Changed = false;         // to be reported even if it looks the same
  bool Gone = false;            // its record was deleted
  bool WantsRecord = false;     // there was none in sight, or only a closed group
  bool HasOtherValues = false;  // in a table that was filled anew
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

  void BeginUpdate() { ++updateCount_; }
  void EndUpdate();
  int UpdateCount() const { return updateCount_; }
  void BringUpToDate();  // also in the midst of an update, for handlers that look at the rows
  bool IsRecalculating() const { return recalculating_; }
  bool AreRowsUpToDate() const { return (changes_ * kRebuilding).IsEmpty() && !recalculating_; }

  // --- What has changed
  void RecordsChanged();
  void RecordsDeleted();
  // One record, or only its value in a field. The others keep their order.
  void RecordChanged(TcxRecordIndex record, const TcxCustomDataField* field);
  void SummaryChanged(bool redrawOnly);
  void LayoutChanged();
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
  void CheckRowIndex(TcxRowIndex row) const;
  TcxRowInfo GetRowInfo(TcxRowIndex row) const;
  TcxRowIndex GetNeighbourRowIndex(TcxRowIndex row) const;  // to go to when this row is deleted
  // -1 for a record that is filtered out or, unless its groups may be expanded, hidden.
  TcxRowIndex GetRowIndexByRecord(TcxRecordIndex record, bool expand);
  const std::vector<int>& RecordList() const {
    FollowRecords();
    return records_;
  }
  int GetRecordListIndex(TcxRecordIndex record) const;  // -1 when it is filtered out
  TcxDataGroups& Groups() { return groups_; }
  const TcxDataGroups& Groups() const { return groups_; }

  void ChangeRowExpanding(TcxRowIndex row, bool expand, bool recursive);
  void ChangeAllExpanding(bool expand);

  // --- Focus
  TcxRowIndex FocusedRowIndex() const { return focus_.RowIndex; }
  TcxRecordIndex FocusedRecordIndex() const { return focus_.RecordIndex; }
  int FocusedRecordListIndex() const;
  const TcxDataFocusingInfo& Focus() const { return focus_; }
  // The focused one, or the one to which somebody is on his way.
  TcxRecordIndex WantedRecord() const { return nextRecord_ < 0 ? focus_.RecordIndex : nextRecord_; }
  // As it was reported last.
  TcxDataFocusingInfo PreviousFocus() const;
  void FocusReported();
  bool ChangeFocusedRow(TcxRowIndex row);      // false: it has to stay
  bool FocusNewRecord(TcxRecordIndex record);  // which has no row yet
  // For changes of records that know where the focus is to go: the row may not be there yet.
  void FocusWhenRecalculated(const TcxRowInfo& row);
  void FocusNone();
  // The focused record is found again: it has only moved, for all who have heard of it.
  void FocusIsBack(const TcxRowInfo& row, bool wasTold, bool isSame, bool isSelected);
  // It has nothing to do with the one that was in its row.
  void FocusIsNew() { previousFocus_.RowIndex = -1; }
  bool IsAskingForFocus() const { return askingForFocus_; }
  // If the next filter pass takes the focused record away, the first row gets the focus.
  void RefocusAfterFilter() { refocusAfterFilter_ = true; }
  bool IsFiltered() const;
  // Leaves those that the filter shows.
  void FilterRecords(std::vector<int>& records);

  // --- Selection
  TcxDataSelection& Selection() {
    FollowRecords();
    return selection_;
  }
  const TcxDataSelection& Selection() const {
    FollowRecords();
    return selection_;
  }
  void ChangeRowSelection(TcxRowIndex row, bool select);

  // --- Records that come and go. The focus follows them at once, rows and selection when somebody
  // looks at them: in rows that are not up to date, a record that is gone is -1.
  TcxRecordMoves& RecordMoves() { return moves_; }
  template <class NewIndex>
  void MoveFocusedRecords(const NewIndex& newIndex);
  // A handler has changed which records there are while their list is being built.
  bool IsOvertaken() const { return recalculating_ && !moves_.IsEmpty(); }

 private:
  enum Change : std::uint8_t {
    chValues,  // which say nothing about the rows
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
  // The rows are to be built from those that there are.
  void MarkRecords();
  bool IsOrderedBy(const TcxCustomDataField* field) const;
  void ApplyPendingChanges();
  void Recalculate();
  bool RunPasses();
  bool BuildRows(bool regroups);
  bool CanPlaceOneByOne() const;
  void PlaceChangedRecords();
  void ShowAsStored();
  void CreateRecordList();
  void NoteFilter();
  void BuildGroups(const TcxRecordOrder& order);
  void SortBySummary();
  void ReportChanges();
  std::vector<TcxSortingFieldList::Entry> TotalSorting() const;

  bool CanLeaveFocusedRecord();
  void RememberFocus();
  void MoveFocus(TcxRowIndex row);
  void UpdateFocusFromRow();
  bool IsSameFocus() const;
  bool ShowsFocusedRecord(TcxRowIndex row) const;
  TcxRowIndex FindFocusedRow();
  TcxRowIndex FindShownRow() const;
  void CheckFocusedRow();
  void SyncFocusedRow();
  void ExpandingChanged();
  void GroupsExpanded();
  void Expanded(bool expand);
  bool IsOnRecord() const;
  TcxRowIndex FindRowAfterDeleted();
  void FocusTopRow(bool wasOnRecord);
  void FocusTopRowAfterSorting();

  void SaveGroupStates(bool regroups);
  void RestoreGroupStates();
  void PlaceFocusAndSelection(bool rebuilds);
  void FollowRecords() const;
  void ApplyRecordMoves();
  void RecalculateSelectionRows();

  TcxCustomDataController& controller_;
  Changes changes_;
  Changes changesMeanwhile_;  // rebuilding ones that a handler made during a recalculation
  int updateCount_ = 0;
  bool recalculating_ = false;
  bool expandingChanged_ = false;
  bool askingForFocus_ = false;
  bool refocusAfterFilter_ = false;
  bool filterChanged_ = false;
  bool groupStatesSaved_ = false;
  bool selectionRowsMoved_ = false;  // groups have opened or closed above them

  TcxRecordMoves moves_;  // that rows and selection have still to follow
  std::vector<int> records_;
  bool isAsStored_ = false;  // each record stands at its own number
  // Those whose place is to be found again, if they are few.
  std::vector<int> displaced_;
  bool areAllDisplaced_ = true;
  TcxSortingFieldList sorting_;
  TcxGroupingFieldList grouping_;
  TcxDataGroups groups_;
  TcxGroupStates groupStates_;
  bool expandsAll_ = false;  // the groups that are built next
  Variant focusedGroup_;     // its value, before the groups are built anew
  TcxDataFocusingInfo focus_;
  TcxDataFocusingInfo previousFocus_;
  TcxRecordIndex reportedRecord_;
  TcxRecordIndex nextRecord_;  // to which the focus is on its way
  TcxDataSelection selection_;
};

template <class NewIndex>
void TcxCustomDataControllerInfo::MoveFocusedRecords(const NewIndex& newIndex) {
  const auto move = [&](auto& record) {
    if (record >= 0) record = newIndex(record);
  };
  move(focus_.RecordIndex);
  const bool had = previousFocus_.RecordIndex >= 0;
  move(previousFocus_.RecordIndex);
  if (had && previousFocus_.RecordIndex < 0) previousFocus_.Gone = true;
  move(reportedRecord_);
  move(nextRecord_);
  for (int& record : displaced_) move(record);
}
