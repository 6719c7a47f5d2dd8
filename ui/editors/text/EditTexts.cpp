#include "EditTexts.h"

#include <algorithm>

#include "FormatSettings.h"
#include "Text.h"

std::string ConvertCharCase(const std::string& text, TEditCharCase charCase) {
  if (charCase == ecUpperCase) return AnsiUpperCase(text);
  return charCase == ecLowerCase ? AnsiLowerCase(text) : text;
}

std::string RemoveThousandSeparators(const std::string& text) {
  std::string result = text;
  std::erase(result, FormatSettings().ThousandSeparator);
  return result;
}

std::string InsertThousandSeparators(const std::string& text) {
  const char separator = FormatSettings().ThousandSeparator;
  std::string result = RemoveThousandSeparators(text);
  const char ends[] = {FormatSettings().DecimalSeparator, 'e', 'E', '\0'};
  std::size_t end = std::min(result.find_first_of(ends), result.size());
  while (end > 0 && result[end - 1] == ' ') --end;
  const auto isDigit = [&](std::size_t i) { return result[i] >= '0' && result[i] <= '9'; };
  std::size_t begin = end;
  while (begin > 0 && isDigit(begin - 1)) --begin;
  for (std::size_t i = end; separator && i > begin + 3;) result.insert(i -= 3, 1, separator);
  return result;
}

std::string FirstLine(const std::string& text) {
  return text.substr(0, text.find_first_of("\r\n"));
}
