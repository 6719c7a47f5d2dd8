#include "EditTexts.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Identifier.h"
#include "Numbers.h"
#include "Text.h"

std::string ConvertCharCase(const std::string& text, TEditCharCase charCase) {
  if (charCase == ecUpperCase) return AnsiUpperCase(text);
  return charCase == ecLowerCase ? AnsiLowerCase(text) : text;
}

std::string RemoveThousandSeparators(const std::string& text) {
  std::string result = text;
  std::erase(result, ThousandMark());
  return result;
}

std::string InsertThousandSeparators(const std::string& text) {
  const char separator = ThousandMark();
  std::string result = RemoveThousandSeparators(text);
  const char ends[] = {FormatSettings().DecimalSeparator, 'e', 'E', '\0'};
  std::size_t end = std::min(result.find_first_of(ends), result.size());
  while (end > 0 && result[end - 1] == ' ') --end;
  std::size_t begin = end;
  while (begin > 0 && IsAsciiDigit(result[begin - 1])) --begin;
  for (std::size_t i = end; separator && i > begin + 3;) result.insert(i -= 3, 1, separator);
  return result;
}

std::optional<std::string> WholeNumberText(const Variant& value) {
  const VarCode code = value.Code();
  const bool canBeWhole = value.IsText() || (value.IsNumeric() && code != varSingle &&
                                             code != varDouble && code != varCurrency);
  std::int64_t number = 0;
  if (!canBeWhole || !TryStrToInt64(value.ToText(), number)) return std::nullopt;
  return std::to_string(number);
}

std::string FirstLine(const std::string& text) {
  return text.substr(0, text.find_first_of("\r\n"));
}
