#include "TGDIPlusCanvas.h"

#include <cmath>
#include <numbers>

#include "ChartGeometry.h"
#include "Numbers.h"
#include "TBitmap.h"
#include "TCanvas.h"

namespace {

std::uintptr_t startToken = 0;

}  // namespace

bool TGDIPlusCanvas::IsAvailable() {
  return startToken || GdiplusStartup(&startToken) == gpOk;
}

void StopChartGdiPlus() {
  if (startToken) GdiplusShutdown(std::exchange(startToken, 0));
}

void TGDIPlusCanvas::Destroy() {
  graphics_.Free();
  pen_.Free();
  brush_.Free();
  opacities_.clear();
}

void TGDIPlusCanvas::SetAntialias(bool value) {
  if (!Store(antialias_, value)) return;
  graphics_.Free();
  InvalidateBuffer();
  if (View3DOptions()) View3DOptions()->OnChange(View3DOptions());
}

TTeeCanvas3D* TGDIPlusCanvas::Twin() {
  TTeeCanvas3D* twin = Inherited::Twin();
  static_cast<TGDIPlusCanvas*>(twin)->antialias_ = antialias_;
  return twin;
}

TRect TGDIPlusCanvas::InitWindow(TCanvas* canvas, TView3DOptions* options, bool view3D,
                                 const TRect& rect) {
  graphics_.Free();
  return Inherited::InitWindow(canvas, options, view3D, rect);
}

void TGDIPlusCanvas::ShowImage() {
  graphics_.Free();
  Inherited::ShowImage();
}

GpGraphics* TGDIPlusCanvas::Graphics() {
  const HDC dc = Handle();
  if (graphics_ && graphicsDC_ == dc) return graphics_;
  graphicsDC_ = dc;
  IsAvailable();
  graphics_.Make(&GdipCreateFromHDC, dc);
  if (const GpStatus status = graphics_.LastStatus()) throw Exception(IntToStr(status));
  GdipSetSmoothingMode(graphics_, antialias_ ? gpSmoothingHighQuality : gpSmoothingHighSpeed);
  GdipSetPageUnit(graphics_, gpUnitPixel);
  return graphics_;
}

bool TGDIPlusCanvas::CombinesPixels() const {
  return Pen()->Mode() != pmCopy;
}

// --- Pens and brushes ---

ARGB TGDIPlusCanvas::Color(TColor color, int transparency) const {
  const COLORREF rgb = color == clNone ? 0xFFFFFF : ColorToRGB(color);
  const int alpha = Round(Opacity() * (100 - transparency) * 0.01);
  return static_cast<ARGB>(alpha) << 24 | static_cast<ARGB>(GetRValue(rgb)) << 16 |
         static_cast<ARGB>(GetGValue(rgb)) << 8 | GetBValue(rgb);
}

GpPen* TGDIPlusCanvas::StrokePen() {
  const TPen* pen = Pen();
  constexpr struct {
    int end;
    int dash;
  } kCaps[] = {{gpCapRound, gpCapRound}, {gpCapSquare, gpCapTriangle}, {gpCapFlat, gpCapFlat}};
  constexpr int kJoins[] = {gpJoinRound, gpJoinBevel, gpJoinMiter};
  if (!pen_) pen_.Make(&GdipCreatePen1, ARGB{0}, 1.0f, int{gpUnitWorld});
  // One pixel has no shape of its ends that anybody sees; its dashes stay crisp when flat.
  const auto cap = kCaps[pen->Width() > 1 ? LastPen().endStyle : esFlat];
  GdipSetPenColor(pen_, Color(pen->Color()));
  GdipSetPenWidth(pen_, static_cast<float>(pen->Width()));
  GdipSetPenDashStyle(pen_, pen->Style() <= psDashDotDot ? int{pen->Style()} : int{gpDashSolid});
  GdipSetPenLineCap197819(pen_, cap.end, cap.end, cap.dash);
  GdipSetPenLineJoin(pen_, kJoins[LastPen().joinStyle]);
  return pen_;
}

