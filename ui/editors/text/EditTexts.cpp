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
  std::erase(result, FormatSettings().ThousandSeparator);
  return result;
}

std::string InsertThousandSeparators(const std::string& text) {
  const char separator = FormatSettings().ThousandSeparator;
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

namespace {

// "1.234" has thousands where people part them so; "0.123" and "1.23" have not.
bool PartsThousands(std::string_view text, std::size_t mark) {
  std::size_t begin = mark;
  while (begin > 0 && IsAsciiDigit(text[begin - 1])) --begin;
  std::size_t end = mark + 1;
  while (end < text.size() && IsAsciiDigit(text[end])) ++end;
  const std::size_t before = mark - begin;
  return text[mark] == FormatSettings().ThousandSeparator && end - mark == 4 && before >= 1 &&
         before <= 3 && text[begin] != '0';
}

}  // namespace

std::string PastedNumber(const std::string& text) {
  constexpr std::string_view kMarks = ".,";
  constexpr char kHardBlank = '\xA0';
  const TFormatSettings& settings = FormatSettings();
  std::string number = FirstLine(text);
  if (const std::size_t at = number.find(settings.CurrencyString);
      !settings.CurrencyString.empty() && at != number.npos)
    number.erase(at, settings.CurrencyString.size());
  number = Trim(number);
  const bool isNumber = std::ranges::all_of(number, [&](char c) {
    return IsAsciiDigit(c) || c == settings.ThousandSeparator || c == kHardBlank ||
           std::string_view(".,+-eE").find(c) != std::string_view::npos;
  });
  if (!isNumber || std::ranges::none_of(number, IsAsciiDigit)) return text;
  // The last mark is the decimal one, unless there are more of it.
  std::size_t decimal = number.find_last_of(kMarks);
  if (decimal != number.npos &&
      (std::ranges::count(number, number[decimal]) > 1 ||
       (number.find_first_of(kMarks) == decimal && PartsThousands(number, decimal))))
    decimal = number.npos;
  std::string result;
  for (std::size_t i = 0; i < number.size(); ++i)
    if (i == decimal)
      result += settings.DecimalSeparator;
    else if (IsAsciiDigit(number[i]) ||
             std::string_view("+-eE").find(number[i]) != std::string_view::npos)
      result += number[i];
  return result;
}

std::string FirstLine(const std::string& text) {
  return text.substr(0, text.find_first_of("\r\n"));
}
