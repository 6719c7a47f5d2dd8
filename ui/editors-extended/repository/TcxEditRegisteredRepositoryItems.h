#pragma once

#include <cstdint>

#include "TcxEditRepositoryItem.h"
#include "TcxInterfacedPersistent.h"
#include "TcxValueType.h"

// Which repository item edits data of a type. Items of several versions may stand under one type;
// the newest is the answer. An item that is freed leaves the table.
class TcxEditRegisteredRepositoryItems : public TcxInterfacedPersistent,
                                         public virtual IcxRepositoryItemObserver {
  CLASS(TcxEditRegisteredRepositoryItems, TcxInterfacedPersistent)
 public:
  using DataType = std::intptr_t;  // classes are keys too

  // That of the type or, when it has none, the fallback. May be nil.
  virtual TcxEditRepositoryItem* ItemForDataType(DataType dataType);
  virtual TcxEditRepositoryItem* FallbackItem();  // the oldest

  // An item that stands under the same type and version stays.
  virtual void AddTypedItem(DataType dataType, int version, TcxEditRepositoryItem* item);
  virtual void RemoveTypedItem(DataType dataType, int version);
  virtual void AddFallbackItem(int version, TcxEditRepositoryItem* item);
  virtual void RemoveFallbackItem(int version);
  int TypedEntryCount() const { return static_cast<int>(typed_.size()); }
  int FallbackEntryCount() const { return static_cast<int>(fallback_.size()); }

  void ItemRemoved(TcxEditRepositoryItem* sender) override;
  void PropertiesChanged(TcxEditRepositoryItem* sender) override { TableChanged(); }

 protected:
  void Destroy() override;
  virtual void TableChanged() {}

 private:
  struct Entry {
    DataType dataType;
    int version;
    TcxEditRepositoryItem* item;
  };
  using Table = std::vector<Entry>;  // by type, then by version

  void Insert(Table& table, const Entry& entry);
  void Remove(Table& table, DataType dataType, int version);
  void Delete(Table& table, Table::iterator entry);
  bool IsNamed(const TcxEditRepositoryItem* item) const;

  Table typed_;
  Table fallback_;
};

// The same by the value types of columns.
class TcxEditDataRegisteredRepositoryItems : public TcxEditRegisteredRepositoryItems {
  CLASS(TcxEditDataRegisteredRepositoryItems, TcxEditRegisteredRepositoryItems)
 public:
  TcxEditRepositoryItem* ItemForValueType(TcxValueTypeClass valueType) {
    return ItemForDataType(KeyOf(valueType));
  }
  void AddValueTypeItem(TcxValueTypeClass valueType, int version, TcxEditRepositoryItem* item) {
    AddTypedItem(KeyOf(valueType), version, item);
  }
  void RemoveValueTypeItem(TcxValueTypeClass valueType, int version) {
    RemoveTypedItem(KeyOf(valueType), version);
  }

 private:
  static DataType KeyOf(TcxValueTypeClass valueType) {
    return reinterpret_cast<DataType>(valueType.Info());
  }
};
