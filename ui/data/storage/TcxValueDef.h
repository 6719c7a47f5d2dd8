#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "StoredText.h"
#include "TcxValueType.h"

// One column of the record storage: the values of one item, side by side in memory, and beside them
// the display texts if the item keeps those. A slot is a record's place in all columns.
class TcxValueDef {
 public:
  using Slot = std::uint32_t;
  static constexpr Slot kNoSlot = static_cast<Slot>(-1);

  TcxValueDef(TcxValueTypeClass valueType, bool keepsText);
  ~TcxValueDef();
  TcxValueDef(const TcxValueDef&) = delete;
  TcxValueDef& operator=(const TcxValueDef&) = delete;

  TcxValueTypeClass ValueType() const { return valueType_; }
  const TcxValueType* Operations() const { return type_; }
  bool IsStringDefinition() const { return type_->IsStringType(); }

  bool IsNull(Slot slot) const { return !assigned_[slot]; }

  // For a pass over many records, which have these slots.
  struct Column {
    const Slot* slots;
    const std::byte* data;
    const std::uint8_t* assigned;
    std::size_t size;
    // Nil for Null.
    const void* Place(int record) const {
      const Slot slot = slots[record];
      return slot == kNoSlot || !assigned[slot] ? nullptr : data + slot * size;
    }
  };
  Column Values(std::span<const Slot> slots) const {
    return {slots.data(), data_.data(), assigned_.data(), size_};
  }

  Variant Value(Slot slot) const;
  void SetValue(Slot slot, const Variant& value);
  std::string DisplayText(Slot slot) const;
  void SetDisplayText(Slot slot, std::string_view text);
  int Compare(Slot a, Slot b) const;  // Null first
  void Clear(Slot slot);
  void Copy(Slot source, Slot target);

  void Read(Slot slot, TdxStream* stream);
  void Write(Slot slot, TdxStream* stream) const;

  void Resize(std::size_t slots);
  void SetKeepsText(bool value);

 private:
  const void* Place(Slot slot) const { return data_.data() + slot * size_; }
  void* Place(Slot slot) { return data_.data() + slot * size_; }

  TcxValueTypeClass valueType_;
  const TcxValueType* type_;
  std::size_t size_;
  bool keepsText_;
  std::vector<std::byte> data_;
  std::vector<std::uint8_t> assigned_;
  std::vector<StoredText> texts_;
};
