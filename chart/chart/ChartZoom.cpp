// Zooming by a dragged rectangle, panning, the wheel, and the way back.

#include <cmath>
#include <cstdlib>

#include "Numbers.h"
#include "TCustomChart.h"

namespace {

constexpr double kWheelStep = 0.03;  // of the range

bool Moves(TPanningMode mode, const TChartAxis* axis) {
  return !axis->IsDepthAxis() &&
         (mode == pmBoth || mode == (axis->Horizontal() ? pmHorizontal : pmVertical));
}

}  // namespace

void TCustomChart::StartDrag(TMouseButton button, TShiftState shift, int x, int y) {
  const bool allowsZoom =
      !FirstActiveSeries() ||
      std::any_of(SeriesList().begin(), SeriesList().end(), [](const TChartSeries* series) {
        return series->Active() && series->AllowsZoom();
      });
  if (!allowsZoom) return;
  TTeeZoom* zoom = Zoom();
  const bool hasKeys = (zoom->KeyShift - shift).IsEmpty();
  if (zoom->Allow && button == zoom->MouseButton && hasKeys) {
    const TRect& plot = PlotRect();
    zoom->StartDrag(zoom->Direction == tzdVertical ? plot.Left : x,
                    zoom->Direction == tzdHorizontal ? plot.Top : y);
    if (zoom->Direction == tzdVertical) zoom->X1 = plot.Right;
    if (zoom->Direction == tzdHorizontal) zoom->Y1 = plot.Bottom;
    SetCursor(SavedCursor());
  }
  if (AllowPanning != pmNone && button == ScrollMouseButton && !zoom->Dragging) {
    Panning()->StartDrag(x, y);
    if (!Panning()->InsideBounds) SetMouseCapture(true);
    SetCursor(SavedCursor());
  }
}

void TCustomChart::CancelDrag() {
  if (Zoom()->Dragging) {
    InvalidateZoomRectangle();
    Zoom()->Dragging = false;
  }
  Panning()->Dragging = false;
}

// --- Zooming ---

void TCustomChart::TrackZoom(int x, int y) {
  TTeeZoom* zoom = Zoom();
  if (zoom->Direction == tzdVertical) x = PlotRect().Right;
  if (zoom->Direction == tzdHorizontal) y = PlotRect().Bottom;
  if (zoom->KeepAspectRatio && zoom->Direction == tzdBoth && PlotHeight() > 0) {
    const double ratio = static_cast<double>(PlotWidth()) / PlotHeight();
    const int dx = x - zoom->X0;
    const int dy = y - zoom->Y0;
    // The longer way leads, each side in its own direction.
    if (std::abs(dx) < std::abs(dy))
      x = zoom->X0 + (dx < 0 ? -1 : 1) * Round(ratio * std::abs(dy));
    else
      y = zoom->Y0 + (dy < 0 ? -1 : 1) * Round(std::abs(dx) / ratio);
  }
  if (x == zoom->X1 && y == zoom->Y1) return;
  InvalidateZoomRectangle();
  zoom->X1 = x;
  zoom->Y1 = y;
  InvalidateZoomRectangle();
}

void TCustomChart::EndZoom(int x, int y) {
  TTeeZoom* zoom = Zoom();
  TrackZoom(x, y);
  InvalidateZoomRectangle();
  zoom->Dragging = false;
  const int width = zoom->X1 - zoom->X0;
  const int height = zoom->Y1 - zoom->Y0;
  const bool isVertical = zoom->Direction == tzdVertical;
  const bool isLongEnough =
      (isVertical || std::abs(width) > zoom->MinimumPixels) &&
      (zoom->Direction == tzdHorizontal || std::abs(height) > zoom->MinimumPixels);
  if (!isLongEnough) return;
  if (zoom->UpLeftZooms || (isVertical ? height : width) > 0)
    ApplyZoom();
  else
    UndoZoom();
}

void TCustomChart::ZoomToRect(const TRect& rect) {
  TTeeZoom* zoom = Zoom();
  zoom->X0 = rect.Left;
  zoom->Y0 = rect.Top;
  zoom->X1 = rect.Right;
  zoom->Y1 = rect.Bottom;
  ApplyZoom();
}

void TCustomChart::ApplyZoom() {
  TTeeZoom* zoom = Zoom();
  zoom->NormalizeRectangle();
  SaveScales();
  struct Target {
    TChartAxis* axis;
    double minimum;
    double maximum;
  };
  std::vector<Target> targets;
  for (TChartAxis* axis : {LeftAxis(), RightAxis(), TopAxis(), BottomAxis()}) {
    const auto fixed = axis->Horizontal() ? tzdVertical : tzdHorizontal;
    // An axis without values has nothing to zoom into; the next ones are to be seen on it.
    if (zoom->Direction == fixed || !axis->HasRange()) continue;
    const double a = axis->PixelToValue(axis->Horizontal() ? zoom->X0 : zoom->Y0);
    const double b = axis->PixelToValue(axis->Horizontal() ? zoom->X1 : zoom->Y1);
    targets.push_back({axis, std::min(a, b), std::max(a, b)});
  }
  const ObjectLink self(this);
  for (int step = 1; zoom->Animated && step < zoom->AnimatedSteps; ++step) {
    for (const Target& target : targets) {
      const AxisScale& scale = target.axis->Scale();
      target.axis->SetMinMax(scale.Minimum + (target.minimum - scale.Minimum) / 3,
                             scale.Maximum - (scale.Maximum - target.maximum) / 3);
    }
    Repaint();
    if (!self) return;
  }
  for (const Target& target : targets) target.axis->SetMinMax(target.minimum, target.maximum);
  Zoomed = true;
  if (zoom->History()) zoom->Snapshots().push_back(TakeSnapshot());
  Invalidate();
  OnZoom(this);
}

