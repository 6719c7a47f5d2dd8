#pragma once

#include <span>
#include <vector>

#include "GapList.h"

// Where records have gone since somebody last asked: many changes, one by one, are followed at
// once.
class TcxRecordMoves {
 public:
  bool IsEmpty() const { return before_ < 0; }
  // `count` is the number of records before the change.
  void Insert(int record, int added, int count);
  void Delete(int record, int removed, int count);
  void Move(std::span<const int> places, int newCount, int count);  // -1: gone
  // Where a record was then, and how many there were; `count` is their number now.
  int OriginOf(int record) const { return IsEmpty() ? record : origins_[record]; }
  int CountBefore(int count) const { return IsEmpty() ? count : before_; }
  // For each record that there was its index now, -1 for one that is gone.
  std::vector<int> Take();

 private:
  void Begin(int count);

  int before_ = -1;       // how many there were
  GapList<int> origins_;  // for each record the index that it had, -1 for a new one
};
