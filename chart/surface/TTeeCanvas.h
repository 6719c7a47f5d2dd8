#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "DeviceContexts.h"
#include "GdiPlus.h"
#include "Numbers.h"
#include "ObjectLink.h"
#include "Rect.h"
#include "Regions.h"
#include "TChartBrush.h"
#include "TTeeFont.h"

class TCanvas;
class TGraphic;

using TFloatPoint = GpPointF;

// The flat half of a drawing surface. Figures are filled with the brush or its gradient, then
// outlined with the pen; their right and bottom edges are exclusive. This one draws with the
// functions of device contexts; TGDIPlusCanvas overrides what it draws smoothly.
class TTeeCanvas : public TPersistent {
  CLASS(TTeeCanvas, TPersistent)
 public:
  // --- Where it draws, and with what ---
  // The canvas that it is attached to, whose pen, brush and font it uses.
  TCanvas* Canvas() const { return canvas_; }
  HDC Handle() const;
  TPen* Pen() const;
  TBrush* Brush() const;
  TFont* Font() const;

  // A hidden pen draws nothing.
  void AssignPen(TChartPen* pen) { AssignPenColor(pen, pen->Color()); }
  void AssignPenColor(TChartPen* pen, TColor color);
  // Whatever its Visible says.
  void AssignVisiblePenColor(TPen* pen, TColor color);
  void ClearPen();

  // Takes hatch, gradient and picture with it. The back colour lies between the lines of a hatch.
  void AssignBrushColors(TChartBrush* brush, TColor color, TColor backColor);
  // The brush's own colour lies between the lines.
  void AssignBrushWithColor(TChartBrush* brush, TColor color);
  void SolidBrush(TColor color);
  void ClearBrush();
  // Of the brush; every new brush brings its own or hides it.
  TTeeGradient* Gradient();

  // Scaled by the text zoom.
  void AssignFont(TTeeFont* font);

  // Of texts: whether their background is filled, and how.
  void SetBackMode(BackgroundMode value) { backMode_ = value; }
  void SetBackColor(TColor value) { backColor_ = value; }
  // TA_… flags: where the point lies in a text.
  int TextAlign() const { return textAlign_; }
  void SetTextAlign(int value) { textAlign_ = value; }

  // Everything in black and white.
  bool Monochrome() const { return monochrome_; }
  virtual void SetMonochrome(bool value) { monochrome_ = value; }

  // --- Texts ---
  virtual void TextOut(int x, int y, std::string_view text);
  // Degrees, counter-clockwise around the point.
  virtual void RotateLabel(int x, int y, double angle, std::string_view text);
  // With the font's shadow.
  int TextWidth(std::string_view text);
  int TextHeight(std::string_view text);
  int FontHeight() { return TextHeight("W"); }

  // --- Lines; the last point is where LineTo goes on ---
  void MoveTo(int x, int y) { position_ = {x, y}; }
  void LineTo(int x, int y) { Line(position_.X, position_.Y, x, y); }
  virtual void Line(int x0, int y0, int x1, int y1);
  void HorizLine(int x0, int x1, int y) { Line(x0, y, x1, y); }
  void VertLine(int x, int y0, int y1) { Line(x, y0, x, y1); }
  virtual void Polyline(std::span<const TPoint> points);
  virtual void PolylineFloat(std::span<const TFloatPoint> points);
  virtual void SetPixel(int x, int y, TColor color);
  // Angles in degrees, counter-clockwise from the right.
  virtual void ArcByAngles(const TRect& rect, double startAngle, double endAngle);

  // --- Figures ---
  virtual void FillRect(const TRect& rect);
  virtual void Rectangle(const TRect& rect);
  virtual void RoundRect(const TRect& rect, int cornerWidth, int cornerHeight);
  virtual void Ellipse(const TRect& rect);
  virtual void Polygon(std::span<const TPoint> points);
  virtual void PolygonFloat(std::span<const TFloatPoint> points);
  virtual void PieByAngles(const TRect& rect, double startAngle, double endAngle);
  // Part of a ring, in radians; the hole is a percentage of the radius.
  virtual void Donut(TPoint center, int radiusX, int radiusY, double startAngle, double endAngle,
                     double holePercent);
  void GradientFill(const TRect& rect, TColor startColor, TColor endColor,
                    TGradientDirection direction, int balance = 50, int radialX = 0,
                    int radialY = 0);
  // Shrinks the rectangle to its inside.
  void Frame3D(TRect& rect, TColor topLeft, TColor bottomRight, int width);

  // --- Pictures; nothing for nil or an empty one ---
  virtual void Draw(int x, int y, TGraphic* graphic);
  virtual void StretchDraw(const TRect& rect, TGraphic* graphic);

