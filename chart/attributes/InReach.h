#pragma once

#include <algorithm>

// Stored forms can hold any number. A length, place or share in percent ends where no screen shows
// more of it, so that sums and products of several still fit.
constexpr double kFarthestReach = 30000;

constexpr int InReach(int value) {
  return std::clamp(value, static_cast<int>(-kFarthestReach), static_cast<int>(kFarthestReach));
}
constexpr double InReach(double value) {
  return value != value ? 0 : std::clamp(value, -kFarthestReach, kFarthestReach);
}
