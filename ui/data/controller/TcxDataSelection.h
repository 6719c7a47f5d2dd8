#pragma once

#include <functional>
#include <vector>

#include "At.h"
#include "RecordsAndRows.h"

// The selected rows of a controller in multi-selection mode, in the order of the rows, and the row
// at which a range selection began.
class TcxDataSelection {
 public:
  static constexpr int kGroupLevel = -1;
  struct Entry {
    TcxRowIndex RowIndex;
    int RecordIndex;  // or the group's, when it is a group row
    int Level;        // kGroupLevel: a group row
    bool IsGroup() const { return Level == kGroupLevel; }
  };

  // Called after every change.
  explicit TcxDataSelection(std::function<void()> changed) : changed_(std::move(changed)) {}

  int Count() const { return static_cast<int>(entries_.size()); }
  bool IsEmpty() const { return entries_.empty(); }
  const Entry& At(int index) const { return ::At(entries_, index); }
  // Where a row stands, or would stand.
  bool FindByRowIndex(TcxRowIndex row, int& index) const;
  bool ContainsRow(TcxRowIndex row) const;
  int FindGroupEntry(int group) const;

  void Select(const Entry& entry);
  void Deselect(int index);
  void Clear();  // the anchor stays
  // For who follows a change of all rows: no order is kept in between and nothing is reported.
  std::vector<Entry>& Entries() { return entries_; }
  void SortByRow();
  void Changed() { changed_(); }

  TcxRowIndex AnchorRowIndex() const { return anchorRow_; }
  void SetAnchorRowIndex(TcxRowIndex row) { anchorRow_ = row; }

 private:
  std::function<void()> changed_;
  std::vector<Entry> entries_;
  TcxRowIndex anchorRow_;
};
