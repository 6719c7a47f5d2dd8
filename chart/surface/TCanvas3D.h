#pragma once

#include <array>

#include "Guards.h"
#include "TTeeCanvas.h"
#include "TView3DOptions.h"

// The half of a drawing surface that knows depth. Points and flat figures at a depth z are
// projected and drawn flat; in a flat view z makes no difference.
class TCanvas3D : public TTeeCanvas {
  CLASS(TCanvas3D, TTeeCanvas)
 public:
  // --- Projection ---
  TView3DOptions* View3DOptions() const { return options_; }
  bool View3D() const { return view3D_; }
  // Until the scope ends all is drawn flat, as in a legend.
  [[nodiscard]] ScopedValue<bool> Flat() { return ScopedValue(view3D_, false); }
  // For what is drawn from now on: the depth as it goes right and up, and the plot area.
  void SetProjection(int depthWidth, int depthHeight, const TRect& plotRect);
  TPoint ProjectPoint(TPoint point, int z) const;
  TPoint ProjectPoint(int x, int y, int z) const { return ProjectPoint({x, y}, z); }
  TRect ProjectRect(const TRect& rect, int z) const;
  std::array<TPoint, 4> ProjectCorners(const TRect& rect, int z) const;
  // The point at depth z that is seen there.
  TPoint UnprojectPoint(TPoint screen, int z) const;
  // Whether a face with these corners shows its back.
  static bool IsBackFacing(TPoint a, TPoint b, TPoint c);

  // --- Lines ---
  void MoveTo3D(int x, int y, int z);
  void LineTo3D(int x, int y, int z);
  void LineWithZ(int x0, int y0, int x1, int y1, int z);
  void HorizLine3D(int x0, int x1, int y, int z) { LineWithZ(x0, y, x1, y, z); }
  void VertLine3D(int x, int y0, int y1, int z) { LineWithZ(x, y0, x, y1, z); }
  void ZLine3D(int x, int y, int z0, int z1);
  void Pixel3D(int x, int y, int z, TColor color);
  // From one point to an arrow head at the other.
  void Arrow(bool filled, TPoint from, TPoint to, int z, int headWidth, int headHeight);

  // --- Texts; html knows the tags of HtmlText.h ---
  void TextOut3D(int x, int y, int z, std::string_view text, bool html = false);
  void RotateLabel3D(int x, int y, double angle, std::string_view text, int z, bool html = false);

  // --- Flat figures at a depth ---
  void RectangleWithZ(const TRect& rect, int z);
  void RoundRectWithZ(const TRect& rect, int roundSize, int z);
  void EllipseWithZ(const TRect& rect, int z);
  void PolygonWithZ(std::span<const TPoint> points, int z);
  // Upright at one x, and lying at one y, between two depths.
  void RectangleZ(int x, int y0, int y1, int z0, int z1);
  void RectangleY(int x0, int x1, int y, int z0, int z1);
  // Between a line at one depth and the same line at another.
  void DepthFaceBetween(TPoint a, TPoint b, int z0, int z1);
  // A picture on such faces.
  void StretchDraw3D(const TRect& rect, TGraphic* graphic, int z);
  void StretchDrawZ(int x, int y0, int y1, int z0, int z1, TGraphic* graphic);
  void StretchDrawY(int x0, int x1, int y, int z0, int z1, TGraphic* graphic);

  // --- Solids; the sides are darker on request ---
  void Cube(const TRect& rect, int z0, int z1, bool darkSides = true);
  void Cylinder(bool vertical, const TRect& rect, int z0, int z1, bool darkSides = true);
  void Pyramid(bool vertical, const TRect& rect, int z0, int z1, bool darkSides = true);

  // To all that a box between two depths can cover.
  void ClipCube(const TRect& rect, int z0, int z1);

 protected:
  void SetView(TView3DOptions* options, bool view3D);

 private:
  // Faces towards the viewer are no rectangles any more.
  bool IsTurned() const { return view3D_ && options_ && !options_->Orthogonal(); }
  // Drawn when its corners go clockwise.
  void Face(std::span<const TPoint> corners, TColor color);
  void PlaneImage(TGraphic* graphic, TPoint topLeft, TPoint topRight, TPoint bottomLeft);

  TView3DOptions* options_ = nullptr;
  bool view3D_ = false;
  int depthWidth_ = 0;
  int depthHeight_ = 0;
  TRect plotRect_;
};
