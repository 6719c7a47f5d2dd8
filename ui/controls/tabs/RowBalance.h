#pragma once

#include <vector>

// Spreads tabs over rows so that the rows are about equally full.

struct TabRow {
  int first = 0;
  int last = -1;
  bool operator==(const TabRow&) const = default;
};

// What rows cost: one with n free pixels 2 to the power of n. Added up exactly, however wide they
// are.
class RowCost {
 public:
  void Add(int freePixels);
  bool operator<(const RowCost& other) const;

 private:
  std::vector<bool> bits_;
};

// `lengths` are those of the tabs, which are in the given rows as tightly as possible. No row
// becomes longer than `rowLength`.
std::vector<TabRow> BalanceRows(std::vector<TabRow> rows, const std::vector<int>& lengths,
                                int spacing, int rowLength);
