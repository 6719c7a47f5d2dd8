#pragma once

#include "Units.h"

// Screen and application; a display must be open.
const UnitList& ControlUnits();
