#pragma once

#include "Units.h"

const UnitList& RibbonUnits();
