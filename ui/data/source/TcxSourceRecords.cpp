#include "TcxSourceRecords.h"

#include <algorithm>
#include <numeric>
#include <unordered_map>

#include "IndexIn.h"
#include "TcxCustomDataController.h"
#include "cxVariants.h"

// --- The source

void TcxSourceRecords::Detach() {
  if (source_) source_->users_.Remove(this);
  source_ = nullptr;
  isWindow_ = false;
}

void TcxSourceRecords::SetSource(TcxCustomDataSource* value) {
  if (source_ == value || controller_.IsDying()) return;
  controller_.FullUpdating([&] {
    controller_.Provider().ResetEditing();
    Detach();
    records_.clear();
    controller_.ClearRecords();
    source_ = value;
    if (!source_) return;
    source_->users_.Add(this);
    Load();
  });
}

bool TcxSourceRecords::NeedsWindow() const {
  return source_->HasWindow() && !controller_.Info().IsGrouped();
}

void TcxSourceRecords::LoadIfGroupingNeedsIt() {
  if (source_ && NeedsWindow() != isWindow_) Load();
}

void TcxSourceRecords::Load() {
  ++reports_;
  controller_.Updating([&] {
    isWindow_ = NeedsWindow();
    TcxCustomDataSource::Records records = isWindow_ ? source_->GetWindow() : source_->GetRecords();
    if (records != records_) Replace(std::move(records));
    controller_.DataChanged(TcxDataChangeKind::All, -1, -1);
    const auto current = source_->CurrentRecord();
    if (!current) return;
    TcxRowInfo row;
    row.Level = controller_.Info().GroupingFields().Count();
    row.RecordIndex = IndexOf(*current, 0);
    if (row.RecordIndex == controller_.GetFocusedRecordIndex()) return;  // or on its group
    controller_.Info().FocusWhenRecalculated(row);
  });
}

// Where each record is now, so that all that belongs to it can follow.
void TcxSourceRecords::Replace(TcxCustomDataSource::Records records) {
  std::vector<int> places(records_.size(), -1);
  const auto changed =
      std::mismatch(records_.begin(), records_.end(), records.begin(), records.end());
  const auto same = static_cast<std::size_t>(changed.first - records_.begin());
  for (std::size_t i = 0; i < same; ++i) places[i] = static_cast<int>(i);
  if (same < records_.size()) {
    std::unordered_map<TcxDataRecordHandle, int> left;
    for (std::size_t i = same; i < records.size(); ++i)
      left.emplace(records[i], static_cast<int>(i));
    for (std::size_t i = same; i < records_.size(); ++i)
      if (const auto found = left.extract(records_[i])) places[i] = found.mapped();
  }
  if (std::ssize(records) == std::ssize(records_) - 1) FollowDeleted(places);
  records_ = std::move(records);
  controller_.MoveRecords(places, static_cast<int>(records_.size()));
  controller_.Info().FocusingChanged(false);
}

// A source that numbers its records, or reads them again, calls the others something else then.
void TcxSourceRecords::FollowDeleted(std::vector<int>& places) const {
  if (deleted_ < 0 || isWindow_) return;
  if (places[deleted_] < 0 && std::ranges::count(places, -1) == 1) return;
  for (int i = 0; i < std::ssize(places); ++i) places[i] = i == deleted_ ? -1 : i - (i > deleted_);
}

// --- Records

TcxDataRecordHandle TcxSourceRecords::HandleOf(int record) const {
  if (record < 0 || record >= std::ssize(records_))
    RaiseDataControllerError(cxSDataRecordIndexError);
  return records_[record];
}

TcxCustomDataSource::Records TcxSourceRecords::HandlesOf(std::span<const int> records) const {
  TcxCustomDataSource::Records handles;
  if (!source_) return handles;
  for (const int record : records)
    if (record >= 0) handles.push_back(HandleOf(record));
  return handles;
}

