#include "TChartWall.h"

#include "ChartGeometry.h"
#include "CopyPublished.h"
#include "Published.h"
#include "TCustomAxisPanel.h"

std::span<const Published> TChartWall::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(AutoHide).Default(false),
      PROPERTY(Brush),
      PROPERTY(Color).Names(kColorNames).Stored<&TChartWall::IsColorStored>(),
      PROPERTY(Dark3D).Default(true),
      PROPERTY(EndPosition).Default(100),
      PROPERTY(Gradient).Stored<&TChartWall::IsGradientStored>(),
      PROPERTY(Pen),
      PROPERTY(Size).Default(0),
      PROPERTY(StartPosition).Default(0),
      PROPERTY(Transparency).Default(0),
      PROPERTY(Transparent).Stored<&TChartWall::IsTransparentStored>(),
      PROPERTY(Visible).Stored<&TChartWall::IsVisibleStored>(),
  };
  return items;
}

void TCustomChartWall::Assign(TPersistent* source) {
  CopyPublished(this, source);
  Inherited::Assign(source);
}

TCustomAxisPanel* TCustomChartWall::Chart() const {
  return static_cast<TCustomAxisPanel*>(ParentPanel());
}

bool TCustomChartWall::ShouldDraw() const {
  return Chart()->View3DWalls() && Visible() && !autoHide_;
}

bool TCustomChartWall::HasDarkSides() const {
  return dark3D_ && Brush()->Style() != bsClear && !Brush()->HasImage();
}

TCustomChartWall::Extent TCustomChartWall::VerticalExtent() const {
  const TRect& plot = ParentPanel()->PlotRect();
  int bottom = plot.Bottom + Chart()->WallSizeForAxis(Chart()->BottomAxis());
  bottom -= PercentOf(bottom - plot.Top, 100 - endPosition_);
  return {plot.Top + PercentOf(plot.Height(), startPosition_), bottom};
}

template <class Body>
void TCustomChartWall::DrawSide(std::span<const TPoint> area, Body body) {
  TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  TRect bounds = PolygonBoundsRect(area);
  InflateRect(bounds, 1, 1);
  const SurfaceBlending blending(surface, bounds, Transparent() ? 0 : Transparency());
  surface->AssignPen(Pen());
  if (Transparent())
    surface->ClearBrush();
  else
    ParentPanel()->SetBrushCanvas(Color(), Brush(), Brush()->Color());
  body(surface);
}

void TCustomChartWall::DrawUpright(int x, int outward, int depth) {
  const TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  const Extent extent = VerticalExtent();
  const int far = x + outward * size_;
  const TPoint area[] = {surface->ProjectPoint(far, extent.top, 0),
                         surface->ProjectPoint(x, extent.bottom, 0),
                         surface->ProjectPoint(far, extent.top, depth),
                         surface->ProjectPoint(x, extent.bottom, depth)};
  DrawSide(area, [&](TTeeCanvas3D* canvas) {
    if (size_ < 1)
      canvas->RectangleZ(x, extent.top, extent.bottom, 0, depth);
    else
      canvas->Cube({std::min(x, far), extent.top, std::max(x, far), extent.bottom}, 0, depth,
                   HasDarkSides());
    if (HasPicture())
      canvas->StretchDrawZ(x, extent.top, extent.bottom, 0, depth, Picture()->FilteredGraphic());
  });
}

// --- Left and right ---

void TChartLeftWall::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  InitColor(0x80FFFF);
}

void TChartLeftWall::Draw() {
  DrawUpright(ParentPanel()->PlotRect().Left, -1, ParentPanel()->DepthWidth());
}

void TChartRightWall::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  InitColor(clSilver);
  InitVisible(false);
}

void TChartRightWall::Draw() {
  // As deep as the back wall is thick: no gap at the corner.
  const int back = Size() > 0 ? Chart()->WallSizeForAxis(Chart()->TopAxis()) : 1;
  DrawUpright(ParentPanel()->PlotRect().Right, 1, ParentPanel()->DepthWidth() + back);
}

// --- Back ---