  // --- Clips; they nest. Use SurfaceClip ---
  void ClipToRectangle(const TRect& rect);
  void ClipToRoundRect(const TRect& rect, int cornerWidth, int cornerHeight);
  void ClipToEllipse(const TRect& rect);
  void ClipToPolygon(std::span<const TPoint> points, bool exclude = false);
  void UnClip();

  // --- Semi-transparent drawing, 0 to 100 percent; it nests. Use SurfaceBlending ---
  virtual void BeginBlending(const TRect& rect, int transparency);
  virtual void EndBlending();

 protected:
  void Destroy() override;
  void Attach(TCanvas* canvas);
  // The context has another clip.
  virtual void ClipChanged() {}

  // What the last pen had beyond the canvas's own one.
  struct PenLook {
    TPenEndStyle endStyle = esRound;
    TPenJoinStyle joinStyle = jsRound;
  };
  const PenLook& LastPen() const { return penLook_; }
  bool HasPen() const;
  bool HasBrush() const;
  bool FillsGradient() const { return gradient_ && gradient_->Visible(); }
  // Between the lines of a hatch; clNone shows what is there.
  TColor HatchBackground() const { return hatchBackground_; }
  // The colour itself, or in a monochrome view black or white.
  TColor Shown(TColor color, TColor monochrome) const { return monochrome_ ? monochrome : color; }
  // Of all that is drawn: below 255 while blending.
  int Opacity() const { return opacity_; }
  void SetOpacity(int value) { opacity_ = value; }
  // For pictures, which have no opacity of their own: what was behind them comes back in part.
  template <class Body>
  void DrawInPart(const TRect& rect, Body body) {
    if (opacity_ == 255) return body();
    TTeeCanvas::BeginBlending(rect, Round(100 - opacity_ / 2.55));
    body();
    TTeeCanvas::EndBlending();
  }
  void SetFontScale(int percent) { fontScale_ = percent; }
  static std::vector<TPoint> RingPoints(TPoint center, int radiusX, int radiusY, double startAngle,
                                        double endAngle, double holePercent);

 private:
  TSize TextSize(std::string_view text);
  static TPoint DeviceOrigin(HDC dc);
  HDC StrokeContext();
  template <class Outline>
  void DrawFigure(const TRect& bounds, HRGN region, Outline outline);
  void Clip(HRGN region, RegionCombination how);
  void DrawTextAt(int x, int y, std::string_view text);

  // Semi-transparent drawing, and what was there before it.
  struct Blend {
    TRect rect;
    int transparency;
    Owned<TBitmap> behind;
  };

  TCanvas* canvas_ = nullptr;
  ObjectLink<TTeeFont> chartFont_;
  TTeeGradient* gradient_ = nullptr;
  TBitmap* brushPicture_ = nullptr;
  PenLook penLook_;
  TColor hatchBackground_ = clNone;
  TPoint position_;
  BackgroundMode backMode_ = TRANSPARENT;
  TColor backColor_ = clWhite;
  int textAlign_ = TA_LEFT;
  int fontScale_ = 100;
  int opacity_ = 255;
  bool monochrome_ = false;
  std::vector<HRGN> clips_;  // as they were before each one; nil: none
  std::vector<Blend> blends_;
};

class [[nodiscard]] SurfaceClip {
 public:
  SurfaceClip(TTeeCanvas* canvas, const TRect& rect) : canvas_(canvas) {
    canvas->ClipToRectangle(rect);
  }
  ~SurfaceClip() { canvas_->UnClip(); }
  SurfaceClip(const SurfaceClip&) = delete;
  SurfaceClip& operator=(const SurfaceClip&) = delete;

 private:
  TTeeCanvas* canvas_;
};

// Pen, brush and gradient come back when the scope ends.
class [[nodiscard]] SurfaceLook {
 public:
  explicit SurfaceLook(TTeeCanvas* canvas);
  ~SurfaceLook();
  SurfaceLook(const SurfaceLook&) = delete;
  SurfaceLook& operator=(const SurfaceLook&) = delete;

 private:
  TTeeCanvas* canvas_;
  Owned<TPen> pen_ = MakeOwned<TPen>();
  Owned<TBrush> brush_ = MakeOwned<TBrush>();
  Owned<TTeeGradient> gradient_ = MakeOwned<TTeeGradient>();
};

// Transparency 0 changes nothing.
class [[nodiscard]] SurfaceBlending {
 public:
  SurfaceBlending(TTeeCanvas* canvas, const TRect& rect, int transparency)
      : canvas_(transparency > 0 ? canvas : nullptr) {
    if (canvas_) canvas_->BeginBlending(rect, transparency);
  }
  ~SurfaceBlending() {
    if (canvas_) canvas_->EndBlending();
  }
  SurfaceBlending(const SurfaceBlending&) = delete;
  SurfaceBlending& operator=(const SurfaceBlending&) = delete;

 private:
  TTeeCanvas* canvas_;
};