GpBrush* TGDIPlusCanvas::FillBrush(const TRect& bounds) {
  const TBrush* brush = Brush();
  if (brush->Bitmap()) {
    GpImageOwner image;
    image.Make(&GdipCreateBitmapFromHBITMAP, brush->Bitmap()->Handle());
    brush_.Make(&GdipCreateTexture, static_cast<GpImage*>(image), int{gpWrapTile});
  } else if (FillsGradient()) {
    const TRect& target = Gradient()->Target();
    MakeGradientBrush(target.IsEmpty() ? bounds : target);
  } else if (brush->Style() > bsClear) {
    const ARGB back = HatchBackground() == clNone ? 0 : Color(HatchBackground());
    brush_.Make(&GdipCreateHatchBrush, brush->Style() - int{bsHorizontal}, Color(brush->Color()),
                back);
  } else {
    brush_.Make(&GdipCreateSolidFill, Color(brush->Color()));
  }
  return brush_;
}

void TGDIPlusCanvas::MakeGradientBrush(const TRect& bounds) {
  const TTeeGradient& gradient = *Gradient();
  const TGradientDirection direction = gradient.Direction();
  const bool isRadial = direction == gdFromCenter || direction == gdRadial;
  const GpRect box{bounds.Left, bounds.Top, std::max(bounds.Width(), 1),
                   std::max(bounds.Height(), 1)};
  if (isRadial) {
    MakeRadialBrush(bounds);
  } else if (gradient.Angle()) {
    brush_.Make(&GdipCreateLineBrushFromRectWithAngleI, &box, ARGB{0}, ARGB{0},
                static_cast<float>(gradient.Angle() + 90), false, int{gpWrapTile});
  } else {
    const auto mode = [direction] {
      switch (direction) {
        case gdLeftRight:
        case gdRightLeft:
          return gpGradientHorizontal;
        case gdFromTopLeft:
        case gdDiagonalDown:
          return gpGradientForwardDiagonal;
        case gdFromBottomLeft:
        case gdDiagonalUp:
          return gpGradientBackwardDiagonal;
        default:
          return gpGradientVertical;
      }
    };
    brush_.Make(&GdipCreateLineBrushFromRectI, &box, ARGB{0}, ARGB{0}, int{mode()},
                int{gpWrapTile});
  }
  std::vector<ARGB> colors;
  std::vector<float> positions;
  for (const ColorStop& stop : gradient.StopsAsSeen()) {
    colors.push_back(Color(stop.color, stop.transparency));
    positions.push_back(static_cast<float>(stop.offset));
  }
  const auto set = isRadial ? &GdipSetPathGradientPresetBlend : &GdipSetLinePresetBlend;
  brush_.Keep(set(brush_, colors.data(), positions.data(), static_cast<int>(colors.size())));
}

void TGDIPlusCanvas::MakeRadialBrush(const TRect& bounds) {
  GpPathOwner path;
  path.Make(&GdipCreatePath, int{gpFillAlternate});
  if (Gradient()->Direction() == gdFromCenter) {
    GdipAddPathRectangleI(path, bounds.Left, bounds.Top, bounds.Width() + 1, bounds.Height() + 1);
  } else {
    // Around the rectangle: its corners are part of it.
    const int dx = bounds.Width() / 4 + 1;
    const int dy = bounds.Height() / 4 + 1;
    GdipAddPathEllipseI(path, bounds.Left - dx, bounds.Top - dy, bounds.Width() + 2 * dx,
                        bounds.Height() + 2 * dy);
  }
  brush_.Make(&GdipCreatePathGradientFromPath, static_cast<const GpPath*>(path));
  const TPoint center{(bounds.Left + bounds.Right) / 2 + Gradient()->RadialX(),
                      (bounds.Top + bounds.Bottom) / 2 + Gradient()->RadialY()};
  brush_.Keep(GdipSetPathGradientCenterPointI(brush_, &center));
}

// --- Lines ---

void TGDIPlusCanvas::Line(int x0, int y0, int x1, int y1) {
  if (CombinesPixels()) return Inherited::Line(x0, y0, x1, y1);
  MoveTo(x1, y1);
  if (HasPen()) GdipDrawLineI(Graphics(), StrokePen(), x0, y0, x1, y1);
}

void TGDIPlusCanvas::Polyline(std::span<const TPoint> points) {
  if (HasPen())
    GdipDrawLinesI(Graphics(), StrokePen(), points.data(), static_cast<int>(points.size()));
}

