#pragma once

#include <string>
#include <string_view>

#include "Dates.h"

// Dates and times as text, by the current format settings.
std::string DateToStr(TDateTime value);
std::string TimeToStr(TDateTime value);
std::string DateTimeToStr(TDateTime value);  // the time only when it is not midnight

// d day (ddd, dddd its name), m month (mmm, mmmm its name), y year, h hour, n minute (m too, right
// after the hour), s second, z millisecond; "am/pm", "a/p" and "ampm" switch to the 12-hour clock;
// "/" and ":" are the current separators; c, ddddd, dddddd, t and tt stand for the current formats;
// text in quotes is literal.
std::string FormatDateTime(std::string_view pattern, TDateTime value);

// A date, a time or both. What is none raises EConvertError, the Try forms answer False.
TDateTime StrToDateTime(std::string_view text);
bool TryStrToDateTime(std::string_view text, TDateTime& value);
bool TryStrToTime(std::string_view text, TDateTime& value);
