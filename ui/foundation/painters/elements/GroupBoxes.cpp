#include "TcxCustomLookAndFeelPainter.h"

void TcxCustomLookAndFeelPainter::PaintGroupBoxCaptionBackgroundEx(TcxCanvas* canvas,
                                                                   const TRect& bounds,
                                                                   int captionSide) {
  PaintGroupBoxCaptionBackground(canvas, bounds, captionSide);
}

void TcxCustomLookAndFeelPainter::PaintGroupBoxExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                            TcxRotation rotation, bool expanded,
                                                            TcxButtonState state) {
  PaintRotatedGroupExpandButton(canvas, bounds, rotation, expanded, state);
}

void TcxCustomLookAndFeelPainter::PaintGroupBoxContentBackground(TcxCanvas* canvas,
                                                                 TWinControl* control,
                                                                 const TRect& bounds, TColor color1,
                                                                 TColor color2) {
  if (color1 != clDefault) canvas->FillRectWithColor(bounds, color1);
  PaintGroupBoxBackground(canvas, bounds, bounds);
}

void TcxCustomLookAndFeelPainter::PaintGroupBoxPanelBackground(TcxCanvas* canvas,
                                                               const TRect& bounds) {
  canvas->FillRectWithColor(bounds, clBtnFace);
}
