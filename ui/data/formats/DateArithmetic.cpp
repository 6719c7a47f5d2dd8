#include "DateArithmetic.h"

#include <algorithm>

namespace {

TDateTime EndOfDay(TDateTime date, bool dateOnly) {
  return dateOnly ? date : JoinDateTime(date, EncodeTime(23, 59, 59, 999));
}

}  // namespace

TDateTime ShiftDate(TDateTime date, int days) {
  return JoinDateTime(DatePartOf(date) + days, TimePartOf(date));
}

int ShiftYearMonth(int& year, int& month, int delta) {
  const int years = delta / 12;
  year += years;
  month += delta % 12;
  if (month < 1) {
    --year;
    month += 12;
  } else if (month > 12) {
    ++year;
    month -= 12;
  }
  return years;
}

int MonthOrdinalOf(TDateTime date) {
  const DateParts parts = DecodeDate(date);
  return parts.year * 12 + parts.month - 12;
}

int ClampDayToMonth(int year, int month, int day) {
  return std::max(1, std::min(day, DaysInMonth(year, month)));
}

TDateTime FirstDayOfMonthOf(TDateTime date) {
  return DatePartOf(date) + 1 - DecodeDate(date).day;
}

TDateTime LastDayOfMonthOf(TDateTime date, bool dateOnly) {
  const DateParts parts = DecodeDate(date);
  return EndOfDay(DatePartOf(date) + DaysInMonth(parts.year, parts.month) - parts.day, dateOnly);
}

TDateTime FirstDayOfYearOf(TDateTime date) {
  return EncodeDate(DecodeDate(date).year, 1, 1);
}

TDateTime LastDayOfYearOf(TDateTime date, bool dateOnly) {
  return EndOfDay(EncodeDate(DecodeDate(date).year, 12, 31), dateOnly);
}
