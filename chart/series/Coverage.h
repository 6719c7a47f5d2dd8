#pragma once

#include <algorithm>
#include <vector>

#include "Rect.h"

// Finds out what can be seen of many things that lie over each other.
class Coverage {
 public:
  // Fewer than these are drawn as they come.
  static constexpr int kMany = 2000;

  // Those of `drawn`, in drawing order, of which something can be seen in the area. `solid` tells
  // what each of them hides for certain.
  template <class F>
  static std::vector<int> SeenOf(const std::vector<int>& drawn, const TRect& area, F solid) {
    Coverage coverage(area);
    std::vector<int> seen;
    for (std::size_t i = drawn.size(); i-- > 0;)
      if (coverage.Take(solid(drawn[i]))) seen.push_back(drawn[i]);
    std::reverse(seen.begin(), seen.end());
    return seen;
  }

 private:
  explicit Coverage(const TRect& area)
      : area_(area), covered_(static_cast<std::size_t>(area.Width()) * area.Height()) {}

  // False when neither its corners nor its middle can be seen; else it covers what lies below.
  bool Take(TRect part) {
    const TPoint samples[] = {{part.Left, part.Top},
                              {part.Right - 1, part.Top},
                              {part.Left, part.Bottom - 1},
                              {part.Right - 1, part.Bottom - 1},
                              {part.Left + part.Width() / 2, part.Top + part.Height() / 2}};
    if (std::ranges::none_of(samples, [this](TPoint p) { return PtInRect(area_, p) && !At(p); }))
      return false;
    IntersectRect(part, part, area_);
    for (int y = part.Top; y < part.Bottom; ++y)
      for (int x = part.Left; x < part.Right; ++x) At({x, y}) = true;
    return true;
  }

  std::vector<bool>::reference At(TPoint p) {
    return covered_[static_cast<std::size_t>(p.Y - area_.Top) * area_.Width() + p.X - area_.Left];
  }

  const TRect area_;
  std::vector<bool> covered_;
};
