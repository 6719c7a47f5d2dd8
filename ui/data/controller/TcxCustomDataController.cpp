#include "TcxCustomDataController.h"

#include <algorithm>

#include "Cause.h"
#include "EventLoop.h"
#include "Identifier.h"
#include "IndexIn.h"
#include "Store.h"
#include "TcxDataControllerGroups.h"
#include "TcxDataControllerSearch.h"
#include "TcxDataFilterCriteria.h"
#include "TcxDataSummary.h"
#include "cxVariants.h"

void RaiseDataControllerError(const ResString& text) {
  throw EcxInvalidDataControllerOperation(ResourceStringText(text));
}

// --- Life

void TcxCustomDataController::Create(TComponent* owner) {
  owner_ = owner;
  storage_ = New<TcxDataStorage>();
  storage_->OnClearInternalRecords =
      TNotifyEvent::Of<&TcxCustomDataController::InternalRecordsCleared>(this);
  fields_ = New<TcxCustomDataFieldList>(&TcxCustomDataFieldList::CreateForController, this);
  summary_ = New<TcxDataSummary>(&TcxDataSummary::CreateForController, this);
  filter_ = New<TcxDataFilterCriteria>(&TcxDataFilterCriteria::CreateForController, this);
}

void TcxCustomDataController::BeforeDestruction() {
  Inherited::BeforeDestruction();
  // Whatever still calls in from here on finds nothing to report.
  info_.BeginUpdate();
}

void TcxCustomDataController::Destroy() {
  sourceRecords_.Detach();
  while (!extraFilters_.empty()) ObjectLife::End(extraFilters_.back());
  details_.Release();
  Free(fields_);
  Free(filter_);
  Free(summary_);
  Free(storage_);
}

void TcxCustomDataController::Assign(TPersistent* source) {
  auto* other = Cast<TcxCustomDataController>(source);
  if (!other) return Inherited::Assign(source);
  SetOptions(other->options_);
  filter_->AssignCriteria(other->filter_, true);
  summary_->Assign(other->summary_);
  using T = TcxCustomDataController;
  const auto copy = [&](auto... event) { ((this->*event = other->*event), ...); };
  copy(&T::OnAfterCancel, &T::OnAfterDelete, &T::OnAfterInsert, &T::OnAfterPost, &T::OnBeforeCancel,
       &T::OnBeforeDelete, &T::OnBeforeInsert, &T::OnBeforePost, &T::OnNewRecord, &T::OnCompare,
       &T::OnDataChanged, &T::OnDetailCollapsing, &T::OnDetailCollapsed, &T::OnDetailExpanding,
       &T::OnDetailExpanded, &T::OnGroupingChanged, &T::OnRecordChanged, &T::OnSortingChanged);
  SetOnFilterRecord(other->onFilterRecord_);
}

void TcxCustomDataController::SetOptions(TcxDataControllerOptions value) {
  if (Store(options_, value)) RefreshData();
}

void TcxCustomDataController::EndUpdate() {
  const MessageScope scope;  // handlers may free the controller
  Finally(
      [&] {
        if (UpdateCount() > 1) return;
        sourceRecords_.TellOthers();
        if (formerRecord_) FindFormerRecord();
      },
      [&] {
        info_.EndUpdate();
        if (selectsFocusedIfNone_ && !IsDying()) SelectFocusedIfNone();
        CheckChanges();
      });
}

void TcxCustomDataController::RefreshData() {
  // Who has gone to a search field sees only what he looks for.
  if (!IsFilledIn()) provider_.LetKeptGo();
  info_.RecordsChanged();
}

// --- Items

TcxCustomDataField* TcxCustomDataController::AddItem(TObject* item) {
  if (item && fields_->FieldByItem(item)) RaiseDataControllerError(cxSDataItemExistError);
  auto* field = New<TcxCustomDataField>(&TcxCustomDataField::CreateField, fields_, false);
  field->SetItem(item);
  return field;
}

