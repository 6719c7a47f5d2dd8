#pragma once

#include <memory>

#include "Units.h"

// Everything that the program stands on above the class library, until the answer goes.
std::unique_ptr<UnitRun> StartProgramUnits();