int TcxSourceRecords::IndexOf(TcxDataRecordHandle record, int guess) const {
  if (guess >= 0 && guess < std::ssize(records_) && records_[guess] == record) return guess;
  return IndexIn(records_, record);
}

int TcxSourceRecords::Insert(int record) {
  int result = -1;
  controller_.Updating([&] {
    const int reports = reports_;
    const bool inserts = record < std::ssize(records_) && source_->CanInsert();
    const TcxDataRecordHandle next = inserts ? HandleOf(record) : 0;
    const TcxDataRecordHandle handle =
        inserts ? source_->InsertRecord(next) : source_->AppendRecord();
    if (reports == reports_) {
      if (!inserts) record = static_cast<int>(records_.size());
      records_.insert(records_.begin() + record, handle);
      controller_.InsertEmptyRecord(record);
      othersHaveToHear_ = true;
    } else if (inserts && handle == next) {
      // One that numbers its records: so far the last seemed to be the new one.
      std::vector<int> places(records_.size());
      std::iota(places.begin(), places.end(), 0);
      std::rotate(places.begin() + record, places.begin() + record + 1, places.end());
      controller_.MoveRecords(places, static_cast<int>(places.size()));
    }
    result = IndexOf(handle, record);
    controller_.RecordAdded(result);
  });
  if (result < 0) RaiseDataControllerError(cxSDataRecordIndexError);
  return result;
}

void TcxSourceRecords::Delete(int record) {
  const int reports = reports_;
  const ScopedValue deleting(deleted_, record);
  source_->DeleteRecord(HandleOf(record));
  if (reports != reports_) return;
  records_.erase(records_.begin() + record);
  controller_.RemoveRecord(record);
  othersHaveToHear_ = true;
}

// They show an old value, know a record that has gone, or miss one.
void TcxSourceRecords::TellOthers() {
  const auto changed = std::exchange(changed_, std::nullopt);
  const bool isAll = std::exchange(othersHaveToHear_, false);
  if (!source_ || (!isAll && !changed)) return;
  source_->users_.Tell([&](auto* user) {
    if (user != this) isAll ? user->Load() : user->RecordChanged(*changed);
  });
}

void TcxSourceRecords::SetRecordCount(int count) {
  controller_.Updating([&] {
    source_->SetRecordCount(count);
    if (!source_) return;
    Load();
    othersHaveToHear_ = true;
  });
}

void TcxSourceRecords::RecordChanged(TcxDataRecordHandle handle) {
  ++reports_;
  const int record = IndexOf(handle, 0);
  if (record >= 0) controller_.DataChanged(TcxDataChangeKind::Record, -1, record);
}

// --- Values

const TcxCustomDataField* TcxSourceRecords::OfItem(const TcxCustomDataField* field) {
  if (field->IsInternal()) field = field->ReferenceField();
  // A handler may have removed it in the middle of a pass.
  return field && !field->IsInternal() && field->Index() >= 0 ? field : nullptr;
}

int TcxSourceRecords::ItemHandle(const TcxCustomDataField* field) const {
  return source_->GetItemHandle(controller_, OfItem(field)->Index());
}

// A text is read as the item's type, as one that a program sets: the lines of a file are sorted and
// summed by their numbers. "n/a" among these is none, and only shown.
Variant TcxSourceRecords::GetValue(int record, const TcxCustomDataField* field) const {
  Variant value = source_->GetValue(HandleOf(record), ItemHandle(field));
  const TcxValueDef* definition = value.IsText() ? OfItem(field)->ValueDef() : nullptr;
  if (!definition || definition->IsStringDefinition()) return value;
  // Empty ones are many, and an error for each takes long.
  const bool isRead =
      !VarIsNullOrEmptyString(value) && definition->Operations()->ConvertVariant(value);
  return isRead ? value : Variant::Null();
}

