#pragma once

#include <optional>
#include <string>

#include "IcxInnerEdit.h"

// What text editors do to texts.

std::string ConvertCharCase(const std::string& text, TEditCharCase charCase);
// "1234567.5" and "1,234,567.5", with the user's separators. Blanks and an exponent stay.
std::string InsertThousandSeparators(const std::string& text);
std::string RemoveThousandSeparators(const std::string& text);
// All digits of a whole number; nothing for other values.
std::optional<std::string> WholeNumberText(const Variant& value);
// What an editor of one line takes of a text: up to the first line break.
std::string FirstLine(const std::string& text);
