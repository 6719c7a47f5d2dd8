#include "Decimal.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "FormatSettings.h"
#include "FromChars.h"

Decimal Decimal::Of(double value, int precision) {
  char buffer[64];
  const auto end = std::to_chars(buffer, buffer + sizeof buffer, value,
                                 std::chars_format::scientific, std::clamp(precision, 1, 18) - 1)
                       .ptr;
  Decimal result;
  const char* at = buffer;
  result.negative = *at == '-';
  at += result.negative;
  for (; *at != 'e'; ++at)
    if (*at != '.') result.digits += *at;
  ++at;
  std::from_chars(at + (*at == '+'), end, result.exponent);
  ++result.exponent;
  result.Trim();
  return result;
}

Decimal Decimal::OfScaled(std::int64_t value, int places) {
  Decimal result;
  result.negative = value < 0;
  const auto bits = static_cast<std::uint64_t>(value);
  result.digits = std::to_string(value < 0 ? 0 - bits : bits);
  result.exponent = static_cast<int>(result.digits.size()) - places;
  result.Trim();
  return result;
}

bool Decimal::Parse(std::string_view text, Decimal& value) {
  Decimal result;
  std::size_t i = 0;
  if (i < text.size() && (text[i] == '-' || text[i] == '+')) result.negative = text[i++] == '-';
  bool point = false;
  bool any = false;
  for (; i < text.size(); ++i) {
    if (text[i] >= '0' && text[i] <= '9') {
      any = true;
      result.digits += text[i];
      if (!point) ++result.exponent;
    } else if (text[i] == FormatSettings().DecimalSeparator && !point) {
      point = true;
    } else {
      break;
    }
  }
  if (!any) return false;
  if (i < text.size()) {
    if (text[i] != 'e' && text[i] != 'E') return false;
    int exponent = 0;
    i += i + 1 < text.size() && text[i + 1] == '+' ? 2 : 1;
    if (!FromChars(text.substr(i), exponent) || exponent < -9999 || exponent > 9999) return false;
    result.exponent += exponent;
  }
  result.Trim();
  value = std::move(result);
  return true;
}

double Decimal::ToDouble() const {
  const std::string text = "0." + digits + "0e" + std::to_string(exponent);
  double value = 0;
  std::from_chars(text.data(), text.data() + text.size(), value);
  return negative ? -value : value;
}

int Decimal::Compare(const Decimal& a, const Decimal& b) {
  if (a.negative != b.negative) return a.negative ? -1 : 1;
  const int sign = a.negative ? -1 : 1;
  if (a.IsZero() || b.IsZero()) return sign * (static_cast<int>(b.IsZero()) - a.IsZero());
  if (a.exponent != b.exponent) return a.exponent < b.exponent ? -sign : sign;
  const int order = a.digits.compare(b.digits);
  return order < 0 ? -sign : order > 0 ? sign : 0;
}

void Decimal::Trim() {
  const std::size_t first = std::min(digits.find_first_not_of('0'), digits.size());
  digits.erase(0, first);
  exponent -= static_cast<int>(first);
  digits.erase(digits.find_last_not_of('0') + 1);
  if (!digits.empty()) return;
  exponent = 0;
  negative = false;
}

void Decimal::RoundToPlaces(int places) {
  RoundToDigits(exponent + places);
}

void Decimal::RoundToDigits(int count) {
  if (count >= static_cast<int>(digits.size())) return;
  const bool up = count >= 0 && digits[static_cast<std::size_t>(count)] >= '5';
  digits.resize(static_cast<std::size_t>(std::max(count, 0)));
  if (up) {
    std::size_t i = digits.size();
    while (i > 0 && digits[i - 1] == '9') digits[--i] = '0';
    if (i > 0) {
      ++digits[i - 1];
    } else {
      digits.insert(0, 1, '1');
      ++exponent;
    }
  }
  Trim();
}

std::string Decimal::General(int precision) const {
  Decimal rounded = *this;
  rounded.RoundToDigits(precision);
  if (rounded.exponent > precision || rounded.exponent < -4) return rounded.Exponential(0);
  return rounded.Fixed(rounded.DecimalPlaces());
}

std::string Decimal::Exponential(int precision) const {
  Decimal rounded = *this;
  if (precision > 0) rounded.RoundToDigits(precision);
  std::string mantissa = rounded.IsZero() ? "0" : rounded.digits;
  if (static_cast<int>(mantissa.size()) < precision)
    mantissa.resize(static_cast<std::size_t>(precision), '0');
  if (mantissa.size() > 1) mantissa.insert(1, 1, FormatSettings().DecimalSeparator);
  return (rounded.negative ? "-" : "") + mantissa + "E" +
         std::to_string(rounded.IsZero() ? 0 : rounded.exponent - 1);
}

std::string Decimal::Fixed(int places) const {
  Decimal rounded = *this;
  rounded.RoundToPlaces(places);
  std::string text = rounded.negative ? "-" : "";
  for (int place = std::max(rounded.exponent, 1) - 1; place >= -places; --place) {
    if (place == -1) text += FormatSettings().DecimalSeparator;
    text += rounded.DigitAt(place);
  }
  return text;
}

double WithoutNoise(double value) {
  constexpr int kPlainDigits = 12;
  if (!std::isfinite(value) || value == std::trunc(value)) return value;
  const Decimal shown = Decimal::Of(value, 15);
  return std::ssize(shown.digits) <= kPlainDigits ? shown.ToDouble() : value;
}
