#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintFooterPanel(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxBorders sides) {
  TRect frame = bounds;
  frame.Top = std::min(bounds.Top + FooterSeparatorWidth(), bounds.Bottom);
  PaintFooterSeparator(canvas, {bounds.Left, bounds.Top, bounds.Right, frame.Top});
  PaintFooterFrame(canvas, frame);
}

void TcxCustomLookAndFeelPainter::PaintFooterBackground(TcxCanvas* canvas, const TRect& bounds,
                                                        const TcxViewParameters& params) {
  FillWithParams(canvas, bounds, params);
}

void TcxCustomLookAndFeelPainter::PaintFooterSeparator(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillRectWithColor(bounds, DefaultFooterSeparatorColor());
}

void TcxCustomLookAndFeelPainter::PaintFooterCell(TcxCanvas* canvas, const CellArgs& cell) {
  PaintFooterCellFrame(canvas, cell.bounds);
  PaintFooterCellContent(canvas, cell);
}

void TcxCustomLookAndFeelPainter::PaintFooterCellContent(TcxCanvas* canvas, const CellArgs& cell) {
  CellArgs content = cell;
  content.bounds = FooterCellContentBounds(cell.bounds);
  content.textBounds = FooterCellTextBounds(cell.bounds);
  content.endEllipsis = false;
  PaintContent(canvas, content);
}

TRect TcxCustomLookAndFeelPainter::FooterCellContentBounds(const TRect& bounds) {
  return RectInflatedBy(bounds, -FooterCellBorderWidth(), -FooterCellBorderWidth());
}

TRect TcxCustomLookAndFeelPainter::FooterCellTextBounds(const TRect& bounds) {
  return RectInflatedBy(FooterCellContentBounds(bounds), -2, -2);
}
