#include "FrameControls.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintCheckBox(TcxCanvas* canvas, const TRect& bounds,
                                                TcxButtonState state, TcxCheckBoxState checkState) {
  PaintCheckBorder(canvas, bounds, state);
  const TRect inside = RectInflatedBy(bounds, -CheckBorderWidth(), -CheckBorderWidth());
  const TColor color = state == cxbsDisabled ? clGrayText : clBtnText;
  PaintCheckMark(canvas, inside, color, checkState == cbsChecked, state);
  if (checkState != cbsGrayed) return;
  const int middle = (inside.Top + inside.Bottom) / 2;
  canvas->FillRectWithColor({inside.Left + 2, middle - 1, inside.Right - 2, middle + 1}, color);
}

void TcxCustomLookAndFeelPainter::PaintCheckMark(TcxCanvas* canvas, const TRect& bounds,
                                                 TColor color, bool checked, TcxButtonState state) {
  // With a clear brush the ground shows.
  if (canvas->CanvasBrush()->Style() == bsSolid)
    canvas->FillRectWithColor(bounds, CheckBoxColor(state));
  if (!checked) return;
  const int width = bounds.Width() - 2, height = bounds.Height() - 4;
  const int x = (bounds.Left + bounds.Right) / 2 - 1;
  const int top = (bounds.Top + bounds.Bottom + height) / 2 - 2;
  for (int y = top; y < top + 3; ++y)
    DrawLines(canvas,
              {{x - width / 2 + 1, y - height / 2}, {x, y}, {x + width / 2 + 2, y - height}},
              color);
}

TColor TcxCustomLookAndFeelPainter::CheckBoxColor(TcxButtonState state) {
  return state == cxbsPressed || state == cxbsDisabled ? clBtnFace : clWindow;
}

TSize TcxCustomLookAndFeelPainter::CheckBoxGlyphSize() {
  return {kCheckBoxSize, kCheckBoxSize};
}
