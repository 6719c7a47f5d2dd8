#include "TdxRibbonTabPainter.h"

#include "TcxCanvas.h"
#include "TdxCustomRibbon.h"

void TdxRibbonTabPainter::DrawBackground(TcxCanvas* canvas, const TRect& rect, SkinTabState state) {
  ribbon_->RibbonSkin()->DrawTab(canvas->CanvasHandle(), rect, state);
}
void TdxRibbonTabPainter::DrawContextBackground(TcxCanvas* canvas, const TRect& rect,
                                                SkinTabState state, TColor color) {
  ribbon_->RibbonSkin()->DrawContextTab(canvas->CanvasHandle(), rect, color, state);
}
void TdxRibbonTabPainter::DrawContextBorder(TcxCanvas* canvas, const TRect& rect) {
  ribbon_->RibbonSkin()->DrawContextTabSeparator(canvas->CanvasHandle(), rect);
}
void TdxRibbonTabPainter::DrawSeparator(TcxCanvas* canvas, const TRect& rect, int alpha) {
  ribbon_->RibbonSkin()->DrawTabSeparator(canvas->CanvasHandle(), rect,
                                          static_cast<std::uint8_t>(alpha));
}

void TdxRibbonTabPainter::DrawText(TcxCanvas* canvas, const TRect& rect, bool isCut,
                                   const std::string& text) {
  const ScopedState state(canvas);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(text, rect, ctSingleLine | ctBottom | (isCut ? ctLeft : ctCenter));
}
