#pragma once

#include <span>

#include "Units.h"

// Needs the units of the bars and of the extended editors.
std::span<const Unit> RibbonUnits();
