#include "TcxCustomDataProvider.h"

#include "IndexIn.h"
#include "KeysInOrder.h"
#include "TcxCustomDataController.h"
#include "ValueTypes.h"
#include "cxVariants.h"

void TcxCustomDataProvider::MarkPlace(TcxRecordIndex beforeRecord) {
  hasPlace_ = true;
  beforeRecord_ = beforeRecord;
}

void TcxCustomDataProvider::Edit() {
  controller_.ForgetFound();
  Begin();
  takesAllBack_ = HasEditingRecord();
}

void TcxCustomDataProvider::Begin() {
  if (controller_.IsNewItemRowEditing() && !IsInserting()) return Insert();
  if (HasEditingRecord()) return;  // the copy from before is there already
  const TcxRecordIndex record = controller_.GetRecordIndexToEdit();
  if (record == kNoRecord) return;
  SaveRecord(record);
  editingRecord_ = record;
  const TcxRowIndex row = controller_.GetFocusedRowIndex();
  if (record >= 0 && row >= 0 && controller_.Info().AreRowsUpToDate()) {
    const bool isLast = row == controller_.GetRowCount() - 1;
    MarkPlace(isLast ? kNoRecord : controller_.GetRowInfo(row + 1).RecordIndex);
  }
  controller_.Change({ccUpdateRecord});
}

void TcxCustomDataProvider::SaveRecord(TcxRecordIndex record) {
  setByProgram_.clear();
  savedRecord_ = controller_.Storage().AddInternalRecord();
  try {
    controller_.CopyRecordValues(record, savedRecord_);
  } catch (...) {
    controller_.Storage().DeleteRecord(std::exchange(savedRecord_, 0));
    throw;
  }
}

bool TcxCustomDataProvider::BeginEditingItem(TcxRecordIndex record) {
  controller_.CheckRecordRange(record);
  if (!HasEditingRecord()) Begin();
  if (controller_.IsDying() || !HasEditingRecord()) return false;
  changing_ = true;
  return true;
}

bool TcxCustomDataProvider::SetEditValue(TcxRecordIndex record, TcxCustomDataField* field,
                                         const Variant& value, TcxEditValueSource source) {
  const bool isEmpty =
      source == TcxEditValueSource::Text && !value.IsArray() && value.ToText().empty();
  const ScopedCount entering(entering_);
  controller_.ForgetFound();
  controller_.Updating([&] {
    const Variant before = controller_.GetValue(record, field->Index());
    controller_.SetValue(record, field->Index(), isEmpty ? Variant::Null() : value);
    // A source may have moved it.
    if (controller_.IsProviderMode() ||
        !VariantsEqual(before, controller_.GetValue(record, field->Index())))
      controller_.ValueEntered(record, field->Index());
  });
  modified_ = HasEditingRecord();  // a handler may have ended the edit
  isByCode_ = takesAllBack_ && source == TcxEditValueSource::Value;
  return true;
}

void TcxCustomDataProvider::EditedValueSet(TcxValueDef* definition, const Variant& value) {
  const bool isEntered = takesAllBack_ || entering_ > 0 || controller_.IsEditorTelling();
  if (IsInserting() ? !isBeginning_ : isEntered) modified_ = true;
  if (entering_ == 0) isByCode_ = takesAllBack_;
  if (!definition || savedRecord_ == 0) return;
  if (isEntered) return entered_.push_back(definition);
  SaveValue(definition, value);
  if (!Contains(setByProgram_, definition)) setByProgram_.push_back(definition);
}

// The record is back whole: the usual price mustn't take the agreed one's place. But a total that
// the program has worked out since is of the values that are gone.
bool TcxCustomDataProvider::FollowsOthers(const TcxCustomDataField* field) const {
  return field->ValueTypeClass() == TcxObjectValueType::Class() ||
         Contains(setByProgram_, field->ValueDef());
}

// Of objects there is no copy: one record owns them.
void TcxCustomDataProvider::SaveValue(TcxValueDef* definition, const Variant& value) {
  if (definition->ValueType() != TcxObjectValueType::Class())
    controller_.Storage().StoreValue(savedRecord_, definition, value);
}

void TcxCustomDataProvider::ApplyEditingData() {
  if (changing_) controller_.UpdateEditorValues();
  changing_ = false;
}

// --- Inserting

