#pragma once

#include <string>
#include <string_view>

#include "TcxDateTimeFormatInfo.h"

struct TFormatSettings;

// What editors need to have a date or time typed in its format. An empty format has empty masks.

// Regular expressions for the date fields or the time fields alone.
std::string DateRegExprMask(const TcxDateTimeFormatInfo& info, const TFormatSettings& monthNames);
std::string TimeRegExprMask(const TcxDateTimeFormatInfo& info);

// "!99/99/9999;1; ".
std::string StandardMask(const TcxDateTimeFormatInfo& info);

// A format for FormatDateTime that fills the standard mask.
std::string MaskedDisplayFormat(const TcxDateTimeFormatInfo& info);

// A text that stands for itself in a regular expression.
std::string RegExprLiteral(std::string_view text);
