#pragma once

#include <string>
#include <string_view>

#include "Dates.h"

// Words that stand for a date: "today", "Friday", "third" (day of this week), "eom" (end of month),
// "now" and others, each with some days more or less if need be: "today+3", "bom - 1".
bool SmartTextToDate(std::string_view text, TDateTime& date);

// Asked for what the words do not cover, if the program sets it.
inline bool (*SmartTextHook)(const std::string& text, TDateTime& date) = nullptr;

// A regular expression for what the mask takes and these words; "now" only with a time.
std::string AppendSmartDateWords(const std::string& mask, bool withTime);
