// The drawing pass of a chart: who takes room from the plot area, and who draws over whom.

#include <algorithm>
#include <cmath>
#include <numbers>
#include <ranges>

#include "Living.h"
#include "Numbers.h"
#include "TCustomAxisPanel.h"
#include "TPen.h"
#include "TSeriesMarks.h"

namespace {

// Who draws now begins with plain tools, not with those of whatever was drawn last.
void TakePlainTools(TCustomAxisPanel* panel) {
  TTeeCanvas3D* surface = panel->DrawSurface();
  surface->Pen()->Assign(MakeOwned<TPen>().get());
  surface->ClearBrush();
  surface->Font()->Assign(panel->Font());
}

}  // namespace

void TCustomAxisPanel::DrawChartPass(const TRect& bounds) {
  try {
    DrawPass(bounds);
  } catch (const EAbort&) {
    // A handler has freed the chart.
    if (!IsDying()) throw;
  }
}

bool TCustomAxisPanel::IsTurnedAround() const {
  const int rotation = View3DOptions()->Rotation();
  return View3D() && !View3DOptions()->Orthogonal() && rotation >= 90 && rotation < 270;
}

// The program is asked for labels, and may end axes meanwhile.
template <class Body>
void TCustomAxisPanel::ForEachAxis(Body body) {
  for (TChartAxis* axis : Living(axes_)) {
    try {
      body(axis);
    } catch (const EAbort&) {
      if (IsDying() || !axis->IsDying()) throw;
    }
  }
}

void TCustomAxisPanel::DrawPass(const TRect& bounds) {
  const ScopedValue quiet(RepaintEnabled, false);
  const TView3DOptions* view = View3DOptions();
  seenFromBehind_ =
      View3D() && (view->Orthogonal() ? view->OrthoAngle() > 90 : view->Rotation() < 180);
  TRect panel = bounds;
  DrawPanel(panel);
  TellStep(ChartStep::BeforeChart);
  OnBeforeDrawChart(this);
  StopIfDying();
  for (TChartSeries* series : Living(series_)) {
    if (!series->Active()) continue;
    series->Marks()->ForgetPlaces();
    series->BeforeChartDraw();
  }

  // The legend writes dates as the axes do.
  ForEachAxis([](TChartAxis* axis) { axis->ComputeRange(); });
  DrawTitlesAndLegend(true);
  OrderSeriesInDepth();
  AdjustPlotRect3D();
  PlaceAxes();
  for (TChartSeries* series : series_)
    if (series->Active()) series->PlaceInDepth();
  ReserveAxisMargins();
  DrawSurface()->SetProjection(DepthWidth(), DepthHeight(), PlotRect());
  DrawSeriesAndAxes();
  StopIfDying();
  DrawTitlesAndLegend(false);
  TellStep(ChartStep::AfterChart);
  OnAfterDraw(this);
}

void TCustomAxisPanel::TellStep(ChartStep step) {
  TakePlainTools(this);
  TChartStepEvent event(step);
  BroadcastEvent(event);
  StopIfDying();
}

// --- Layout ---

void TCustomAxisPanel::OrderSeriesInDepth() {
  const bool isSeparate = SeparateSeriesDepth && View3D();
  highestZOrder_ = isSeparate ? -1 : 0;
  if (isSeparate)
    for (TChartSeries* series : series_)
      if (series->Active()) series->AssignZOrder();
  // The first series stands at the back.
  const bool isReversed = !DepthAxis()->Inverted();
  for (TChartSeries* series : series_) {
    if (!series->Active()) continue;
    const int order = series->ZOrder();
    series->SetComputedZOrder(!isSeparate ? 0 : isReversed ? highestZOrder_ - order : order);
  }
}

