#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintFilterCloseButton(TcxCanvas* canvas, TRect bounds,
                                                         TcxButtonState state) {
  PaintButtonFrame(canvas, bounds, state);
  const int border = ButtonBorderWidth(cxbsNormal);
  InflateRect(bounds, -border, -border);
  canvas->FillRectWithColor(bounds, ButtonFaceColor(state));

  // A cross of lines two pixels wide.
  const int size = (FilterCloseButtonExtent().cx / 2 - 1) | 1;
  int x = (bounds.Left + bounds.Right - size) / 2;
  int y = (bounds.Top + bounds.Bottom - size) / 2;
  if (ButtonGlyphState(state) == cxbsPressed) ++x, ++y;
  const TColor color = ButtonGlyphColor(state);
  for (const int left : {x, x + 1}) {
    DrawLines(canvas, {{left, y}, {left + size, y + size}}, color);
    DrawLines(canvas, {{left, y + size - 1}, {left + size, y - 1}}, color);
  }
}
