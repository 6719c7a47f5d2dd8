#pragma once

#include <span>

#include "Units.h"

// Needs the units of the editors and of the controls of ui.
std::span<const Unit> EditorsExtendedUnits();
