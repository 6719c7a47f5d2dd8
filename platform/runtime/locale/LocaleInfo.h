#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Dates.h"

// What the user's locale says, as texts in the system code page. There is no other locale to ask
// for, so the identifier that the calls take only says which is meant. Nothing comes back where the
// locale has no answer; every caller has one of its own for that.

using LocaleId = std::uint32_t;
inline constexpr LocaleId UserDefaultLocale = 0x400;
LocaleId GetThreadLocale();
void SetThreadLocale(LocaleId locale);

enum LocaleItem : std::uint16_t {
  LOCALE_IFIRSTDAYOFWEEK = 0x100C,  // "0" Monday to "6" Sunday
  LOCALE_IFIRSTWEEKOFYEAR,  // "0" that of 1 January, "1" the first full one, "2" with four days
  LOCALE_ICALENDARTYPE,     // see GetDateFormatA
  LOCALE_SDATE,
  LOCALE_STIME,
  LOCALE_SSHORTDATE,
  LOCALE_SLONGDATE,
  LOCALE_STIMEFORMAT,
  LOCALE_S1159,
  LOCALE_S2359,
  // 1 is Monday.
  LOCALE_SABBREVDAYNAME1,
  LOCALE_SABBREVDAYNAME7 = LOCALE_SABBREVDAYNAME1 + 6,
  LOCALE_SSHORTESTDAYNAME1,
  LOCALE_SSHORTESTDAYNAME7 = LOCALE_SSHORTESTDAYNAME1 + 6,
};
std::optional<std::string> GetLocaleInfoA(LocaleId locale, int item);

// Writes a date in the locale's calendar: 1 Gregorian, 3 Japanese, 4 Taiwan, 5 Korean, 6 Hijri,
// 7 Thai, 8 Hebrew. Pictures hold d, M, y, g for the era, and quoted text. Without one the flags
// choose the locale's own.
enum DateFlags : std::uint8_t { DATE_SHORTDATE = 1, DATE_LONGDATE = 2 };
std::optional<std::string> GetDateFormatA(LocaleId locale, int flags, TDateTime date,
                                          const char* picture);
// By the locale's own picture.
std::optional<std::string> GetTimeFormatA(LocaleId locale, TDateTime time);

enum CalendarItem : std::uint8_t { CAL_SYEARMONTH, CAL_ITWODIGITYEARMAX };
std::optional<std::string> GetCalendarInfoA(LocaleId locale, int calendar, CalendarItem item);
