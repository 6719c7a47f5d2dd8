#pragma once

#include "GpOwner.h"
#include "TTeeCanvas3D.h"

// The surface that draws smoothly, with transparency.
class TGDIPlusCanvas : public TTeeCanvas3D {
  CLASS(TGDIPlusCanvas, TTeeCanvas3D)
 public:
  std::string Description() const override { return "GDI+"; }
  bool IsAvailable() override;

  bool Antialias() const { return antialias_; }
  void SetAntialias(bool value);
  TTeeCanvas3D* Twin() override;

  void Line(int x0, int y0, int x1, int y1) override;
  void Polyline(std::span<const TPoint> points) override;
  void PolylineFloat(std::span<const TFloatPoint> points) override;
  void SetPixel(int x, int y, TColor color) override;
  void ArcByAngles(const TRect& rect, double startAngle, double endAngle) override;

  void FillRect(const TRect& rect) override;
  void Rectangle(const TRect& rect) override;
  void RoundRect(const TRect& rect, int cornerWidth, int cornerHeight) override;
  void Ellipse(const TRect& rect) override;
  void Polygon(std::span<const TPoint> points) override;
  void PolygonFloat(std::span<const TFloatPoint> points) override;
  void PieByAngles(const TRect& rect, double startAngle, double endAngle) override;
  void Donut(TPoint center, int radiusX, int radiusY, double startAngle, double endAngle,
             double holePercent) override;

  void BeginBlending(const TRect& rect, int transparency) override;
  void EndBlending() override;

  TRect InitWindow(TCanvas* canvas, TView3DOptions* options, bool view3D,
                   const TRect& rect) override;
  void ShowImage() override;

 protected:
  void Destroy() override;
  void ClipChanged() override { graphics_.Free(); }

 private:
  GpGraphics* Graphics();
  GpPen* StrokePen();
  GpBrush* FillBrush(const TRect& bounds);
  void MakeGradientBrush(const TRect& bounds);
  void MakeRadialBrush(const TRect& bounds);
  ARGB Color(TColor color, int transparency = 0) const;
  template <class Fill>
  void FillInside(const TRect& bounds, Fill fill);
  // The inside with the brush, then the outline with the pen.
  template <class Fill, class Stroke>
  void Figure(const TRect& bounds, Fill fill, Stroke stroke);
  void Path(const TRect& bounds, GpPath* path);
  // Exclusive-or and the like are for device contexts alone.
  bool CombinesPixels() const;

  // Of one pass and one clip: it keeps what the context had when it was made.
  GpGraphicsOwner graphics_;
  HDC graphicsDC_;
  GpPenOwner pen_;
  GpBrushOwner brush_;
  std::vector<int> opacities_;  // before each BeginBlending
  bool antialias_ = true;
};

// GDI+ is started by the first such surface.
void StopChartGdiPlus();
