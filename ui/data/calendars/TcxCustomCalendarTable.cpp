#include "TcxCustomCalendarTable.h"

#include <algorithm>
#include <cstdint>

#include "DateArithmetic.h"
#include "LocaleFacts.h"

namespace {

int DayNumberOf(TDateTime date) {
  return DateTimeToTimeStamp(date).Date;
}

int WeekStart(int weekDay, int day) {
  // Day 0 was a Sunday.
  return day - ((day - weekDay) % 7 + 7) % 7;
}

// The day on which the first week of a year begins.
int FirstWeek(int newYear, int startDay, int rule) {
  constexpr int dayInFirstWeek[] = {0, 0, 6, 3};
  return WeekStart(startDay, newYear + dayInFirstWeek[rule]);
}

}  // namespace

TcxCustomCalendarTable::TcxCustomCalendarTable(int identifier, int firstWeekDay,
                                               const CalendarSystem& system, TDateTime firstDate,
                                               TDateTime lastDate)
    : identifier_(identifier),
      firstWeekDay_(firstWeekDay),
      system_(system),
      eras_(ErasOf(identifier)),
      firstDay_(DayNumberOf(firstDate)),
      lastDay_(DayNumberOf(lastDate)),
      firstYear_(system.DayOf(firstDay_).year),
      lastYear_(system.DayOf(lastDay_).year) {}

TcxCustomCalendarTable::Kind TcxCustomCalendarTable::CalendarKind() const {
  if (&system_ == &HijriCalendar()) return Kind::Moon;
  return &system_ == &HebrewCalendar() ? Kind::Both : Kind::Sun;
}

int TcxCustomCalendarTable::YearOffset(int era) const {
  if (eras_.empty()) return 0;
  const bool isKnown = era >= 0 && era < std::ssize(eras_);
  return isKnown ? eras_[era].yearOffset : eras_.back().yearOffset;
}

TDateTime TcxCustomCalendarTable::ClampToSupported(TDateTime date) const {
  const int day = DayNumberOf(date);
  if (day < firstDay_) return FirstSupportedDate();
  return day > lastDay_ ? LastSupportedDate() : date;
}

bool TcxCustomCalendarTable::IsYearValid(int year, int) const {
  return year >= FirstSupportedYear() && year <= LastSupportedYear();
}

bool TcxCustomCalendarTable::IsMonthValid(int year, int month, int era) const {
  return IsYearValid(year, era) && month >= 1 && month <= MonthCount(year, era);
}

bool TcxCustomCalendarTable::IsDayValid(int year, int month, int day, int era) const {
  return IsMonthValid(year, month, era) && day >= 1 && day <= MonthLength(year, month, era);
}

bool TcxCustomCalendarTable::IsDateValid(TDateTime date) const {
  const int day = DayNumberOf(date);
  return day >= firstDay_ && day <= lastDay_;
}

int TcxCustomCalendarTable::KnownDay(TDateTime date) const {
  return std::clamp(DayNumberOf(date), system_.NewYear(firstYear_), lastDay_);
}

TcxCalendarDate TcxCustomCalendarTable::DecodeToCalendar(TDateTime date) const {
  const CalendarDay day = system_.DayOf(KnownDay(date));
  const int era = EraOfDate(date);
  return {era, day.year - YearOffset(era), day.month, day.day, TimePartOf(date)};
}

int TcxCustomCalendarTable::EraOfDate(TDateTime date) const {
  int era = std::min<int>(0, static_cast<int>(eras_.size()) - 1);
  while (era >= 0 && era + 1 < std::ssize(eras_) && date >= eras_[era + 1].start) ++era;
  return era;
}

TDateTime TcxCustomCalendarTable::CalendarToDate(const TcxCalendarDate& date) const {
  if (!IsDayValid(date)) return FirstSupportedDate();
  return DateOf(CommonYear(date.Year, date.Era), date.Month, date.Day, date.Time);
}

// The last year may end after the last supported date.
TDateTime TcxCustomCalendarTable::DateOf(int commonYear, int month, int day, TTime time) const {
  const int number = std::min(system_.DayNumber({commonYear, month, day}), lastDay_);
  return JoinDateTime(number - DateDelta, time);
}

int TcxCustomCalendarTable::DayOfYearOf(const TcxCalendarDate& date) const {
  const int year = CommonYear(date.Year, date.Era);
  return system_.DayNumber({year, date.Month, date.Day}) - system_.NewYear(year) + 1;
}

bool TcxCustomCalendarTable::IsExtraMonth(int year, int month, int era) const {
  constexpr int extraMonths[] = {2, 12, 7};
  return IsMonthValid(year, month, era) && IsLongYear(year, era) &&
         month == extraMonths[static_cast<int>(CalendarKind()) - 1];
}