void TGDIPlusCanvas::PolylineFloat(std::span<const TFloatPoint> points) {
  if (HasPen())
    GdipDrawLines(Graphics(), StrokePen(), points.data(), static_cast<int>(points.size()));
}

void TGDIPlusCanvas::SetPixel(int x, int y, TColor color) {
  GpBrushOwner brush;
  brush.Make(&GdipCreateSolidFill, Color(Shown(color, clBlack)));
  GdipFillRectangleI(Graphics(), brush, x, y, 1, 1);
}

void TGDIPlusCanvas::ArcByAngles(const TRect& rect, double startAngle, double endAngle) {
  if (!HasPen()) return;
  GdipDrawArcI(Graphics(), StrokePen(), rect.Left, std::min(rect.Top, rect.Bottom),
               std::abs(rect.Width()), std::abs(rect.Height()), static_cast<float>(-startAngle),
               static_cast<float>(startAngle - endAngle));
}

// --- Figures ---

template <class Fill>
void TGDIPlusCanvas::FillInside(const TRect& bounds, Fill fill) {
  if (!HasBrush()) return;
  const auto draw = [&] { fill(Graphics(), FillBrush(bounds)); };
  if (Brush()->Bitmap())
    DrawInPart(bounds, draw);
  else
    draw();
}

template <class Fill, class Stroke>
void TGDIPlusCanvas::Figure(const TRect& bounds, Fill fill, Stroke stroke) {
  FillInside(bounds, fill);
  if (HasPen()) stroke(Graphics(), StrokePen());
}

void TGDIPlusCanvas::Path(const TRect& bounds, GpPath* path) {
  Figure(
      bounds, [&](GpGraphics* graphics, GpBrush* brush) { GdipFillPath(graphics, brush, path); },
      [&](GpGraphics* graphics, GpPen* pen) { GdipDrawPath(graphics, pen, path); });
}

void TGDIPlusCanvas::FillRect(const TRect& rect) {
  if (rect.IsEmpty()) return;
  FillInside(rect, [&](GpGraphics* graphics, GpBrush* brush) {
    GdipFillRectangleI(graphics, brush, rect.Left, rect.Top, rect.Width(), rect.Height());
  });
}

void TGDIPlusCanvas::Rectangle(const TRect& rect) {
  if (CombinesPixels()) return Inherited::Rectangle(rect);
  const int left = std::min(rect.Left, rect.Right - 1);
  const int top = std::min(rect.Top, rect.Bottom - 1);
  const int width = std::abs(rect.Width() - 1);
  const int height = std::abs(rect.Height() - 1);
  Figure(
      rect,
      [&](GpGraphics* graphics, GpBrush* brush) {
        GdipFillRectangleI(graphics, brush, left, top, width, height);
      },
      [&](GpGraphics* graphics, GpPen* pen) {
        GdipDrawRectangleI(graphics, pen, left, top, width, height);
      });
}

void TGDIPlusCanvas::RoundRect(const TRect& rect, int cornerWidth, int cornerHeight) {
  const int width = rect.Width() - 1;
  const int height = rect.Height() - 1;
  const int rx = cornerWidth / 2;
  const int ry = cornerHeight / 2;
  if (rx <= 0 || ry <= 0) return Rectangle(rect);
  if (width < 2 * rx || height < 2 * ry) return Ellipse(rect);
  GpPathOwner path;
  path.Make(&GdipCreatePath, int{gpFillAlternate});
  const int right = rect.Left + width - 2 * rx;
  const int bottom = rect.Top + height - 2 * ry;
  GdipAddPathArcI(path, right, rect.Top, 2 * rx, 2 * ry, 270, 90);
  GdipAddPathArcI(path, right, bottom, 2 * rx, 2 * ry, 0, 90);
  GdipAddPathArcI(path, rect.Left, bottom, 2 * rx, 2 * ry, 90, 90);
  GdipAddPathArcI(path, rect.Left, rect.Top, 2 * rx, 2 * ry, 180, 90);
  GdipClosePathFigure(path);
  Path(rect, path);
}

