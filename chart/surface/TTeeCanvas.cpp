#include "TTeeCanvas.h"

#include <cmath>
#include <numbers>

#include "Blits.h"
#include "ChartGeometry.h"
#include "Clipping.h"
#include "Edges.h"
#include "Figures.h"
#include "Fills.h"
#include "GradientPixels.h"
#include "Guards.h"
#include "Numbers.h"
#include "SavedDC.h"
#include "SolidBrush.h"
#include "TCanvas.h"
#include "TextEffects.h"
#include "TextOutput.h"

void TTeeCanvas::Destroy() {
  Free(gradient_);
  Free(brushPicture_);
  for (HRGN clip : clips_) DeleteObject(clip);
  clips_.clear();  // guards of a pass that has lost its panel find nothing to end
  blends_.clear();
}

void TTeeCanvas::Attach(TCanvas* canvas) {
  canvas_ = canvas;
  if (gradient_) gradient_->Hide();
}

HDC TTeeCanvas::Handle() const {
  return canvas_->Handle();
}

TPen* TTeeCanvas::Pen() const {
  return canvas_->Pen();
}

TBrush* TTeeCanvas::Brush() const {
  return canvas_->Brush();
}

TFont* TTeeCanvas::Font() const {
  return canvas_->Font();
}

// --- Pens and brushes ---

bool TTeeCanvas::HasPen() const {
  return Pen()->Style() != psClear;
}

bool TTeeCanvas::HasBrush() const {
  return Brush()->Style() != bsClear;
}

void TTeeCanvas::AssignPenColor(TChartPen* pen, TColor color) {
  if (pen->Visible())
    AssignVisiblePenColor(pen, color);
  else
    ClearPen();
}

void TTeeCanvas::AssignVisiblePenColor(TPen* pen, TColor color) {
  const auto* chartPen = Cast<TChartPen>(pen);
  penLook_ = chartPen ? PenLook{chartPen->EndStyle(), chartPen->JoinStyle()} : PenLook{};
  const TPenStyle style = chartPen && chartPen->SmallDots() ? psDot : pen->Style();
  color = Shown(color, clBlack);
  if (pen->Width() > 1 && style != psClear) {
    // Only such pens have dashes and ends of their own at this width.
    constexpr PenCap kCaps[] = {PS_ENDCAP_ROUND, PS_ENDCAP_SQUARE, PS_ENDCAP_FLAT};
    constexpr PenJoin kJoins[] = {PS_JOIN_ROUND, PS_JOIN_BEVEL, PS_JOIN_MITER};
    Pen()->SetHandle(ExtCreatePen({static_cast<PenStyle>(style), pen->Width(), ColorToRGB(color)},
                                  kCaps[penLook_.endStyle], kJoins[penLook_.joinStyle]));
  } else {
    Pen()->SetColor(color);
    Pen()->SetStyle(style);
    Pen()->SetWidth(pen->Width());
  }
  Pen()->SetMode(pen->Mode());
}

void TTeeCanvas::ClearPen() {
  Pen()->SetStyle(psClear);
}

void TTeeCanvas::AssignBrushColors(TChartBrush* brush, TColor color, TColor backColor) {
  SolidBrush(color);
  Brush()->SetStyle(brush->Style());
  hatchBackground_ = backColor == clDefault ? clNone : Shown(backColor, clWhite);
  if (brush->HasGradient()) Gradient()->Assign(brush->Gradient());
  if (!brush->HasImage()) return;
  if (!brushPicture_) brushPicture_ = New<TBitmap>();
  brushPicture_->Assign(brush->Image()->FilteredGraphic());
  Brush()->SetBitmap(brushPicture_);
}

void TTeeCanvas::AssignBrushWithColor(TChartBrush* brush, TColor color) {
  AssignBrushColors(brush, color, brush->Color());
}

void TTeeCanvas::SolidBrush(TColor color) {
  if (gradient_) gradient_->Hide();
  Brush()->SetBitmap(nullptr);
  Brush()->SetColor(Shown(color, clWhite));
  Brush()->SetStyle(bsSolid);
}

