// TcxCustomDataController: editing and deleting records, and the row for new ones.

#include <algorithm>

#include "Guards.h"
#include "TcxCustomDataController.h"
#include "TcxDataControllerGroups.h"
#include "cxVariants.h"

Set<TcxDataEditState> TcxCustomDataController::GetEditState() const {
  Set<TcxDataEditState> state;
  if (!provider_.HasEditingRecord()) return state;
  state.Include(provider_.IsInserting() ? desInserting : desEditing);
  state.Put(desChanging, provider_.IsChanging());
  state.Put(desModified, provider_.IsModified());
  return state;
}

Set<TcxDataEditOperation> TcxCustomDataController::GetEditOperations() const {
  if (!CanModify()) return {};
  Set<TcxDataEditOperation> operations{deoAppend, deoEdit, deoInsert, deoChange};
  operations.Put(deoDelete, GetDataRowCount() > 0);
  return operations;
}

int TcxCustomDataController::GetRecordIndexToEdit() {
  if (IsNewItemRowEditing()) return GetNewItemRecordIndex();
  const int record = GetFocusedRowIndex() < 0 ? -1 : GetFocusedRecordIndex();
  return record < 0 ? kNoRecord : record;
}

int TcxCustomDataController::GetEditingRecordIndex() {
  return provider_.HasEditingRecord() ? provider_.EditingRecordIndex() : GetRecordIndexToEdit();
}

void TcxCustomDataController::Append() {
  if (CanModify()) provider_.Append();
}

void TcxCustomDataController::Insert() {
  if (CanModify()) provider_.Insert();
}

void TcxCustomDataController::Edit() {
  if (CanModify()) provider_.Edit();
}

void TcxCustomDataController::Post(bool force) {
  const Alive alive(this);
  UpdateData();  // a letter that was taken back is none
  if (!alive || !IsEditing()) return;
  if (!force && !isLeaving_ && IsNewRecordAwaited()) return;
  info_.RefocusAfterFilter();
  provider_.Post(force);
}

void TcxCustomDataController::PostIfEditing() {
  if (!IsEditing()) return;
  const ScopedValue passing(postsInPassing_, true);
  Post();
}

void TcxCustomDataController::PostUnlessNew() {
  const Alive alive(this);
  UpdateData();  // what has been typed counts
  if (alive && GetEditState() != Set{desInserting}) PostIfEditing();
}

void TcxCustomDataController::LeaveRecord() {
  const ScopedValue leaving(isLeaving_, true);
  PostIfEditing();
}

// Handlers may move or delete the record to which he goes.
void TcxCustomDataController::PostBeforeLeavingRecord(const TcxRecordIndex& record) {
  PrepareFocusChange();
  if (!IsDying()) details_.PrepareFocusChange();
  if (IsDying()) return;
  if (IsEditing() ? record == provider_.EditingRecordIndex() : provider_.StaysInSight(record))
    return;
  LeaveRecord();
  const TcxRecordIndex kept = provider_.KeptRecord();
  const bool keepsOthers = provider_.LetOthersGo();
  if (IsDying() || !(provider_.LetKeptGo() || keepsOthers) || !info_.IsFiltered()) return;
  // The one to which he goes may have been kept so far, too.
  std::vector<int> next(record < 0 ? 0 : 1, record);
  info_.FilterRecords(next);
  if (IsDying()) return;
  if (next.empty()) provider_.KeepInSight(record);
  keepsOthers ? info_.RecordsChanged() : info_.RecordChanged(kept, nullptr);
}

void TcxCustomDataController::Cancel() {
  if (cancelling_) return;
  const ScopedValue cancelling(cancelling_, true);
  const TcxRowIndex row = GetFocusedRowIndex();
  if (IsEditing()) provider_.Cancel();
  if (IsDying() || info_.IsAskingForFocus() || GetFocusedRowIndex() >= 0) return;
  SetFocusedRowIndex(std::min<int>(row, GetRowCount() - 1));
}

bool TcxCustomDataController::InitItemEditing(int item) {
  return ItemField(item)->ValueDef() && CanModify() &&
         provider_.BeginEditingItem(GetEditingRecordIndex());
}

Variant TcxCustomDataController::GetEditValue(int item) {
  const TcxCustomDataField* field = ItemField(item);
  if (IsNewItemRowEditing() && !IsEditing()) return Variant::Null();
  const TcxRecordIndex record = GetEditingRecordIndex();
  if (record == kNoRecord) RaiseDataControllerError(cxSDataRecordIndexError);
  return GetInternalValue(record, field);
}

bool TcxCustomDataController::SetEditValue(int item, const Variant& value,
                                           TcxEditValueSource source) {
  const Alive alive(this);
  TcxCustomDataField* field = ItemField(item);
  if (!IsEditing()) Edit();
  if (!alive || !InitItemEditing(item) || !alive || fields_->IndexOf(field) < 0) return false;
  provider_.SetEditValue(GetEditingRecordIndex(), field, value, source);
  if (!alive) return true;
  // A new record's first values are no entry.
  const bool posts = source == TcxEditValueSource::Text ? PostsEntries() : IsImmediatePost();
  if (posts && !provider_.IsPlacing()) Post();
  return true;
}

bool TcxCustomDataController::PostsEntries() {
  if (!IsImmediatePost() || !IsEditing()) return IsImmediatePost();
  const TcxRecordIndex edited = provider_.EditingRecordIndex();
  const int saved = provider_.SavedRecordIndex();  // a new one has none
  for (int item = 0; item < GetItemCount(); ++item) {
    const TcxCustomDataField* field = ItemField(item);
    if (GetItemSortOrder(item) == soNone) continue;
    if (saved == 0 ||
        !VariantsEqual(GetInternalValue(edited, field), GetInternalValue(saved, field)))
      return false;
  }
  return true;
}

