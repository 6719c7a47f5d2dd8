#include "RowMoves.h"

#include <algorithm>
#include <numeric>

std::vector<int> MoveRows(int count, const std::vector<int>& selected, bool up) {
  std::vector<int> order(static_cast<std::size_t>(count));
  std::iota(order.begin(), order.end(), 0);
  if (selected.empty()) return order;
  std::erase_if(order, [&](int row) { return std::ranges::binary_search(selected, row); });
  const int last = count - static_cast<int>(selected.size());
  const int place = up ? selected.front() - 1
                       : selected.back() + 2 - static_cast<int>(selected.size());
  order.insert(order.begin() + std::clamp(place, 0, last), selected.begin(), selected.end());
  return order;
}

bool CanMoveRows(int count, const std::vector<int>& selected, bool up) {
  if (selected.empty()) return false;
  const int size = static_cast<int>(selected.size());
  return up ? selected.back() >= size : selected.front() < count - size;
}