TcxCustomDataField* TcxCustomDataController::AddInternalField() {
  return New<TcxCustomDataField>(&TcxCustomDataField::CreateField, fields_, true);
}

void TcxCustomDataController::RemoveItem(TObject* item) {
  if (const TcxCustomDataField* field = fields_->FieldByItem(item)) RemoveItemAt(field->Index());
}

void TcxCustomDataController::RemoveItemAt(int index) {
  TcxCustomDataField* field = ItemField(index);
  Updating([&] { Free(field); });
}

void TcxCustomDataController::RemoveFieldReferences(TcxCustomDataField* field) {
  if (IsDying()) return;
  enteredValues_.clear();  // the items behind it have other numbers
  Updating([&] {
    info_.RemoveField(field);
    for (TcxDataFilterCriteria* filter : extraFilters_) filter->RemoveItemsByItemLink(field);
    filter_->RemoveItemsByItemLink(field);
    summary_->UnlinkField(field);
    if (incrementalFilterField_ == field) ResetIncrementalFilter();
    if (sortingBySummaryField_ == field) sortingBySummaryField_ = nullptr;
    search_.FieldRemoved(field);
  });
}

void TcxCustomDataController::UpdateItemIndexes() {
  for (int i = 0; i < GetItemCount(); ++i)
    if (TcxCustomDataField* field = fields_->FieldByItem(GetItem(i))) field->SetIndex(i);
  Change({ccLayout});
}

std::string TcxCustomDataController::GetItemName(TObject* item) {
  auto* component = Cast<TComponent>(item);
  return component ? component->Name() : std::string();
}

TObject* TcxCustomDataController::FindItemByID(int id) {
  if (id == -1) return nullptr;  // items without numbers
  for (int i = 0; i < GetItemCount(); ++i)
    if (TObject* item = GetItem(i); GetItemID(item) == id) return item;
  return nullptr;
}

TObject* TcxCustomDataController::FindItemByName(const std::string& name) {
  for (int i = 0; i < GetItemCount(); ++i)
    if (TObject* item = GetItem(i); SameIdentifier(GetItemName(item), name)) return item;
  return nullptr;
}

TcxValueTypeClass TcxCustomDataController::GetItemValueTypeClass(int item) const {
  return ItemField(item)->ValueTypeClass();
}

void TcxCustomDataController::ChangeValueTypeClass(int item, TcxValueTypeClass value) {
  TcxCustomDataField* field = ItemField(item);
  if (field->ValueTypeClass() == value) return;
  Updating([&] {
    field->SetValueTypeClass(value);
    info_.FieldChanged(field);
    UpdateItemValueType(field->Item());
  });
}

void TcxCustomDataController::ChangeItemTextStored(int item, bool value) {
  TcxCustomDataField* field = ItemField(item);
  if (field->TextStored() == value) return;
  Updating([&] {
    field->SetTextStored(value);
    info_.FieldChanged(field);
  });
}

void TcxCustomDataController::ChangeItemNeedConversion(int item, bool value) {
  TcxCustomDataField* field = ItemField(item);
  if (field->NeedsConversion() == value) return;
  Updating([&] {
    field->SetNeedsConversion(value);
    info_.FieldChanged(field);
  });
}

ClassRef<TcxDataSummaryItem> TcxCustomDataController::GetSummaryItemClass() {
  return TcxDataSummaryItem::Class();
}

ClassRef<TcxDataSummaryGroupItemLink> TcxCustomDataController::GetSummaryLinkClass() {
  return TcxDataSummaryGroupItemLink::Class();
}

// --- Checks

void TcxCustomDataController::CheckItemRange(int item) const {
  if (item < 0 || item >= GetItemCount()) RaiseDataControllerError(cxSDataItemIndexError);
}

TcxCustomDataField* TcxCustomDataController::ItemField(int item) const {
  CheckItemRange(item);
  return fields_->Field(item);
}

