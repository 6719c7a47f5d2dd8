#pragma once

#include "SharedCanvases.h"
#include "TurnedArea.h"

// Lets `draw(canvas, bounds)` draw level what shows turned in the rectangle.
template <class Draw>
void DrawTurned(TcxCanvas* canvas, const TRect& bounds, TcxRotation rotation, Draw draw) {
  if (bounds.IsEmpty()) return;
  const TurnedArea area(canvas->CanvasHandle(), bounds, rotation);
  DrawOn(area.DC(), [&](TcxCanvas* level) { draw(level, area.Rect()); });
}
