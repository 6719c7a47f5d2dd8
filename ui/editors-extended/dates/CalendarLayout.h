#pragma once

#include <array>

#include "Rect.h"

// Where the parts of a calendar lie: the month with its header and, with a time, the line that
// tells both above them and clock, field and buttons beside and below.

struct CalendarContent {
  bool hasTime = false;
  bool isFlat = true;
  bool isInset = false;  // the header stands in a frame of the calendar's colour
  bool hasYearArrows = true;
  bool hasWeekNumbers = false;
  struct {
    bool today = true;
    bool now = false;
    bool clear = true;
  } buttons;

  int fontSize = 8;  // in points
  TSize digit;
  int textHeight = 0;
  int weekNumberWidth = 0;
  int buttonTextWidth = 0;  // the widest
  int monthWidth = 0;       // the widest
  int yearWidth = 0;
  TSize timeField;
};

struct CalendarLayout {
  static CalendarLayout Of(const CalendarContent& content);

  TSize size;
  TSize cell;
  TRect timeLine;
  TRect header;
  TRect monthText;  // with two arrows also the year's
  TRect yearText;
  enum Arrow { PriorMonth, NextMonth, PriorYear, NextYear };
  std::array<TRect, 4> arrows;
  TRect body;      // below the header: names, weeks and days
  TRect dayNames;  // as wide as the days
  TRect days;
  TRect weekNumbers;
  int bottomLine = 0;  // below it are the buttons; 0: there are none
  int timeAreaLeft = 0;

  TRect today;
  TRect now;
  TRect clear;
  TRect ok;
  TRect clock;
  TRect timeField;
};
