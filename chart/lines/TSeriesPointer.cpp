#include "TSeriesPointer.h"

#include <array>

#include "ChartStrings.h"
#include "CopyPublished.h"
#include "Published.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TSeriesPointer::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Brush),
      PROPERTY(Dark3D).Default(true),
      PROPERTY(Depth).Default(0),
      PROPERTY(Draw3D).Default(true),
      PROPERTY(Emboss).Stored<&TSeriesPointer::HasEmboss>(),
      PROPERTY(Gradient).NotStored(),
      PROPERTY(HorizSize).Default(4),
      PROPERTY(InflateMargins).NoDefault(),
      PROPERTY(Pen),
      PROPERTY(Shadow).Stored<&TSeriesPointer::HasShadow>(),
      PROPERTY(Style).Default(psRectangle),
      PROPERTY(Transparency).Default(0),
      PROPERTY(VertSize).Default(4),
      PROPERTY(Visible).Stored<&TSeriesPointer::IsVisibleStored>(),
  };
  return items;
}

void TSeriesPointer::Create(TChartSeries* series) {
  Inherited::Create();
  series_ = series;
  if (series) AttachToPanel(series->ParentChart());
}

void TSeriesPointer::Destroy() {
  shadow_.Free();
  emboss_.Free();
}

void TSeriesPointer::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

void TSeriesPointer::SetSize(int& size, int value) {
  if (value <= 0) throw ChartException(kPointerSizeRange);
  StoreValue(size, value);
}

void TSeriesPointer::WidenMargins(int& first, int& second, bool isHorizontal) const {
  if (!Visible() || !inflateMargins_) return;
  const int room = (isHorizontal ? horizSize_ : vertSize_) + 1;
  first = std::max(first, room);
  second = std::max(second, room);
}

double TSeriesPointer::SolidShare() const {
  switch (style_) {
    case psRectangle:
      return 1;
    case psCircle:
    case psHexagon:
      return 0.6;
    case psDiamond:
      return 0.5;
    case psTriangle:
    case psDownTriangle:
    case psLeftTriangle:
    case psRightTriangle:
      return 0.3;
    default:
      return 0;
  }
}

void TSeriesPointer::PrepareCanvas(TColor color) {
  TTeeCanvas3D* canvas = Surface();
  canvas->AssignPenColor(Pen(), Pen()->Color() == clDefault ? color : Pen()->Color());
  TColor fill = Brush()->Color();
  if (fill == clDefault) fill = Brush()->Style() == bsSolid ? color : Brush()->BackColor();
  canvas->AssignBrushColors(Brush(), fill, color);
  if (followsPointColor_ && Brush()->HasGradient()) canvas->Gradient()->SetEndColor(color);
}

void TSeriesPointer::Draw(int x, int y, TColor color, TSeriesPointerStyle style) {
  if (style == psNothing || style == psVisual) return;
  int z0 = series_->NearZ();
  int z1 = series_->FarZ();
  if (depth_ != 0) {
    const int half = z0 > z1 ? -depth_ : depth_;
    z0 = series_->MiddleZ() - half;
    z1 = series_->MiddleZ() + half;
  }
  DrawSymbol(x, y, z0, z1, draw3D_ && ParentPanel()->View3D(), color, style);
}

void TSeriesPointer::DrawFlat(int x, int y, int z, TColor color) {
  DrawSymbol(x, y, z, z, false, color, style_);
}

void TSeriesPointer::DrawShadows(const TRect& rect, int z, TSeriesPointerStyle style) {
  const bool isEllipse = style == psCircle || style == psHexagon;
  if (!isEllipse && style != psRectangle) return;
  for (TTeeShadow* shadow : {shadow_.Existing(), static_cast<TTeeShadow*>(emboss_.Existing())}) {
    if (!shadow || shadow->Size() == 0) continue;
    if (isEllipse)
      shadow->DrawEllipseShadow(Surface(), rect, z);
    else
      shadow->DrawShadow(Surface(), rect, 0, 0, z);
  }
}

