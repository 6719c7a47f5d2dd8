#include "CaptionFocus.h"

#include "Theme.h"
#include "cxGeometry.h"

void PaintCaptionFocus(TcxCanvas* canvas, const TRect& frame, const TRect& control, bool isNative) {
  TRect ring = RectInflatedBySides(frame, 3, 1, 3, 0);
  IntersectRect(ring, ring, control);
  if (!isNative || !DrawThemeFocus(canvas->CanvasHandle(), ring)) canvas->DrawFocusFrame(frame);
}
