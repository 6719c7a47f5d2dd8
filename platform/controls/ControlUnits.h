#pragma once

#include <span>

#include "Units.h"

// Screen and application; a display must be open.
std::span<const Unit> ControlUnits();
