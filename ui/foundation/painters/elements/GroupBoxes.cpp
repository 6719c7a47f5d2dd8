#include "TcxCustomLookAndFeelPainter.h"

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
