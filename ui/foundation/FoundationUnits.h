#pragma once

#include "Units.h"

// The foundation's units in starting order.
const UnitList& FoundationUnits();
