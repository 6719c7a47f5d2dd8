#include "FormatSettings.h"

#include "LocaleFacts.h"

namespace {

std::string WithoutEra(const std::string& picture) {
  return picture.starts_with("g ") ? picture.substr(2) : picture;
}

// The locale's "tt" is the program's "AMPM".
std::string TimeFormat(std::string picture) {
  if (const std::size_t half = picture.find("tt"); half != picture.npos)
    picture.replace(half, 2, "AMPM");
  return picture;
}

}  // namespace

TFormatSettings LocaleFormatSettings() {
  const LocaleFacts& facts = UserLocaleFacts();
  return {
      .DecimalSeparator = facts.decimalSeparator,
      .ThousandSeparator = facts.thousandSeparator,
      .DateSeparator = facts.dateSeparator,
      .TimeSeparator = facts.timeSeparator,
      .ListSeparator = facts.decimalSeparator == ',' ? ';' : ',',
      .ShortDateFormat = WithoutEra(facts.shortDate),
      .LongDateFormat = WithoutEra(facts.longDate),
      .ShortTimeFormat = TimeFormat(facts.shortTime),
      .LongTimeFormat = TimeFormat(facts.longTime),
      .TimeAMString = facts.am,
      .TimePMString = facts.pm,
      .ShortMonthNames = facts.shortMonthNames,
      .LongMonthNames = facts.monthNames,
      .ShortDayNames = facts.shortDayNames,
      .LongDayNames = facts.dayNames,
      .CurrencyString = facts.currency,
      .CurrencyDecimals = facts.currencyDecimals,
      .CurrencyFormat = facts.currencyFormat,
      .NegCurrFormat = facts.negativeCurrencyFormat,
  };
}

TFormatSettings& FormatSettings() {
  static TFormatSettings settings = LocaleFormatSettings();
  return settings;
}

char ThousandMark() {
  const TFormatSettings& settings = FormatSettings();
  const bool isDecimal = settings.ThousandSeparator == settings.DecimalSeparator;
  return isDecimal ? '\0' : settings.ThousandSeparator;
}
