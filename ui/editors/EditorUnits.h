#pragma once

#include <span>

#include "Units.h"

// Needs the units of the data layer.
std::span<const Unit> EditorUnits();
