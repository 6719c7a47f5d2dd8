#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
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
