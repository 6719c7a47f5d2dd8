#pragma once

#include <string>
#include <vector>

#include "Rect.h"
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

// A text at an angle, on the outer side of its point beside an axis: its own directions on the
// screen, along its lines and from one line to the next, and on which side of the point it lies in
// each: -1, 0 (in the middle) or 1.
struct TurnedLabel {
  TurnedLabel(const TChartAxis& axis, int angle, int outward);
  // Along the axis, moved so that all of it is inside the border.
  int PlaceInside(const TChartAxis& axis, int place, TSize text) const;

  bool isHorizontal;
  double alongX, alongY;
  double downX, downY;
  int alongSide, downSide;
};

// The values of a plain axis that get a label, from the highest down.
std::vector<double> LabelValuesOf(TChartAxis& axis);
