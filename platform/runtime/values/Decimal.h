#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <string_view>

// A number as its decimal digits, from which every text of a number is made: 0.digits ×
// 10^exponent.
struct Decimal {
  bool negative = false;
  int exponent = 0;
  std::string digits;  // no zeros at either end; none at all for 0

  // Rounded to so many significant digits.
  static Decimal Of(double value, int precision);
  // value / 10^places.
  static Decimal OfScaled(std::int64_t value, int places);

  // Reads digits with at most one decimal separator, a sign and an exponent.
  static bool Parse(std::string_view text, Decimal& value);

  double ToDouble() const;
  static int Compare(const Decimal& a, const Decimal& b);

  bool IsZero() const { return digits.empty(); }
  // The digit worth 10^place.
  char DigitAt(int place) const {
    const int index = exponent - 1 - place;
    return index >= 0 && index < static_cast<int>(digits.size())
               ? digits[static_cast<std::size_t>(index)]
               : '0';
  }
  int DecimalPlaces() const { return std::max(static_cast<int>(digits.size()) - exponent, 0); }

  // Halves go away from zero, as people round.
  void RoundToPlaces(int places);
  void RoundToDigits(int count);
  void Trim();

  // With the current decimal separator.
  std::string General(int precision) const;
  std::string Exponential(int precision) const;
  std::string Fixed(int places) const;
};

// Sums leave a rest beyond the digits that people see: 0.1 + 0.2 is 0.3. 1 / 3 stays as it is.
double WithoutNoise(double value);
