// What a click on a chart means.

#include "TCustomChart.h"
#include "TSeriesMarks.h"

namespace {

bool IsHeld(TMouseButton button, TShiftState shift) {
  return shift.Has(button == mbLeft ? ssLeft : button == mbRight ? ssRight : ssMiddle);
}

}  // namespace

ClickedPart TCustomChart::PartAt(TPoint point, bool onlyClickable) {
  const int row = legend_->ShouldDraw() ? legend_->Clicked(point.X, point.Y) : -1;
  if (row != -1 && legend_->CustomPosition()) return {ChartPart::Legend, row};
  for (int i = SeriesCount() - 1; i >= 0; --i) {
    TChartSeries* series = GetSeries(i);
    if (!series->Active() || (onlyClickable && !series->HasClickEvents() && !OnClickSeries))
      continue;
    const int index = series->PointAt(point.X, point.Y);
    if (index != -1) {
      const bool isSymbol = series->HitsPointSymbol(index, point.X, point.Y);
      return {isSymbol ? ChartPart::SeriesPointer : ChartPart::Series, index, series};
    }
    const int mark = series->Marks()->Visible() ? series->Marks()->MarkAt(point) : -1;
    if (mark != -1) return {ChartPart::SeriesMark, mark, series};
  }
  for (TChartAxis* axis : Axes()) {
    if (axis->AxisClicked(point)) return {ChartPart::Axis, -1, nullptr, axis};
    if (axis->TitleClicked(point.X, point.Y)) return {ChartPart::AxisTitle, -1, nullptr, axis};
  }
  if (row != -1) return {ChartPart::Legend, row};
  constexpr ChartPart kTitles[] = {ChartPart::Title, ChartPart::SubTitle, ChartPart::Foot,
                                   ChartPart::SubFoot};
  for (std::size_t i = 0; i < 4; ++i)
    if (Titles()[i]->Text()->Count() > 0 && Titles()[i]->Clicked(point.X, point.Y))
      return {kTitles[i], -1, nullptr, nullptr, Titles()[i]};
  if (FirstActiveSeries() && PtInRect(PlotRect(), point)) return {ChartPart::PlotRect};
  return {};
}

// A handler that leaves the click to others clears MouseHandled.
template <class E, class... Args>
bool TCustomChart::FireClickEvent(const E& event, Args... args) {
  if (!event) return false;
  MouseHandled = true;
  event(this, args...);
  return MouseHandled;
}

void TCustomChart::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  hasDragged_ = false;
  Inherited::MouseDown(button, shift, x, y);
  if (IsDying() || MouseHandled || Zoom()->Dragging || Panning()->Dragging) return;
  const ClickedPart part = PartAt({x, y}, true);
  const bool handled = ClickPart(part, button, shift, x, y);
  if (IsDying()) return;
  if (!handled && part.part != ChartPart::PlotRect)
    FireClickEvent(OnClickBackground, button, shift, x, y);
  MouseHandled = false;
}

// Answers whether somebody has used it up; if nobody has, a drag may begin.
bool TCustomChart::ClickPart(const ClickedPart& part, TMouseButton button, TShiftState shift, int x,
                             int y) {
  bool handled = false;
  switch (part.part) {
    case ChartPart::Legend: {
      const bool isSwitched = legend_->CheckBoxClick(part.index);
      return OnClickLegend ? FireClickEvent(OnClickLegend, button, shift, x, y) : isSwitched;
    }
    case ChartPart::Title:
    case ChartPart::SubTitle:
    case ChartPart::Foot:
    case ChartPart::SubFoot:
      handled = FireClickEvent(OnClickTitle, part.title, button, shift, x, y);
      break;
    case ChartPart::Axis:
      handled = FireClickEvent(OnClickAxis, part.axis, button, shift, x, y);
      break;
    case ChartPart::Series:
    case ChartPart::SeriesPointer: {
      const ObjectLink series(part.series);
      part.series->FireClick(part.index, button, shift, x, y);
      if (IsDying() || !series) return true;
      handled = MouseHandled ||
                FireClickEvent(OnClickSeries, part.series, part.index, button, shift, x, y);
      break;
    }
    case ChartPart::PlotRect:
      handled = FireClickEvent(OnClickBackground, button, shift, x, y);
      break;
    default:
      return false;
  }
  if (!IsDying() && !handled) StartDrag(button, shift, x, y);
  // A series that OnClickSeries doesn't tell of has heard it by its own events.
  return handled || (part.series && !OnClickSeries);
}

void TCustomChart::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (IsDying()) return;
  // The release may have gone elsewhere: the chart was hidden, or lost the mouse to a window.
  if ((Zoom()->Dragging && !IsHeld(Zoom()->MouseButton, shift)) ||
      (Panning()->Dragging && !IsHeld(ScrollMouseButton, shift)))
    CancelDrag();
  if (MouseHandled) return;
  if (Zoom()->Dragging) return TrackZoom(x, y);
  if (Panning()->Dragging) return TrackPanning(x, y);
  if (!TracksSeries(x, y) && !IsDying()) ReturnCursor();
}

void TCustomChart::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  Inherited::MouseUp(button, shift, x, y);
  if (IsDying()) return;
  if (Zoom()->Dragging && button == Zoom()->MouseButton) EndZoom(x, y);
  if (!IsDying() && button == ScrollMouseButton) EndPanning();
}

void TCustomChart::MouseLeave(TControl* control) {
  Inherited::MouseLeave(control);
  if (control == this) SeriesLoseMouse();
}

void TCustomChart::Dispatch(TMessage& message) {
  // The control makes a release of the button out of it, which would count as the drag's end.
  if (message.Msg == WM_CANCELMODE) CancelDrag();
  Inherited::Dispatch(message);
}

void TCustomChart::DoContextPopup(TPoint mousePos, bool& handled) {
  if (std::exchange(hasDragged_, false)) {
    handled = true;
    return;
  }
  Inherited::DoContextPopup(mousePos, handled);
}
