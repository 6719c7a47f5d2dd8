#include "Numbers.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

std::array<TPoint, 3> TcxCustomLookAndFeelPainter::ArrowTrianglePoints(
    TRect bounds, int size, bool proportional, TcxArrowDirection direction) {
  if (proportional) {
    const int excess = bounds.Width() - bounds.Height();
    if (excess > 0)
      InflateRect(bounds, -(excess / 2), 0);
    else
      InflateRect(bounds, 0, excess / 2);
  }
  const bool isVertical = direction == adUp || direction == adDown;
  if (size == 0) size = ((isVertical ? bounds.Width() : bounds.Height()) - 1) / 4 + 1;
  const int width = isVertical ? 2 * size - 1 : size;
  const int height = isVertical ? size : 2 * size - 1;

  const int left = (bounds.Left + bounds.Right - width) / 2;
  const int top = MulDiv(bounds.Top + bounds.Bottom - height, 1, 2);
  const int right = left + width - 1, bottom = top + height - 1;
  const int middleX = (bounds.Left + bounds.Right - 1) / 2;
  const int middleY = (bounds.Top + bounds.Bottom) / 2;
  switch (direction) {
    case adUp:
      return {{{left, bottom}, {middleX, top}, {right, bottom}}};
    case adDown:
      return {{{right, top}, {middleX, bottom}, {left, top}}};
    case adLeft:
      return {{{right, bottom}, {left, middleY}, {right, top}}};
    case adRight:
      return {{{left, top}, {right, middleY}, {left, bottom}}};
  }
  return {};
}

void TcxCustomLookAndFeelPainter::FillArrow(TcxCanvas* canvas, const TRect& bounds, TColor color,
                                            TcxArrowDirection direction) {
  FillPolygon(canvas, ArrowTrianglePoints(bounds, 0, true, direction), color);
}

void TcxCustomLookAndFeelPainter::PaintDropDownArrow(TcxCanvas* canvas, const TRect& bounds,
                                                     TColor color) {
  const int width = bounds.Width() / 2 | 1;
  const int height = width / 2 + 1;
  const int x = (bounds.Left + bounds.Right - width) / 2;
  const int y = MulDiv(bounds.Top + bounds.Bottom - height, 1, 2);
  const TPoint points[] = {{x, y}, {x + width - 1, y}, {x + width / 2, y + height - 1}};
  FillPolygon(canvas, points, color);
}

void TcxCustomLookAndFeelPainter::PaintStateArrowGlyph(TcxCanvas* canvas, TRect bounds,
                                                       TcxArrowDirection direction,
                                                       TcxButtonState state) {
  if (state == cxbsPressed)
    bounds = RectOffsetBy(bounds, ButtonPressedTextShift(), ButtonPressedTextShift());
  if (state != cxbsDisabled) return FillArrow(canvas, bounds, ButtonGlyphColor(state), direction);
  FillArrow(canvas, RectOffsetBy(bounds, 1, 1), clBtnHighlight, direction);
  FillArrow(canvas, bounds, clBtnShadow, direction);
}

void TcxCustomLookAndFeelPainter::PaintArrowButton(TcxCanvas* canvas, const TRect& bounds,
                                                   bool framed, TcxArrowDirection direction,
                                                   TcxButtonState state) {
  if (framed)
    PaintArrowButtonFrame(canvas, bounds, state);
  else
    canvas->FillRectWithColor(bounds, ButtonFaceColor(state));
  FillPolygon(canvas, ArrowTrianglePoints(bounds, 0, false, direction), ButtonGlyphColor(state));
}

void TcxCustomLookAndFeelPainter::PaintArrowButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxButtonState state) {
  canvas->FillRectWithColor(bounds, ButtonFaceColor(state));
  PaintButtonFrame(canvas, bounds, state);
}
