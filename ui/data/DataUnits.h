#pragma once

#include <span>

#include "Units.h"

// The data layer's units in starting order.
std::span<const Unit> DataUnits();
