#pragma once

#include <string>
#include <string_view>

#include "Dates.h"

// Dates as people read and type them, in their calendar. NullDate is the empty text, and what is no
// date is NullDate; nothing here raises.

// True when the program's format settings say how, False when the locale does.
bool DatesFollowFormatSettings();

struct DateDisplay {
  bool asEdited = false;       // so that it fills the standard mask
  bool withTime = true;        // while edited; else the time is there unless it is midnight
  bool fourDigitYear = false;  // whatever the format says
};
std::string DateTimeToDisplayText(TDateTime date, DateDisplay display = {});

TDateTime TextToDate(std::string_view text);
// The Try forms answer False for NullDate.
bool TryTextToDate(std::string_view text, TDateTime& date);
// Numbers and names alone, without the words of SmartDate.h.
bool TryTextToDateTime(std::string_view text, TDateTime& date);
