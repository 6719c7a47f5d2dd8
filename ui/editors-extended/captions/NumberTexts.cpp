#include "NumberTexts.h"

#include <algorithm>
#include <cmath>

#include "FormatSettings.h"
#include "Numbers.h"
#include "Text.h"

bool IsIntegerText(std::string_view text) {
  int number;
  return TryStrToInt(Trim(text), number);
}

bool IsFloatText(std::string_view text) {
  text = Trim(text);
  const char separator = FormatSettings().DecimalSeparator;
  const std::string_view digits = text.starts_with('-') ? text.substr(1) : text;
  const bool isPlain =
      std::ranges::all_of(digits, [&](char c) { return (c >= '0' && c <= '9') || c == separator; });
  double number;
  return isPlain && TryStrToFloat(text, number) && std::abs(number) <= 1.7E308;
}
