#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <utility>

// The first seeds of a random test. SEEDS=500 tries more, SEEDS=200-500 only those.
inline auto Seeds(unsigned count) {
  unsigned first = 1, end = count + 1;
  if (const char* wanted = std::getenv("SEEDS")) {
    char* rest = nullptr;
    end = static_cast<unsigned>(std::strtoul(wanted, &rest, 10));
    if (*rest == '-') first = std::exchange(end, static_cast<unsigned>(std::atoi(rest + 1)));
    ++end;
  }
  return testing::Range(first, end);
}
