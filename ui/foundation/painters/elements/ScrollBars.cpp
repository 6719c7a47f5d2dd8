#include "DrawImageOrGlyph.h"
#include "FrameControls.h"
#include "TcxBitmap.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "WindowRoutines.h"

TSize TcxCustomLookAndFeelPainter::ScrollBarButtonSize() {
  return GetSystemScrollBarSize();
}

void TcxCustomLookAndFeelPainter::PaintSizeGrip(TcxCanvas* canvas, const TRect& bounds,
                                                TcxCorner corner, TColor color) {
  if (bounds.IsEmpty()) return;
  const auto bitmap = MakeOwned<TcxBitmap>(bounds.Width(), bounds.Height());
  const TRect all = bitmap->FullRect();
  if (color == clNone)
    bitmap->CxCanvas()->CopyRectFrom(all, canvas->Canvas(), bounds);
  else
    bitmap->CxCanvas()->FillRectWithColor(all, color);

  // The glyph is drawn for the bottom right corner, so what lies below it turns there and back.
  const TcxRotation rotation = corner == coTopLeft || corner == coBottomLeft ? raHalfTurn : raNone;
  const bool mirror = corner == coTopRight || corner == coBottomLeft;
  bitmap->Rotate(rotation, mirror);
  PaintSizeGripGlyph(bitmap->CxCanvas(), all);
  bitmap->Rotate(rotation, mirror);
  canvas->CopyRectFrom(bounds, bitmap->Canvas(), all);
}

void TcxCustomLookAndFeelPainter::PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) {
  if (bounds.IsEmpty()) return;
  // The system draws its grip on a ground of its own; only the grip is wanted.
  const auto grip = MakeOwned<TcxBitmap>(bounds.Width(), bounds.Height());
  DrawFrameControl(grip->Canvas()->Handle(), grip->FullRect(), DFC_SCROLL, DFCS_SCROLLSIZEGRIP);
  DrawImageOrGlyph(canvas->CanvasHandle(), bounds, bounds, {grip.get()}, imsNormal,
                   {.transparentColor = clBtnFace, .useGlyphTransparentColor = false});
}
