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

bool BeginsNumber(const std::string& text, double most) {
  return TextToNumber(text, most) || TextToNumber(text + '0', most);
}

char ToNumberKey(char key, bool groupsThousands) {
  if (key != '.' && key != ',') return key;
  if (groupsThousands && key == FormatSettings().ThousandSeparator) return key;
  return FormatSettings().DecimalSeparator;
}
