// A chart's titles, legend and walls in the drawing pass, and the room for the depth.

#include <cstdlib>

#include "TCustomChart.h"

void TCustomChart::DrawTitles(bool withPlace) {
  for (TChartTitle* title : Titles())
    if (title->CustomPosition() == withPlace) title->Draw();
}

void TCustomChart::DrawTitlesAndLegend(bool beforeSeries) {
  const bool hasLegend = legend_->ShouldDraw();
  if (!beforeSeries) {
    if (hasLegend && legend_->CustomPosition()) legend_->Draw();
    DrawTitles(true);
    if (View3D() && AreAxesUsed()) DrawWallsInFront();
    return;
  }
  const bool takesRoom = hasLegend && !legend_->CustomPosition();
  if (takesRoom && legend_->IsVertical()) legend_->Draw();
  DrawTitles(false);
  if (takesRoom && !legend_->IsVertical()) legend_->Draw();
}

void TCustomChart::DrawLegendSymbolShape(const TRect& rect) {
  legend_->Symbol()->Draw(DrawSurface()->Brush()->Color(), rect);
}

std::string TCustomChart::SeriesLegendText(TChartSeries* series, int index) {
  return legend_->PointText(series, index);
}

// --- Depth ---

bool TCustomChart::AreAxesUsed() const {
  if (!FirstActiveSeries()) return true;
  return std::any_of(SeriesList().begin(), SeriesList().end(), [](const TChartSeries* series) {
    return series->Active() && series->UsesAxes();
  });
}

int TCustomChart::WallSizeForAxis(const TChartAxis* axis) const {
  if (!View3D() || !View3DWalls()) return 0;
  const TCustomChartWall* wall = axis == LeftAxis()     ? static_cast<TChartWall*>(leftWall_)
                                 : axis == BottomAxis() ? static_cast<TChartWall*>(bottomWall_)
                                 : axis == RightAxis()  ? static_cast<TChartWall*>(rightWall_)
                                                        : static_cast<TChartWall*>(backWall_);
  return wall->Visible() ? wall->Size() : 0;
}

void TCustomChart::AdjustPlotRect3D() {
  Inherited::AdjustPlotRect3D();
  if (!View3D() || !View3DOptions()->Orthogonal()) return;
  TRect plot = PlotRect();
  const int back = AreAxesUsed() ? backWall_->Size() : 0;
  const auto room = [&](const TChartWall* wall) {
    return std::abs(DepthWidth()) + back + (wall->Visible() ? wall->Size() + 1 : 0);
  };
  if (View3DOptions()->OrthoAngle() <= 90)
    plot.Right -= room(rightWall_);
  else
    plot.Left += room(leftWall_);
  plot.Top += back + std::abs(DepthHeight());
  SetPlotRect(plot);
}

bool TCustomChart::IsInFront(bool rightWall) const {
  const int x = rightWall ? PlotRect().Right : PlotRect().Left;
  const TTeeCanvas3D* surface = DrawSurface();
  const int front = surface->ProjectPoint(x, PlotRect().Bottom, 0).X;
  const int back = surface->ProjectPoint(x, PlotRect().Bottom, DepthWidth()).X;
  return rightWall ? back > front : back < front;
}

bool TCustomChart::PlaneTest(int z) const {
  if (!View3D()) return false;
  const auto corners = DrawSurface()->ProjectCorners(PlotRect(), z);
  return !TTeeCanvas3D::IsBackFacing(corners[0], corners[1], corners[2]);
}

void TCustomChart::DrawWalls() {
  if (!View3DWalls() || !AreAxesUsed()) return;
  if (View3D() && rightWall_->Visible() && !IsInFront(true)) rightWall_->Draw();
  if (backWall_->Visible() && !PlaneTest(DepthWidth())) backWall_->Draw();
  if (!View3D()) return;
  if (leftWall_->Visible() && !IsInFront(false)) leftWall_->Draw();
  if (bottomWall_->Visible()) bottomWall_->Draw();
}

bool TCustomChart::IsBehindWall(const TChartAxis* axis) const {
  const bool isRight = axis == RightAxis();
  if (!View3D() || !AreAxesUsed() || (!isRight && axis != LeftAxis())) return false;
  const TChartWall* wall = isRight ? static_cast<TChartWall*>(rightWall_) : leftWall_;
  return wall->ShouldDraw() && IsInFront(isRight);
}

void TCustomChart::DrawWallsInFront() {
  const auto draw = [this](TChartWall* wall, TChartAxis* axis) {
    if (!IsBehindWall(axis)) return;
    wall->Draw();
    if (IsAxisVisible(axis)) axis->DrawAxis(AxisParts::WithoutGrid);
  };
  draw(rightWall_, RightAxis());
  draw(leftWall_, LeftAxis());
  if (backWall_->ShouldDraw() && PlaneTest(DepthWidth())) backWall_->Draw();
}
