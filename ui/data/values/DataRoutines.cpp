#include "DataRoutines.h"

#include "FormatSettings.h"
#include "SystemVersion.h"
#include "Text.h"

TDateTime FirstDayOfWeekOf(TDateTime value) {
  const int daysIntoWeek = (DayOfWeek(value) - 1 - EffectiveStartOfWeek() + 7) % 7;
  return DatePart(value) - daysIntoWeek;
}

bool TextMatches(std::string_view text, std::string_view pattern, bool partial) {
  if (partial && !pattern.empty()) {
    if (text.size() < pattern.size()) return false;
    text = text.substr(0, pattern.size());
  }
  return text.size() == pattern.size() && AnsiUpperCase(text) == AnsiUpperCase(pattern);
}

std::string CurrencyFormatPattern() {
  const TFormatSettings& settings = FormatSettings();
  const std::string digits =
      ",0." + std::string(static_cast<std::size_t>(settings.CurrencyDecimals), '0');
  std::string symbol;
  for (const char c : settings.CurrencyString)
    symbol += c == '.' || c == ',' ? std::string{'\'', c, '\''} : std::string(1, c);
  if (symbol.empty()) return digits;
  switch (settings.CurrencyFormat) {
    case 0:
      return symbol + digits;
    case 1:
      return digits + symbol;
    case 2:
      return symbol + " " + digits;
    default:
      return digits + " " + symbol;
  }
}
