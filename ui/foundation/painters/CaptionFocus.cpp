#include "CaptionFocus.h"

#include "Theme.h"
#include "cxGeometry.h"

void PaintCaptionFocus(TcxCanvas* canvas, const TRect& text, bool isNative) {
  if (isNative && DrawThemeFocus(canvas->CanvasHandle(), RectInflatedBySides(text, 1, 0, 3, 0)))
    return;
  canvas->DrawFocusFrame(text);
}