void TcxCustomDataController::CheckRecordRange(TcxRecordIndex record) {
  if (record >= 0 && record < GetRecordCount()) return;
  const bool isInternal =
      record < 0 && (record == newItemRecord_ || record == provider_.SavedRecordIndex());
  if (!isInternal) RaiseDataControllerError(cxSDataRecordIndexError);
}

// --- Records

void TcxCustomDataController::FollowRecords(const std::function<int(int)>& newIndex,
                                            bool keepsOrder) {
  if (formerRecord_ && GetRecordCount() == 0) formerRecord_->areAllGone = true;
  ForgetFound();
  info_.MoveFocusedRecords(newIndex);
  provider_.RecordsMoved(newIndex);
  if (addedRecord_ >= 0) addedRecord_ = newIndex(addedRecord_);
  if (told_.record >= 0) told_.record = newIndex(told_.record);
  details_.RecordsMoved(newIndex);
  RecordsMoved(newIndex);
  for (DeletedRecords& deleted : deletions_) deleted.RecordsMoved(newIndex, keepsOrder);
  for (EnteredValue& value : enteredValues_) {
    if (value.record < 0) continue;
    const int moved = newIndex(value.record);
    value.record = moved < 0 ? kNoRecord : moved;
  }
  if (!IsBookmarkAvailable()) return;
  const TcxRecordIndex bookmark = newIndex(bookmark_);
  if (bookmark < 0)
    ResetBookmark();
  else
    bookmark_ = bookmark;
}

void TcxCustomDataController::SetRecordCount(int count) {
  count = std::max(count, 0);
  const int before = GetRecordCount();
  if (count == before) return;
  if (IsProviderMode()) return sourceRecords_.SetRecordCount(count);
  // A command such as "New" empties it for good.
  const bool isReadAgain = UpdateCount() > 0 && PresentCause() == Cause::Program;
  Updating([&] {
    if (count > before)
      info_.RecordMoves().Insert(before, count - before, before);
    else
      RecordsGo(count, before - count);
    if (formerRecord_ && count == 0) formerRecord_->isReadAgain = isReadAgain;
    storage_->SetRecordCount(count);
    if (count < before) FollowRecords([=](int kept) { return kept < count ? kept : -1; });
    DataChanged(count > before ? TcxDataChangeKind::Insert : TcxDataChangeKind::Delete, -1, -1);
  });
}

int TcxCustomDataController::AppendRecord() {
  return InsertRecord(GetRecordCount());
}

int TcxCustomDataController::InsertRecord(TcxRecordIndex record) {
  if (record < 0 || record > GetRecordCount()) RaiseDataControllerError(cxSDataRecordIndexError);
  if (IsProviderMode()) return sourceRecords_.Insert(record);
  InsertEmptyRecord(record);
  return record;
}

void TcxCustomDataController::InsertEmptyRecord(TcxRecordIndex record) {
  // Behind all others it moves none, unless rows are being built of them.
  if (record < GetRecordCount() || info_.IsRecalculating() || !info_.RecordMoves().IsEmpty())
    info_.RecordMoves().Insert(record, 1, GetRecordCount());
  storage_->InsertEmptyRecord(record);
  FollowRecords([=](int kept) { return kept + (kept >= record); });
  RecordAdded(record);
  DataChanged(TcxDataChangeKind::Insert, -1, record);
}

void TcxCustomDataController::DeleteRecord(TcxRecordIndex record) {
  CheckRecordRange(record);
  Updating([&] {
    if (record >= 0 && IsProviderMode())
      sourceRecords_.Delete(record);
    else
      RemoveRecord(record);
  });
}

void TcxCustomDataController::RemoveRecord(TcxRecordIndex record) {
  if (record >= 0) RecordsGo(record, 1);
  storage_->DeleteRecord(record);
  if (record >= 0)
    FollowRecords([=](int kept) { return kept == record ? -1 : kept - (kept > record); });
  else if (record == newItemRecord_)
    newItemRecord_ = 0;
  DataChanged(TcxDataChangeKind::Delete, -1, -1);
}

