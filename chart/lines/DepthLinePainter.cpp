// A line or area series in a chart with depth: a ribbon from point to point, each piece drawn with
// its point, so that series at one depth can alternate.

#include <algorithm>
#include <array>
#include <cmath>

#include "ChartColors.h"
#include "ChartGeometry.h"
#include "FlatLinePainter.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"

void TCustomSeries::DrawPoints() {
  isLineDrawn_ = false;
  Inherited::DrawPoints();
}

// The first one brings the whole line.
void TCustomSeries::DrawFlatPoint(int index) {
  if (!std::exchange(isLineDrawn_, true)) {
    FlatLinePainter painter(*this);
    painter.DrawLine();
    thinnedOut_ = painter.HiddenSymbols();
  }
  if (!IsThinnedOut(index)) DrawPointer(index);
}

// Of many points in one column of pixels the first, the lowest, the highest and the last are as
// good as all.
void TCustomSeries::ThinOutDepth() {
  constexpr int kMany = 2000;
  thinnedOut_.clear();
  if (!ParentChart()->View3D() || pointer_->Visible() || lastVisible_ - firstVisible_ < kMany)
    return;
  thinnedOut_.resize(static_cast<std::size_t>(PointCount()));
  const auto placeOf = [this](int index) {
    const TPoint point = PointPosition(index);
    return MainIsY() ? point : TPoint{point.Y, point.X};
  };
  for (int first = firstVisible_, next; first <= lastVisible_; first = next) {
    struct Found {
      int index;
      TPoint place;
    };
    Found low{first, placeOf(first)};
    Found high = low;
    for (next = first + 1; next <= lastVisible_ && IsDrawn(first) && IsDrawn(next); ++next) {
      const Found found{next, placeOf(next)};
      if (found.place.X != low.place.X) break;
      if (found.place.Y < low.place.Y) low = found;
      if (found.place.Y > high.place.Y) high = found;
      thinnedOut_[static_cast<std::size_t>(next)] = true;
    }
    for (const int index : {low.index, high.index, next - 1})
      thinnedOut_[static_cast<std::size_t>(index)] = false;
  }
}

void TCustomSeries::DrawPoint(int index) {
  if (!ParentChart()->View3D()) return DrawFlatPoint(index);
  if (IsThinnedOut(index)) return;
  if (index == (PointsOrderForward() ? firstVisible_ : lastVisible_)) DrawBehindDepth();
  // The piece begins at the last point that is drawn.
  int previous = index - 1;
  while (previous >= 0 &&
         (IsThinnedOut(previous) || (TreatNulls() != tnDontPaint && !IsDrawn(previous))))
    --previous;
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
  if (stairs_) {
    DrawDepthStair(from, to);
  } else {
    const auto steps = curve_.StepsTo(to);
    LinePlace last = PlaceOf(from);
    const auto draw = [&](const LinePlace& next) {
      DrawDepthFaces(last.point, next.point, last.foot, next.foot, to, !steps.empty());
      last = next;
    };
    for (const SeriesCurve::Step& step : steps) draw(PlaceOf(step, to));
    draw(PlaceOf(to));
  }
  if (drawArea_ && MainIsY()) DrawDepthSide(from, to);
}

