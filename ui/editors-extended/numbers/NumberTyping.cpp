#include "NumberTyping.h"

#include <cmath>

#include "EditTexts.h"
#include "FormatSettings.h"
#include "Numbers.h"

std::optional<long double> TextToNumber(const std::string& text, double most) {
  constexpr long double kLeast = 5.0E-324L;
  long double number = 0;
  if (!TryStrToFloat(RemoveThousandSeparators(text), number)) return std::nullopt;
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

bool BeginsNumber(const std::string& text, double most) {
  return TextToNumber(text, most) || TextToNumber(text + '0', most);
}

char ToNumberKey(char key, bool groupsThousands) {
  if (key != '.' && key != ',') return key;
  if (groupsThousands && key == FormatSettings().ThousandSeparator) return key;
  return FormatSettings().DecimalSeparator;
}
