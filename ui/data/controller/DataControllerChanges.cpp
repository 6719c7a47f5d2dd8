// TcxCustomDataController: what it tells its owner, when and in which order.

#include "Guards.h"
#include "IndexIn.h"
#include "TcxCustomDataController.h"
#include "TcxDataControllerSearch.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"

void TcxCustomDataController::DataChanged(TcxDataChangeKind kind, int item, TcxRecordIndex record) {
  using enum TcxDataChangeKind;
  // One that is only corrected is told already.
  if (kind == Value && UpdateCount() == tellingAt_ &&
      !Contains(enteredValues_, EnteredValue{record, item}))
    ValueEntered(record, item);
  // Several changes in one batch are told as one: of a value, of a record, or of everything.
  PendingDataChange change{kind, item, kind <= Record ? int{record} : -1};
  if (dataChange_) {
    const bool sameRecord =
        kind <= Record && dataChange_->kind <= Record && dataChange_->record == record;
    const bool sameValue = kind == Value && dataChange_->kind == Value && dataChange_->item == item;
    if (!sameRecord)
      change = {All, -1, -1};
    else if (!sameValue)
      change = {Record, -1, record};
  }
  change.shift = (dataChange_ ? dataChange_->shift : 0) + (kind == Insert || kind == Delete);
  dataChange_ = change;
  if (kind == Insert || kind == Delete) info_.FocusingChanged(false);
  if (record >= 0) return info_.RecordChanged(record, kind == Value ? ItemField(item) : nullptr);
  kind == Delete ? info_.RecordsDeleted() : info_.RecordsChanged();
}

void TcxCustomDataController::Change(TcxControllerChanges changes) {
  changes_ = changes_ + changes;
  CheckChanges();
}

void TcxCustomDataController::Recalculated(TcxControllerChanges changes) {
  changes.Put(ccSorting, std::exchange(sortingChanged_, false));
  changes.Put(ccGrouping, std::exchange(groupingChanged_, false));
  Change(changes);
}

void TcxCustomDataController::CheckChanges() {
  if (IsDying() || UpdateCount() > 0 || info_.IsRecalculating() || changes_.IsEmpty()) return;
  DeliverChanges();
}