bool TcxCustomCalendarTable::IsExtraDay(int year, int month, int day, int era) const {
  if (!IsExtraMonth(year, month, era) || !IsDayValid(year, month, day, era)) return false;
  return CalendarKind() == Kind::Both || day == MonthLength(year, month, era);
}

TDateTime TcxCustomCalendarTable::ShiftDays(const TcxCalendarDate& date, int days) const {
  if (!IsDayValid(date)) return FirstSupportedDate();
  const std::int64_t day = std::int64_t{DayNumberOf(CalendarToDate(date))} + days;
  if (day < firstDay_) return FirstSupportedDate();
  if (day > lastDay_) return LastSupportedDate();
  return JoinDateTime(static_cast<double>(day - DateDelta), date.Time);
}

TDateTime TcxCustomCalendarTable::ShiftWeeks(const TcxCalendarDate& date, int weeks) const {
  const int most = lastDay_ / 7;
  return ShiftDays(date, 7 * std::clamp(weeks, -most, most));
}

TDateTime TcxCustomCalendarTable::ShiftMonths(const TcxCalendarDate& date, int months) const {
  if (!IsDayValid(date)) return FirstSupportedDate();
  int year = CommonYear(date.Year, date.Era);
  std::int64_t month = std::int64_t{date.Month} + months;
  for (; month > system_.MonthCount(year); ++year) {
    if (year == lastYear_) return LastSupportedDate();
    month -= system_.MonthCount(year);
  }
  for (; month < 1; month += system_.MonthCount(year))
    if (--year < firstYear_) return FirstSupportedDate();
  const int newMonth = static_cast<int>(month);
  const int day = std::min(date.Day, system_.MonthLength(year, newMonth));
  return ClampToSupported(DateOf(year, newMonth, day, date.Time));
}

TDateTime TcxCustomCalendarTable::ShiftYears(const TcxCalendarDate& date, int years) const {
  if (!IsDayValid(date)) return FirstSupportedDate();
  const std::int64_t target = std::int64_t{CommonYear(date.Year, date.Era)} + years;
  if (target < firstYear_) return FirstSupportedDate();
  if (target > lastYear_) return LastSupportedDate();
  const int year = static_cast<int>(target);
  const int month = std::min(date.Month, system_.MonthCount(year));
  const int day = std::min(date.Day, system_.MonthLength(year, month));
  return ClampToSupported(DateOf(year, month, day, date.Time));
}

TDateTime TcxCustomCalendarTable::WeekStartFrom(int weekDay, TDateTime date) {
  return WeekStart(weekDay, DayNumberOf(date)) - DateDelta;
}

int TcxCustomCalendarTable::WeeksInYear(int year) const {
  const int daysInFirstWeek =
      CalendarKind() == Kind::Sun
          ? (WeekDayOfDate(DateOf(CommonYear(year, -1), 1, 1, 0)) - firstWeekDay_ + 7) % 7
          : 0;
  return (daysInFirstWeek + YearLength(year)) / 7;
}

int TcxCustomCalendarTable::WeekNumberOf(TDateTime date, int startDay, int rule) const {
  if (rule < 1 || rule > 3) rule = UserLocaleFacts().firstWeekOfYear + 1;
  if (CalendarKind() != Kind::Sun) startDay = firstWeekDay_;
  const int day = KnownDay(date);
  const int year = system_.DayOf(day).year;
  const auto firstWeek = [&](int of) { return FirstWeek(system_.NewYear(of), startDay, rule); };
  if (day >= firstWeek(year + 1)) return 1;
  const int first = firstWeek(year);
  return (day - (day < first ? firstWeek(year - 1) : first)) / 7 + 1;
}

const TcxCustomCalendarTable& GetCalendarTable(int identifier) {
  const auto common = [](int id, int firstWeekDay) {
    return TcxCustomCalendarTable(id, firstWeekDay, GregorianCalendar(), MinDateTime, MaxDateTime);
  };
  const auto withEras = [](int id) {
    return TcxCustomCalendarTable(id, 0, GregorianCalendar(), ErasOf(id).front().start,
                                  MaxDateTime);
  };
  static const TcxCustomCalendarTable tables[] = {
      common(1, 0),  common(2, 0),
      withEras(3),   withEras(4),
      withEras(5),   {6, 6, HijriCalendar(), EncodeDate(622, 7, 18), MaxDateTime},
      withEras(7),   {8, 0, HebrewCalendar(), EncodeDate(1583, 1, 1), EncodeDate(2239, 9, 29)},
      common(9, 1),  common(10, 6),
      common(11, 1), common(12, 1),
  };
  return identifier >= 1 && identifier <= std::ssize(tables) ? tables[identifier - 1] : tables[0];
}

const TcxCustomCalendarTable& GetLocaleCalendarTable() {
  return GetCalendarTable(UserLocaleFacts().calendar);
}

bool UsesGregorianCalendar(const TcxCustomCalendarTable& table) {
  const int identifier = table.CalendarIdentifier();
  return identifier <= 2 || identifier >= 9;
}
