#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <vector>

// Spreads tabs over rows so that the rows are about equally full.

struct TabRow {
  int first = 0;
  int last = -1;
  bool operator==(const TabRow&) const = default;
};

// What rows cost: one with n free pixels 2 to the power of n. This is the difference between two
// arrangements, added up exactly, however wide the rows are.
class RowCostChange {
 public:
  void Add(int freePixels) { Add(freePixels, 1); }
  void Subtract(int freePixels) { Add(freePixels, -1); }
  void Add(const RowCostChange& other);
  // Below 0: the rows have become cheaper.
  int Sign() const;

 private:
  void Add(int freePixels, int count);
  std::map<int, int, std::greater<>> counts_;  // of rows, by their free pixels
  std::int64_t sum_ = 0;                       // no less than all counts together
};

// `lengths` are those of the tabs, which are in the given rows as tightly as possible. No row
// becomes longer than `rowLength`.
std::vector<TabRow> BalanceRows(std::vector<TabRow> rows, const std::vector<int>& lengths,
                                int spacing, int rowLength);
