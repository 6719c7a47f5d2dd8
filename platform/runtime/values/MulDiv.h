#pragma once

#include <cstdint>
#include <limits>

// a * b / c with a 64-bit product, to the nearest whole number, halves away from zero. -1 when c is
// 0 or the result does not fit: callers rely on it.
constexpr int MulDiv(int a, int b, int c) {
  if (c == 0) return -1;
  const std::int64_t product = std::int64_t{a} * b;
  const std::int64_t divisor = c < 0 ? -std::int64_t{c} : c;
  const std::int64_t half = divisor / 2;
  const std::int64_t rounded = (product < 0 ? product - half : product + half) / divisor;
  const std::int64_t result = c < 0 ? -rounded : rounded;
  const bool fits =
      result >= std::numeric_limits<int>::min() && result <= std::numeric_limits<int>::max();
  return fits ? static_cast<int>(result) : -1;
}
