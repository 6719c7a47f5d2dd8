#pragma once

#include <span>

#include "Units.h"

std::span<const Unit> AppUnits();
