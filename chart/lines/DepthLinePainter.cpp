// A line or area series in a chart with depth: a ribbon from point to point, each piece drawn with
// its point, so that series at one depth can alternate.

#include <array>
#include <cmath>

#include "ChartColors.h"
#include "ChartGeometry.h"
#include "FlatLinePainter.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"

void TCustomSeries::DrawPoints() {
  if (ParentChart()->View3D())
    Inherited::DrawPoints();
  else
    FlatLinePainter(*this).Draw();
}

void TCustomSeries::DrawPoint(int index) {
  // The piece begins at the last point that is drawn.
  int previous = index - 1;
  while (previous >= 0 && TreatNulls() != tnDontPaint && !IsDrawn(previous)) --previous;
  const bool hasPiece = previous >= 0 && IsDrawn(previous) && IsDrawn(index);
  if (hasPiece && (drawArea_ || connectPoints_)) DrawDepthPiece(previous, index);
  const bool isLast = index == (PointsOrderForward() ? lastVisible_ : firstVisible_);
  // A symbol lies over both of its pieces.
  if (PointsOrderForward()) {
    if (previous >= firstVisible_) DrawPointer(previous);
    if (isLast) DrawPointer(index);
  } else {
    DrawPointer(index);
  }
}

void TCustomSeries::DrawDepthPiece(int from, int to) {
  const TPoint a{ScreenXOfPoint(from), ScreenYOfPoint(from)};
  const TPoint b{ScreenXOfPoint(to), ScreenYOfPoint(to)};
  if (!stairs_) return DrawDepthFaces(a, b, FootOf(from, a), FootOf(to, b), to);
  if (invertedStairs_) {
    const TPoint corner = MainIsY() ? TPoint{a.X, b.Y} : TPoint{b.X, a.Y};
    DrawDepthFaces(a, corner, FootOf(from, a), FootOf(from, a), to);
    DrawDepthFaces(corner, b, FootOf(to, corner), FootOf(to, b), to);
  } else {
    const TPoint corner = MainIsY() ? TPoint{b.X, a.Y} : TPoint{a.X, b.Y};
    DrawDepthFaces(a, corner, FootOf(from, a), FootOf(from, corner), to);
    DrawDepthFaces(corner, b, FootOf(to, b), FootOf(to, b), to);
  }
}

void TCustomSeries::DrawDepthFaces(TPoint a, TPoint b, TPoint footA, TPoint footB, int index) {
  TCustomAxisPanel* chart = ParentChart();
  TTeeCanvas3D* canvas = chart->DrawSurface();
  const TColor pointColor = IsNull(index) ? SeriesColor() : PointColor(index);
  const TColor color = Brush()->Color() == clDefault || drawArea_ ? pointColor : Brush()->Color();
  const TColor face = colorEachLine_ || drawArea_ ? AreaColorOf(color) : SeriesColor();
  const std::array front{footA, a, b, footB};
  const SurfaceBlending blending(canvas, canvas->ProjectRect(PolygonBoundsRect(front), StartZ()),
                                 transparency_);

  // Faces that rise more steeply than the depth lie in the shade.
  const double depthSlope =
      chart->DepthWidth() == 0 ? 1 : std::abs(1.0 * chart->DepthHeight() / chart->DepthWidth());
  const bool isSteep = dark3D_ && (a.X == b.X || 1.0 * (a.Y - b.Y) / (b.X - a.X) > depthSlope);
  // Around narrow pieces there would be nothing but outlines.
  const int width = std::abs(MainIsY() ? b.X - a.X : b.Y - a.Y);
  const bool isNarrow = !stairs_ && width < kNarrowPiece;
  if (isNarrow)
    canvas->ClearPen();
  else
    canvas->AssignPen(LinePen());
  chart->SetBrushCanvas(isSteep ? DarkenColor(face) : face, Brush(), face);
  canvas->DepthFaceBetween(a, b, StartZ(), EndZ());
  if (ribbonHeight_ > 0 && !drawArea_)
    canvas->PolygonWithZ(
        std::array{a, b, TPoint{b.X, b.Y + ribbonHeight_}, TPoint{a.X, a.Y + ribbonHeight_}},
        StartZ());
  if (!drawArea_ || (a == footA && b == footB)) return;

  const bool isLast = index == lastVisible_ || !IsDrawn(index + 1);
  canvas->AssignPenColor(areaLinesPen_,
                         areaLinesPen_->Color() == clDefault ? face : areaLinesPen_->Color());
  if (isLast && MainIsY()) {
    canvas->SolidBrush(dark3D_ ? DarkenColor(face) : face);
    canvas->RectangleZ(b.X, b.Y, footB.Y, StartZ(), EndZ());
  }
  chart->SetBrushCanvas(face, areaBrush_,
                        areaBrush_->Color() == clDefault ? SeriesColor() : areaBrush_->Color());
  // One gradient over all pieces.
  if (areaBrush_->HasGradient())
    canvas->Gradient()->SetTarget(canvas->ProjectRect(chart->PlotRect(), StartZ()));
  if (isNarrow) canvas->ClearPen();
  canvas->PolygonWithZ(front, StartZ());
  if (!LinePen()->IsDrawn()) return;
  canvas->AssignPen(LinePen());
  canvas->LineWithZ(a.X, a.Y, b.X, b.Y, StartZ());
}
