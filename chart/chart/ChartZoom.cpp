// Zooming by a dragged rectangle, panning, the wheel, and the way back.

#include <cmath>
#include <cstdlib>

#include "Input.h"
#include "Living.h"
#include "Numbers.h"
#include "TCustomChart.h"

namespace {

constexpr double kWheelStep = 0.03;  // of the range

bool Moves(TPanningMode mode, const TChartAxis* axis) {
  return !axis->IsDepthAxis() &&
         (mode == pmBoth || mode == (axis->Horizontal() ? pmHorizontal : pmVertical));
}

struct Ends {
  double minimum;
  double maximum;
};

// Both by as much as the axis goes from one value to the other, as people see it.
Ends Moved(const TChartAxis* axis, Ends ends, double from, double to) {
  if (axis->Logarithmic() && from > 0 && to > 0)
    return {ends.minimum * to / from, ends.maximum * to / from};
  return {ends.minimum + to - from, ends.maximum + to - from};
}

// False when the chart's handler doesn't allow it.
bool Scroll(TCustomChart* chart, TChartAxis* axis, Ends ends, double from, double to) {
  auto [minimum, maximum] = Moved(axis, ends, from, to);
  bool allow = true;
  chart->OnAllowScroll(axis, minimum, maximum, allow);
  if (allow && !axis->IsDying()) axis->Zoom(minimum, maximum);
  return allow;
}

TPoint Within(const TRect& rect, int x, int y) {
  return {std::clamp(x, rect.Left, rect.Right), std::clamp(y, rect.Top, rect.Bottom)};
}

// A handler may have opened a menu, whose loop took the release.
bool IsDown(TMouseButton button) {
  constexpr int kKeys[] = {VK_LBUTTON, VK_RBUTTON, VK_MBUTTON};
  return GetKeyState(kKeys[button]) < 0;
}

}  // namespace

void TCustomChart::StartDrag(TMouseButton button, TShiftState shift, int x, int y) {
  if (!IsDown(button)) return;
  const bool allowsZoom =
      !FirstActiveSeries() ||
      std::any_of(SeriesList().begin(), SeriesList().end(), [](const TChartSeries* series) {
        return series->Active() && series->AllowsZoom();
      });
  if (!allowsZoom) return;
  TTeeZoom* zoom = Zoom();
  const bool hasKeys = (zoom->KeyShift - shift).IsEmpty();
  if (zoom->Allow && button == zoom->MouseButton && hasKeys) {
    // There is nothing to be seen outside.
    const TRect& plot = PlotRect();
    const TPoint start = Within(plot, x, y);
    zoom->StartDrag(zoom->Direction == tzdVertical ? plot.Left : start.X,
                    zoom->Direction == tzdHorizontal ? plot.Top : start.Y);
    if (zoom->Direction == tzdVertical) zoom->X1 = plot.Right;
    if (zoom->Direction == tzdHorizontal) zoom->Y1 = plot.Bottom;
    ReturnCursor();
  }
  if (AllowPanning != pmNone && button == ScrollMouseButton && !zoom->Dragging) {
    Panning()->StartDrag(x, y);
    if (!Panning()->InsideBounds) SetMouseCapture(true);
    ReturnCursor();
  }
}

void TCustomChart::CancelDrag() {
  if (Zoom()->Dragging) {
    InvalidateZoomRectangle();
    Zoom()->Dragging = false;
  }
  EndPanning();
}

void TCustomChart::EndPanning() {
  if (!std::exchange(Panning()->Dragging, false)) return;
  if (!Panning()->InsideBounds) SetMouseCapture(false);
}

// --- Zooming ---

void TCustomChart::TrackZoom(int x, int y) {
  TTeeZoom* zoom = Zoom();
  const TPoint inside = Within(PlotRect(), x, y);
  x = inside.X;
  y = inside.Y;
  if (zoom->Direction == tzdVertical) x = PlotRect().Right;
  if (zoom->Direction == tzdHorizontal) y = PlotRect().Bottom;
  if (zoom->KeepAspectRatio && zoom->Direction == tzdBoth && PlotHeight() > 0) {
    const double ratio = static_cast<double>(PlotWidth()) / PlotHeight();
    const int dx = x - zoom->X0;
    const int dy = y - zoom->Y0;
    // The longer way leads, each side in its own direction, as far as there is room for both.
    const int roomX = dx < 0 ? zoom->X0 - PlotRect().Left : PlotRect().Right - zoom->X0;
    const int roomY = dy < 0 ? zoom->Y0 - PlotRect().Top : PlotRect().Bottom - zoom->Y0;
    const double wanted = std::abs(dx) < std::abs(dy) ? ratio * std::abs(dy) : std::abs(dx);
    const double width = std::min({wanted, static_cast<double>(roomX), ratio * roomY});
    x = zoom->X0 + (dx < 0 ? -1 : 1) * Round(width);
    y = zoom->Y0 + (dy < 0 ? -1 : 1) * Round(width / ratio);
  }
  if (x == zoom->X1 && y == zoom->Y1) return;
  InvalidateZoomRectangle();
  zoom->X1 = x;
  zoom->Y1 = y;
  InvalidateZoomRectangle();
  if (IsZoomLongEnough()) hasDragged_ = zoom->MouseButton == mbRight;
}

bool TCustomChart::IsZoomLongEnough() {
  const TTeeZoom* zoom = Zoom();
  return (zoom->Direction == tzdVertical || std::abs(zoom->X1 - zoom->X0) > zoom->MinimumPixels) &&
         (zoom->Direction == tzdHorizontal || std::abs(zoom->Y1 - zoom->Y0) > zoom->MinimumPixels);
}

