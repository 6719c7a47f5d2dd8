#pragma once

#include "Units.h"

// The data layer's units in starting order.
const UnitList& DataUnits();
