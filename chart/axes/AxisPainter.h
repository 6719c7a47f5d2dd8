#pragma once

#include "AxisLabels.h"
#include "Rect.h"
#include "TChartAxis.h"

class TCustomAxisPanel;

// Draws an axis with its grid, ticks, labels and title; made for each pass.
class AxisPainter {
 public:
  explicit AxisPainter(TChartAxis& axis);
  void Draw(AxisParts parts);

  // A text beside the axis: `position` lies along it, `edge` across. The text begins at the edge,
  // goes outward and never back into the plot area, at whatever angle.
  void DrawLabel(int position, int edge, int z, TTeeCustomShape* shape, const std::string& text,
                 int angle);

 private:
  void DrawGrid();
  void DrawTitle();
  void DrawLabels();
  void DrawLine();
  void DrawTicks();
  void DrawMinorTicks();
  void DrawGridLine(int pixel);
  void DrawDepthGridLine(int pixel);
  std::vector<int> MinorPositions() const;
  // From the axis line, outward; at a pixel along the axis.
  void DrawTick(int pixel, int from, int to);
  void DrawExponent(int x, int y, int z, std::string_view text);
  bool IsMirrored() const;
  bool IsInside(int pixel) const { return pixel > scale_.StartPixel && pixel < scale_.EndPixel; }
  // A place beside the depth axis, moved out from behind the series where the depth runs inward.
  TPoint BesideDepth(int x, int y, int z) const;
  int Outward(int distance) const { return axis_.Outward(distance); }

  TChartAxis& axis_;
  TCustomAxisPanel& chart_;
  TTeeCanvas3D& canvas_;
  const AxisScale& scale_;
  const TRect plot_;
  const int wall_;  // pixels between the plot area and the axis
  const int z_;     // where in the depth it stands
  AxisLabels labels_;
  int labelsRoom_ = 0;  // where their place depends on it
};
