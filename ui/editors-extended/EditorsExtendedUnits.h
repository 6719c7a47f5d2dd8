#pragma once

#include "Units.h"

// Needs the units of the editors and of the controls of ui.
const UnitList& EditorsExtendedUnits();
