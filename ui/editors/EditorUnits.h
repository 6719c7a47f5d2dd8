#pragma once

#include "Units.h"

// Needs the units of the data layer.
const UnitList& EditorUnits();
