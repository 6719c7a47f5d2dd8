#pragma once

#include <cmath>

#include "Dates.h"
#include "SystemVersion.h"

// Days, weeks, months and years of the common calendar. Others have their tables
// (TcxCustomCalendarTable.h).

inline TDateTime DatePartOf(TDateTime date) {
  return DateTimeToTimeStamp(date).Date - DateDelta;
}
inline TTime TimePartOf(TDateTime date) {
  return DateTimeToTimeStamp(date).Time / static_cast<double>(MSecsPerDay);
}
// The same time some days later or earlier.
TDateTime ShiftDate(TDateTime date, int days);

// The years 1 to 9999, or no date.
inline bool IsValidDateValue(TDateTime date) {
  return date == NullDate || (std::trunc(date) > -DateDelta && date <= MaxDateTime);
}

// The years that it went back or forward in full.
int ShiftYearMonth(int& year, int& month, int delta);
inline void PriorYearMonth(int& year, int& month) {
  ShiftYearMonth(year, month, -1);
}
inline void NextYearMonth(int& year, int& month) {
  ShiftYearMonth(year, month, 1);
}
// Months since the year 0, to tell how far two dates are apart.
int MonthOrdinalOf(TDateTime date);
int ClampDayToMonth(int year, int month, int day);

// 0 is the day on which the user's weeks begin.
inline int WeekDayIndexOf(TDateTime date) {
  return (DayOfWeek(date) + 6 - EffectiveStartOfWeek()) % 7;
}
inline TDateTime FirstDayOfWeekOf(TDateTime date) {
  return DatePartOf(date) - WeekDayIndexOf(date);
}

// Without `dateOnly` a last day goes on to its last millisecond.
TDateTime FirstDayOfMonthOf(TDateTime date);
TDateTime LastDayOfMonthOf(TDateTime date, bool dateOnly);
TDateTime FirstDayOfYearOf(TDateTime date);
TDateTime LastDayOfYearOf(TDateTime date, bool dateOnly);
