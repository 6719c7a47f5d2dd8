#include "DataRoutines.h"

#include "FormatSettings.h"

bool TextMatches(std::string_view text, std::string_view pattern, bool partial,
                 bool (*isSame)(std::string_view, std::string_view)) {
  if (partial && !pattern.empty()) {
    if (text.size() < pattern.size()) return false;
    text = text.substr(0, pattern.size());
  }
  return isSame(text, pattern);
}

char FilterLetter(char c) {
  constexpr char kDottedI = '\xDD';
  const char letter = AnsiUpperCase(c);
  return letter == kDottedI ? 'I' : letter;
}

namespace {

std::string MoneyPattern(std::string_view layout) {
  const TFormatSettings& settings = FormatSettings();
  std::string pattern;
  for (const char part : layout) {
    if (part == 'n') {
      pattern += ",0." + std::string(settings.CurrencyDecimals, '0');
    } else if (part == 'S') {
      for (const char c : settings.CurrencyString)
        pattern += c == '.' || c == ',' ? std::string{'\'', c, '\''} : std::string(1, c);
    } else if (part != ' ' || !settings.CurrencyString.empty()) {
      pattern += part;
    }
  }
  return pattern;
}

}  // namespace

std::string CurrencyFormatPattern() {
  return MoneyPattern(CurrencyLayouts.at(FormatSettings().CurrencyFormat));
}

std::string NegativeCurrencyFormatPattern() {
  return MoneyPattern(NegativeCurrencyLayouts.at(FormatSettings().NegCurrFormat));
}
