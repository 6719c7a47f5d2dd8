#include "Dates.h"

#include <chrono>
#include <cmath>
#include <ctime>

#include "EventLoop.h"
#include "Exception.h"

namespace {

struct LocalMoment {
  std::tm parts;
  int millisecond;
};

LocalMoment LocalNow() {
  const std::int64_t now = EventLoop::Instance().CalendarTime();
  const std::time_t seconds = now / 1000;
  LocalMoment moment{};
  localtime_r(&seconds, &moment.parts);
  moment.millisecond = static_cast<int>(now % 1000);
  return moment;
}

TDateTime DateOf(const LocalMoment& now) {
  return EncodeDate(now.parts.tm_year + 1900, now.parts.tm_mon + 1, now.parts.tm_mday);
}

TDateTime TimeOf(const LocalMoment& now) {
  // A leap second belongs to the one before it.
  return EncodeTime(now.parts.tm_hour, now.parts.tm_min,
                    now.parts.tm_sec < 60 ? now.parts.tm_sec : 59, now.millisecond);
}

}  // namespace

TDateTime Now() {
  const LocalMoment now = LocalNow();
  return JoinDateTime(DateOf(now), TimeOf(now));
}

TDateTime Date() {
  return DateOf(LocalNow());
}

TDateTime TimeOfDay() {
  return TimeOf(LocalNow());
}

TDateTime UnixToDateTime(std::int64_t seconds) {
  const std::time_t time = seconds;
  LocalMoment moment{};
  TDateTime date = 0;
  if (!localtime_r(&time, &moment.parts) ||
      !TryEncodeDate(moment.parts.tm_year + 1900, moment.parts.tm_mon + 1, moment.parts.tm_mday,
                     date))
    return NullDate;
  return JoinDateTime(date, TimeOf(moment));
}

bool IsLeapYear(int year) {
  return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
}

int DaysInMonth(int year, int month) {
  constexpr int days[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  if (month < 1 || month > 12) return 0;
  return days[month - 1] + (month == 2 && IsLeapYear(year));
}

bool TryEncodeDate(int year, int month, int day, TDateTime& date) {
  if (year < 1 || year > 9999 || day < 1 || day > DaysInMonth(year, month)) return false;
  const std::chrono::sys_days days = std::chrono::year(year) /
                                     std::chrono::month(static_cast<unsigned>(month)) /
                                     std::chrono::day(static_cast<unsigned>(day));
  constexpr int unixEpoch = 25569;
  date = days.time_since_epoch().count() + unixEpoch;
  return true;
}

bool TryEncodeTime(int hour, int minute, int second, int millisecond, TDateTime& time) {
  const auto isBelow = [](int value, int limit) { return value >= 0 && value < limit; };
  if (!isBelow(hour, 24) || !isBelow(minute, 60) || !isBelow(second, 60) ||
      !isBelow(millisecond, 1000))
    return false;
  time = (((hour * 60 + minute) * 60 + second) * 1000 + millisecond) /
         static_cast<double>(MSecsPerDay);
  return true;
}

TDateTime EncodeDate(int year, int month, int day) {
  TDateTime date = 0;
  if (!TryEncodeDate(year, month, day, date))
    throw EConvertError("Invalid argument to date encode");
  return date;
}

TDateTime EncodeTime(int hour, int minute, int second, int millisecond) {
  TDateTime time = 0;
  if (!TryEncodeTime(hour, minute, second, millisecond, time))
    throw EConvertError("Invalid argument to time encode");
  return time;
}

TTimeStamp DateTimeToTimeStamp(TDateTime value) {
  // Far outside every date; keeps the whole numbers below from running over.
  if (!(std::abs(value) < 1e8)) return {};
  const std::int64_t all = std::llround(value * MSecsPerDay);
  return {static_cast<int>(std::abs(all % MSecsPerDay)),
          static_cast<int>(all / MSecsPerDay) + DateDelta};
}

TDateTime TimeStampToDateTime(const TTimeStamp& stamp) {
  return JoinDateTime(stamp.Date - DateDelta, stamp.Time / static_cast<double>(MSecsPerDay));
}

TDateTime JoinDateTime(TDateTime date, TDateTime time) {
  return date < 0 ? date - time : date + time;
}

DateParts DecodeDate(TDateTime value) {
  const TTimeStamp stamp = DateTimeToTimeStamp(value);
  if (stamp.Date <= 0) return {};
  constexpr int unixEpoch = 719163;
  const std::chrono::year_month_day date{
      std::chrono::sys_days(std::chrono::days(stamp.Date - unixEpoch))};
  return {static_cast<int>(date.year()), static_cast<int>(static_cast<unsigned>(date.month())),
          static_cast<int>(static_cast<unsigned>(date.day()))};
}

TimeParts DecodeTime(TDateTime value) {
  const int time = DateTimeToTimeStamp(value).Time;
  return {time / 3600000, time / 60000 % 60, time / 1000 % 60, time % 1000};
}

int DayOfWeek(TDateTime value) {
  const int day = DateTimeToTimeStamp(value).Date % 7;
  return (day < 0 ? day + 7 : day) + 1;
}
