#include "RowBalance.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

void RowCostChange::Add(int freePixels, int count) {
  const auto at = counts_.try_emplace(std::max(freePixels, 0)).first;
  at->second += count;
  if (at->second == 0) counts_.erase(at);
  sum_ += std::abs(count);
}

void RowCostChange::Add(const RowCostChange& other) {
  for (const auto& [freePixels, count] : other.counts_) Add(freePixels, count);
}

int RowCostChange::Sign() const {
  std::int64_t value = 0;  // of what has been added so far, in units of 2 to the power of `bit`
  int bit = 0;
  for (const auto& [freePixels, count] : counts_) {
    // The rest can no longer make up for more than its number.
    for (; value != 0 && bit > freePixels && std::abs(value) <= sum_; --bit) value *= 2;
    if (std::abs(value) > sum_) break;
    bit = freePixels;
    value += count;
  }
  return value < 0 ? -1 : value > 0;
}

namespace {

class Balance {
 public:
  Balance(std::vector<TabRow>& rows, const std::vector<int>& lengths, int spacing, int rowLength)
      : rows_(rows), lengths_(lengths), spacing_(spacing) {
    for (const TabRow& row : rows) {
      free_.push_back(rowLength - spacing * (row.last - row.first));
      for (int i = row.first; i <= row.last; ++i) free_.back() -= LengthOf(i);
    }
  }

  // One step; False when nothing can be made better.
  bool Improve() { return PullDown() || PullOne(+1) || PullOne(-1); }

 private:
  int LengthOf(int tab) const { return lengths_[tab]; }

  // Takes the nearest tab of the row before (-1) or after (+1), if there is room for it and the
  // neighbour keeps one.
  bool Pull(std::size_t n, int side, RowCostChange& change) {
    const std::size_t from = side > 0 ? n + 1 : n - 1;
    TabRow& neighbour = rows_[from];
    const int length = LengthOf(side > 0 ? neighbour.first : neighbour.last) + spacing_;
    if (neighbour.first == neighbour.last || length > free_[n]) return false;
    for (const std::size_t row : {n, from}) change.Subtract(free_[row]);
    free_[n] -= length;
    free_[from] += length;
    for (const std::size_t row : {n, from}) change.Add(free_[row]);
    (side > 0 ? rows_[n].last : rows_[n].first) += side;
    (side > 0 ? neighbour.first : neighbour.last) += side;
    return true;
  }

  // From the last row up, whole chains of tabs may have to move before it pays.
  bool PullDown() {
    const std::vector<TabRow> rows = rows_;
    const std::vector<int> free = free_;
    RowCostChange total;
    for (std::size_t n = rows.size() - 1; n > 0; --n) {
      for (bool again = true; again;) {
        RowCostChange change;
        again = Pull(n, -1, change) && change.Sign() <= 0;
        total.Add(change);
      }
      if (total.Sign() < 0) return true;
    }
    rows_ = rows;
    free_ = free;
    return false;
  }

  bool PullOne(int side) {
    const std::size_t first = side > 0 ? 0 : 1;
    for (std::size_t n = first; n + 1 < rows_.size() + first; ++n) {
      const std::size_t other = side > 0 ? n + 1 : n - 1;
      const std::pair rows(rows_[n], rows_[other]);
      const std::pair free(free_[n], free_[other]);
      RowCostChange change;
      if (Pull(n, side, change) && change.Sign() < 0) return true;
      std::tie(rows_[n], rows_[other]) = rows;
      std::tie(free_[n], free_[other]) = free;
    }
    return false;
  }

  std::vector<TabRow>& rows_;
  std::vector<int> free_;  // pixels of each row
  const std::vector<int>& lengths_;
  int spacing_;
};

}  // namespace

std::vector<TabRow> BalanceRows(std::vector<TabRow> rows, const std::vector<int>& lengths,
                                int spacing, int rowLength) {
  Balance balance(rows, lengths, spacing, rowLength);
  while (rows.size() > 1 && balance.Improve()) {
  }
  return rows;
}