void TCustomAxisPanel::SizeDepth() {
  seriesDepth_ = seriesHeight_ = 0;
  const int slots = SeparateSeriesDepth ? std::max(1, highestZOrder_ + 1) : 1;
  if (View3D()) {
    const TView3DOptions* view = View3DOptions();
    const double share = chart3DPercent_ * (view->Orthogonal() ? 0.001 : 0.002);
    const int angle = view->OrthoAngle() > 90 ? 180 - view->OrthoAngle() : view->OrthoAngle();
    const double slope = view->Orthogonal() ? std::tan(angle * std::numbers::pi / 180) : 1;
    seriesDepth_ = Round(PlotWidth() * share);
    if (slope > 1) seriesDepth_ = Round(seriesDepth_ / slope);
    seriesHeight_ = Round(seriesDepth_ * slope);
  }
  SetDepthWidth(slots * seriesDepth_);
  SetDepthHeight(slots * seriesHeight_);
}

void TCustomAxisPanel::PlaceAxes() {
  constexpr int kReserving = 5;  // the others lie over the plot area
  const auto placeAll = [this] {
    for (TChartAxis* axis : axes_) axis->PlacePixels(PlotRect());
  };
  ForEachAxis([](TChartAxis* axis) { axis->ComputeRange(); });
  placeAll();
  TRect rest = PlotRect();
  for (TChartAxis* axis : Living(axes_ | std::views::take(kReserving))) {
    if (!IsAxisVisible(axis)) continue;
    axis->PlacePixels(rest);  // it is shorter now, and may have other labels
    TRect room = rest;
    axis->ReserveRoom(room);
    IntersectRect(room, room, rest);
    if (!room.IsEmpty()) rest = room;
  }
  SetPlotRect(rest);
  // Their lengths are others now, and so may be the rounded ends.
  placeAll();
  ForEachAxis([this](TChartAxis* axis) {
    axis->ComputeRange();
    if (IsAxisVisible(axis)) axis->PlaceParts(PlotRect());
  });
}

void TCustomAxisPanel::ReserveAxisMargins() {
  for (TChartAxis* axis : Living(axes_)) {
    if (axis->IsDepthAxis()) continue;
    // At the low end of the screen's coordinates and at the high one.
    const bool countsFromStart = axis->Scale().CountsFromStart();
    const int atStart = axis->StartOffset();
    const int atEnd = axis->EndOffset();
    const bool startFollows = countsFromStart ? axis->AutomaticMinimum() : axis->AutomaticMaximum();
    const bool endFollows = countsFromStart ? axis->AutomaticMaximum() : axis->AutomaticMinimum();
    SeriesMargins margins;
    for (TChartSeries* series : Living(series_)) {
      if (!series->Active() || !series->BoundToAxis(axis)) continue;
      const SeriesMargins wanted =
          axis->Horizontal() ? series->HorizontalMargins() : series->VerticalMargins();
      StopIfDying();
      if (atStart == 0 && startFollows) margins.first = std::max(margins.first, wanted.first);
      if (atEnd == 0 && endFollows) margins.second = std::max(margins.second, wanted.second);
    }
    if (axis->IsDying()) continue;
    axis->AdjustRangeForPixels(PlotRect(), margins.first + atStart, margins.second + atEnd);
  }
}

// --- Drawing ---

void TCustomAxisPanel::DrawSeriesAndAxes() {
  DrawWalls();
  if (axisBehind_) DrawAxes();
  StopIfDying();
  TellStep(ChartStep::BeforeSeries);
  OnBeforeDrawSeries(this);
  StopIfDying();
  DrawAllSeries();
  TellStep(ChartStep::AfterSeries);
  if (!axisBehind_) DrawAxes();
}

void TCustomAxisPanel::DrawAxes() {
  TellStep(ChartStep::BeforeAxes);
  if (!axisVisible_) return;
  OnBeforeDrawAxes(this);
  StopIfDying();
  ForEachAxis([this](TChartAxis* axis) {
    if (IsAxisVisible(axis)) axis->DrawAxis(IsBehindWall(axis) ? AxisParts::Grid : AxisParts::All);
  });
}

