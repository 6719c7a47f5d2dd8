#include "CalendarFields.h"

#include <unicode/ucal.h>

#include <algorithm>
#include <array>
#include <iterator>

#include "LocaleFacts.h"

namespace {

struct JapaneseEra {
  const char* name;
  int yearOffset;
  TDateTime start;
};
// The calendar tables of the editors count on in the last one too.
constexpr std::array<JapaneseEra, 4> kJapaneseEras = {{{"Meiji", 1867, -11435},
                                                       {"Taisho", 1911, 4595},
                                                       {"Showa", 1925, 9857},
                                                       {"Heisei", 1988, 32516}}};

// Thirty years of 354 days, of which these have one more.
bool IsLongHijriYear(int year) {
  constexpr int longYears[] = {2, 5, 7, 10, 13, 15, 18, 21, 24, 26, 29};
  return std::find(std::begin(longYears), std::end(longYears), year % 30) != std::end(longYears);
}

void CountHijri(int days, CalendarFields& fields) {
  constexpr int daysInCycle = 10631;
  fields.year = 1 + days / daysInCycle * 30;
  days %= daysInCycle;
  for (int length; days >= (length = 354 + IsLongHijriYear(fields.year)); ++fields.year)
    days -= length;
  fields.month = 1;
  // The last month takes what is left, also a long year's extra day.
  for (; fields.month < 12 && days >= 30 - (fields.month + 1) % 2; ++fields.month)
    days -= 30 - (fields.month + 1) % 2;
  fields.day = days + 1;
}

// The index of the month's name, which in a common year leaps over the first Adar.
int CountHebrew(TDateTime date, CalendarFields& fields) {
  UErrorCode status = U_ZERO_ERROR;
  const icu::LocalUCalendarPointer calendar(
      ucal_open(u"GMT", 3, "en_US@calendar=hebrew", UCAL_DEFAULT, &status));
  if (U_FAILURE(status)) return 0;
  constexpr int unixEpoch = 25569;
  ucal_setMillis(calendar.getAlias(), (date - unixEpoch) * MSecsPerDay, &status);
  const auto get = [&](UCalendarDateFields field) {
    return ucal_get(calendar.getAlias(), field, &status);
  };
  constexpr int firstAdar = 5;
  constexpr int secondAdar = 6;
  constexpr int secondAdarName = 13;
  fields.year = get(UCAL_YEAR);
  fields.day = get(UCAL_DATE);
  const int month = get(UCAL_MONTH);
  const bool isLeap = (7 * fields.year + 1) % 19 < 7;
  fields.month = month + (isLeap || month < firstAdar ? 1 : 0);
  return isLeap && month == secondAdar ? secondAdarName : month;
}

int GregorianYearOffset(int calendar) {
  if (calendar == 4) return 1911;
  if (calendar == 5) return -2333;
  if (calendar == 7) return -543;
  return 0;
}

}  // namespace

CalendarFields CalendarFieldsOf(int calendar, TDateTime date) {
  CalendarFields fields;
  const int day = DateTimeToTimeStamp(date).Date;
  int name = 0;
  if (calendar == 6) {
    constexpr int firstDay = 227014;
    if (day < firstDay) return fields;
    CountHijri(day - firstDay, fields);
    name = fields.month - 1;
  } else if (calendar == 8) {
    name = CountHebrew(day - DateDelta, fields);
  } else {
    const DateParts parts = DecodeDate(date);
    fields.year = parts.year - GregorianYearOffset(calendar);
    fields.month = parts.month;
    fields.day = parts.day;
    name = parts.month - 1;
    if (calendar == 3) {
      if (date < kJapaneseEras[0].start) return {};
      for (const JapaneseEra& era : kJapaneseEras) {
        if (date < era.start) break;
        fields.era = era.name;
        fields.year = parts.year - era.yearOffset;
      }
    }
  }
  const LocaleFacts& facts = UserLocaleFacts();
  if (fields.year <= 0 || name < 0) return {};
  fields.monthName = facts.calendarMonthNames.at(static_cast<std::size_t>(name));
  fields.shortMonthName = facts.shortCalendarMonthNames.at(static_cast<std::size_t>(name));
  return fields;
}

std::vector<EraName> ErasOf(int calendar) {
  std::vector<EraName> eras;
  if (calendar == 3)
    for (const JapaneseEra& era : kJapaneseEras) eras.push_back({era.name, era.yearOffset});
  return eras;
}
