#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>

// Real numbers to whole ones. What does not fit becomes the nearest number that does, a
// not-a-number becomes 0.
inline int ClampToInt(double whole) {
  if (whole != whole) return 0;
  return static_cast<int>(std::clamp(whole, -2147483648.0, 2147483647.0));
}
// To the nearest, ties to even: 2.5 is 2, 3.5 is 4.
inline int Round(double value) {
  return ClampToInt(std::nearbyint(value));
}
inline int Trunc(double value) {
  return ClampToInt(value);
}
inline int Ceil(double value) {
  return ClampToInt(std::ceil(value));
}
inline int Floor(double value) {
  return ClampToInt(std::floor(value));
}
// What does not fit becomes the smallest number.
inline std::int64_t Round64(long double value) {
  const long double whole = std::nearbyint(value);
  const bool fits = whole >= -0x1p63L && whole < 0x1p63L;
  return fits ? static_cast<std::int64_t>(whole) : std::numeric_limits<std::int64_t>::min();
}

// a × b / c to the nearest, halves away from zero; -1 when c is 0 or the result does not fit.
constexpr int MulDiv(int a, int b, int c) {
  if (c == 0) return -1;
  const std::int64_t product = std::int64_t{a} * b;
  const std::int64_t divisor = c < 0 ? -std::int64_t{c} : std::int64_t{c};
  const std::int64_t half = (product < 0 ? -divisor : divisor) / 2;
  const std::int64_t result = (product + half) / c;
  return result == static_cast<int>(result) ? static_cast<int>(result) : -1;
}

// Decimal texts. A text that is no number of the kind raises EConvertError, the Try forms answer
// False and leave the value alone. Blanks at both ends do no harm.
std::string IntToStr(std::int64_t value);
std::string IntToStr(std::int64_t value, int digits);  // padded with zeros
int StrToInt(std::string_view text);
int StrToIntDef(std::string_view text, int fallback);
bool TryStrToInt(std::string_view text, int& value);
bool TryStrToInt64(std::string_view text, std::int64_t& value);

// With the current decimal separator and no others.
double StrToFloat(std::string_view text);
bool TryStrToFloat(std::string_view text, double& value);
bool TryStrToFloat(std::string_view text, long double& value);
// An amount of money in ten-thousandths.
std::int64_t StrToCurrDef(std::string_view text, std::int64_t fallback);

// Up to 15 significant digits, with an exponent only where the number is very large or small.
std::string FloatToStr(double value);
std::string FloatToStr(double value, int precision);
// "1.500E7": always with an exponent and as many digits as asked.
std::string FloatToExponentStr(double value, int digits);
std::string CurrToStr(std::int64_t scaled);

// Writes by a pattern "positive;negative;zero": 0 a digit, # a digit if there is one, "." beside
// them the decimal point, "," groups thousands, "E+00" an exponent ("E-0" without a plus);
// everything else stands for itself, also what is in quotes.
std::string FormatFloat(std::string_view pattern, double value);

// 0 to n - 1. The seed is the clock's until one is set.
int Random(int n);
void Randomize(std::uint32_t seed);