void TcxCustomDataProvider::DoInsert(bool append) {
  const Alive alive(&controller_);
  if (IsInserting() && !changing_ && !modified_) return;
  controller_.PrepareFocusChange();  // what stands in a cell's own window is for its record, too
  if (!alive) return;
  const auto typedOn = KeysWait(controller_.HasKeyboard());
  if (HasEditingRecord()) {
    if (changing_) ApplyEditingData();
    Post(false);
  }
  if (!alive) return;
  const ScopedValue beginning(isBeginning_, true);
  controller_.OnBeforeInsert(&controller_);
  if (!alive) return;
  {
    const ScopedValue placing(isPlacing_, true);
    // Also where a handler fails: what is typed next is for the row that is seen to be chosen.
    Finally([&] { controller_.Updating([&] { InsertInto(append); }); },
            [&] {
              if (alive && HasEditingRecord()) controller_.SetFocusedRecordIndex(editingRecord_);
            });
  }
  if (alive && HasEditingRecord()) controller_.OnAfterInsert(&controller_);
}

void TcxCustomDataProvider::InsertInto(bool append) {
  const TcxRowIndex lastRow = controller_.GetRowCount() - 1;
  const TcxRowIndex focusedRow = controller_.GetFocusedRowIndex();
  const auto recordAt = [&](TcxRowIndex row) {
    return row < 0 ? -1 : controller_.GetRowInfo(row).RecordIndex;
  };
  std::vector<Variant> groupingValues;
  if (controller_.UsesNewItemRowForEditing()) {
    groupingValues = controller_.GetGroupingValues(
        recordAt(focusedRow < 0 ? std::min<int>(0, lastRow) : int{focusedRow}));
    editingRecord_ = controller_.GetNewItemRecordIndex();
    controller_.SetNewItemRowFocused(true);
  } else if (append) {
    groupingValues = controller_.GetGroupingValues(recordAt(lastRow));
    editingRecord_ = controller_.AppendRecord();
    MarkPlace(kNoRecord);
  } else {
    controller_.ClearSelection();
    const TcxRecordIndex anchor = std::max(focusedRow < 0 ? 0 : recordAt(focusedRow), 0);
    groupingValues = controller_.GetGroupingValues(anchor);
    editingRecord_ = controller_.InsertRecord(anchor);
    // The anchor has moved on by one, unless a source puts new records at its end.
    const int next = anchor + (editingRecord_ <= anchor);
    MarkPlace(next < controller_.GetRecordCount() ? next : kNoRecord);
  }
  inserting_ = true;
  keepsOthers_ |= keptRecord_ != kNoRecord;
  controller_.RecordAdding(editingRecord_, groupingValues);
  // Who hears of its first values finds it chosen.
  if (editingRecord_ >= 0 && controller_.HasEnteredValues())
    controller_.SetFocusedRecordIndex(editingRecord_);
  changing_ = false;
}

// --- Ending an edit

void TcxCustomDataProvider::Post(bool force) {
  if (!HasEditingRecord() || isPosting_) return;
  const auto typedOn = KeysWait(controller_.HasKeyboard());
  controller_.FullUpdating([&] {
    ApplyEditingData();
    if (controller_.IsDying() || !HasEditingRecord()) return;
    if (IsInserting() && !modified_ && !force)
      Cancel();
    else
      DoPost();
  });
}

// Of the row for new records. If a source refuses a value, nothing is left behind.
int TcxCustomDataProvider::AppendCopy(TcxRecordIndex record) {
  const int added = controller_.AppendRecord();
  const auto handles = controller_.SourceRecords().HandlesOf({&added, 1});
  const auto place = [&] {
    return handles.empty() ? added : controller_.SourceRecords().IndexOf(handles[0], added);
  };
  try {
    controller_.CopyRecordValues(record, added);
  } catch (...) {
    if (!controller_.IsDying() && place() >= 0) controller_.DeleteRecord(place());
    throw;
  }
  return place();
}

void TcxCustomDataProvider::DoPost() {
  {
    const ScopedCount entering(entering_);
    const ScopedValue posting(isPosting_, true);
    controller_.RecordPosting();
  }
  if (controller_.IsDying() || !HasEditingRecord()) return;
  TcxRecordIndex record = editingRecord_;
  if (IsInserting() && controller_.IsNewItemRecord(record)) {
    record = AppendCopy(record);
    if (controller_.IsDying() || !HasEditingRecord()) return;
  }
  // What code has edited goes as the filter says.
  const bool isPassing = controller_.PostsInPassing() && !isByCode_;
  ResetEditing();
  // Until he leaves it: what he types or does next is for no other record.
  if (isPassing || controller_.IsFilledIn())
    KeepInSight(record);
  else if (record == keptRecord_)
    LetKeptGo();
  controller_.DataChanged(TcxDataChangeKind::Record, -1, record);
  if (!controller_.IsDying()) controller_.RecordPosted();
}

