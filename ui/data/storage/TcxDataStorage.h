#pragma once

#include <memory>
#include <span>
#include <utility>
#include <vector>

#include "Event.h"
#include "GapList.h"
#include "TcxValueDef.h"

// The records of a data controller, by columns (TcxValueDef). Record indexes 0 and up are the
// normal records in their order; -1, -2, … are internal ones, for values that belong to no row.
//
// A record takes a slot in the columns only when it gets its first value, and keeps it whatever
// happens to its index, so inserting and deleting move small numbers and no values.
class TcxDataStorage : public TObject {
  CLASS(TcxDataStorage, TObject)
 public:
  TNotifyEvent OnClearInternalRecords;

  TcxValueDef* AddDefinition(TcxValueTypeClass valueType, bool keepsText);
  void RemoveDefinition(TcxValueDef* definition);

  int RecordCount() const { return static_cast<int>(records_.Size()); }
  void SetRecordCount(int count);
  int AppendRecord();
  void InsertEmptyRecord(int index);
  void DeleteRecord(int record);  // an internal one is free to be used again
  // Each old record goes to the place that is given for it, or (-1) goes. Other places are empty.
  void MoveRecords(std::span<const int> places, int count);
  int AddInternalRecord();
  void ClearValues(int record);  // all Null; the record stays
  void ClearRecords(bool keepInternal);

  // A record outside the storage raises EListError.
  Variant GetValue(int record, const TcxValueDef* definition) const;
  void StoreValue(int record, TcxValueDef* definition, const Variant& value);
  std::string GetDisplayText(int record, const TcxValueDef* definition) const;
  void StoreDisplayText(int record, TcxValueDef* definition, std::string_view text);
  int CompareRecords(int a, int b, const TcxValueDef* definition) const;
  // Everything but objects that a record owns.
  void CopyRecord(int source, int target);

  // Numbers that stay with their records, from 1 up. Switching loses all values.
  bool KeepsRecordIds() const { return keepsRecordIds_; }
  void SetKeepsRecordIds(bool value);
  int GetRecordId(int record) const;

  // The values of these definitions, in this order; they must be read as they were written.
  using Definitions = std::span<TcxValueDef* const>;
  void WriteRecord(int record, TStream* stream, Definitions definitions) const;
  // Puts the stream's records in the place of all normal ones, or changes nothing and raises.
  void ReadRecords(int count, TStream* stream, Definitions definitions);

  // The normal records' values of one item, for passes over many. Good until the next record is
  // made.
  TcxValueDef::Column ColumnOf(const TcxValueDef& definition) const {
    return definition.Values(records_.All());
  }

 protected:
  void Destroy() override;

 private:
  using Slot = TcxValueDef::Slot;
  static constexpr Slot kNoSlot = TcxValueDef::kNoSlot;
  const Slot& SlotAt(int record) const;
  Slot& SlotAt(int record) { return const_cast<Slot&>(std::as_const(*this).SlotAt(record)); }
  Slot NeedSlot(int record);
  Slot TakeSlot();
  void GiveSlotBack(Slot& slot);
  void ReplaceSlots(std::vector<Slot> slots);
  void ReadRecord(Slot& slot, int& id, TdxStream* stream, Definitions definitions);

  std::vector<std::unique_ptr<TcxValueDef>> definitions_;
  GapList<Slot> records_;
  GapList<int> ids_;  // beside records_, while they are kept
  std::vector<Slot> internal_;
  std::vector<Slot> freeSlots_;
  std::size_t slotCount_ = 0;     // ever used
  std::size_t slotCapacity_ = 0;  // rows in each column
  int nextId_ = 1;
  bool keepsRecordIds_ = false;
};
