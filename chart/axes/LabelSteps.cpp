#include "LabelSteps.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr double kSecond = 1.0 / 86400;
constexpr double kMinute = 60 * kSecond;
constexpr double kHour = 1.0 / 24;

constexpr double kSteps[] = {
    kSecond / 1e6,
    kSecond / 1e3,
    kSecond,
    5 * kSecond,
    10 * kSecond,
    15 * kSecond,
    30 * kSecond,
    kMinute,
    5 * kMinute,
    10 * kMinute,
    15 * kMinute,
    30 * kMinute,
    kHour,
    2 * kHour,
    6 * kHour,
    12 * kHour,
    1,
    2,
    3,
    7,
    15,
    30,
    60,
    90,
    120,
    182,
    365,
};

bool IsOnCalendar(TDateTime date) {
  return date >= MinDateTime && date <= MaxDateTime;
}

// The day is the month's last one where the month is too short.
TDateTime WithDate(TDateTime date, int months, int day) {
  if (months < 12 || months >= 10000 * 12) return date;
  const int year = months / 12;
  const int month = months % 12 + 1;
  return JoinDateTime(EncodeDate(year, month, std::min(day, DaysInMonth(year, month))),
                      std::abs(date - std::trunc(date)));
}

int MonthsOf(const DateParts& parts) {
  return parts.year * 12 + parts.month - 1;
}

TDateTime AddMonths(TDateTime date, int months) {
  const DateParts parts = DecodeDate(date);
  return WithDate(date, MonthsOf(parts) + months, parts.day);
}

// To the 1st or the 15th.
TDateTime StepHalfMonth(TDateTime date, bool up) {
  const DateParts parts = DecodeDate(date);
  const int months = MonthsOf(parts);
  if (up) return parts.day < 15 ? WithDate(date, months, 15) : WithDate(date, months + 1, 1);
  if (parts.day == 1) return WithDate(date, months - 1, 15);
  return WithDate(date, months, parts.day > 15 ? 15 : 1);
}

int MonthsOfStep(int stepIndex, double step) {
  constexpr int kMonths[] = {1, 2, 3, 4, 6};  // from kMonthStep on
  if (stepIndex < kYearStep) return kMonths[stepIndex - kMonthStep];
  return 12 * static_cast<int>(std::clamp(std::nearbyint(step / 365.25), 1.0, 10000.0));
}

}  // namespace

double DateTimeStep(int index) {
  return kSteps[index];
}

double NextDateTimeStep(double step) {
  for (int i = kSixMonthStep; i >= 0; --i)
    if (kSteps[i] <= step) return kSteps[i + 1];
  return kSteps[kYearStep];
}

int FindDateTimeStep(double step) {
  for (int i = kYearStep; i >= 0; --i)
    if (std::abs(kSteps[i] - step) < kSteps[kMicrosecondStep]) return i;
  return kNoDateStep;
}

TDateTime RoundDate(int stepIndex, TDateTime date, double step) {
  if (date == 0 || !IsOnCalendar(date)) return date;
  switch (stepIndex) {
    case kDayStep:
      return std::nearbyint(date);
    case kTwoDayStep:
      return std::nearbyint(date / 2) * 2;
    case kThreeDayStep:
      return std::nearbyint(date / 3) * 3;
    case kWeekStep:
      return std::nearbyint((date - 2) / 7) * 7 + 2;
    default:
      break;
  }
  if (!IsCalendarStep(stepIndex)) return date;
  const DateParts parts = DecodeDate(date);
  const int months = MonthsOf(parts);
  if (stepIndex == kHalfMonthStep)
    return WithDate(std::trunc(date), months, parts.day < 15 ? 1 : 15);
  return WithDate(std::trunc(date), months - months % MonthsOfStep(stepIndex, step), 1);
}

TDateTime StepDate(TDateTime date, bool exact, bool up, int stepIndex, double step) {
  const TDateTime target = up ? date + step : date - step;
  if (!exact || !IsCalendarStep(stepIndex) || target == date || !IsOnCalendar(date)) return target;
  if (stepIndex == kHalfMonthStep) return StepHalfMonth(date, up);
  const int months = MonthsOfStep(stepIndex, step);
  return AddMonths(date, up ? months : -months);
}

double NiceStep(double step) {
  if (!(step > 0) || !std::isfinite(step)) return 1;
  if (step >= 10) return 10 * NiceStep(step / 10);
  if (step < 1) return NiceStep(step * 10) / 10;
  return step < 2 ? 2 : step < 5 ? 5 : 10;
}