void TChartBackWall::Create(TCustomTeePanel* panel) {
  Inherited::Create(panel);
  InitColor(clSilver);
  SetTransparentDefault(true);
}

void TChartBackWall::InitShadow(TTeeShadow* shadow) {
  shadow->InitShadowValues(shadow->Visible(), clGray, 3);
}

void TChartBackWall::Draw() {
  const TRect& plot = ParentPanel()->PlotRect();
  const Extent extent = VerticalExtent();
  const bool isRound = ShapeStyle() == fosRoundRectangle;
  if (!ParentPanel()->View3D()) {
    const TRect rect{plot.Left, extent.top, plot.Right + 1,
                     EndPosition() == 100 ? extent.bottom + 1 : extent.bottom};
    DrawShadows(rect, 0);
    const TPoint area[] = {{rect.Left, rect.Top}, {rect.Right, rect.Bottom}};
    DrawSide(area, [&](TTeeCanvas3D* canvas) {
      // Without a frame the last pixels are filled as well.
      if (isRound)
        canvas->RoundRect(rect, RoundSize(), RoundSize());
      else if (Pen()->IsDrawn())
        canvas->Rectangle(rect);
      else
        canvas->FillRect(rect);
      DrawPicture({plot.Left, extent.top, plot.Right, extent.bottom}, 0);
    });
    return;
  }

  const int z = ParentPanel()->DepthWidth();
  TRect rect{plot.Left, extent.top, plot.Right, extent.bottom};
  if (Size() > 0) rect.Left -= Chart()->WallSizeForAxis(Chart()->LeftAxis());
  DrawShadows(rect, z);
  DrawSide(ParentPanel()->DrawSurface()->ProjectCorners(rect, z), [&](TTeeCanvas3D* canvas) {
    if (Size() > 0)
      canvas->Cube(rect, z, z + Size(), HasDarkSides());
    else if (isRound)
      canvas->RoundRectWithZ(rect, RoundSize(), z);
    else
      canvas->RectangleWithZ(rect, z);
    DrawPicture({plot.Left, extent.top, plot.Right, extent.bottom}, z);
  });
}

void TChartBackWall::DrawShadows(const TRect& rect, int z) {
  if (Transparent() || Brush()->Style() == bsClear) return;
  const int round = ShapeStyle() == fosRoundRectangle ? RoundSize() : 0;
  for (TTeeShadow* shadow : {VisibleShadow(), VisibleEmboss()})
    if (shadow) shadow->DrawShadow(ParentPanel()->DrawSurface(), rect, 0, round, z);
}

// The wall's own, or else that of the panel.
void TChartBackWall::DrawPicture(TRect rect, int z) {
  if (HasPicture())
    return ParentPanel()->DrawSurface()->StretchDraw3D(rect, Picture()->FilteredGraphic(), z);
  if (!Chart()->BackImageInside()) return;
  if (Pen()->IsDrawn()) {
    ++rect.Left;
    ++rect.Top;
  }
  Chart()->DrawPanelBackImage(rect, z);
}

// --- Bottom ---

void TChartBottomWall::Draw() {
  const TRect& plot = ParentPanel()->PlotRect();
  const TTeeCanvas3D* surface = ParentPanel()->DrawSurface();
  const int depth = ParentPanel()->DepthWidth();
  const int near = PercentOf(depth, StartPosition());
  const int far = depth - PercentOf(depth, 100 - EndPosition());
  const int y = plot.Bottom;
  const TPoint area[] = {surface->ProjectPoint(plot.Left, y, near),
                         surface->ProjectPoint(plot.Right, y + Size(), near),
                         surface->ProjectPoint(plot.Left, y, far),
                         surface->ProjectPoint(plot.Right, y + Size(), far)};
  DrawSide(area, [&](TTeeCanvas3D* canvas) {
    if (Size() > 0)
      canvas->Cube({plot.Left, y, plot.Right, y + Size()}, near, far, HasDarkSides());
    else
      canvas->RectangleY(plot.Left, plot.Right, y, near, far);
    if (HasPicture())
      canvas->StretchDrawY(plot.Left, plot.Right, y, near, far, Picture()->FilteredGraphic());
  });
}
