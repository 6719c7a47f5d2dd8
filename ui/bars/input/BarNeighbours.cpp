#include "BarNeighbours.h"

#include <cmath>
#include <numbers>
#include <tuple>

#include "TdxBarAccessibilityHelper.h"

namespace {

int Gap(const TRect& from, const TRect& to, TdxBarDirection direction) {
  switch (direction) {
    case bdLeft:
      return from.Left - to.Right;
    case bdUp:
      return from.Top - to.Bottom;
    case bdRight:
      return to.Left - from.Right;
    default:
      return to.Top - from.Bottom;
  }
}

// Between the line of the two middles and the direction, in degrees.
double Deviation(const TRect& from, const TRect& to, TdxBarDirection direction) {
  constexpr double angles[] = {180, 270, 0, 90};
  const auto middle = [](int begin, int end) { return (static_cast<double>(begin) + end) / 2; };
  const double dx = middle(to.Left, to.Right) - middle(from.Left, from.Right);
  const double dy = middle(to.Top, to.Bottom) - middle(from.Top, from.Bottom);
  const double angle = std::atan2(dy, dx) * 180 / std::numbers::pi;
  return std::abs(std::remainder(angle - angles[direction], 360));
}

TdxBarAccessibilityHelper* FindNearest(const TRect& from,
                                       const std::vector<TdxBarAccessibilityHelper*>& candidates,
                                       TdxBarDirection direction) {
  TdxBarAccessibilityHelper* nearest = nullptr;
  std::tuple<int, double> best;
  for (TdxBarAccessibilityHelper* candidate : candidates) {
    const TRect rect = candidate->GetScreenRect();
    const std::tuple distance{Gap(from, rect, direction), Deviation(from, rect, direction)};
    if (std::get<0>(distance) < 0 || (nearest && distance >= best)) continue;
    nearest = candidate;
    best = distance;
  }
  return nearest;
}

bool IsInLine(const TRect& from, const TRect& to, TdxBarDirection direction) {
  if (direction == bdUp || direction == bdDown)
    return from.Left < to.Right && to.Left < from.Right && Gap(from, to, direction) >= 0;
  return from.Top < to.Bottom && to.Top < from.Bottom &&
         (from.Left != to.Left || from.Right != to.Right);
}

}  // namespace

TdxBarAccessibilityHelper* FindNearestInDirection(
    const TRect& from, const std::vector<TdxBarAccessibilityHelper*>& candidates,
    TdxBarDirection direction, bool wraps) {
  if (direction > bdDown) return nullptr;
  TdxBarAccessibilityHelper* nearest = FindNearest(from, candidates, direction);
  if (nearest || !wraps || direction == bdUp || direction == bdDown) return nearest;
  constexpr int kFar = 0x3FFFFFFF;
  const TRect edge = direction == bdLeft
                         ? TRect{kFar - from.Width(), from.Top, kFar, from.Bottom}
                         : TRect{-kFar, from.Top, -kFar + from.Width(), from.Bottom};
  return FindNearest(edge, candidates, direction);
}

TdxBarAccessibilityHelper* FindNeighbourAmong(TdxBarAccessibilityHelper* element,
                                              std::vector<TdxBarAccessibilityHelper*> candidates,
                                              TdxBarDirection direction, bool wraps) {
  if (direction > bdDown) return nullptr;
  const TRect from = element->GetScreenRect();
  std::erase_if(candidates, [&](TdxBarAccessibilityHelper* candidate) {
    return candidate == element || !IsInLine(from, candidate->GetScreenRect(), direction);
  });
  return FindNearestInDirection(from, candidates, direction, wraps);
}

TdxBarAccessibilityHelper* FindNeighbour(TdxBarAccessibilityHelper* element,
                                         TdxBarAccessibilityHelper* root, TdxBarDirection direction,
                                         bool wraps) {
  std::vector<TdxBarAccessibilityHelper*> candidates;
  root->CollectSelectable(candidates);
  return FindNeighbourAmong(element, std::move(candidates), direction, wraps);
}
