#include "RowBalance.h"

#include <algorithm>

void RowCost::Add(int freePixels) {
  auto bit = static_cast<std::size_t>(std::max(freePixels, 0));
  for (;; ++bit) {
    if (bit >= bits_.size()) bits_.resize(bit + 1);
    if (!bits_[bit]) break;
    bits_[bit] = false;
  }
  bits_[bit] = true;
}

bool RowCost::operator<(const RowCost& other) const {
  const auto at = [](const std::vector<bool>& bits, std::size_t i) {
    return i < bits.size() && bits[i];
  };
  for (std::size_t i = std::max(bits_.size(), other.bits_.size()); i-- > 0;)
    if (at(bits_, i) != at(other.bits_, i)) return at(other.bits_, i);
  return false;
}

namespace {

class Balance {
 public:
  Balance(const std::vector<int>& lengths, int spacing, int rowLength)
      : lengths_(lengths), spacing_(spacing), rowLength_(rowLength) {}

  // One step; False when nothing can be made better.
  bool Improve(std::vector<TabRow>& rows) const {
    return PullDown(rows) || PullOne(rows, true) || PullOne(rows, false);
  }

 private:
  int Length(const TabRow& row) const {
    int length = spacing_ * (row.last - row.first);
    for (int i = row.first; i <= row.last; ++i) length += lengths_[static_cast<std::size_t>(i)];
    return length;
  }
  RowCost Total(const std::vector<TabRow>& rows) const {
    RowCost cost;
    for (const TabRow& row : rows) cost.Add(rowLength_ - Length(row));
    return cost;
  }
  // The neighbour's nearest tab, if the row has room for it and the neighbour keeps one.
  bool Pull(std::vector<TabRow>& rows, std::size_t n, bool fromNext) const {
    TabRow& row = rows[n];
    TabRow& neighbour = rows[fromNext ? n + 1 : n - 1];
    if (neighbour.first == neighbour.last) return false;
    const TabRow longer =
        fromNext ? TabRow{row.first, row.last + 1} : TabRow{row.first - 1, row.last};
    if (Length(longer) > rowLength_) return false;
    row = longer;
    fromNext ? ++neighbour.first : --neighbour.last;
    return true;
  }
  // From the last row up, whole chains of tabs may have to move before it pays.
  bool PullDown(std::vector<TabRow>& rows) const {
    const RowCost start = Total(rows);
    std::vector<TabRow> copy = rows;
    for (std::size_t n = rows.size() - 1; n > 0;) {
      const RowCost before = Total(copy);
      if (Pull(copy, n, false) && !(before < Total(copy))) continue;
      if (Total(copy) < start) {
        rows = copy;
        return true;
      }
      --n;
    }
    return false;
  }
  bool PullOne(std::vector<TabRow>& rows, bool fromNext) const {
    const RowCost start = Total(rows);
    for (std::size_t n = fromNext ? 0 : 1; n + (fromNext ? 1 : 0) < rows.size(); ++n) {
      std::vector<TabRow> copy = rows;
      if (!Pull(copy, n, fromNext) || !(Total(copy) < start)) continue;
      rows = copy;
      return true;
    }
    return false;
  }

  const std::vector<int>& lengths_;
  int spacing_;
  int rowLength_;
};

}  // namespace

std::vector<TabRow> BalanceRows(std::vector<TabRow> rows, const std::vector<int>& lengths,
                                int spacing, int rowLength) {
  const Balance balance(lengths, spacing, rowLength);
  while (rows.size() > 1 && balance.Improve(rows)) {
  }
  return rows;
}