void TcxCustomDataProvider::Cancel() {
  const Alive alive(&controller_);
  const auto typedOn = KeysWait(controller_.HasKeyboard());
  controller_.OnBeforeCancel(&controller_);
  if (!alive) return;
  controller_.Updating([&] {
    const TcxRecordIndex record = editingRecord_;
    if (IsInserting() && record >= 0)
      controller_.DeleteRecord(record);
    else if (HasEditingRecord() && savedRecord_ != 0)
      TakeBack();
    ResetEditing();
  });
  if (alive) controller_.OnAfterCancel(&controller_);
}

void TcxCustomDataProvider::TakeBack() {
  for (int item = 0; item < controller_.GetItemCount(); ++item) {
    const TcxCustomDataField* field = controller_.Fields().Field(item);
    if (!field->ValueDef()) continue;
    const Variant value = controller_.GetInternalValue(editingRecord_, field);
    if (VariantsEqual(value, controller_.GetInternalValue(savedRecord_, field))) continue;
    // The rest has changed in the source.
    if (Contains(entered_, field->ValueDef()))
      controller_.ValueEntered(editingRecord_, item, true);
    else
      SaveValue(field->ValueDef(), value);
  }
  controller_.CopyRecordValues(savedRecord_, editingRecord_);
}

void TcxCustomDataProvider::ResetEditing() {
  controller_.ForgetFound();
  TcxDataStorage& storage = controller_.Storage();
  // The new-item row shows empty values again; its record stays reserved.
  if (HasEditingRecord() && controller_.IsNewItemRecord(editingRecord_))
    storage.ClearValues(editingRecord_);
  if (savedRecord_ != 0) storage.DeleteRecord(std::exchange(savedRecord_, 0));
  editingRecord_ = beforeRecord_ = kNoRecord;
  hasPlace_ = inserting_ = changing_ = modified_ = takesAllBack_ = isByCode_ = false;
  entered_.clear();
}

// --- Records that come and go

void TcxCustomDataProvider::RecordsMoved(const std::function<int(int)>& newIndex) {
  if (keptRecord_ >= 0) KeepInSight(newIndex(keptRecord_));
  if (editingRecord_ >= 0) {
    const int moved = newIndex(editingRecord_);
    if (moved < 0) return ResetEditing();
    editingRecord_ = moved;
  }
  if (beforeRecord_ < 0) return;
  beforeRecord_ = newIndex(beforeRecord_);
  if (beforeRecord_ >= 0) return;
  beforeRecord_ = kNoRecord;
  hasPlace_ = false;
}

void TcxCustomDataProvider::GoOnEditing(TcxRecordIndex record, const TcxFormerRecord& former,
                                        bool isNew) {
  // Also where the program's own list has it already: Esc takes it back.
  const bool wasNew = former.editState.Has(desInserting);
  if (!wasNew) SaveRecord(record);
  editingRecord_ = record;
  inserting_ = wasNew;
  if (wasNew)
    MarkPlace(record + 1 < controller_.GetRecordCount() ? record + 1 : kNoRecord);
  else if (!controller_.OnCompare)
    MarkPlace(savedRecord_);  // where it stood by its former values
  const ScopedCount entering(entering_);
  for (int item = 0; item < controller_.GetItemCount(); ++item) {
    // Its objects have gone with the record.
    if (controller_.GetItemValueTypeClass(item) == TcxObjectValueType::Class()) continue;
    const Variant& before = former.before[item];
    const bool isEntered = !VariantsEqual(former.values[item], before);
    // What the program has made of it stands.
    if (isNew || (isEntered && VarEqualsOrBlank(controller_.GetValue(record, item), before)))
      controller_.SetValue(record, item, former.values[item]);
  }
  changing_ = former.editState.Has(desChanging);
  modified_ = former.isTold || former.editState.Has(desModified);
}

void TcxCustomDataProvider::LetGo() {
  if (savedRecord_ != 0) controller_.CopyRecordValues(savedRecord_, editingRecord_);
  ResetEditing();
}
