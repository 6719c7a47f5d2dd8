#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "Rect.h"

struct GuiWindow;

// Where the children of a window lie, to find those in an area without walking thousands.
class ChildMap {
 public:
  void Add(GuiWindow* child, const TRect& rect);
  void Remove(GuiWindow* child, const TRect& rect);
  // Those that meet the area, in no order.
  std::vector<GuiWindow*> In(const TRect& area) const;

 private:
  using Cell = std::vector<GuiWindow*>;
  // Of a square of the client area; what covers many of them is kept apart.
  std::unordered_map<std::uint64_t, Cell> cells_;
  Cell large_;
};