void TCustomAxisPanel::DrawAllSeries() {
  if (series_.empty()) return;
  // Handlers may change the list.
  std::vector<TChartSeries*> all = series_;
  if (!all[0]->SeriesOrderForward()) std::reverse(all.begin(), all.end());
  for (TChartSeries* series : all) {
    if (series->ParentChart() != this || !series->Active()) continue;
    if (View3D() && series->SharesDepthSlot())
      DrawSharedSlot(series);
    else
      DrawOneSeries(series);
  }
}

// False when there is nothing to draw.
bool TCustomAxisPanel::StartSeries(TChartSeries* series) {
  series->FindVisibleRange();
  if (series->FirstVisible() < 0) return false;
  TakePlainTools(this);
  series->BeforePointsDrawn();
  StopIfDying();
  if (series->ParentChart() != this) return false;
  if (series->BeforeDrawValues) series->FindVisibleRange();  // the points may be others now
  return series->FirstVisible() >= 0;
}

void TCustomAxisPanel::DrawOneSeries(TChartSeries* series) {
  if (!StartSeries(series)) return;
  {
    const SeriesClip clip(*this, series->UsesAxes() && clipPoints_);
    series->DrawPoints();
  }
  FinishSeries(series);
}

// Series at one depth: their points are drawn together, so that those further away lie behind.
void TCustomAxisPanel::DrawSharedSlot(TChartSeries* first) {
  if (!first->IsFirstOfSlot()) return;
  const int order = first->ComputedZOrder();
  std::vector<TChartSeries*> slot;
  for (TChartSeries* series : std::vector(series_))
    if (series->ParentChart() == this && series->Active() && series->ComputedZOrder() == order &&
        StartSeries(series))
      slot.push_back(series);
  // Their handlers may have taken away others, or their points.
  std::erase_if(slot, [this](const TChartSeries* series) {
    return series->ParentChart() != this || series->FirstVisible() < 0;
  });
  if (slot.empty()) return;
  int low = slot[0]->FirstVisible();
  int high = slot[0]->LastVisible();
  for (const TChartSeries* series : slot) {
    low = std::min(low, series->FirstVisible());
    high = std::max(high, series->LastVisible());
  }
  {
    const SeriesClip clip(*this, clipPoints_);
    const std::vector<int> order = slot[0]->PointsInOrder(low, high);
    if (seenFromBehind_) std::reverse(slot.begin(), slot.end());
    for (const int index : order)
      for (TChartSeries* series : slot)
        if (series->ParentChart() == this && index >= series->FirstVisible() &&
            index <= series->LastVisible())
          series->DrawPoint(index);
    if (seenFromBehind_) std::reverse(slot.begin(), slot.end());
  }
  for (TChartSeries* series : slot) FinishSeries(series);
}

void TCustomAxisPanel::FinishSeries(TChartSeries* series) {
  StopIfDying();
  if (series->ParentChart() == this) DrawMarks(series);
  StopIfDying();
  TakePlainTools(this);
  if (series->ParentChart() == this) series->AfterPointsDrawn();
  StopIfDying();
}

void TCustomAxisPanel::DrawMarks(TChartSeries* series) {
  if (series->FirstVisible() < 0 || !series->Marks()->Visible()) return;
  const SeriesClip clip(*this, series->Marks()->Clip());
  series->DrawAllMarks();
}

TCustomAxisPanel::SeriesClip::SeriesClip(TCustomAxisPanel& panel, bool isNeeded)
    : surface_(isNeeded ? panel.DrawSurface() : nullptr) {
  if (!surface_) return;
  // Lines on the edge are seen.
  TRect rect = panel.PlotRect();
  --rect.Top;
  ++rect.Bottom;
  ++rect.Right;
  if (panel.View3D())
    surface_->ClipCube(rect, 0, panel.DepthWidth());
  else
    surface_->ClipToRectangle(rect);
}

TCustomAxisPanel::SeriesClip::~SeriesClip() {
  if (surface_) surface_->UnClip();
}
