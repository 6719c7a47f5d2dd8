#include "Calendars.h"

int CalendarSystem::DayNumber(const CalendarDay& date) const {
  int number = NewYear(date.year) + date.day - 1;
  for (int month = 1; month < date.month; ++month) number += MonthLength(date.year, month);
  return number;
}

CalendarDay CalendarSystem::DayOf(int number) const {
  CalendarDay date{1 + static_cast<int>((number - NewYear(1)) / daysPerYear_), 1, 0};
  while (NewYear(date.year) > number) --date.year;
  while (NewYear(date.year + 1) <= number) ++date.year;
  date.day = number - NewYear(date.year) + 1;
  for (int length; date.day > (length = MonthLength(date.year, date.month)); ++date.month)
    date.day -= length;
  return date;
}

namespace {

class Gregorian final : public CalendarSystem {
 public:
  constexpr Gregorian() : CalendarSystem(365.2425) {}
  int MonthCount(int) const override { return 12; }
  int MonthLength(int year, int month) const override { return DaysInMonth(year, month); }
  bool IsLongYear(int year) const override { return IsLeapYear(year); }
  int NewYear(int year) const override {
    const int past = year - 1;
    return 365 * past + past / 4 - past / 100 + past / 400 + 1;
  }
};

// Of thirty years eleven have a day more, at the end of the last month.
class Hijri final : public CalendarSystem {
 public:
  constexpr Hijri() : CalendarSystem(10631 / 30.0) {}
  int MonthCount(int) const override { return 12; }
  int MonthLength(int year, int month) const override {
    return month == 12 && IsLongYear(year) ? 30 : 29 + month % 2;
  }
  bool IsLongYear(int year) const override { return (11 * year + 15) % 30 < 11; }
  int NewYear(int year) const override {
    constexpr int firstDay = 227014;
    const int past = year - 1;
    return firstDay + 354 * past + (11 * past + 15) / 30;
  }
};

class Hebrew final : public CalendarSystem {
 public:
  constexpr Hebrew() : CalendarSystem(35975351 / 98496.0) {}
  int MonthCount(int year) const override { return IsLongYear(year) ? 13 : 12; }
  int MonthLength(int year, int month) const override {
    constexpr int heshvan = 2;
    constexpr int kislev = 3;
    constexpr int firstAdar = 6;
    if (month == heshvan || month == kislev) {
      // The year takes up what the new year's rules ask for in these two.
      const int lastDigit = YearLength(year) % 10;
      return month == heshvan ? 29 + (lastDigit == 5) : 30 - (lastDigit == 3);
    }
    if (IsLongYear(year) && month >= firstAdar) return month == firstAdar ? 30 : 30 - month % 2;
    return 29 + month % 2;
  }
  bool IsLongYear(int year) const override { return (7 * year + 1) % 19 < 7; }
  int NewYear(int year) const override {
    constexpr int epoch = -1373427;
    const int before = DaysBefore(year - 1);
    const int days = DaysBefore(year);
    const int after = DaysBefore(year + 1);
    // No year is 356 or 382 days long.
    const int delay = after - days == 356 ? 2 : days - before == 382 ? 1 : 0;
    return epoch + days + delay;
  }

 private:
  // Up to the new moon that begins the year; never on a Sunday, Wednesday or Friday.
  static int DaysBefore(int year) {
    const int months = (235 * year - 234) / 19;
    const std::int64_t parts = 12084 + std::int64_t{13753} * months;
    const int days = 29 * months + static_cast<int>(parts / 25920);
    return days + (3 * (days + 1) % 7 < 3);
  }
};

}  // namespace

const CalendarSystem& GregorianCalendar() {
  static constexpr Gregorian calendar;
  return calendar;
}

const CalendarSystem& HijriCalendar() {
  static constexpr Hijri calendar;
  return calendar;
}

const CalendarSystem& HebrewCalendar() {
  static constexpr Hebrew calendar;
  return calendar;
}

std::span<const CalendarEra> ErasOf(int calendar) {
  constexpr TDateTime firstDay = 1 - DateDelta;
  static constexpr CalendarEra japanese[] = {{"Meiji", 1867, -11435},
                                             {"Taisho", 1911, 4595},
                                             {"Showa", 1925, 9857},
                                             {"Heisei", 1988, 32516}};
  static constexpr CalendarEra taiwan[] = {{"", 1911, 4384}};
  static constexpr CalendarEra korean[] = {{"", -2333, firstDay}};
  static constexpr CalendarEra thai[] = {{"", -543, firstDay}};
  if (calendar == 3) return japanese;
  if (calendar == 4) return taiwan;
  if (calendar == 5) return korean;
  if (calendar == 7) return thai;
  return {};
}
