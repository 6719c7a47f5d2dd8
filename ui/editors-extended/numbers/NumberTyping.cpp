#include "NumberTyping.h"

#include <cmath>

#include "NumberText.h"
#include "Numbers.h"

std::optional<long double> TextToNumber(const std::string& text, double most) {
  constexpr long double kLeast = 5.0E-324L;
  const std::optional<std::string> plain = PlainNumber(text);
  long double number = 0;
  if (!plain || !TryStrToFloat(*plain, number)) return std::nullopt;
  const long double size = std::abs(number);
  if (size != 0 && (size < kLeast || size > most)) return std::nullopt;
  return number;
}

Variant NumberToValue(long double number) {
  constexpr long double kExactInDouble = 1LL << 53;
  constexpr long double kMostInt = 0x1p63L;
  const bool isWhole = std::abs(number) > kExactInDouble && std::abs(number) < kMostInt &&
                       std::trunc(number) == number;
  return isWhole ? Variant(static_cast<std::int64_t>(number))
                 : Variant(static_cast<double>(number));
}
