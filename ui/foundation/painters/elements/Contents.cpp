#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintBackground(TcxCanvas* canvas, const TRect& bounds,
                                                  TBitmap* bitmap, TColor color, bool transparent) {
  if (!transparent)
    canvas->FillRectWithColor(bounds, color);
  else if (bitmap)
    canvas->FillOrTileRect(bounds, bitmap);
}

void TcxCustomLookAndFeelPainter::PaintContent(TcxCanvas* canvas, const CellArgs& cell) {
  bool isDrawn = false;
  cell.drawBackground(canvas, cell.bounds, isDrawn);
  if (!isDrawn) canvas->FillRectWithColor(cell.bounds, cell.color);
  DrawCellText(canvas, cell);
}

void TcxCustomLookAndFeelPainter::FillWindowFace(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillRectWithColor(bounds, clBtnFace);
}

void TcxCustomLookAndFeelPainter::PaintEtchedLine(TcxCanvas* canvas, const TRect& bounds,
                                                  bool vertical, TColor dark, TColor light) {
  canvas->DrawTwoColorBorders(bounds, dark == clDefault ? clBtnShadow : dark,
                              light == clDefault ? clBtnHighlight : light,
                              vertical ? TcxBorders{bLeft, bRight} : TcxBorders{bTop, bBottom});
}

TRect TcxCustomLookAndFeelPainter::CenteredStripBounds(const TRect& bounds, int thickness,
                                                       bool vertical) {
  const auto [x, y] = RectCenterPoint(bounds);
  return vertical ? RectWithLeftAndWidth(bounds, x - thickness / 2, thickness)
                  : RectWithTopAndHeight(bounds, y - thickness / 2, thickness);
}
