#pragma once

#include <algorithm>
#include <cmath>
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
    const long double next = Sum();
    if (next >= least && next <= most) return next;
    if (behaviour == slbStop) return nullopt;
    if (!wraps) return next > most ? most : least;
    return std::clamp(next > most ? least + (next - most) - 1 : most - (least - next) + 1, least,
                      most);
  }

 private:
  // Of decimals: what lies beyond their digits is noise, also where it is all that is left.
  long double Sum() const {
    const long double sum = value + increment;
    if (sum == std::floor(sum)) return sum;
    const long double larger = std::max(std::abs(value), std::abs(increment));
    const long double scale = std::pow(10.0L, 14 - std::floor(std::log10(larger)));
    return std::round(sum * scale) / scale + 0.0L;
  }

  static constexpr std::nullopt_t nullopt = std::nullopt;
};
