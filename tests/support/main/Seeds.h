#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <random>
#include <utility>

// The first seeds of a random test, and the one behind the last. SEEDS=500 tries more,
// SEEDS=200-500 only those.
inline std::pair<unsigned, unsigned> SeedRange(unsigned count) {
  unsigned first = 1, end = count + 1;
  if (const char* wanted = std::getenv("SEEDS")) {
    char* rest = nullptr;
    end = static_cast<unsigned>(std::strtoul(wanted, &rest, 10));
    if (*rest == '-') first = std::exchange(end, static_cast<unsigned>(std::atoi(rest + 1)));
    ++end;
  }
  return {first, end};
}

inline auto Seeds(unsigned count) {
  const auto [first, end] = SeedRange(count);
  return testing::Range(first, end);
}

// Chance as a seed has it, so that a failure can be seen again.
class Dice : public std::mt19937 {
 public:
  using std::mt19937::mt19937;
  using std::mt19937::operator();
  // From 0 to below the number.
  template <std::integral T>
  int operator()(T below) {
    return static_cast<int>((*this)() % static_cast<result_type>(below));
  }
};
