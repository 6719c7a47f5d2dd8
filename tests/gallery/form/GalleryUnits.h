#pragma once

#include "ChartUnits.h"
#include "GridUnits.h"
#include "RibbonUnits.h"

// What the pages of the gallery stand on.
inline const UnitList& GalleryUnits() {
  static const UnitList list({}, {&GridUnits(), &RibbonUnits(), &ChartUnits()});
  return list;
}
