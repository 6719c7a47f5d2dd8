#pragma once

#include <optional>
#include <string>

#include "TcxCustomCalendarTable.h"

// What a calendar on the screen writes. Names are the locale's, in its calendar, unless the format
// controller keeps to the program's format settings.

// Day names in calendars: the shortest or the abbreviated ones, whole or their first letter.
inline bool UseShortestDayNames = false;
inline bool UseOneLetterDayNames = true;
// 1 is Monday. Some scripts have what tells the days apart in the last letter.
std::string GetWeekDayName(int day, int charset);

std::string GetCalendarMonthName(const TcxCustomCalendarTable& table, TDateTime date);
std::string GetCalendarYearText(const TcxCustomCalendarTable& table, TDateTime date);
std::string GetCalendarMonthYearText(const TcxCustomCalendarTable& table, TDateTime date);
// Empty when the year has no such month.
std::string GetCalendarMonthNameOf(int year, int month, const TcxCustomCalendarTable& table);
std::string GetLocaleDayText(TDateTime date);

// By a picture of its parts ("MMMM yyyy"); nothing for a date before the locale's calendar.
std::optional<std::string> FormatLocaleDate(const std::string& picture, TDateTime date);
