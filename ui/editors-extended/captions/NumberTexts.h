#pragma once

#include <string_view>

// Whether a text, without the blanks around it, is a number that a value can be made of.
bool IsIntegerText(std::string_view text);  // of 32 bits
// Digits with the current decimal separator, without an exponent.
bool IsFloatText(std::string_view text);
