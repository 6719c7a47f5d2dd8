#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>

// What a step beyond a bound does.
enum TcxSpinLimitBehaviour : std::uint8_t { slbStop, slbClamp, slbWrap };

struct SpinStep {
  // Exact for both kinds of values: whole numbers of 64 bits and doubles.
  long double value;
  long double increment;
  long double least;
  long double most;
  bool isUp;

  // Nothing when the value stays. Whole circles count 1 from the last value to the first.
  std::optional<long double> Take(TcxSpinLimitBehaviour behaviour) const {
    const bool wraps = behaviour == slbWrap;
    if (value < least) return isUp ? std::optional(least) : wraps ? std::optional(most) : nullopt;
    if (value > most) return !isUp ? std::optional(most) : wraps ? std::optional(least) : nullopt;
    const long double next = value + increment;
    if (next >= least && next <= most) return next;
    if (behaviour == slbStop) return nullopt;
    if (!wraps) return next > most ? most : least;
    return std::clamp(next > most ? least + (next - most) - 1 : most - (least - next) + 1, least,
                      most);
  }

 private:
  static constexpr std::nullopt_t nullopt = std::nullopt;
};
