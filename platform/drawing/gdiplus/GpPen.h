#pragma once

#include "GpObjects.h"

struct GpPen {
  ARGB color = 0;
  double width = 1;
  int dashStyle = gpDashSolid;
  int cap = gpCapFlat;  // Cairo ends a line the same on both sides
  int dashCap = gpCapFlat;
  int join = gpJoinMiter;

  // Up to one pixel: drawn exactly one pixel wide.
  bool IsHairline() const { return !(width > 1); }
  // How far the line reaches beyond its figure, at most.
  double Reach() const;
};

// A line that keeps to whole pixels may move by half a one.
GpStatus Stroke(GpGraphics& graphics, const GpPen& pen, const Figure& figure,
                bool wholePixels = true);
GpStatus FillFigure(GpGraphics& graphics, GpBrush& brush, const Figure& figure, int fillMode);
