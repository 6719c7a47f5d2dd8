#pragma once

#include <cstdint>

// Whole days since 30 December 1899; the fraction is the time of day. Before that day the fraction
// still counts forward from midnight: -1.25 is 29 December 1899, 6:00.
using TDateTime = double;
using TDate = TDateTime;
using TTime = TDateTime;

// Stands for "no date"; copied and compared, never taken apart.
inline constexpr TDateTime NullDate = -700000;
inline constexpr TDateTime MinDateTime = -657434;        // 1 January 100
inline constexpr TDateTime MaxDateTime = 2958465.99999;  // the end of 31 December 9999
inline constexpr int MSecsPerDay = 86400000;
inline constexpr int DateDelta = 693594;  // from 1 January of year 1 to day 0

// Local time.
TDateTime Now();
TDateTime Date();
TDateTime TimeOfDay();
// Seconds since the start of 1970, as files keep them.
TDateTime UnixToDateTime(std::int64_t seconds);

bool IsLeapYear(int year);
int DaysInMonth(int year, int month);

// Years 1 to 9999. What is no date or time raises EConvertError, the Try forms answer False.
TDateTime EncodeDate(int year, int month, int day);
TDateTime EncodeTime(int hour, int minute, int second, int millisecond);
bool TryEncodeDate(int year, int month, int day, TDateTime& date);
bool TryEncodeTime(int hour, int minute, int second, int millisecond, TDateTime& time);

struct DateParts {
  int year = 0;  // all 0 for a value that lies before year 1
  int month = 0;
  int day = 0;
};
struct TimeParts {
  int hour = 0;
  int minute = 0;
  int second = 0;
  int millisecond = 0;
};
DateParts DecodeDate(TDateTime value);
TimeParts DecodeTime(TDateTime value);
int DayOfWeek(TDateTime value);  // 1 Sunday to 7 Saturday

// A date and a time of day put together, on either side of day 0.
TDateTime JoinDateTime(TDateTime date, TDateTime time);

// The same moment in whole numbers.
struct TTimeStamp {
  int Time = 0;  // milliseconds since midnight
  int Date = 0;  // days; 1 January of year 1 is 1
};
TTimeStamp DateTimeToTimeStamp(TDateTime value);
TDateTime TimeStampToDateTime(const TTimeStamp& stamp);