void TSeriesPointer::DrawSymbol(int x, int y, int z0, int z1, bool isSolid, TColor color,
                                TSeriesPointerStyle style) {
  TTeeCanvas3D* canvas = Surface();
  const TRect rect{x - horizSize_, y - vertSize_, x + horizSize_, y + vertSize_};
  const TRect box{rect.Left, rect.Top, rect.Right + 1, rect.Bottom + 1};  // all of its pixels
  DrawShadows(box, z0, style);
  const SurfaceBlending blending(canvas, canvas->ProjectRect(box, z0), transparency_);
  PrepareCanvas(color);

  const auto polygon = [&](std::initializer_list<TPoint> points) {
    canvas->PolygonWithZ(std::span(points.begin(), points.size()), z0);
  };
  const auto line = [&](int x0, int y0, int x1, int y1) { canvas->LineWithZ(x0, y0, x1, y1, z0); };
  const int half = vertSize_ / 2;
  switch (style) {
    case psRectangle:
      if (isSolid)
        canvas->Cube(box, z0, z1, dark3D_);
      else
        canvas->RectangleWithZ(box, z0);
      break;
    case psCircle:
      canvas->EllipseWithZ(box, z0);
      break;
    case psTriangle:
      if (isSolid)
        canvas->Pyramid(true, rect, z0, z1, dark3D_);
      else
        polygon({{rect.Left, rect.Bottom}, {rect.Right, rect.Bottom}, {x, rect.Top}});
      break;
    case psDownTriangle:
      if (isSolid)
        canvas->Pyramid(true, {rect.Left, rect.Bottom, rect.Right, rect.Top}, z0, z1, dark3D_);
      else
        polygon({{rect.Left, rect.Top}, {rect.Right, rect.Top}, {x, rect.Bottom}});
      break;
    case psLeftTriangle:
      polygon({{rect.Left, y}, {rect.Right, rect.Top}, {rect.Right, rect.Bottom}});
      break;
    case psRightTriangle:
      polygon({{rect.Right, y}, {rect.Left, rect.Top}, {rect.Left, rect.Bottom}});
      break;
    case psDiamond:
      polygon({{rect.Left, y}, {x, rect.Top}, {rect.Right, y}, {x, rect.Bottom}});
      break;
    case psHexagon:
      polygon({{x, rect.Top},
               {rect.Left, y - half},
               {rect.Left, y + half},
               {x, rect.Bottom},
               {rect.Right, y + half},
               {rect.Right, y - half}});
      break;
    case psSmallDot:
      canvas->Pixel3D(x, y, (z0 + z1) / 2, canvas->Brush()->Color());
      break;
    default:
      break;
  }
  if (style == psCross || style == psStar) {
    line(rect.Left, y, box.Right, y);
    line(x, rect.Top, x, box.Bottom);
  }
  if (style == psDiagCross || style == psStar) {
    line(rect.Left, rect.Top, box.Right, box.Bottom);
    line(rect.Left, rect.Bottom, box.Right, rect.Top - 1);
  }
}

std::span<const Published> TCallout::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(Arrow),
      PROPERTY(ArrowHead).Default(ahNone),
      PROPERTY(ArrowHeadSize).Default(8),
      PROPERTY(Distance).Default(0),
      PROPERTY(Draw3D).Default(false),
  };
  return items;
}

void TCallout::Create(TChartSeries* series) {
  Inherited::Create(series);
  arrow_ = New<TWhitePen>(OnShapeChange());
  followsPointColor_ = false;
  Brush()->InitColor(clBlack);
  SetDraw3D(false);
}

void TCallout::Destroy() {
  Free(arrow_);
}

void TCallout::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

void TCallout::DrawArrow(TColor color, TPoint box, const TPoint* elbow, TPoint point, int z) {
  TTeeCanvas3D* canvas = Surface();
  if (arrow_->Visible()) {
    PrepareCanvas(Brush()->Color());
    if (arrowHead_ != ahSolid) canvas->ClearBrush();
    canvas->AssignPen(arrow_);
    if (arrowHead_ == ahNone) {
      canvas->MoveTo3D(box.X, box.Y, z);
      if (elbow) canvas->LineTo3D(elbow->X, elbow->Y, z);
      canvas->LineTo3D(point.X, point.Y, z);
    } else {
      canvas->Arrow(arrowHead_ == ahSolid, box, point, z, arrowHeadSize_, arrowHeadSize_);
    }
  }
  if (arrowHead_ == ahNone && Visible()) DrawFlat(point.X, point.Y, z, Brush()->Color());
}