void TTeeCanvas::ClearBrush() {
  if (gradient_) gradient_->Hide();
  Brush()->SetBitmap(nullptr);
  Brush()->SetStyle(bsClear);
}

TTeeGradient* TTeeCanvas::Gradient() {
  if (!gradient_) gradient_ = New<TTeeGradient>();
  return gradient_;
}

SurfaceLook::SurfaceLook(TTeeCanvas* canvas) : canvas_(canvas) {
  pen_->Assign(canvas->Pen());
  brush_->Assign(canvas->Brush());
  gradient_->Assign(canvas->Gradient());
}

SurfaceLook::~SurfaceLook() {
  canvas_->Pen()->Assign(pen_.get());
  canvas_->Brush()->Assign(brush_.get());
  canvas_->Gradient()->Assign(gradient_.get());
}

// --- Texts ---

void TTeeCanvas::AssignFont(TTeeFont* font) {
  Font()->Assign(font);
  if (fontScale_ != 100) Font()->SetHeight(MulDiv(font->Height(), fontScale_, 100));
  Font()->SetColor(Shown(font->Color(), clBlack));
  chartFont_ = font;
}

void TTeeCanvas::TextOut(int x, int y, std::string_view text) {
  if (!text.empty()) DrawTextAt(x, y, text);
}

void TTeeCanvas::RotateLabel(int x, int y, double angle, std::string_view text) {
  const int tenths = Round(std::fmod(angle, 360) * 10);
  if (tenths == 0) return TextOut(x, y, text);
  if (text.empty()) return;
  LOGFONT turned;
  GetObject(Font()->Handle(), turned);
  turned.lfEscapement = turned.lfOrientation = tenths;
  const HFONT font = CreateFontIndirect(turned);
  const HFONT level = SelectObject(Handle(), font);
  const ScopeExit back([this, font, level] {
    SelectObject(Handle(), level);
    DeleteObject(font);
  });
  DrawTextAt(x, y, text);
}

void TTeeCanvas::DrawTextAt(int x, int y, std::string_view text) {
  const HDC dc = Handle();
  const ScopeExit back([dc, align = ::SetTextAlign(dc, textAlign_)] { ::SetTextAlign(dc, align); });
  SetBkColor(dc, ColorToRGB(backColor_));
  SetBkMode(dc, backMode_);
  const TTeeFont* font = chartFont_.Get();
  const bool hasEffects = font && font->HasEffects();
  if (!hasEffects && opacity_ == 255) {
    ::TextOut(dc, x, y, text);
    return;
  }
  if (backMode_ == OPAQUE) TextMask(dc, {x, y}, text, OPAQUE).Draw(dc, backColor_, opacity_);
  const TextMask letters(dc, {x, y}, text);
  if (hasEffects) {
    for (const TTeeShadow* shadow : {font->VisibleShadow(), font->VisibleEmboss()}) {
      if (!shadow) continue;
      const int opacity = opacity_ * (100 - shadow->Transparency()) / 100;
      TextMask edge(dc, {x, y}, text);
      if (shadow->Smooth()) edge.Blur(shadow->SmoothBlur());
      edge.DrawMoved(dc, shadow->Offset(), shadow->Color(), opacity);
    }
    if (const TChartPen* outLine = font->VisibleOutLine()) {
      TextMask edge(dc, {x, y}, text);
      edge.Widen((outLine->Width() + 1) / 2);
      edge.Draw(dc, outLine->Color(), opacity_);
    }
    if (const TTeeGradient* gradient = font->VisibleGradient())
      return letters.DrawGradient(dc, *gradient, opacity_);
  }
  letters.Draw(dc, Font()->Color(), opacity_);
}

int TTeeCanvas::TextWidth(std::string_view text) {
  const TTeeShadow* shadow = chartFont_ ? chartFont_->VisibleShadow() : nullptr;
  return TextSize(text).cx + (shadow ? std::abs(shadow->HorizSize()) : 0);
}

int TTeeCanvas::TextHeight(std::string_view text) {
  return TextSize(text).cy;
}

