#pragma once

#include <array>
#include <string>
#include <vector>

// What ICU knows of a locale, in the terms of the platform and the system code page. Date pictures:
// d day, M month, y year, g era; time pictures: H and h hour, m minute, s second, tt the morning or
// afternoon text.
struct LocaleFacts {
  std::string locale;
  std::string shortDate;
  std::string longDate;
  std::string yearMonth;
  std::string shortTime;
  std::string longTime;
  char dateSeparator = '/';
  char timeSeparator = ':';
  std::string am;
  std::string pm;
  std::array<std::string, 12> monthNames;
  std::array<std::string, 12> shortMonthNames;
  std::array<std::string, 7> dayNames;  // Sunday first
  std::array<std::string, 7> shortDayNames;
  std::array<std::string, 7> shortestDayNames;
  std::vector<std::string> calendarMonthNames;  // of the locale's calendar
  std::vector<std::string> shortCalendarMonthNames;
  char decimalSeparator = '.';
  char thousandSeparator = ',';
  std::string currency;
  int currencyDecimals = 2;
  int currencyFormat = 0;
  int negativeCurrencyFormat = 1;
  int firstDayOfWeek = 0;   // 0 Monday to 6 Sunday
  int firstWeekOfYear = 0;  // 0 that of 1 January, 1 the first full one, 2 the first with four days
  int calendar = 1;         // the calendar's identifier
};

// Of the locale that System() reports.
const LocaleFacts& UserLocaleFacts();
