#pragma once

#include <span>
#include <vector>

#include "PixelRegion.h"
#include "Regions.h"

// Inside of the drawing layer: which pixels a figure covers. Fills, outlines and regions all ask
// here, so they always agree.

// A box with elliptic corners; corners as large as the box make an ellipse. Row y covers
// [inset[y], width - inset[y]).
struct RoundBox {
  RoundBox(int width, int height, int cornerWidth, int cornerHeight);
  static RoundBox Ellipse(int width, int height) { return {width, height, width, height}; }

  // The outline's pixels of a row at its left end: [inset, end), connected to the rows beside it.
  // Reaches the middle where the outline crosses it.
  int OutlineEnd(int row) const;

  int width;
  int height;
  std::vector<int> inset;
};

struct ShapePoint {
  double x;
  double y;
};
using Contour = std::vector<ShapePoint>;

// What one region may hold row by row; more is no shape that anybody sees.
constexpr TRect kLargestRegion{-32768, -32768, 32768, 32768};

// Pixels [left, right) of a row.
struct PixelSpan {
  int y;
  int left;
  int right;
};

// The pixels whose own coordinates lie inside of the contours, left and top edges included, right
// and bottom ones not; from top to bottom, within the limits.
std::vector<PixelSpan> FillContours(std::span<const Contour> contours, PolygonFill mode,
                                    const TRect& limits);
Contour ToContour(std::span<const TPoint> points);

PixelRegion RegionOf(std::span<const PixelSpan> spans);
PixelRegion RegionOf(const RoundBox& box, TPoint topLeft);
