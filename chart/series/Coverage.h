#pragma once

#include <algorithm>
#include <initializer_list>
#include <vector>

#include "Rect.h"

// Finds out what can be seen of many things that lie over each other: asked from the topmost down.
class Coverage {
 public:
  // Fewer than these are drawn as they come.
  static constexpr int kMany = 2000;

  explicit Coverage(const TRect& area)
      : area_(area), covered_(static_cast<std::size_t>(area.Width()) * area.Height()) {}

  // False for something of which no sample can be seen; covers the part then.
  bool Take(std::initializer_list<TPoint> samples, TRect part) {
    const bool isSeen = std::any_of(samples.begin(), samples.end(),
                                    [this](TPoint p) { return PtInRect(area_, p) && !At(p); });
    if (!isSeen) return false;
    IntersectRect(part, part, area_);
    for (int y = part.Top; y < part.Bottom; ++y)
      for (int x = part.Left; x < part.Right; ++x) At({x, y}) = true;
    return true;
  }

 private:
  std::vector<bool>::reference At(TPoint p) {
    return covered_[static_cast<std::size_t>(p.Y - area_.Top) * area_.Width() + p.X - area_.Left];
  }

  const TRect area_;
  std::vector<bool> covered_;
};
