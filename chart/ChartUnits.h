#pragma once

#include <span>

#include "Units.h"

// Needs the units of the class library.
std::span<const Unit> ChartUnits();
