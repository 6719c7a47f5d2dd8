#include "EditMouse.h"

#include <utility>

#include "Input.h"
#include "MousePress.h"
#include "WindowApi.h"

namespace {
constexpr int kScrollInterval = 50;
}

TextRange EditMouse::UnitAt(TPoint point) const {
  const EditLayout& layout = field_.Layout();
  const int place = layout.PlaceAt(point);
  switch (by_) {
    case By::Word:
      // A password tells nothing of its words.
      if (layout.GetFormat().password) return {0, field_.Text().Length()};
      return field_.Text().WordAt(layout.CharAt(point));
    case By::Line:
      return field_.Has(ES_MULTILINE) ? layout.WholeLine(layout.LineAt(point.Y))
                                      : TextRange{0, field_.Text().Length()};
    default:
      return {place, place};
  }
}

void EditMouse::Begin(By unit, TPoint point) {
  by_ = unit;
  first_ = UnitAt(point);
  last_ = point;
  dragging_ = true;
  SetCapture(field_.Window());
}

void EditMouse::Press(TPoint point, bool extend) {
  const bool third = std::exchange(isDoubleClick_, false) && IsPressAgain();
  Begin(third ? By::Line : By::Character, point);
  if (extend && !third) {
    first_ = {field_.Anchor(), field_.Anchor()};
    field_.Select(field_.Anchor(), field_.Layout().PlaceAt(point));
  } else {
    field_.Select(first_.start, first_.end);
  }
  ShowPressed();
}

void EditMouse::PressAgain(TPoint point) {
  isDoubleClick_ = true;
  Begin(By::Word, point);
  field_.Select(first_.start, first_.end);
  ShowPressed();
}

// A line that is half in view stays below the mouse: the next press may make a double click.
void EditMouse::ShowPressed() {
  if (!field_.Has(ES_MULTILINE)) field_.ShowCaretPlace();
}

void EditMouse::Move(TPoint point) {
  if (!dragging_ || !IsPressDragged() || point == last_) return;
  last_ = point;
  isDoubleClick_ = false;
  const bool outside = !PtInRect(GetClientRect(field_.Window()), point);
  if (outside && !scrolling_) SetTimer(field_.Window(), kTimer, kScrollInterval);
  if (!outside && scrolling_) KillTimer(field_.Window(), kTimer);
  scrolling_ = outside;
  Tick();
}

void EditMouse::Tick() {
  if (!dragging_) return;
  const TextRange unit = UnitAt(last_);
  if (unit.start < first_.start)
    field_.Select(first_.end, unit.start);
  else
    field_.Select(first_.start, std::max(first_.end, unit.end));
  field_.ShowCaretPlace();
}

void EditMouse::Release() {
  if (!dragging_) return;
  dragging_ = false;
  if (std::exchange(scrolling_, false)) KillTimer(field_.Window(), kTimer);
  if (GetCapture() == field_.Window()) ReleaseCapture();
}
