#pragma once

#include <limits>
#include <vector>

// What a data controller tells its owner after each batch of changes. The owner tells the kinds
// apart by their class and does not keep them.
struct TcxUpdateControlInfo {
  virtual ~TcxUpdateControlInfo() = default;
};

enum class TcxDataChangeKind { Value, Record, Insert, Delete, All };

// One value has an item and a record, one record has no item (-1), everything has neither.
struct TcxDataChangedInfo : TcxUpdateControlInfo {
  TcxDataChangeKind Kind = TcxDataChangeKind::All;
  int ItemIndex = -1;
  int RecordIndex = -1;
  // How far others that have come or gone can have moved a row: by a filter anywhere.
  int Shift = std::numeric_limits<int>::max();
};

// Rows are to be laid out and drawn again; the data is the same.
struct TcxLayoutChangedInfo : TcxUpdateControlInfo {};

// The group rows are about to be built anew.
struct TcxGroupingChangingInfo : TcxUpdateControlInfo {};

struct TcxFocusedRowChangedInfo : TcxUpdateControlInfo {
  int FocusedRowIndex = -1;
  int PrevFocusedRowIndex = -1;
};

struct TcxFocusedRecordChangedInfo : TcxUpdateControlInfo {
  int FocusedRecordIndex = -1;
  int PrevFocusedRecordIndex = -1;
  int FocusedRowIndex = -1;
  int PrevFocusedRowIndex = -1;
  bool NewItemRowFocusingChanged = false;
  bool HasOtherValues = false;  // it is the same one, in a table that was filled anew
};

// The rows that changed; with none, any may have.
struct TcxSelectionChangedInfo : TcxUpdateControlInfo {
  std::vector<int> RowIndexes;
};

struct TcxUpdateRecordInfo : TcxUpdateControlInfo {
  int RecordIndex = -1;
};

struct TcxBookmarkChangedInfo : TcxUpdateControlInfo {};
struct TcxSearchChangedInfo : TcxUpdateControlInfo {};
