#pragma once

#include <span>

#include "Dates.h"

// How the calendars of the world count days. Day 1 is 1 January of the common year 1, as in a
// TTimeStamp; there are none before it.

struct CalendarDay {
  int year = 0;
  int month = 0;  // 1 is the year's first
  int day = 0;
};

class CalendarSystem {
 public:
  virtual int MonthCount(int year) const = 0;
  virtual int MonthLength(int year, int month) const = 0;
  // Has it a day or a month more than a common one?
  virtual bool IsLongYear(int year) const = 0;
  // The year's first day.
  virtual int NewYear(int year) const = 0;

  int YearLength(int year) const { return NewYear(year + 1) - NewYear(year); }
  int DayNumber(const CalendarDay& date) const;
  CalendarDay DayOf(int number) const;

 protected:
  explicit constexpr CalendarSystem(double daysPerYear) : daysPerYear_(daysPerYear) {}
  ~CalendarSystem() = default;

 private:
  double daysPerYear_;
};

const CalendarSystem& GregorianCalendar();
// By the tables, not by the moon that was seen.
const CalendarSystem& HijriCalendar();
// The year begins with Tishri; a long one has two months Adar, the sixth and the seventh.
const CalendarSystem& HebrewCalendar();

// Years that count from an event: the common year is the era's year + yearOffset.
struct CalendarEra {
  const char* name;
  int yearOffset;
  TDateTime start;
};
// First to last, by the calendar's identifier; none where years need no era.
std::span<const CalendarEra> ErasOf(int calendar);
