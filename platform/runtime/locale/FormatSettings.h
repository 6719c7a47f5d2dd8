#pragma once

#include <array>
#include <string>
#include <string_view>

// How numbers, dates and money are written. Separators of 0 mean none.
struct TFormatSettings {
  char DecimalSeparator = '.';
  char ThousandSeparator = ',';
  char DateSeparator = '/';
  char TimeSeparator = ':';
  char ListSeparator = ',';
  std::string ShortDateFormat = "M/d/yyyy";
  std::string LongDateFormat = "dddd, MMMM d, yyyy";
  std::string ShortTimeFormat = "h:mm AMPM";
  std::string LongTimeFormat = "h:mm:ss AMPM";
  std::string TimeAMString = "AM";  // never empty
  std::string TimePMString = "PM";
  std::array<std::string, 12> ShortMonthNames;  // January first
  std::array<std::string, 12> LongMonthNames;
  std::array<std::string, 7> ShortDayNames;  // Sunday first
  std::array<std::string, 7> LongDayNames;
  std::string CurrencyString = "$";
  int CurrencyDecimals = 2;
  int CurrencyFormat = 0;  // an index of CurrencyLayouts
  int NegCurrFormat = 1;   // an index of NegativeCurrencyLayouts
};

// Where the symbol (S) and the number (n) of an amount of money stand.
inline constexpr std::array<std::string_view, 4> CurrencyLayouts = {"Sn", "nS", "S n", "n S"};
inline constexpr std::array<std::string_view, 16> NegativeCurrencyLayouts = {
    "(Sn)", "-Sn",  "S-n",  "Sn-",  "(nS)", "-nS",  "n-S",   "nS-",
    "-n S", "-S n", "n S-", "S n-", "S -n", "n- S", "(S n)", "(n S)"};

// The one set in force. It starts as the user's locale has it, the program may change it, and
// everything reads it anew at each use.
TFormatSettings& FormatSettings();

// What parts thousands, 0 for nothing. A program that sets the decimal separator alone may leave
// both the same: then it is the decimal one.
char ThousandMark();

// The set that the locale gives; assign it to FormatSettings() to read the locale again.
TFormatSettings LocaleFormatSettings();
