#pragma once

#include "Units.h"

// Needs the editors' units.
const UnitList& GridUnits();
