#pragma once

#include "Calendars.h"

// A moment as a calendar counts it.
struct TcxCalendarDate {
  int Era = -1;  // the first one is 0; -1 is the current one, and where years need none
  int Year = 0;
  int Month = 0;
  int Day = 0;
  TTime Time = 0;
};

// One of the calendars that people's dates are shown in. Years count in their era: -1 is the
// current one. Weekdays are 0 Sunday to 6 Saturday.
class TcxCustomCalendarTable {
 public:
  enum class Kind { Sun = 1, Moon, Both };

  TcxCustomCalendarTable(int identifier, int firstWeekDay, const CalendarSystem& system,
                         TDateTime firstDate, TDateTime lastDate);

  int CalendarIdentifier() const { return identifier_; }
  Kind CalendarKind() const;
  int FirstWeekDayOf() const { return firstWeekDay_; }

  // Whole days; the last one is supported up to its end.
  TDateTime FirstSupportedDate() const { return firstDay_ - DateDelta; }
  TDateTime LastSupportedDate() const { return lastDay_ - DateDelta; }
  int FirstSupportedYear() const { return firstYear_ - YearOffset(0); }
  int LastSupportedYear() const { return lastYear_ - YearOffset(-1); }
  TDateTime ClampToSupported(TDateTime date) const;

  bool IsYearValid(int year, int era = -1) const;
  bool IsMonthValid(int year, int month, int era = -1) const;
  bool IsDayValid(int year, int month, int day, int era = -1) const;
  bool IsDayValid(const TcxCalendarDate& date) const {
    return IsDayValid(date.Year, date.Month, date.Day, date.Era);
  }
  bool IsDateValid(TDateTime date) const;

  // The first year counts in full, also before the first supported date; days outside become the
  // nearest.
  TcxCalendarDate DecodeToCalendar(TDateTime date) const;
  // What is no date in this calendar gives the first supported one.
  TDateTime CalendarToDate(const TcxCalendarDate& date) const;
  int YearOfDate(TDateTime date) const { return DecodeToCalendar(date).Year; }
  int EraOfDate(TDateTime date) const;

  int MonthCount(int year, int era = -1) const { return system_.MonthCount(CommonYear(year, era)); }
  int MonthLength(int year, int month, int era = -1) const {
    return system_.MonthLength(CommonYear(year, era), month);
  }
  int YearLength(int year, int era = -1) const { return system_.YearLength(CommonYear(year, era)); }
  int DayOfYearOf(const TcxCalendarDate& date) const;

  // A long year has a day or a month more than the others; which?
  bool IsLongYear(int year, int era = -1) const {
    return system_.IsLongYear(CommonYear(year, era));
  }
  bool IsExtraMonth(int year, int month, int era = -1) const;
  bool IsExtraDay(int year, int month, int day, int era = -1) const;

  // A day that the month lacks becomes its last, a month that the year lacks likewise. The results
  // stay within the supported dates.
  TDateTime ShiftDays(const TcxCalendarDate& date, int days) const;
  TDateTime ShiftWeeks(const TcxCalendarDate& date, int weeks) const;
  TDateTime ShiftMonths(const TcxCalendarDate& date, int months) const;
  TDateTime ShiftYears(const TcxCalendarDate& date, int years) const;
  TDateTime ShiftWeeksOfDate(int weeks, TDateTime date) const {
    return ShiftWeeks(DecodeToCalendar(date), weeks);
  }
  TDateTime ShiftMonthsOfDate(int months, TDateTime date) const {
    return ShiftMonths(DecodeToCalendar(date), months);
  }
  TDateTime ShiftYearsOfDate(int years, TDateTime date) const {
    return ShiftYears(DecodeToCalendar(date), years);
  }

  static int WeekDayOfDate(TDateTime date) { return DayOfWeek(date) - 1; }
  static TDateTime WeekStartFrom(int weekDay, TDateTime date);
  TDateTime WeekStartOfDate(TDateTime date) const { return WeekStartFrom(firstWeekDay_, date); }
  int WeeksInYear(int year) const;
  // The rule: 0 the locale's, 1 the week of the new year is the first, 2 the first full one, 3 the
  // first with four days. Calendars of the moon begin their weeks on a day of their own.
  int WeekNumberOf(TDateTime date, int startDay, int rule) const;

 private:
  int YearOffset(int era) const;
  // Years without regard to eras.
  int CommonYear(int year, int era) const { return year + YearOffset(era); }
  int KnownDay(TDateTime date) const;
  TDateTime DateOf(int commonYear, int month, int day, TTime time) const;

  int identifier_;
  int firstWeekDay_;
  const CalendarSystem& system_;
  std::span<const CalendarEra> eras_;
  int firstDay_;
  int lastDay_;
  int firstYear_;
  int lastYear_;
};

// By the system's number; a calendar that nobody knows is the common one, number 1.
const TcxCustomCalendarTable& GetCalendarTable(int identifier);
// The user's.
const TcxCustomCalendarTable& GetLocaleCalendarTable();
bool UsesGregorianCalendar(const TcxCustomCalendarTable& table = GetLocaleCalendarTable());