// --- Deleting

TcxRowInfo TcxCustomDataController::RowToFocusAfterDeleting(const std::vector<int>& records) const {
  const TcxRowIndex row = GetFocusedRowIndex();
  if (row < 0) return {};
  const auto survives = [&](TcxRowIndex other) {
    return other >= 0 && !std::ranges::binary_search(records, GetRowInfo(other).RecordIndex);
  };
  // From a record to a record: of a group its first one.
  const auto infoOf = [&](TcxRowIndex other) {
    TcxRowInfo info = GetRowInfo(other);
    if (groups_.GetGroupIndexOfRow(row) < 0) info.Level = GetRowInfo(row).Level;
    return info;
  };
  for (const TcxRowIndex candidate : {row, info_.GetNeighbourRowIndex(row)})
    if (survives(candidate)) return infoOf(candidate);
  for (TcxRowIndex below = row + 1; below < GetRowCount(); ++below)
    if (survives(below)) return infoOf(below);
  for (TcxRowIndex above = row - 1; above >= 0; --above)
    if (survives(above)) return infoOf(above);
  return {};
}

// Who hears of one of many that are deleted may save all rows, or look at none.
const TcxCustomDataControllerInfo& TcxCustomDataController::SeenInfo() const {
  if (seenAt_ == UpdateCount()) const_cast<TcxCustomDataControllerInfo&>(info_).BringUpToDate();
  return info_;
}

void TcxCustomDataController::DeleteRecords(std::vector<int> records) {
  // The program has never heard of it.
  if (provider_.IsInserting() && records == std::vector{provider_.EditingRecordIndex()})
    return Cancel();
  std::ranges::sort(records);
  const TcxRowInfo next = RowToFocusAfterDeleting(records);
  DeletedRecords& deleted = deletions_.emplace_back(*this, std::move(records), next);
  const ScopeExit done([this] { deletions_.pop_back(); });
  FullUpdating([&] {
    const ScopedValue seen(seenAt_, UpdateCount());
    // A handler or the source may move or delete it first.
    while (!deleted.IsEmpty()) {
      if (deleted.Last() >= 0) deleted.Tell([&] { OnBeforeDelete(this, deleted.Last()); });
      if (IsDying()) return;
      const TcxRecordIndex record = deleted.Last();
      deleted.RemoveLast();
      if (record >= 0) DeleteRecord(record);
      if (IsDying()) return;
      // Who hears of the last one may read the table again, or choose another row.
      if (deleted.IsEmpty()) info_.FocusWhenRecalculated(deleted.Next());
      if (record < 0) continue;
      // Handlers may ask something, and other tables on the source are painted meanwhile.
      if (OnBeforeDelete || OnAfterDelete) sourceRecords_.TellOthers();
      if (IsDying()) return;
      deleted.Tell([&] { OnAfterDelete(this); });
      if (IsDying()) return;
    }
    ClearSelection();
  });
}

void TcxCustomDataController::DeleteFocused() {
  if (GetFocusedRowIndex() >= 0 && CanModify()) DeleteRecords(FocusedRecords());
}

std::vector<int> TcxCustomDataController::FocusedRecords() {
  const TcxRowIndex row = GetFocusedRowIndex();
  if (row < 0) return {};
  if (groups_.GetGroupIndexOfRow(row) < 0) return {GetFocusedRecordIndex()};
  std::vector<int> records;
  groups_.CollectRecordIndexesOfRow(records, row);
  return records;
}

void TcxCustomDataController::DeleteSelection() {
  if (GetSelectedCount() == 0 || !CanModify()) return;
  DeleteRecords(SelectedRecords());
}

std::vector<int> TcxCustomDataController::SelectedRecords() {
  if (IsSingleSelect()) return GetSelectedCount() > 0 ? FocusedRecords() : std::vector<int>();
  std::vector<int> records;
  const TcxDataSelection& selection = info_.Selection();
  for (int i = 0; i < selection.Count(); ++i) {
    const TcxDataSelection::Entry& entry = selection.At(i);
    if (entry.IsGroup())
      groups_.CollectRecordIndexes(records, entry.RecordIndex);
    else
      records.push_back(entry.RecordIndex);
  }
  // One of a selected group may be selected, too.
  std::vector<bool> isNamed(static_cast<std::size_t>(GetRecordCount()));
  std::erase_if(records, [&](int record) {
    if (record < 0 || isNamed[record]) return true;
    isNamed[record] = true;
    return false;
  });
  return records;
}

// --- The row for new records

int TcxCustomDataController::GetNewItemRecordIndex() {
  if (newItemRecord_ == 0) newItemRecord_ = storage_->AddInternalRecord();
  return newItemRecord_;
}

void TcxCustomDataController::SetNewItemRowFocused(bool value) {
  if (newItemRowFocused_ == value) return;
  const Alive alive(this);
  Updating([&] {
    if (value)
      ChangeFocusedRowIndex(-1);
    else if (!IsOwnerDestroying())
      LeaveRecord();
    if (!alive) return;
    info_.FocusingChanged(true);
    newItemRowFocused_ = value;
  });
  if (!alive || !options_.Has(dcoInsertOnNewItemRowFocusing)) return;
  if (IsNewItemRowEditing() && !provider_.IsInserting()) Insert();
}

void TcxCustomDataController::ResetNewItemRowFocused() {
  if (std::exchange(newItemRowFocused_, false)) info_.FocusingChanged(true);
}

void TcxCustomDataController::SetUseNewItemRowForEditing(bool value) {
  if (useNewItemRow_ == value) return;
  const Alive alive(this);
  Cancel();
  if (!alive) return;
  ClearSelection();
  useNewItemRow_ = value;
  Change({ccData});
}
