#pragma once

#include "Units.h"

// Needs the foundation's units.
const UnitList& BarUnits();