void TcxCustomDataController::ClearRecords() {
  MoveRecords({}, 0);
  storage_->ClearRecords(false);
  DataChanged(TcxDataChangeKind::All, -1, -1);
}

void TcxCustomDataController::MoveRecords(std::span<const int> places, int count) {
  const bool areAllGone = std::ranges::all_of(places, [](int place) { return place < 0; });
  if (areAllGone && GetFocusedRecordIndex() >= 0) formerRecord_ = {.areAllGone = true};
  info_.RecordMoves().Move(places, count, GetRecordCount());
  storage_->MoveRecords(places, count);
  FollowRecords(
      [&](TcxRecordIndex record) { return record < std::ssize(places) ? places[record] : -1; },
      false);
}

// They are still there, but for those of a source. Only in an update around this one can others
// follow.
void TcxCustomDataController::RecordsGo(int first, int count) {
  if (!IsProviderMode()) {
    if (UpdateCount() > 1) RememberFocused(first, count);
    for (DeletedRecords& deleted : deletions_) deleted.RecordsGo();
    RecordsLeave(first, count);
  }
  info_.RecordMoves().Delete(first, count, GetRecordCount());
}

TcxFormerRecord TcxCustomDataController::Remember(TcxRecordIndex record) {
  const TcxRecordMoves& moves = info_.RecordMoves();
  TcxFormerRecord former{.record = moves.OriginOf(record),
                         .count = moves.CountBefore(GetRecordCount()),
                         .level = info_.GroupingFields().Count(),
                         .isTold = record == told_.record && !told_.isChoice};
  const bool isEdited = provider_.EditingRecordIndex() == record;
  // What nobody types in is the program's when a command comes, and goes with its table. A timer
  // reads the same table again.
  if (isEdited &&
      (provider_.IsChanging() || provider_.IsBeginning() || PresentCause() != Cause::Press))
    former.editState = GetEditState();
  const int saved = isEdited ? provider_.SavedRecordIndex() : 0;
  for (int item = 0; item < GetItemCount(); ++item) {
    former.values.push_back(GetValue(record, item));
    former.before.push_back(GetValue(saved != 0 ? saved : int{record}, item));
  }
  return former;
}

void TcxCustomDataController::RememberFocused(int first, int count) {
  // Who hears of a new one may read the table again before it has the focus.
  const bool isPlacing = provider_.IsPlacing() && provider_.IsInserting();
  const TcxRecordIndex record =
      isPlacing ? provider_.EditingRecordIndex() : int{info_.WantedRecord()};
  if (record < first || record >= first + count) return;
  // The one to which somebody is on his way has gone before the one that he leaves.
  if (formerRecord_ && !formerRecord_->wasTold) return;
  formerRecord_ = Remember(record);
  formerRecord_->wasTold = record == info_.PreviousFocus().RecordIndex;
  formerRecord_->staysInSight = provider_.StaysInSight(record);
  // Who hears of a value has it, and may answer with the one of before.
  for (int item = 0; formerRecord_->isTold && item < GetItemCount(); ++item)
    if (!Contains(enteredValues_, EnteredValue{record, item}))
      formerRecord_->before[item] = formerRecord_->values[item];
  formerRecord_->isTold |= IsEditorTelling();
  formerRecord_->RememberOthers(*this, record);
  if (record != GetFocusedRecordIndex()) return;
  formerRecord_->level = info_.Focus().Level;
  formerRecord_->isSelected = info_.Selection().ContainsRow(GetFocusedRowIndex());
}

