#include "IndicatorGlyphs.h"
#include "PainterDrawing.h"
#include "TImageList.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintIndicatorHeaderGlyph(TcxCanvas* canvas, const TRect& bounds,
                                                            TColor color) {
  // A list with bullets.
  const int width = bounds.Width() - 6;
  const int top = (bounds.Top + bounds.Bottom - 9) / 2;
  for (int row = 0; row < 5; ++row) {
    const int y = top + 2 * row;
    if (row % 2 == 0) canvas->SetPixelColor(bounds.Left + 3, y, color);
    DrawLines(canvas, {{bounds.Left + 5, y}, {bounds.Left + 3 + width, y}}, color);
  }
}

void TcxCustomLookAndFeelPainter::PaintIndicatorGlyph(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxIndicatorKind kind) {
  if (kind == ikNone) return;
  TImageList* const glyphs = IndicatorGlyphs();
  const TRect place = RectCenteredBox(bounds, glyphs->Width(), glyphs->Height());
  glyphs->Draw(canvas->Canvas(), place.Left, place.Top, kind - 1);
}

void TcxCustomLookAndFeelPainter::PaintIndicatorCell(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxIndicatorKind kind, TColor color,
                                                     const TcxDrawBackgroundEvent& drawBackground) {
  PaintHeader(canvas, {.bounds = bounds,
                       .textBounds = bounds,
                       .color = color,
                       .drawBackground = drawBackground,
                       .sides = HeaderBorderSides({bTop, bBottom})});
  PaintIndicatorGlyph(canvas, bounds, kind);
}

void TcxCustomLookAndFeelPainter::PaintIndicatorCellSimple(
    TcxCanvas* canvas, const TRect& bounds, TcxIndicatorKind kind, TColor color,
    const TcxDrawBackgroundEvent& drawBackground) {
  PaintHeaderSimple(
      canvas,
      {.bounds = bounds, .textBounds = bounds, .color = color, .drawBackground = drawBackground});
  PaintIndicatorGlyph(canvas, bounds, kind);
}