void TGDIPlusCanvas::Ellipse(const TRect& rect) {
  const int width = rect.Width() - 1;
  const int height = rect.Height() - 1;
  Figure(
      rect,
      [&](GpGraphics* graphics, GpBrush* brush) {
        GdipFillEllipseI(graphics, brush, rect.Left, rect.Top, width, height);
      },
      [&](GpGraphics* graphics, GpPen* pen) {
        GdipDrawEllipseI(graphics, pen, rect.Left, rect.Top, width, height);
      });
}

void TGDIPlusCanvas::Polygon(std::span<const TPoint> points) {
  const int count = static_cast<int>(points.size());
  Figure(
      PolygonBoundsRect(points),
      [&](GpGraphics* graphics, GpBrush* brush) {
        GdipFillPolygonI(graphics, brush, points.data(), count, gpFillAlternate);
      },
      [&](GpGraphics* graphics, GpPen* pen) {
        GdipDrawPolygonI(graphics, pen, points.data(), count);
      });
}

void TGDIPlusCanvas::PolygonFloat(std::span<const TFloatPoint> points) {
  if (points.empty()) return;
  TRect bounds{Floor(points[0].X), Floor(points[0].Y), Ceil(points[0].X), Ceil(points[0].Y)};
  for (const TFloatPoint& point : points)
    bounds = {std::min(bounds.Left, Floor(point.X)), std::min(bounds.Top, Floor(point.Y)),
              std::max(bounds.Right, Ceil(point.X)), std::max(bounds.Bottom, Ceil(point.Y))};
  const int count = static_cast<int>(points.size());
  Figure(
      bounds,
      [&](GpGraphics* graphics, GpBrush* brush) {
        GdipFillPolygon(graphics, brush, points.data(), count, gpFillAlternate);
      },
      [&](GpGraphics* graphics, GpPen* pen) {
        GdipDrawPolygon(graphics, pen, points.data(), count);
      });
}

void TGDIPlusCanvas::PieByAngles(const TRect& rect, double startAngle, double endAngle) {
  if (endAngle == 0) endAngle = 360;
  const double sweep = endAngle - startAngle + (endAngle < startAngle ? 360 : 0);
  const auto start = static_cast<float>(360 - startAngle - sweep);
  const auto angle = static_cast<float>(sweep);
  Figure(
      rect,
      [&](GpGraphics* graphics, GpBrush* brush) {
        GdipFillPieI(graphics, brush, rect.Left, rect.Top, rect.Width(), rect.Height(), start,
                     angle);
      },
      [&](GpGraphics* graphics, GpPen* pen) {
        GdipDrawPieI(graphics, pen, rect.Left, rect.Top, rect.Width(), rect.Height(), start, angle);
      });
}

void TGDIPlusCanvas::Donut(TPoint center, int radiusX, int radiusY, double startAngle,
                           double endAngle, double holePercent) {
  const double degree = std::numbers::pi / 180;
  const auto from = static_cast<float>(360 - startAngle / degree);
  const auto to = static_cast<float>(360 - endAngle / degree);
  const auto arc = [&](GpPath* path, double scale, float start, float sweep) {
    const auto rx = static_cast<float>(radiusX * scale);
    const auto ry = static_cast<float>(radiusY * scale);
    GdipAddPathArc(path, static_cast<float>(center.X) - rx, static_cast<float>(center.Y) - ry,
                   2 * rx, 2 * ry, start, sweep);
  };
  GpPathOwner path;
  path.Make(&GdipCreatePath, int{gpFillAlternate});
  arc(path, 1, from, to - from);
  arc(path, holePercent / 100, to, from - to);
  GdipClosePathFigure(path);
  Path({center.X - radiusX, center.Y - radiusY, center.X + radiusX, center.Y + radiusY}, path);
}

// --- Blending: every colour has its part of transparency ---

void TGDIPlusCanvas::BeginBlending(const TRect& rect, int transparency) {
  opacities_.push_back(Opacity());
  const int part = Round((100 - std::clamp(transparency, 0, 100)) * 255 / 100.0);
  SetOpacity((Opacity() * part + 127) / 255);
}

void TGDIPlusCanvas::EndBlending() {
  if (opacities_.empty()) return;
  SetOpacity(opacities_.back());
  opacities_.pop_back();
}