// Who names all records, from the first to the last, fills the table anew.
void TcxCustomDataController::RecordNamed(TcxRecordIndex record) {
  if (record == 0 && !(formerRecord_ && formerRecord_->areAllGone))
    RememberFocused(0, GetRecordCount());
  if (formerRecord_ && formerRecord_->named == record) ++formerRecord_->named;
  for (DeletedRecords& deleted : deletions_) deleted.RecordNamed(record);
}

void TcxCustomDataController::FindFormerRecord() {
  const TcxRecordIndex focused = GetFocusedRecordIndex();
  TcxFormerRecord former = *std::exchange(formerRecord_, std::nullopt);
  ForgetFound();
  const int count = GetRecordCount();
  // Values change where they are, and of some that are deleted the next one takes the place.
  const bool isFilledOver = focused >= 0 && former.named >= count && former.count != count;
  // A table that is read again may still be empty: its first row is just being written.
  const bool isEmptied = count == 0 && !(former.isReadAgain && former.editState.Has(desInserting));
  if (isEmptied || (!former.areAllGone && !isFilledOver)) return;
  const bool isFilledIn = former.editState.Has(desInserting);
  // It may not know a new one yet.
  const bool isNone = former.isNone && !isFilledIn;
  const bool isChosen = former.areAllGone && !provider_.IsInserting();
  auto [record, isSame, isCertain] =
      isNone ? TcxFormerRecord::Match() : former.Find(*this, isChosen ? int{focused} : -1);
  if (!former.areAllGone) {
    if (!isSame || record == focused) return;
    provider_.ResetEditing();
    ClearSelection();
  } else if (focused >= 0 && focused != record) {
    return info_.FocusIsNew();  // the program has chosen it
  }
  // Unless the program's own list has it already. One that takes in new ones as they come may leave
  // it out when it hears of a value; others get it as it is posted.
  const bool isThere = isSame || (count == former.count && (record >= 0 || former.isTold));
  const bool isLeftOut = former.isTold && OnNewRecord;
  const bool isNew = isFilledIn && !isThere && !isLeftOut;
  if (isNew)
    record = HasKeyboard() ? InsertRecord(std::min<int>(former.record, GetRecordCount())) : -1;
  isCertain |= isNew;
  RecordFound(isCertain ? int{record} : -1);
  if (record < 0) return info_.FocusNone();
  // A group is found by one of its records; a program that has chosen that means no group.
  if (focused >= 0) former.level = info_.Focus().Level;
  GoBackTo({record, isSame, isCertain}, std::move(former), isNew);
}

void TcxCustomDataController::GoBackTo(const TcxFormerRecord::Match& match, TcxFormerRecord former,
                                       bool isNew) {
  const bool isFilledIn = former.editState.Has(desInserting);
  if (former.staysInSight) provider_.KeepInSight(match.record);
  // Who fills in a new one goes on in the cell where he is.
  info_.FocusIsBack({.Level = former.level, .RecordIndex = match.record},
                    former.wasTold && match.isCertain, match.isSame || isFilledIn,
                    former.isSelected);
  if (match.isCertain && !former.editState.IsEmpty() && (HasKeyboard() || provider_.IsPlacing()))
    provider_.GoOnEditing(match.record, former, isNew);
  if (isFilledIn || !former.areAllGone) return;
  found_ = std::move(former);
  EventLoop::Instance().PostOnce(
      EventLoop::Callback::Of<&TcxCustomDataController::ForgetFound>(this));
}

// The program knows its rows by numbers of its own, and what is typed goes along.
void TcxCustomDataController::CorrectFound(TcxRecordIndex chosen) {
  if (!found_ || formerRecord_ || provider_.IsInserting()) return;
  TcxFormerRecord former = *std::exchange(found_, std::nullopt);
  if (chosen == GetFocusedRecordIndex()) return;
  if (chosen >= 0 && former.Find(*this, chosen).record != chosen) return;
  provider_.LetGo();
  RecordFound(-1);
  former.isSelected = info_.Selection().ContainsRow(GetFocusedRowIndex());
  if (former.isSelected) ChangeRowSelection(GetFocusedRowIndex(), false);
  formerRecord_ = std::move(former);
}

