#include "ChildMap.h"

#include "GuiWindow.h"

namespace {

constexpr int kShift = 7;  // cells of 128 pixels
constexpr std::int64_t kMostCells = 32;

std::uint64_t KeyOf(int x, int y) {
  return static_cast<std::uint64_t>(static_cast<std::uint32_t>(y >> kShift)) << 32 |
         static_cast<std::uint32_t>(x >> kShift);
}

struct Cells {
  explicit Cells(const TRect& rect)
      : left(rect.Left >> kShift),
        top(rect.Top >> kShift),
        right((rect.Right - 1) >> kShift),
        bottom((rect.Bottom - 1) >> kShift) {}

  std::int64_t Count() const {
    return (std::int64_t{right} - left + 1) * (std::int64_t{bottom} - top + 1);
  }
  template <class Visit>
  void ForEach(Visit visit) const {
    for (int y = top; y <= bottom; ++y)
      for (int x = left; x <= right; ++x) visit(KeyOf(x << kShift, y << kShift));
  }

  int left, top, right, bottom;
};

}  // namespace

void ChildMap::Add(GuiWindow* child, const TRect& rect) {
  if (rect.IsEmpty()) return;
  const Cells cells(rect);
  if (cells.Count() > kMostCells) return large_.push_back(child);
  cells.ForEach([&](std::uint64_t key) { cells_[key].push_back(child); });
}

void ChildMap::Remove(GuiWindow* child, const TRect& rect) {
  if (rect.IsEmpty()) return;
  const Cells cells(rect);
  if (cells.Count() > kMostCells) {
    std::erase(large_, child);
    return;
  }
  cells.ForEach([&](std::uint64_t key) {
    const auto found = cells_.find(key);
    std::erase(found->second, child);
    if (found->second.empty()) cells_.erase(found);
  });
}

std::vector<GuiWindow*> ChildMap::In(const TRect& area) const {
  std::vector<GuiWindow*> found;
  TRect common;
  for (GuiWindow* child : large_)
    if (IntersectRect(common, child->rect, area)) found.push_back(child);
  // Each is taken from one of its cells: where the common part begins.
  const auto take = [&](std::uint64_t key, const Cell& cell) {
    for (GuiWindow* child : cell)
      if (IntersectRect(common, child->rect, area) && KeyOf(common.Left, common.Top) == key)
        found.push_back(child);
  };
  if (area.IsEmpty()) return found;
  const Cells cells(area);
  if (cells.Count() > std::ssize(cells_)) {
    for (const auto& [key, cell] : cells_) take(key, cell);
    return found;
  }
  cells.ForEach([&](std::uint64_t key) {
    if (const auto cell = cells_.find(key); cell != cells_.end()) take(key, cell->second);
  });
  return found;
}
