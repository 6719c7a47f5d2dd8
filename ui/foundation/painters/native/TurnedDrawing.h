#pragma once

#include "TcxBitmap.h"
#include "cxGeometry.h"

constexpr TcxRotation OppositeOf(TcxRotation rotation) {
  if (rotation == raClockwise) return raCounterclockwise;
  return rotation == raCounterclockwise ? raClockwise : rotation;
}

// Lets `draw(canvas, bounds)` draw over what the rectangle shows while that is turned; then it is
// turned back. For parts that the theme has in one direction only.
template <class Draw>
void DrawTurned(TcxCanvas* canvas, const TRect& bounds, TcxRotation rotation, Draw draw) {
  if (bounds.IsEmpty()) return;
  const auto bitmap = MakeOwned<TcxBitmap>(bounds.Width(), bounds.Height());
  bitmap->CxCanvas()->CopyRectFrom(bitmap->FullRect(), canvas->Canvas(), bounds);
  bitmap->Rotate(rotation);
  draw(bitmap->CxCanvas(), bitmap->FullRect());
  bitmap->Rotate(OppositeOf(rotation));
  canvas->CopyRectFrom(bounds, bitmap->Canvas(), bitmap->FullRect());
}