void TCustomChart::EndZoom(int x, int y) {
  TTeeZoom* zoom = Zoom();
  TrackZoom(x, y);
  InvalidateZoomRectangle();
  zoom->Dragging = false;
  if (!IsZoomLongEnough()) return;
  const bool isForward = zoom->Direction == tzdVertical ? zoom->Y1 > zoom->Y0 : zoom->X1 > zoom->X0;
  if (zoom->UpLeftZooms || isForward)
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
  Zoom()->NormalizeRectangle();
  const std::vector<ZoomTarget> targets = ZoomTargets();
  const Alive alive(this);
  if (Zoom()->Animated) AnimateZoom(targets);
  if (!alive) return;
  for (const auto& [axis, minimum, maximum] : targets) axis->Zoom(minimum, maximum);
  Zoomed = true;
  if (Zoom()->History()) Zoom()->Snapshots().push_back(TakeSnapshot());
  Invalidate();
  OnZoom(this);
}

std::vector<TCustomChart::ZoomTarget> TCustomChart::ZoomTargets() {
  const TTeeZoom* zoom = Zoom();
  std::vector<ZoomTarget> targets;
  for (TChartAxis* axis : {LeftAxis(), RightAxis(), TopAxis(), BottomAxis()}) {
    const auto fixed = axis->Horizontal() ? tzdVertical : tzdHorizontal;
    // An axis without values has nothing to zoom into; the next ones are to be seen on it.
    if (zoom->Direction == fixed || !axis->HasRange()) continue;
    const double a = axis->PixelToValue(axis->Horizontal() ? zoom->X0 : zoom->Y0);
    const double b = axis->PixelToValue(axis->Horizontal() ? zoom->X1 : zoom->Y1);
    targets.push_back({axis, std::min(a, b), std::max(a, b)});
  }
  return targets;
}

void TCustomChart::AnimateZoom(const std::vector<ZoomTarget>& targets) {
  constexpr int kMostSteps = 100;
  const Alive alive(this);
  const int steps = std::min(Zoom()->AnimatedSteps, kMostSteps);
  for (int step = 1; alive && step < steps; ++step) {
    for (const auto& [axis, minimum, maximum] : targets) {
      const AxisScale& scale = axis->Scale();
      axis->Zoom(scale.Minimum + (minimum - scale.Minimum) / 3,
                 scale.Maximum - (scale.Maximum - maximum) / 3);
    }
    Repaint();
  }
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

void TCustomChart::UndoZoom() {
  // Charts that show the same part undo each other's.
  if (isUndoingZoom_) return;
  const ScopedValue undoing(isUndoingZoom_, true);
  TZoomSnapshots& snapshots = Zoom()->Snapshots();
  if (!snapshots.empty()) snapshots.pop_back();
  if (!snapshots.empty()) {
    const auto& ranges = snapshots.back().AxisRanges;
    std::size_t i = 0;
    for (TChartAxis* axis : {LeftAxis(), TopAxis(), RightAxis(), BottomAxis()}) {
      const TZoomSnapshot::Range& range = ranges[i++];
      // One without values had nothing to zoom into, and still follows what comes.
      if (range.minimum != range.maximum && axis->IsZoomed())
        axis->Zoom(range.minimum, range.maximum);
    }
  } else {
    for (TChartAxis* axis : Axes()) axis->UndoZoom();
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
  hasDragged_ = ScrollMouseButton == mbRight;
  bool moved = false;
  for (TChartAxis* axis : Living(Axes()))
    if (Moves(AllowPanning, axis) &&
        PanAxis(axis, axis->Horizontal() ? panning->X1 : panning->Y1, axis->Horizontal() ? x : y))
      moved = true;
  panning->X1 = x;
  panning->Y1 = y;
  if (!moved || IsDying()) return;
  Invalidate();
  OnScroll(this);
}

// What was under the mouse stays there.
bool TCustomChart::PanAxis(TChartAxis* axis, int from, int to) {
  if (from == to || !axis->HasRange()) return false;
  const AxisScale& scale = axis->Scale();
  const Ends ends{axis->MinimumOffset() != 0 ? axis->Minimum() : scale.Minimum,
                  axis->MaximumOffset() != 0 ? axis->Maximum() : scale.Maximum};
  return Scroll(this, axis, ends, axis->PixelToValue(to), axis->PixelToValue(from));
}

bool TCustomChart::ScrollByWheel(bool up) {
  const TPanMouseWheel wheel = Panning()->MouseWheel;
  const bool isAllowed = AllowPanning == pmVertical || AllowPanning == pmBoth;
  if (wheel == pmwNone || !isAllowed || IsIn(csDesigning)) return false;
  if (wheel == pmwInverted) up = !up;
  bool moved = false;
  for (TChartAxis* axis : Living(Axes())) {
    if (axis->Horizontal() || axis->IsDepthAxis() || !axis->HasRange()) continue;
    Ends ends{axis->Minimum(), axis->Maximum()};
    const bool isLogarithmic = axis->Logarithmic() && ends.maximum > 0;
    if (isLogarithmic && ends.minimum <= 0) ends.minimum = axis->Scale().Minimum;
    const double end = isLogarithmic
                           ? ends.minimum * std::pow(ends.maximum / ends.minimum, kWheelStep)
                           : ends.minimum + kWheelStep * (ends.maximum - ends.minimum);
    if (up ? Scroll(this, axis, ends, ends.minimum, end)
           : Scroll(this, axis, ends, end, ends.minimum))
      moved = true;
  }
  if (moved && !IsDying()) OnScroll(this);
  return moved;
}

bool TCustomChart::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelDown(shift, mousePos) || ScrollByWheel(false);
}

bool TCustomChart::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  return Inherited::DoMouseWheelUp(shift, mousePos) || ScrollByWheel(true);
}
