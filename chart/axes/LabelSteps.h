#pragma once

#include "Dates.h"

// The steps between the labels of an axis. Those of dates stand in a table, in days, and are
// counted from 0; kNoDateStep is a step that is not in it.
enum DateStep : int {
  kMicrosecondStep = 0,
  kMillisecondStep = 1,
  kSecondStep = 2,
  kDayStep = 16,
  kTwoDayStep,
  kThreeDayStep,
  kWeekStep,
  kHalfMonthStep,
  kMonthStep,
  kTwoMonthStep,
  kThreeMonthStep,
  kFourMonthStep,
  kSixMonthStep,
  kYearStep,
  kNoDateStep,
};
// Half a month and more have no fixed length.
constexpr bool IsCalendarStep(int index) {
  return index >= kHalfMonthStep && index <= kYearStep;
}
double DateTimeStep(int index);
double NextDateTimeStep(double step);
int FindDateTimeStep(double step);

// The nearest day, or the month or year before, on which the steps fall: quarters begin in January.
// kYearStep stands for several years, too.
TDateTime RoundDate(int stepIndex, TDateTime date, double step);
// One step from a date; exact ones keep to months and years. Stays where the calendar ends.
TDateTime StepDate(TDateTime date, bool exact, bool up, int stepIndex, double step);

// The next of … 0.2, 0.5, 1, 2, 5, 10, 20 … above the step; 1 for what is no positive number.
double NiceStep(double step);