TZoomSnapshot TCustomChart::TakeSnapshot() const {
  TZoomSnapshot snapshot;
  for (TChartAxis* axis : {LeftAxis(), TopAxis(), RightAxis(), BottomAxis()})
    snapshot.AxisRanges.push_back({axis->Minimum(), axis->Maximum()});
  for (int i = 0; i < CustomAxes()->Count(); ++i)
    snapshot.CustomAxisRanges.push_back(
        {CustomAxes()->Item(i)->Minimum(), CustomAxes()->Item(i)->Maximum()});
  return snapshot;
}

void TCustomChart::SaveScales() {
  if (!savedScales_.empty()) return;
  for (TChartAxis* axis : Axes())
    if (!axis->IsDepthAxis()) savedScales_.push_back({ObjectLink(axis), axis->GetRange()});
}

void TCustomChart::UndoZoom() {
  TZoomSnapshots& snapshots = Zoom()->Snapshots();
  if (!snapshots.empty()) snapshots.pop_back();
  if (!snapshots.empty()) {
    const auto& ranges = snapshots.back().AxisRanges;
    std::size_t i = 0;
    for (TChartAxis* axis : {LeftAxis(), TopAxis(), RightAxis(), BottomAxis()}) {
      axis->SetMinMax(ranges[i].minimum, ranges[i].maximum);
      ++i;
    }
  } else {
    for (const SavedScale& saved : std::exchange(savedScales_, {}))
      if (saved.axis) saved.axis->SetRange(saved.range);
  }
  Inherited::UndoZoom();
}

// --- Panning and scrolling ---

void TCustomChart::TrackPanning(int x, int y) {
  TTeePanning* panning = Panning();
  if (panning->InsideBounds && !PtInRect(PlotRect(), {x, y})) {
    panning->Dragging = false;
    return;
  }
  if (x == panning->X1 && y == panning->Y1) return;
  SaveScales();
  hasPanned_ = ScrollMouseButton == mbRight;
  const ObjectLink self(this);
  bool moved = false;
  for (std::size_t i = 0; i < Axes().size(); ++i) {
    TChartAxis* axis = Axes()[i];
    if (!Moves(AllowPanning, axis)) continue;
    if (PanAxis(axis, axis->Horizontal() ? panning->X1 : panning->Y1, axis->Horizontal() ? x : y))
      moved = true;
    if (!self) return;
  }
  panning->X1 = x;
  panning->Y1 = y;
  if (!moved) return;
  Invalidate();
  OnScroll(this);
}

// What was under the mouse stays there.
bool TCustomChart::PanAxis(TChartAxis* axis, int from, int to) {
  if (from == to || !axis->HasRange()) return false;
  const AxisScale& scale = axis->Scale();
  double minimum = axis->MinimumOffset() != 0 ? axis->Minimum() : scale.Minimum;
  double maximum = axis->MaximumOffset() != 0 ? axis->Maximum() : scale.Maximum;
  const double before = axis->PixelToValue(from);
  const double after = axis->PixelToValue(to);
  if (axis->Logarithmic() && before > 0 && after > 0) {
    minimum *= before / after;
    maximum *= before / after;
  } else {
    minimum += before - after;
    maximum += before - after;
  }
  bool allow = true;
  OnAllowScroll(axis, minimum, maximum, allow);
  if (allow) axis->SetMinMax(minimum, maximum);
  return allow;
}

bool TCustomChart::ScrollByWheel(bool up) {
  const TPanMouseWheel wheel = Panning()->MouseWheel;
  const bool isAllowed = AllowPanning == pmVertical || AllowPanning == pmBoth;
  if (wheel == pmwNone || !isAllowed || IsIn(csDesigning)) return false;
  const double direction = up == (wheel == pmwNormal) ? 1 : -1;
  SaveScales();
  const ObjectLink self(this);
  bool moved = false;
  for (std::size_t i = 0; i < Axes().size(); ++i) {
    TChartAxis* axis = Axes()[i];
    if (axis->Horizontal() || axis->IsDepthAxis() || !axis->HasRange()) continue;
    const double delta = direction * kWheelStep * (axis->Maximum() - axis->Minimum());
    double minimum = axis->Minimum() + delta;
    double maximum = axis->Maximum() + delta;
    bool allow = true;
    OnAllowScroll(axis, minimum, maximum, allow);
    if (!self) return true;
    if (allow) axis->Scroll(delta);
    moved = moved || allow;
  }
  return moved;
}

bool TCustomChart::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  const ObjectLink self(this);
  return Inherited::DoMouseWheelDown(shift, mousePos) || !self || ScrollByWheel(false);
}

bool TCustomChart::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  const ObjectLink self(this);
  return Inherited::DoMouseWheelUp(shift, mousePos) || !self || ScrollByWheel(true);
}
