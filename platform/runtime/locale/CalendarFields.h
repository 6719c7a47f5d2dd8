#pragma once

#include <string>

#include "Dates.h"

// A day as the user's calendar counts it.
struct CalendarFields {
  std::string era;  // empty where years need none
  int year = 0;
  int month = 0;  // 1 is the year's first
  int day = 0;
  std::string monthName;
  std::string shortMonthName;
};

// Year 0 for a day that lies before the calendar's first.
CalendarFields CalendarFieldsOf(int calendar, TDateTime date);