void TcxCustomDataController::DeliverChanges() {
  const Alive alive(this);
  // A handler's own changes are told at once, the others when it is done, also when it fails: what
  // is seen would be another row than the focused one.
  std::exception_ptr error;
  TcxControllerChanges changes = std::exchange(changes_, {});
  static constexpr TcxControllerChange order[] = {ccData,     ccLayout,    ccUpdateRecord,
                                                  ccFocus,    ccSelection, ccSearch,
                                                  ccBookmark, ccGrouping,  ccSorting};
  const TcxControllerChanges layout{ccLayout, ccDetailLayout, ccSummary};
  if (!(changes * layout).IsEmpty()) changes.Include(ccLayout);
  changes = changes - TcxControllerChanges{ccDetailLayout, ccSummary};
  if (changes.Has(ccData)) changes.Exclude(ccLayout);
  if (changes.Has(ccData) || changes.Has(ccLayout)) changes.Exclude(ccUpdateRecord);
  // Who fills the table anew as he hears of an entry is told afterwards who has the focus.
  if (owesFocus_) changes.Exclude(ccFocus);
  const ScopedValue owing(owesFocus_, owesFocus_ || changes.Has(ccFocus));
  for (const TcxControllerChange change : order) {
    if (!alive || !changes.Has(change)) continue;
    if (change == ccFocus) owesFocus_ = false;
    try {
      Deliver(change);
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  }
  if (error) std::rethrow_exception(error);
}

void TcxCustomDataController::Deliver(TcxControllerChange change) {
  switch (change) {
    case ccData:
      return SendDataChangedInfo();
    case ccLayout:
      return SendControlInfo(TcxLayoutChangedInfo());
    case ccUpdateRecord: {
      TcxUpdateRecordInfo info;
      info.RecordIndex = GetFocusedRecordIndex();
      SendControlInfo(info);
      return search_.CancelSearch();
    }
    case ccFocus:
      return SendFocusChangedInfos();
    case ccSelection:
      return SendSelectionChangedInfo();
    case ccSearch:
      return SendControlInfo(TcxSearchChangedInfo());
    case ccBookmark:
      return SendControlInfo(TcxBookmarkChangedInfo());
    case ccGrouping:
      if (!owner_ || !owner_->IsIn(csReading)) OnGroupingChanged(this);
      return;
    case ccSorting: {
      if (inSortingChanged_ || (owner_ && owner_->IsIn(csReading))) return;
      const ScopedValue inside(inSortingChanged_, true);
      return OnSortingChanged(this);
    }
    default:
      return;
  }
}

void TcxCustomDataController::SendControlInfo(const TcxUpdateControlInfo& info) {
  const ScopedValue notifying(notifying_, true);
  ControlNotifyHandler(this, info);
}

// --- Data

void TcxCustomDataController::SendDataChangedInfo() {
  using enum TcxDataChangeKind;
  const PendingDataChange change = dataChange_.value_or(PendingDataChange{All, -1, -1});
  TcxDataChangedInfo info;
  if (dataChange_) info.Shift = dataChange_->shift;
  dataChange_.reset();
  info.Kind = change.kind;
  info.ItemIndex = change.item;
  info.RecordIndex = change.record;
  SendControlInfo(info);
  // The master shows which of its records have details.
  if (!IsDying() && IsProviderMode() && !IsEditing() && details_.IsDetail())
    details_.MasterDataController()->info_.LayoutChanged();
  if (IsOwnerDestroying() || details_.IsPattern()) return;
  if (IsOwnerLoading()) {
    dataChangedPending_ = true;
    return;
  }
  if (change.kind <= Record) {
    EnteredValue last{change.record, change.item};
    for (const EnteredValue& value : enteredValues_)
      last.isTakenBack |= value.isTakenBack && value.record == last.record;
    std::erase(enteredValues_, last);
    enteredValues_.push_back(last);
  }
  TellEnteredValues();
  if (!IsDying()) OnDataChanged(this);
}

void TcxCustomDataController::TellEnteredValues() {
  while (!enteredValues_.empty() && !IsDying()) {
    const EnteredValue value = enteredValues_.front();
    enteredValues_.erase(enteredValues_.begin());
    const ScopedValue telling(told_, value);
    if (value.record != kNoRecord) OnRecordChanged(this, value.record, value.item);
  }
}

// Handlers are called in the midst of an update here: what they set, and what a new record has of
// its group, is told by itself all the same, unless the program fills the table in one of its own.
void TcxCustomDataController::RecordAdding(TcxRecordIndex record,
                                           const std::vector<Variant>& groupingValues) {
  const ScopedValue telling(tellingAt_, 1);
  if (options_.Has(dcoAssignGroupingValues))
    for (std::size_t level = 0; level < groupingValues.size(); ++level) {
      const auto& entry = info_.GroupingFields().At(static_cast<int>(level));
      SetValue(record, entry.field->Index(), groupingValues[level]);
    }
  OnNewRecord(this, record);
}

void TcxCustomDataController::RecordPosting() {
  const bool isFilling = dataChange_ && dataChange_->kind > TcxDataChangeKind::Record;
  const ScopedValue telling(tellingAt_, isFilling ? -1 : UpdateCount());
  OnBeforePost(this);
}

// Who saves the rows then has heard of all values, also of those that were set for an entered one.
void TcxCustomDataController::RecordPosted() {
  if (!OnAfterPost) return;
  Finally(
      [&] {
        const ScopedValue telling(tellingAt_, UpdateCount());
        TellEnteredValues();
      },
      [&] {
        if (IsDying()) return;
        const ScopedValue telling(told_, EnteredValue{GetFocusedRecordIndex(), -1});
        OnAfterPost(this);
      });
}

void TcxCustomDataController::Loaded() {
  const Alive alive(this);
  filter_->OwnerLoaded();
  if (!alive) return;
  if (std::exchange(dataChangedPending_, false)) OnDataChanged(this);
  if (alive) summary_->OwnerLoaded();
}

// --- Focus

void TcxCustomDataController::SendFocusChangedInfos() {
  const TcxDataFocusingInfo previous = info_.PreviousFocus();
  const TcxDataFocusingInfo current = info_.Focus();
  const bool isGone = previous.Gone && current.RowIndex < 0;  // and none took its place
  info_.FocusReported();
  if (previous.RowIndex != current.RowIndex || isGone) {
    TcxFocusedRowChangedInfo info;
    info.FocusedRowIndex = current.RowIndex;
    info.PrevFocusedRowIndex = previous.RowIndex;
    SendControlInfo(info);
    if (IsDying()) return;
  }
  const bool isNone = previous.RecordIndex < 0 && current.RecordIndex < 0;
  if (isNone && !previous.Changed && !isGone) return;
  TcxFocusedRecordChangedInfo info;
  info.FocusedRecordIndex = current.RecordIndex;
  info.PrevFocusedRecordIndex = previous.RecordIndex;
  info.FocusedRowIndex = current.RowIndex;
  info.PrevFocusedRowIndex = previous.RowIndex;
  info.NewItemRowFocusingChanged = previous.Changed;
  info.HasOtherValues = current.HasOtherValues;
  const ScopedValue telling(told_, EnteredValue{current.RecordIndex, -1, false, true});
  SendControlInfo(info);
  search_.CancelSearch();
}

// --- Selection

TcxCustomDataController::SelectionInfo TcxCustomDataController::CurrentSelection() const {
  const int count = GetSelectedCount();
  return {count, count == 1 ? GetSelectedRowIndex(0) : -1};
}

void TcxCustomDataController::UpdatePrevSelectionInfo() {
  if (previousSelection_.count == 1) previousSelection_ = CurrentSelection();
}

void TcxCustomDataController::SendSelectionChangedInfo() {
  const SelectionInfo current = CurrentSelection();
  const SelectionInfo previous = std::exchange(previousSelection_, current);
  TcxSelectionChangedInfo info;
  if (current.count <= 1 && previous.count <= 1) {
    if (previous.row != -1) info.RowIndexes.push_back(previous.row);
    if (current.row != -1 && current.row != previous.row) info.RowIndexes.push_back(current.row);
  }
  SendControlInfo(info);
}
