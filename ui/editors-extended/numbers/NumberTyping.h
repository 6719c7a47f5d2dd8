#pragma once

#include <limits>
#include <optional>
#include <string>

#include "Variant.h"

// However people write it. Nothing for what is no number, or one beyond `most`.
std::optional<long double> TextToNumber(const std::string& text,
                                        double most = std::numeric_limits<double>::max());

// The number as a value: one that only a whole number can hold stays whole.
Variant NumberToValue(long double number);