TSize TTeeCanvas::TextSize(std::string_view text) {
  // Also before there is a window to draw on.
  const HDC dc = MeasuringDC();
  const SavedDC saved(dc);
  SelectObject(dc, Font()->Handle());
  return GetTextExtentPoint32(dc, text);
}

// --- Lines ---

// Between dashes, and where a figure has only an outline, there is what was there.
HDC TTeeCanvas::StrokeContext() {
  const HDC dc = Handle();
  SetBkMode(dc, TRANSPARENT);
  return dc;
}

void TTeeCanvas::Line(int x0, int y0, int x1, int y1) {
  MoveTo(x1, y1);
  if (!HasPen()) return;
  const HDC dc = StrokeContext();
  MoveToEx(dc, x0, y0);
  ::LineTo(dc, x1, y1);
}

void TTeeCanvas::Polyline(std::span<const TPoint> points) {
  if (HasPen()) ::Polyline(StrokeContext(), points);
}

namespace {

std::vector<TPoint> Rounded(std::span<const TFloatPoint> points) {
  std::vector<TPoint> rounded;
  rounded.reserve(points.size());
  for (const TFloatPoint& point : points) rounded.push_back({Round(point.X), Round(point.Y)});
  return rounded;
}

// Counter-clockwise from the right, far outside of any box.
TPoint OnRay(const TRect& box, double degrees) {
  constexpr double kFar = 1 << 14;
  const double angle = degrees * std::numbers::pi / 180;
  return {(box.Left + box.Right) / 2 + Round(std::cos(angle) * kFar),
          (box.Top + box.Bottom) / 2 - Round(std::sin(angle) * kFar)};
}

}  // namespace

void TTeeCanvas::PolylineFloat(std::span<const TFloatPoint> points) {
  Polyline(Rounded(points));
}

void TTeeCanvas::SetPixel(int x, int y, TColor color) {
  ::SetPixel(Handle(), x, y, ColorToRGB(Shown(color, clBlack)));
}

void TTeeCanvas::ArcByAngles(const TRect& rect, double startAngle, double endAngle) {
  if (HasPen()) ::Arc(StrokeContext(), rect, OnRay(rect, startAngle), OnRay(rect, endAngle));
}

// --- Figures ---

// The region is the figure's inside, for a gradient.
template <class Outline>
void TTeeCanvas::DrawFigure(const TRect& bounds, HRGN region, Outline outline) {
  const ScopeExit end([region] { DeleteObject(region); });
  const HDC dc = Handle();
  const SavedDC saved(dc);
  if (FillsGradient() && HasBrush()) {
    const TRect& whole = gradient_->Target().IsEmpty() ? bounds : gradient_->Target();
    {
      const SavedDC clipped(dc);
      const TPoint origin = DeviceOrigin(dc);
      OffsetRgn(region, origin.X, origin.Y);
      ExtSelectClipRgn(dc, region, RGN_AND);
      const auto pixels = MakeOwned<TBitmap>();
      pixels->SetPixelFormat(pf32bit);
      TRect visible;
      GetClipBox(dc, visible);
      if (IntersectRect(visible, visible, bounds)) {
        pixels->SetSize(visible.Width(), visible.Height());
        DrawGradientPixels(pixels.get(), {visible.Left, visible.Top}, *gradient_, whole);
        AlphaBlend(dc, visible, pixels->Canvas()->Handle(),
                   {0, 0, visible.Width(), visible.Height()}, 255);
      }
    }
    SelectObject(dc, HollowBrush());
  }
  const bool isHatched = Brush()->Style() != bsSolid && hatchBackground_ != clNone;
  SetBkMode(dc, isHatched ? OPAQUE : TRANSPARENT);
  SetBkColor(dc, ColorToRGB(hatchBackground_));
  outline(dc);
}

void TTeeCanvas::FillRect(const TRect& rect) {
  if (!HasBrush()) return;
  DrawFigure(rect, CreateRectRgnIndirect(rect), [&](HDC dc) {
    if (!FillsGradient()) ::FillRect(dc, rect, Brush()->Handle());
  });
}

