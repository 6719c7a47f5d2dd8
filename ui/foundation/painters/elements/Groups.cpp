#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::FillGroupItemByState(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state) {
  canvas->FillRectWithColor(bounds,
                            state == cxbsPressed ? DefaultSelectionColor() : DefaultGroupColor());
}

void TcxCustomLookAndFeelPainter::PaintGroupItemHeader(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state, bool vertical) {
  PaintGroupItemFrame(canvas, bounds, cxBordersAll, state);
  canvas->FillRectWithColor(RectInflatedBy(bounds, -1, -1),
                            state == cxbsHot ? DefaultSelectionColor() : DefaultGroupColor());
}

void TcxCustomLookAndFeelPainter::PaintGroupItemFrame(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxBorders sides, TcxButtonState state) {
  canvas->FillBorderStrips(bounds, state == cxbsHot ? DefaultSelectionColor() : clBtnShadow, 1,
                           sides);
}

void TcxCustomLookAndFeelPainter::PaintGroupItemBody(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxBorders sides, TcxButtonState state) {
  PaintGroupItemFrame(canvas, bounds, sides, state);
  canvas->FillRectWithColor(RectInsideMargins(bounds, MarginsOf(sides, 1)), DefaultGroupColor());
}
