#pragma once

#include <string>
#include <string_view>

#include "Text.h"

// Without regard to case: is the text the pattern or, if partial, does it begin with it? An empty
// pattern is found only in an empty text.
bool TextMatches(std::string_view text, std::string_view pattern, bool partial,
                 bool (*isSame)(std::string_view, std::string_view) = AnsiSameText);

// A letter as filters compare it without regard to case. Any i is I: people don't know which of
// them a name has.
char FilterLetter(char c);

// The locale's way to write money, for FormatFloat: ",0.00 kr'.'".
std::string CurrencyFormatPattern();
std::string NegativeCurrencyFormatPattern();