void TTeeCanvas::Rectangle(const TRect& rect) {
  DrawFigure(rect, CreateRectRgnIndirect(rect),
             [&](HDC dc) { ::Rectangle(dc, rect.Left, rect.Top, rect.Right, rect.Bottom); });
}

void TTeeCanvas::RoundRect(const TRect& rect, int cornerWidth, int cornerHeight) {
  const HRGN region = CreateRoundRectRgn(rect.Left, rect.Top, rect.Right + 1, rect.Bottom + 1,
                                         cornerWidth, cornerHeight);
  DrawFigure(rect, region, [&](HDC dc) {
    ::RoundRect(dc, rect.Left, rect.Top, rect.Right, rect.Bottom, cornerWidth, cornerHeight);
  });
}

void TTeeCanvas::Ellipse(const TRect& rect) {
  DrawFigure(rect, CreateEllipticRgn(rect.Left, rect.Top, rect.Right + 1, rect.Bottom + 1),
             [&](HDC dc) { ::Ellipse(dc, rect.Left, rect.Top, rect.Right, rect.Bottom); });
}

void TTeeCanvas::Polygon(std::span<const TPoint> points) {
  if (points.size() < 2) return;
  DrawFigure(PolygonBoundsRect(points), CreatePolygonRgn(points, ALTERNATE),
             [&](HDC dc) { ::Polygon(dc, points); });
}

void TTeeCanvas::PolygonFloat(std::span<const TFloatPoint> points) {
  Polygon(Rounded(points));
}

void TTeeCanvas::PieByAngles(const TRect& rect, double startAngle, double endAngle) {
  constexpr double kDegree = std::numbers::pi / 180;
  const double end = endAngle > startAngle ? endAngle : endAngle + 360;
  const auto piece =
      RingPoints({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2}, rect.Width() / 2,
                 rect.Height() / 2, startAngle * kDegree, end * kDegree, 0);
  DrawFigure(rect, CreatePolygonRgn(piece, ALTERNATE),
             [&](HDC dc) { ::Pie(dc, rect, OnRay(rect, startAngle), OnRay(rect, endAngle)); });
}

void TTeeCanvas::Donut(TPoint center, int radiusX, int radiusY, double startAngle, double endAngle,
                       double holePercent) {
  Polygon(RingPoints(center, radiusX, radiusY, startAngle, endAngle, holePercent));
}

std::vector<TPoint> TTeeCanvas::RingPoints(TPoint center, int radiusX, int radiusY,
                                           double startAngle, double endAngle, double holePercent) {
  constexpr int kSteps = 64;
  std::vector<TPoint> points;
  const auto add = [&](double angle, double scale) {
    points.push_back({center.X + Round(radiusX * scale * std::cos(angle)),
                      center.Y - Round(radiusY * scale * std::sin(angle))});
  };
  const double step = (endAngle - startAngle) / kSteps;
  for (int i = 0; i <= kSteps; ++i) add(startAngle + i * step, 1);
  for (int i = kSteps; i >= 0; --i) add(startAngle + i * step, holePercent / 100);
  return points;
}

void TTeeCanvas::GradientFill(const TRect& rect, TColor startColor, TColor endColor,
                              TGradientDirection direction, int balance, int radialX, int radialY) {
  SolidBrush(startColor);
  const auto gradient = MakeOwned<TTeeGradient>();
  gradient->SetStartColor(startColor);
  gradient->SetEndColor(endColor);
  gradient->SetDirection(direction);
  gradient->SetBalance(balance);
  gradient->SetRadialX(radialX);
  gradient->SetRadialY(radialY);
  gradient->Show();
  Gradient()->Assign(gradient.get());
  FillRect(rect);
  Gradient()->Hide();
}

void TTeeCanvas::Frame3D(TRect& rect, TColor topLeft, TColor bottomRight, int width) {
  for (int i = 0; i < width && !rect.IsEmpty(); ++i) {
    const auto side = [this](const TRect& line, TColor color) {
      const ::SolidBrush brush(ColorToRGB(color));
      ::FillRect(Handle(), line, brush);
    };
    side({rect.Left, rect.Top, rect.Right - 1, rect.Top + 1}, topLeft);
    side({rect.Left, rect.Top, rect.Left + 1, rect.Bottom - 1}, topLeft);
    side({rect.Left, rect.Bottom - 1, rect.Right, rect.Bottom}, bottomRight);
    side({rect.Right - 1, rect.Top, rect.Right, rect.Bottom}, bottomRight);
    InflateRect(rect, -1, -1);
  }
}