void TcxCustomDataController::InternalRecordsCleared(TObject*) {
  provider_.InternalRecordsCleared();
  newItemRecord_ = 0;
}

// --- Values

Variant TcxCustomDataController::GetValue(TcxRecordIndex record, int item) {
  CheckRecordRange(record);
  return GetInternalValue(record, ItemField(item));
}

std::string TcxCustomDataController::GetDisplayText(int record, int item) {
  CheckRecordRange(record);
  return GetInternalDisplayText(record, ItemField(item));
}

void TcxCustomDataController::SetValue(TcxRecordIndex record, int item, const Variant& value) {
  CheckRecordRange(record);
  const TcxCustomDataField* field = ItemField(item);
  TcxValueDef* definition = field->ValueDef();
  // An empty text is no number.
  if (definition && !definition->IsStringDefinition() && value.IsText() && value.ToText().empty() &&
      !definition->Operations()->CanHold(value))
    return SetValue(record, item, Variant::Null());
  const bool isEdited = record == provider_.EditingRecordIndex();
  if (told_.isTakenBack && record == told_.record && !isEdited && !provider_.FollowsOthers(field))
    return;
  if (record >= 0 && IsProviderMode()) {
    return Updating([&] {
      sourceRecords_.SetValue(record, field, value);
      if (isEdited && !IsDying()) provider_.EditedValueSet(definition, value);
    });
  }
  if (!definition) return;
  if (item == 0 && record >= 0 && UpdateCount() > 0) RecordNamed(record);
  const Variant before = storage_->GetValue(record, definition);
  storage_->StoreValue(record, definition, value);
  if (isEdited) provider_.EditedValueSet(definition, value);
  // One that sets what is there already would never end.
  if (!VariantsEqual(before, storage_->GetValue(record, definition)))
    DataChanged(TcxDataChangeKind::Value, item, record);
}

void TcxCustomDataController::SetDisplayText(TcxRecordIndex record, int item,
                                             const std::string& text) {
  CheckRecordRange(record);
  TcxValueDef* definition = ItemField(item)->ValueDef();
  if (!definition || (record >= 0 && IsProviderMode())) return;  // a source has its own texts
  if (storage_->GetDisplayText(record, definition) == text) return;
  storage_->StoreDisplayText(record, definition, text);
  DataChanged(TcxDataChangeKind::Value, item, record);
}

Variant TcxCustomDataController::GetInternalValue(TcxRecordIndex record,
                                                  const TcxCustomDataField* field) const {
  if (record >= 0 && sourceRecords_.Provides(field)) return sourceRecords_.GetValue(record, field);
  const TcxValueDef* definition = field->ValueDef();
  return definition ? storage_->GetValue(record, definition) : Variant::Null();
}

std::string TcxCustomDataController::GetInternalDisplayText(TcxRecordIndex record,
                                                            const TcxCustomDataField* field) const {
  if (record >= 0 && sourceRecords_.Provides(field))
    return sourceRecords_.GetDisplayText(record, field);
  const TcxValueDef* definition = field->ValueDef();
  return definition ? storage_->GetDisplayText(record, definition) : std::string();
}

Variant TcxCustomDataController::GetRecordId(TcxRecordIndex record) const {
  if (record < 0 || record >= GetRecordCount()) RaiseDataControllerError(cxSDataRecordIndexError);
  if (IsProviderMode()) return sourceRecords_.GetRecordId(record);
  return storage_->KeepsRecordIds() ? Variant(storage_->GetRecordId(record)) : Variant::Null();
}

std::vector<Variant> TcxCustomDataController::GetGroupingValues(TcxRecordIndex record) const {
  std::vector<Variant> values;
  for (const auto& [field, order] : info_.GroupingFields().Entries())
    values.push_back(record >= 0 && record < GetRecordCount() ? GetInternalValue(record, field)
                                                              : Variant::Null());
  return values;
}

