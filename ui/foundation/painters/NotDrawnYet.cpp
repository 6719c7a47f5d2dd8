#include "TcxCustomLookAndFeelPainter.h"

// Not drawn yet: they come from the pictures that all painters share.
void TcxCustomLookAndFeelPainter::PaintRadioButton(TcxCanvas* canvas, int x, int y,
                                                   TcxButtonState state, bool checked, bool focused,
                                                   bool highlighted, TColor color) {}
TSize TcxCustomLookAndFeelPainter::RadioButtonGlyphSize() {
  return {};
}
void TcxCustomLookAndFeelPainter::PaintIndicatorGlyph(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxIndicatorKind kind) {}