// --- Pictures ---

void TTeeCanvas::Draw(int x, int y, TGraphic* graphic) {
  if (graphic) StretchDraw(Bounds(x, y, graphic->Width(), graphic->Height()), graphic);
}

void TTeeCanvas::StretchDraw(const TRect& rect, TGraphic* graphic) {
  if (!graphic || graphic->IsEmpty()) return;
  SetStretchBltMode(Handle(), HALFTONE);
  DrawInPart(rect, [&] { canvas_->StretchDraw(rect, graphic); });
}

// --- Clips ---

// In the pixels of the context's target, as clips are.
TPoint TTeeCanvas::DeviceOrigin(HDC dc) {
  const TPoint window = GetWindowOrgEx(dc);
  const TPoint viewport = GetViewportOrgEx(dc);
  return viewport - window;
}

void TTeeCanvas::Clip(HRGN region, RegionCombination how) {
  const HDC dc = Handle();
  HRGN former = CreateRectRgnIndirect({});
  if (GetClipRgn(dc, former) != 1) {
    DeleteObject(former);
    former = nullptr;
  }
  clips_.push_back(former);
  const TPoint origin = DeviceOrigin(dc);
  OffsetRgn(region, origin.X, origin.Y);
  ExtSelectClipRgn(dc, region, how);
  DeleteObject(region);
  ClipChanged();
}

void TTeeCanvas::ClipToRectangle(const TRect& rect) {
  Clip(CreateRectRgnIndirect(rect), RGN_AND);
}

void TTeeCanvas::ClipToRoundRect(const TRect& rect, int cornerWidth, int cornerHeight) {
  if (cornerWidth <= 0 && cornerHeight <= 0) return ClipToRectangle(rect);
  Clip(CreateRoundRectRgn(rect.Left, rect.Top, rect.Right + 1, rect.Bottom + 1, cornerWidth,
                          cornerHeight),
       RGN_AND);
}

void TTeeCanvas::ClipToEllipse(const TRect& rect) {
  Clip(CreateEllipticRgn(rect.Left, rect.Top, rect.Right + 1, rect.Bottom + 1), RGN_AND);
}

void TTeeCanvas::ClipToPolygon(std::span<const TPoint> points, bool exclude) {
  Clip(CreatePolygonRgn(points, ALTERNATE), exclude ? RGN_DIFF : RGN_AND);
}

void TTeeCanvas::UnClip() {
  if (clips_.empty()) return;
  SelectClipRgn(Handle(), clips_.back());
  DeleteObject(clips_.back());
  clips_.pop_back();
  ClipChanged();
}

// --- Blending ---

void TTeeCanvas::BeginBlending(const TRect& rect, int transparency) {
  Blend blend{rect, std::clamp(transparency, 0, 100), MakeOwned<TBitmap>()};
  if (!rect.IsEmpty()) {
    blend.behind->SetPixelFormat(pf24bit);
    blend.behind->SetSize(rect.Width(), rect.Height());
    BitBlt(blend.behind->Canvas()->Handle(), 0, 0, rect.Width(), rect.Height(), Handle(), rect.Left,
           rect.Top, SRCCOPY);
  }
  blends_.push_back(std::move(blend));
}

void TTeeCanvas::EndBlending() {
  if (blends_.empty()) return;
  const Blend blend = std::move(blends_.back());
  blends_.pop_back();
  if (blend.rect.IsEmpty()) return;
  // What was there comes back in part.
  AlphaBlend(Handle(), blend.rect, blend.behind->Canvas()->Handle(),
             {0, 0, blend.rect.Width(), blend.rect.Height()},
             static_cast<std::uint8_t>(Round(blend.transparency * 2.55)));
}
