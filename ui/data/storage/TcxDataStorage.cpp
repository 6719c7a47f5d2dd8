#include "TcxDataStorage.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "At.h"
#include "VariantStream.h"

void TcxDataStorage::Destroy() {
  ClearRecords(false);
  definitions_.clear();
}

TcxValueDef* TcxDataStorage::AddDefinition(TcxValueTypeClass valueType, bool keepsText) {
  auto definition = std::make_unique<TcxValueDef>(valueType, keepsText);
  definition->Resize(slotCapacity_);
  return definitions_.emplace_back(std::move(definition)).get();
}

void TcxDataStorage::RemoveDefinition(TcxValueDef* definition) {
  std::erase_if(definitions_, [&](const auto& item) { return item.get() == definition; });
}

const TcxDataStorage::Slot& TcxDataStorage::SlotAt(int record) const {
  const auto index = static_cast<std::size_t>(record < 0 ? -1 - record : record);
  if (index >= (record < 0 ? internal_.size() : records_.Size())) FailIndex(record);
  return record < 0 ? internal_[index] : records_[index];
}

TcxDataStorage::Slot TcxDataStorage::TakeSlot() {
  if (!freeSlots_.empty()) {
    const Slot slot = freeSlots_.back();
    freeSlots_.pop_back();
    return slot;
  }
  if (slotCount_ == slotCapacity_) {
    // By half. When many records wait for theirs, the last step takes what they need and little
    // more: without that, the first letter typed afterwards would copy everything.
    const std::size_t grown = slotCount_ + slotCount_ / 2 + 16;
    const std::size_t needed = records_.Size() + internal_.size();
    const bool manyWait = needed > slotCount_ + slotCount_ / 4;
    const std::size_t capacity =
        manyWait && needed <= grown + grown / 4 ? needed + needed / 64 + 16 : grown;
    for (const auto& definition : definitions_) definition->Resize(capacity);
    slotCapacity_ = capacity;
  }
  return static_cast<Slot>(slotCount_++);
}

TcxDataStorage::Slot TcxDataStorage::NeedSlot(int record) {
  if (const Slot slot = SlotAt(record); slot != kNoSlot) return slot;
  const Slot slot = TakeSlot();
  SlotAt(record) = slot;
  return slot;
}

void TcxDataStorage::GiveSlotBack(Slot& slot) {
  // First of all: freeing an object may have it look at the records.
  const Slot taken = std::exchange(slot, kNoSlot);
  if (taken == kNoSlot) return;
  for (const auto& definition : definitions_) definition->Clear(taken);
  freeSlots_.push_back(taken);
}

int TcxDataStorage::AppendRecord() {
  InsertEmptyRecord(RecordCount());
  return RecordCount() - 1;
}

void TcxDataStorage::InsertEmptyRecord(int index) {
  if (index < 0 || index > RecordCount()) FailIndex(index);
  records_.Insert(index, 1, kNoSlot);
  if (keepsRecordIds_) ids_.Insert(index, 1, nextId_++);
}

void TcxDataStorage::DeleteRecord(int record) {
  GiveSlotBack(SlotAt(record));
  if (record < 0) return;
  records_.Erase(record, 1);
  if (keepsRecordIds_) ids_.Erase(record, 1);
  if (records_.Size() == 0) nextId_ = 1;
}

void TcxDataStorage::SetRecordCount(int count) {
  count = std::max(count, 0);
  for (std::size_t i = static_cast<std::size_t>(count); i < records_.Size(); ++i)
    GiveSlotBack(records_[i]);
  records_.Resize(count, kNoSlot);
  if (count == 0) nextId_ = 1;
  if (!keepsRecordIds_) return;
  const std::size_t kept = std::min(ids_.Size(), records_.Size());
  ids_.Resize(records_.Size(), 0);
  for (std::size_t i = kept; i < ids_.Size(); ++i) ids_[i] = nextId_++;
}

void TcxDataStorage::MoveRecords(std::span<const int> places, int count) {
  std::vector<Slot> records(count, kNoSlot);
  std::vector<int> ids(keepsRecordIds_ ? records.size() : 0);
  for (std::size_t i = 0; i < records_.Size(); ++i) {
    const int place = i < places.size() ? places[i] : -1;
    if (place < 0) continue;
    records[place] = std::exchange(records_[i], kNoSlot);
    if (keepsRecordIds_) ids[place] = ids_[i];
  }
  for (int& id : ids)
    if (id == 0) id = nextId_++;
  ids_ = GapList(std::move(ids));
  ReplaceSlots(std::move(records));
}

// Freeing objects may have them look at the records, so the new ones are there first.
void TcxDataStorage::ReplaceSlots(std::vector<Slot> slots) {
  GapList<Slot> old = std::exchange(records_, GapList(std::move(slots)));
  for (std::size_t i = 0; i < old.Size(); ++i) GiveSlotBack(old[i]);
}