void TcxCustomDataController::CopyRecordValues(int source, int target) {
  if (IsProviderMode()) return sourceRecords_.CopyValues(source, target);
  storage_->CopyRecord(source, target);
  if (target >= 0) DataChanged(TcxDataChangeKind::Record, -1, target);
}

// --- Rows

std::string TcxCustomDataController::GetRowDisplayText(const TcxRowInfo& row, int& item) {
  if (row.Level < groups_.GetLevelCount() && !IsNewItemRecord(row.RecordIndex))
    item = groups_.GetLevelItemIndex(row.Level);
  return GetDisplayText(row.RecordIndex, item);
}

Variant TcxCustomDataController::GetRowValue(const TcxRowInfo& row, int item) {
  if (row.Level < groups_.GetLevelCount() && !IsNewItemRecord(row.RecordIndex))
    item = groups_.GetLevelItemIndex(row.Level);
  return GetValue(row.RecordIndex, item);
}

int TcxCustomDataController::GetRowIndexByRecordIndex(TcxRecordIndex record, bool expandGroups) {
  CheckRecordRange(record);
  return info_.GetRowIndexByRecord(record, expandGroups);
}

void TcxCustomDataController::ForEachRow(bool selectedOnly, const RowFunction& function) {
  // The rows may change under way.
  for (int i = 0; i < (selectedOnly ? GetSelectedCount() : GetRowCount()); ++i) {
    const TcxRowIndex row = selectedOnly ? GetSelectedRowIndex(i) : i;
    if (!function(row, GetRowInfo(row))) return;
  }
}

// --- Focus

bool TcxCustomDataController::ChangeFocusedRowIndex(TcxRowIndex row) {
  bool done = false;
  ForgetFormerRecord(row < 0);
  FullUpdating([&] { done = info_.ChangeFocusedRow(row); });
  return done;
}

bool TcxCustomDataController::SetFocusedRecordIndex(TcxRecordIndex record) {
  bool done = false;
  // What it expands is told together with the focus.
  FullUpdating([&] {
    const int row = record < 0 ? -1 : GetRowIndexByRecordIndex(record, true);
    // By a filter, or it has come in an update that is under way.
    const bool isHidden = record >= 0 && row < 0;
    CorrectFound(record);
    ForgetFormerRecord(record < 0);
    done = isHidden ? info_.FocusNewRecord(record) : info_.ChangeFocusedRow(row);
    // Until one goes to another.
    if (done && !info_.AreRowsUpToDate()) provider_.KeepInSight(GetFocusedRecordIndex());
  });
  return done;
}

void TcxCustomDataController::GotoFirst() {
  if (IsProviderNavigationMode())
    CustomDataSource()->GotoFirst();
  else
    ChangeFocusedRowIndex(0);
}

void TcxCustomDataController::GotoLast() {
  if (IsProviderNavigationMode())
    CustomDataSource()->GotoLast();
  else
    ChangeFocusedRowIndex(GetRowCount() - 1);
}

void TcxCustomDataController::ScrollRecordsBy(int distance) {
  if (IsProviderNavigationMode()) CustomDataSource()->ScrollBy(distance);
}

bool TcxCustomDataController::IsBOF() const {
  if (IsProviderNavigationMode()) return CustomDataSource()->IsFirstRecord();
  return GetRowCount() == 0 || GetFocusedRowIndex() == 0;
}

bool TcxCustomDataController::IsEOF() const {
  if (IsProviderNavigationMode()) return CustomDataSource()->IsLastRecord();
  return GetRowCount() == 0 || GetFocusedRowIndex() == GetRowCount() - 1;
}

void TcxCustomDataController::FocusRowIfNone(TcxRowIndex row) {
  if (GetFocusedRowIndex() < 0 && !IsNewItemRowEditing()) SetFocusedRowIndex(row);
}
