#pragma once

#include <span>

#include "Units.h"

// The foundation's units in starting order.
std::span<const Unit> FoundationUnits();
