#pragma once

#include <span>

#include "Units.h"

// Needs the editors' units.
std::span<const Unit> GridUnits();
