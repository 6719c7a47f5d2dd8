#pragma once

#include <cmath>
#include <string>
#include <string_view>

#include "Dates.h"

inline TDateTime DatePart(TDateTime value) {
  return std::trunc(value);
}
inline TDateTime TimePart(TDateTime value) {
  return value - std::trunc(value);
}
// The day on which the week of this date began, by the user's locale.
TDateTime FirstDayOfWeekOf(TDateTime value);

// Without regard to case: is the text the pattern or, if partial, does it begin with it? An empty
// pattern is found only in an empty text.
bool TextMatches(std::string_view text, std::string_view pattern, bool partial);

// The locale's way to write money, for FormatFloat: ",0.00 kr'.'".
std::string CurrencyFormatPattern();
