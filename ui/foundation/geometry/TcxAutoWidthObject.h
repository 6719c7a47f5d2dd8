#pragma once

#include <vector>

// One element that takes part in sharing a width.
struct TcxAutoWidthItem {
  int MinWidth = 0;
  int Width = 0;
  bool Fixed = false;
  int ComputedWidth = -1;
};

// Shares a width among elements in proportion to their own widths, to the last pixel, and gives
// none less than its minimum.
class TcxAutoWidthObject {
 public:
  explicit TcxAutoWidthObject(int capacity = 0) { items_.reserve(capacity); }

  int AvailableWidth = 0;

  // Good until the next one is made.
  TcxAutoWidthItem& NewItem() { return items_.emplace_back(); }
  const TcxAutoWidthItem& ItemAt(int index) const { return items_.at(index); }
  int ItemCount() const { return static_cast<int>(items_.size()); }
  int TotalWidth() const;
  void DistributeWidths();

 private:
  std::vector<TcxAutoWidthItem> items_;
};
