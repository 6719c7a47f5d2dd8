#pragma once

#include "Units.h"

// Needs the units of the class library.
const UnitList& ChartUnits();