void TCustomSeries::DrawDepthStair(int from, int to) {
  const TPoint a = PointPosition(from);
  const TPoint b = PointPosition(to);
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

TColor TCustomSeries::DepthColor(int index) const {
  const TColor pointColor = IsNull(index) ? SeriesColor() : PointColor(index);
  const TColor color = Brush()->Color() == clDefault || drawArea_ ? pointColor : Brush()->Color();
  return colorEachLine_ || drawArea_ ? AreaColorOf(color) : SeriesColor();
}

// Where an area ends towards the eye, its side is seen.
void TCustomSeries::DrawDepthSide(int from, int to) {
  const bool isForward = PointsOrderForward();
  const int end = isForward ? to : from;
  const int beyond = isForward ? to + 1 : from - 1;
  const bool goesOn = end != (isForward ? lastVisible_ : firstVisible_) && beyond >= 0 &&
                      beyond < PointCount() && (TreatNulls() != tnDontPaint || IsDrawn(beyond));
  if (goesOn) return;
  const auto [point, foot] = PlaceOf(end);
  const int top = stairs_ ? ScreenYOfPoint(invertedStairs_ ? to : from) : point.Y;
  TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  const TColor face = DepthColor(to);
  canvas->AssignPenColor(areaLinesPen_,
                         areaLinesPen_->Color() == clDefault ? face : areaLinesPen_->Color());
  canvas->SolidBrush(dark3D_ ? DarkenColor(face) : face);
  const SurfaceBlending blending(canvas, ParentChart()->PanelBounds(), transparency_);
  canvas->RectangleZ(point.X, top, foot.Y, NearZ(), FarZ());
}

void TCustomSeries::DrawDepthFaces(TPoint a, TPoint b, TPoint footA, TPoint footB, int index,
                                   bool isOfCurve) {
  TCustomAxisPanel* chart = ParentChart();
  TTeeCanvas3D* canvas = chart->DrawSurface();
  const TColor face = DepthColor(index);
  const std::array front{footA, a, b, footB};
  const SurfaceBlending blending(canvas, canvas->ProjectRect(PolygonBoundsRect(front), NearZ()),
                                 transparency_);

  // Faces that rise more steeply than the depth lie in the shade.
  const double depthSlope =
      chart->DepthWidth() == 0 ? 1 : std::abs(1.0 * chart->DepthHeight() / chart->DepthWidth());
  const bool isSteep = dark3D_ && (a.X == b.X || 1.0 * (a.Y - b.Y) / (b.X - a.X) > depthSlope);
  // Around narrow pieces there would be nothing but outlines.
  const int width = std::abs(MainIsY() ? b.X - a.X : b.Y - a.Y);
  const bool isNarrow = isOfCurve || (!stairs_ && width < kNarrowPiece);
  if (isNarrow)
    canvas->ClearPen();
  else
    canvas->AssignPen(LinePen());
  chart->SetBrushCanvas(isSteep ? DarkenColor(face) : face, Brush(), face);
  canvas->DepthFaceBetween(a, b, NearZ(), FarZ());
  if (ribbonHeight_ > 0 && !drawArea_)
    canvas->PolygonWithZ(
        std::array{a, b, TPoint{b.X, b.Y + ribbonHeight_}, TPoint{a.X, a.Y + ribbonHeight_}},
        NearZ());
  if (!drawArea_ || (a == footA && b == footB)) return;

  canvas->AssignPenColor(areaLinesPen_,
                         areaLinesPen_->Color() == clDefault ? face : areaLinesPen_->Color());
  chart->SetBrushCanvas(face, areaBrush_,
                        areaBrush_->Color() == clDefault ? SeriesColor() : areaBrush_->Color());
  // One gradient over all pieces.
  if (areaBrush_->HasGradient())
    canvas->Gradient()->SetTarget(canvas->ProjectRect(chart->PlotRect(), NearZ()));
  if (isNarrow) canvas->ClearPen();
  canvas->PolygonWithZ(front, NearZ());
  if (!LinePen()->IsDrawn()) return;
  canvas->AssignPen(LinePen());
  canvas->LineWithZ(a.X, a.Y, b.X, b.Y, NearZ());
}

// --- What lies behind the whole series ---

std::vector<std::vector<TCustomSeries::LinePlace>> TCustomSeries::PlacesOfRuns() {
  std::vector<std::vector<LinePlace>> runs(1);
  const int last = std::min(PointCount() - 1, lastVisible_ + 1);
  int previous = -1;
  for (int i = std::max(0, firstVisible_ - 1); i <= last; ++i) {
    if (IsThinnedOut(i)) continue;
    if (!IsDrawn(i)) {
      if (TreatNulls() == tnDontPaint && !runs.back().empty()) runs.emplace_back();
      continue;
    }
    std::vector<LinePlace>& run = runs.back();
    const LinePlace place = PlaceOf(i);
    if (stairs_ && !run.empty()) {
      const TPoint before = run.back().point;
      const bool levelFirst = invertedStairs_ != MainIsY();
      const TPoint corner =
          levelFirst ? TPoint{place.point.X, before.Y} : TPoint{before.X, place.point.Y};
      run.push_back({corner, FootOf(invertedStairs_ ? i : previous, corner)});
    }
    if (!run.empty())
      for (const SeriesCurve::Step& step : curve_.StepsTo(i)) run.push_back(PlaceOf(step, i));
    run.push_back(place);
    previous = i;
  }
  return runs;
}

// Shadow, emboss and outline.
void TCustomSeries::DrawBehindDepth() {
  const bool hasOutline = outlinePen_->IsDrawn();
  if ((shadow_->Size() == 0 && emboss_->Size() == 0 && !hasOutline) ||
      !(drawArea_ || connectPoints_))
    return;
  TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
  for (const std::vector<LinePlace>& run : PlacesOfRuns()) {
    if (run.size() < 2) continue;
    std::vector<TPoint> edge, farEdge, shape;
    for (const LinePlace& place : run) {
      edge.push_back(canvas->ProjectPoint(place.point, NearZ()));
      farEdge.push_back(canvas->ProjectPoint(place.point, FarZ()));
    }
    shape = edge;
    for (std::size_t i = run.size(); i-- > 0;)
      shape.push_back(drawArea_ ? canvas->ProjectPoint(run[i].foot, NearZ()) : farEdge[i]);
    for (TTeeShadow* shadow : {shadow_, static_cast<TTeeShadow*>(emboss_)})
      shadow->DrawPolygonShadow(canvas, shape);
    if (!hasOutline) continue;
    const auto pen = MakeOwned<TChartPen>();
    pen->SetWidth(2 * outlinePen_->Width() + std::max(1, LinePen()->VisibleWidth()));
    canvas->AssignVisiblePenColor(pen.get(), outlinePen_->Color());
    canvas->Polyline(edge);
    canvas->Polyline(farEdge);
  }
}
