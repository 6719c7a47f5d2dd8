#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Dates.h"

struct TFormatSettings;

// Dates and times as text, by the current format settings.
std::string DateToStr(TDateTime value);
std::string TimeToStr(TDateTime value);
std::string DateTimeToStr(TDateTime value);  // the time only when it is not midnight

// d day (ddd, dddd its name), m month (mmm, mmmm its name), y year, h hour, n minute (m too, right
// after the hour), s second, z millisecond; "am/pm", "a/p" and "ampm" switch to the 12-hour clock;
// "/" and ":" are the current separators; c, ddddd, dddddd, t and tt stand for the current formats;
// text in quotes is literal.
std::string FormatDateTime(std::string_view pattern, TDateTime value);

// What a text has to be where it stands.
enum class DateTextKind {
  Any,        // a date, a time or both
  Date,       // with a time or without
  Time,       // by more than an hour
  TimeAlone,  // nothing else can stand there: "9" and "0915" will do
};
// A date or time as people write it: in the order of these settings, the year of four digits first
// anywhere; with any of the usual marks, names of months in the user's language or in English, and
// the day of the week beside it. Nothing for what is none, or might be another one.
std::optional<TDateTime> ReadDateText(std::string_view text, DateTextKind kind,
                                      const TFormatSettings& settings);

// By the current settings. What is none raises EConvertError, the Try forms answer False.
TDateTime StrToDateTime(std::string_view text);
bool TryStrToDateTime(std::string_view text, TDateTime& value);
bool TryStrToTime(std::string_view text, TDateTime& value);