std::string TcxSourceRecords::GetDisplayText(int record, const TcxCustomDataField* field) const {
  return source_->GetDisplayText(HandleOf(record), ItemHandle(field));
}

void TcxSourceRecords::SetValue(int record, const TcxCustomDataField* field, const Variant& value) {
  // As in the storage, what isn't of the item's type is an error.
  const TcxValueDef* definition = field->ValueDef();
  const VarCode type = definition ? definition->Operations()->VarTypeCode() : varVariant;
  const Variant typed = value.IsNull() || type == varVariant ? value : value.AsType(type);
  controller_.Updating([&] {
    const TcxDataRecordHandle handle = HandleOf(record);
    const int item = field->Index();
    const int reports = reports_;
    source_->SetValue(handle, ItemHandle(field), typed);
    if (reports == reports_) {
      othersHaveToHear_ |= changed_.value_or(handle) != handle;
      changed_ = handle;
    }
    const int now = IndexOf(handle, record);
    if (now >= 0) controller_.DataChanged(TcxDataChangeKind::Value, item, now);
  });
}

void TcxSourceRecords::CopyValues(int source, int target) {
  // The source may move the record at each value.
  const TcxDataRecordHandle handle = target < 0 ? 0 : HandleOf(target);
  for (int item = 0; item < controller_.GetItemCount(); ++item) {
    const TcxCustomDataField* field = controller_.Fields().Field(item);
    if (!field->ValueDef()) continue;
    Variant value = controller_.GetInternalValue(source, field);
    Variant old = controller_.GetInternalValue(target, field);
    // Only what differs is written. What the source has of another type stays what it is.
    const TcxValueType* type = field->ValueDef()->Operations();
    if (!type->ConvertVariant(value) || !type->ConvertVariant(old) || VariantsEqual(value, old))
      continue;
    if (target < 0) {
      controller_.Storage().StoreValue(target, field->ValueDef(), value);
      continue;
    }
    controller_.SetValue(target, item, value);
    target = IndexOf(handle, target);
    if (target < 0) return;
  }
  if (target >= 0) controller_.DataChanged(TcxDataChangeKind::Record, -1, target);
}

bool TcxSourceRecords::FindText(const TcxCustomDataField* field, const std::string& text,
                                bool forward, bool next) {
  return source_->FindText(ItemHandle(field), text, forward, next);
}

bool TcxSourceRecords::HasDetails(int record, int relation) const {
  return source_ && source_->HasDetails(HandleOf(record), relation);
}

// --- Order

std::optional<int> TcxSourceRecords::Compare(int record1, int record2,
                                             const TcxCustomDataField* field) const {
  if (record1 < 0 || record2 < 0 || !Provides(field)) return {};  // internal ones are unknown to it
  return source_->CompareRecords(HandleOf(record1), HandleOf(record2), ItemHandle(field));
}

bool TcxSourceRecords::Sort(std::vector<int>& records) const {
  if (!source_) return false;
  if (isWindow_) return true;
  if (!source_->SortRecords(controller_, records)) return false;
  // An edited record stays where the user sees it.
  const TcxCustomDataProvider& provider = controller_.Provider();
  if (provider.HasPlaceMarker() && std::erase(records, provider.EditingRecordIndex()) > 0)
    records.insert(std::ranges::find(records, provider.BeforeRecordMarker()),
                   provider.EditingRecordIndex());
  return true;
}

// --- The current record

void TcxSourceRecords::FocusCurrentRecord() {
  if (movesCurrent_) return;
  if (const auto current = source_->CurrentRecord())
    controller_.SetFocusedRecordIndex(IndexOf(*current, 0));
}

bool TcxSourceRecords::MakeCurrent(int record) {
  if (!source_ || record < 0 || movesCurrent_) return true;
  const auto current = source_->CurrentRecord();
  if (!current || *current == HandleOf(record)) return true;
  const ScopedValue moving(movesCurrent_, true);
  return source_->MakeCurrent(HandleOf(record));
}
