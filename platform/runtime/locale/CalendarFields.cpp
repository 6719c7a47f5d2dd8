#include "CalendarFields.h"

#include "Calendars.h"
#include "LocaleFacts.h"

namespace {

void CountCommon(TDateTime date, int calendar, CalendarFields& fields) {
  const DateParts parts = DecodeDate(date);
  fields.year = parts.year;
  fields.month = parts.month;
  fields.day = parts.day;
  const std::span<const CalendarEra> eras = ErasOf(calendar);
  if (eras.empty()) return;
  fields.year = 0;
  for (const CalendarEra& era : eras) {
    if (date < era.start) break;
    fields.era = era.name;
    fields.year = parts.year - era.yearOffset;
  }
}

// The place of the month's name: a common year has the name of the only Adar where a long one has
// that of the first, and the second's stands at the end.
std::size_t HebrewName(const CalendarDay& day) {
  constexpr int onlyAdar = 6;
  constexpr int secondAdar = 7;
  constexpr std::size_t secondAdarName = 13;
  const bool isLong = HebrewCalendar().IsLongYear(day.year);
  if (isLong && day.month == secondAdar) return secondAdarName;
  return static_cast<std::size_t>(day.month - (isLong || day.month < onlyAdar ? 1 : 0));
}

}  // namespace

CalendarFields CalendarFieldsOf(int calendar, TDateTime date) {
  CalendarFields fields;
  std::size_t name = 0;
  if (calendar == 6 || calendar == 8) {
    const CalendarSystem& system = calendar == 6 ? HijriCalendar() : HebrewCalendar();
    const int number = DateTimeToTimeStamp(date).Date;
    if (number < 1 || number < system.NewYear(1)) return {};
    const CalendarDay day = system.DayOf(number);
    fields.year = day.year;
    fields.month = day.month;
    fields.day = day.day;
    name = calendar == 8 ? HebrewName(day) : static_cast<std::size_t>(day.month - 1);
  } else {
    CountCommon(date, calendar, fields);
    if (fields.year <= 0) return {};
    name = static_cast<std::size_t>(fields.month - 1);
  }
  const LocaleFacts& facts = UserLocaleFacts();
  fields.monthName = facts.calendarMonthNames.at(name);
  fields.shortMonthName = facts.shortCalendarMonthNames.at(name);
  return fields;
}
