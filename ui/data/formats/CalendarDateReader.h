#pragma once

#include <string_view>

#include "Dates.h"

// Reads a date in the user's calendar where that is not the common one: "Heisei 36/2/29",
// "20 Adar I 5784 10:30". NullDate for what is no date.
TDateTime CalendarTextToDate(std::string_view text);
