#pragma once

#include <string>
#include <vector>

#include "TAxisItems.h"

class TChartAxis;
class TTeeShape;

struct AxisLabel {
  double value = 0;
  int pixel = 0;  // along the axis
  std::string text;
  TTeeShape* format = nullptr;
  std::shared_ptr<const TAxisItem> item = nullptr;  // whose format it may be
};

// The labels that an axis shows, and where it has ticks and grid lines.
struct AxisLabels {
  std::vector<AxisLabel> labels;
  std::vector<int> ticks;
};
AxisLabels LabelsOf(TChartAxis& axis);

// The values of a plain axis that get a label, from the highest down.
std::vector<double> LabelValuesOf(TChartAxis& axis);
