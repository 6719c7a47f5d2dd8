#pragma once

#include <limits>
#include <optional>
#include <string>

#include "Variant.h"

// Thousand separators may stand anywhere. Nothing for what is no number, or one beyond `most`.
std::optional<long double> TextToNumber(const std::string& text,
                                        double most = std::numeric_limits<double>::max());

// The number as a value: one that only a whole number can hold stays whole.
Variant NumberToValue(long double number);
// Whether it is a number or becomes one with another digit, as "-", "." and "1e" do.
bool BeginsNumber(const std::string& text, double most = std::numeric_limits<double>::max());
// Either mark is the decimal separator, whatever the keyboard has, unless it groups thousands.
char ToNumberKey(char key, bool groupsThousands);