int TcxDataStorage::AddInternalRecord() {
  auto place = std::ranges::find(internal_, kNoSlot);
  if (place == internal_.end()) place = internal_.insert(place, kNoSlot);
  const int record = -1 - static_cast<int>(place - internal_.begin());
  NeedSlot(record);
  return record;
}

void TcxDataStorage::ClearValues(int record) {
  const Slot slot = SlotAt(record);
  if (slot == kNoSlot) return;
  for (const auto& definition : definitions_) definition->Clear(slot);
}

void TcxDataStorage::ClearRecords(bool keepInternal) {
  if (!keepInternal) {
    for (Slot& slot : internal_) GiveSlotBack(slot);
    internal_.clear();
    OnClearInternalRecords(this);
  }
  SetRecordCount(0);
}

Variant TcxDataStorage::GetValue(int record, const TcxValueDef* definition) const {
  const Slot slot = SlotAt(record);
  return slot == kNoSlot ? Variant::Null() : definition->Value(slot);
}

void TcxDataStorage::StoreValue(int record, TcxValueDef* definition, const Variant& value) {
  definition->SetValue(NeedSlot(record), value);
}

std::string TcxDataStorage::GetDisplayText(int record, const TcxValueDef* definition) const {
  const Slot slot = SlotAt(record);
  return slot == kNoSlot ? std::string() : definition->DisplayText(slot);
}

void TcxDataStorage::StoreDisplayText(int record, TcxValueDef* definition, std::string_view text) {
  definition->SetDisplayText(NeedSlot(record), text);
}

int TcxDataStorage::CompareRecords(int a, int b, const TcxValueDef* definition) const {
  const Slot slotA = SlotAt(a);
  const Slot slotB = SlotAt(b);
  const bool nullA = slotA == kNoSlot || definition->IsNull(slotA);
  const bool nullB = slotB == kNoSlot || definition->IsNull(slotB);
  if (nullA || nullB) return nullB - nullA;
  return definition->Compare(slotA, slotB);
}

void TcxDataStorage::CopyRecord(int source, int target) {
  const Slot from = SlotAt(source);
  if (from == kNoSlot) return ClearValues(target);
  const Slot to = NeedSlot(target);
  for (const auto& definition : definitions_) definition->Copy(from, to);
}

void TcxDataStorage::SetKeepsRecordIds(bool value) {
  if (keepsRecordIds_ == value) return;
  const int count = RecordCount();
  SetRecordCount(0);
  ids_ = {};
  keepsRecordIds_ = value;
  SetRecordCount(count);
}

int TcxDataStorage::GetRecordId(int record) const {
  if (!keepsRecordIds_ || record < 0) return 0;
  SlotAt(record);  // checks the index
  return ids_[record];
}

void TcxDataStorage::WriteRecord(int record, TStream* stream, Definitions definitions) const {
  const std::int64_t start = stream->Position();
  WriteAnsiFormatMarker(stream);
  stream->SetPosition(start);
  const Owned<TdxStream> tagged(New<TdxStream>(&TdxStream::CreateOnStream, stream));

  const Slot slot = SlotAt(record);
  tagged->WriteValue<std::uint8_t>(slot == kNoSlot);
  if (slot == kNoSlot) return;
  if (keepsRecordIds_) tagged->WriteValue(GetRecordId(record));
  for (const TcxValueDef* definition : definitions) definition->Write(slot, tagged.get());
}

void TcxDataStorage::ReadRecord(Slot& slot, int& id, TdxStream* stream, Definitions definitions) {
  const auto isEmpty = stream->ReadValue<std::uint8_t>();
  if (isEmpty > 1) RaiseDataReadError();
  if (isEmpty) return;
  if (keepsRecordIds_) id = stream->ReadValue<std::int32_t>();
  if (id < 0 || id == std::numeric_limits<int>::max()) RaiseDataReadError();
  slot = TakeSlot();
  for (TcxValueDef* definition : definitions) definition->Read(slot, stream);
}

void TcxDataStorage::ReadRecords(int count, TStream* stream, Definitions definitions) {
  // Every record has at least its flag.
  if (count < 0 || count > stream->BytesLeft()) RaiseDataReadError();
  std::vector<Slot> records(count, kNoSlot);
  std::vector<int> ids(keepsRecordIds_ ? records.size() : 0);
  int unused = 0;
  try {
    for (std::size_t i = 0; i < records.size(); ++i) {
      const Owned<TdxStream> tagged(New<TdxStream>(&TdxStream::CreateOnStream, stream));
      ReadRecord(records[i], keepsRecordIds_ ? ids[i] : unused, tagged.get(), definitions);
    }
  } catch (...) {
    for (Slot& slot : records) GiveSlotBack(slot);
    throw;
  }
  ReplaceSlots(std::move(records));
  if (!keepsRecordIds_) return;
  for (const int id : ids) nextId_ = std::max(nextId_, id + 1);
  for (int& id : ids)
    if (id == 0) id = nextId_++;
  ids_ = GapList(std::move(ids));
}
