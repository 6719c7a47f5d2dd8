#pragma once

#include "TCustomChart.h"

// The chart that forms have.
class TChart : public TCustomChart {
  PUBLISHED_CLASS(TChart, TCustomChart)
};
