#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "Dates.h"

// Dates and times as the user's locale writes them, as texts in the system code page. Nothing comes
// back where the locale has no answer; every caller has one of its own for that.

// In the locale's calendar, by a picture of d, M, y, g for the era, and quoted text. Calendars have
// numbers: 1 Gregorian, 3 Japanese, 4 Taiwan, 5 Korean, 6 Hijri, 7 Thai, 8 Hebrew.
std::optional<std::string> GetDateFormatA(const std::string& picture, TDateTime date);
std::string GetTimeFormatA(TDateTime time);

enum CalendarItem : std::uint8_t { CAL_SYEARMONTH, CAL_ITWODIGITYEARMAX };
std::optional<std::string> GetCalendarInfoA(int calendar, CalendarItem item);
