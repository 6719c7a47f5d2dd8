#pragma once

#include <span>

#include "Units.h"

// Needs the foundation's units.
std::span<const Unit> BarUnits();
