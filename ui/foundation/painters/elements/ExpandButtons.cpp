#include "DrawTurned.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

// Two chevrons, each two pixels thick, that point up when expanded.
void DrawChevrons(TcxCanvas* canvas, const TRect& bounds, bool expanded, TColor color) {
  constexpr int kArm = 3;
  const int x = (bounds.Left + bounds.Right - 2 * kArm - 1) / 2;
  const int top = (bounds.Top + bounds.Bottom - 2 * kArm - 2) / 2;
  const int up = expanded ? 1 : -1;
  for (const int row : {0, 1, 4, 5}) {
    const int inset = expanded ? row % 2 : 1 - row % 2;
    const int y = top + row + (expanded ? kArm : 0);
    DrawLines(canvas,
              {{x + inset, y - inset * up},
               {x + kArm, y - kArm * up},
               {x + 2 * kArm + 1 - inset, y + (1 - inset) * up}},
              color);
  }
}

}  // namespace

void TcxCustomLookAndFeelPainter::PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                         bool expanded, TColor color,
                                                         TColor borderColor) {
  canvas->FillBorderStrips(bounds, borderColor);
  if (color != clDefault) canvas->FillRectWithColor(RectInflatedBy(bounds, -1, -1), color);
  DrawExpandCross(canvas, bounds, expanded);
}

void TcxCustomLookAndFeelPainter::PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                         TcxButtonState state, bool expanded) {
  PaintButton(canvas, bounds, {.state = state});
  DrawChevrons(canvas, bounds, expanded, ButtonGlyphColor(state));
}

bool TcxCustomLookAndFeelPainter::IsPointInGroupExpandButton(const TRect& bounds, TPoint point) {
  return PtInRect(bounds, point);
}

void TcxCustomLookAndFeelPainter::PaintRotatedGroupExpandButton(TcxCanvas* canvas,
                                                                const TRect& bounds,
                                                                TcxRotation rotation, bool expanded,
                                                                TcxButtonState state) {
  PaintButton(canvas, bounds, {.state = state});
  DrawTurned(canvas, bounds, rotation, [&](TcxCanvas* level, const TRect& all) {
    DrawChevrons(level, all, expanded, ButtonGlyphColor(state));
  });
}
