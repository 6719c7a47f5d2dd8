#include "DrawTurned.h"
#include "PainterDrawing.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

bool TcxWinXPLookAndFeelPainter::CanPaintTabs(bool vertical) {
  return ThemeAvailable(tcTab);
}

bool TcxWinXPLookAndFeelPainter::IsTabHotTracked(bool vertical) {
  return ThemeAvailable(tcTab);
}

void TcxWinXPLookAndFeelPainter::PaintTabItem(TcxCanvas* canvas, const TabArgs& tab) {
  if (!ThemeAvailable(tcTab)) return;
  const ThemedPart part(tcTab, TABP_TABITEM, OfPart(tab.state));
  if (tab.isVertical)
    DrawTurned(canvas, tab.bounds, raCounterclockwise,
               [&](TcxCanvas* level, const TRect& all) { part.Draw(level, all); });
  else
    part.Draw(canvas, tab.bounds);

  if (tab.text.empty()) return;
  if (tab.font) canvas->SetCanvasFont(tab.font);
  canvas->CanvasFont()->SetColor(tab.textColor == clDefault ? part.ColorOr(TMT_TEXTCOLOR, clBtnText)
                                                            : tab.textColor);
  const ClearBrush clear(canvas);
  canvas->DrawTextInRect(
      tab.text, tab.bounds,
      ctCenter | ctVCenter | ctSingleLine | (tab.showPrefix ? unsigned{ctShowPrefix} : 0));
}

void TcxWinXPLookAndFeelPainter::PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds,
                                                   bool vertical, TcxBorders sides,
                                                   TcxBorder edge) {
  if (!ThemeAvailable(tcTab))
    Inherited::PaintTabItemFrame(canvas, edgeBounds, vertical, sides, edge);
}

void TcxWinXPLookAndFeelPainter::PaintTabsPane(TcxCanvas* canvas, const TRect& bounds,
                                               TcxBorders sides, bool vertical) {
  if (!ThemeAvailable(tcTab)) return Inherited::PaintTabsPane(canvas, bounds, sides, vertical);
  // The other sides lie outside.
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(bounds);
  ThemedPart(tcTab, TABP_PANE)
      .Draw(canvas, RectInsideMargins(bounds, MarginsOf(cxBordersAll - sides, -10)));
}
