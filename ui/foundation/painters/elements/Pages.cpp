#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintGradientPanel(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillRectWithColor(bounds, DefaultGradientPanelColor());
}

void TcxCustomLookAndFeelPainter::PaintPageAreaBackground(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillRectWithColor(bounds, clBtnShadow);
}

void TcxCustomLookAndFeelPainter::PaintPageWithShadow(TcxCanvas* canvas, const TRect& bounds,
                                                      bool hasWindowArea, int colorIndex,
                                                      const TRect& windowArea) {
  constexpr int kShadow = 2;
  const ScopedClip clip(canvas);
  TRect page = RectInflatedBySides(bounds, 0, 0, -kShadow, -kShadow);
  if (hasWindowArea) canvas->FillRectWithColor(windowArea, clWindow);
  if (colorIndex == 0) InflateRect(page, -1, -1);
  canvas->ExcludeRectFromClip(windowArea);
  canvas->FillRectWithColor(page, colorIndex == 0 ? clWindowText : clHighlight);
  canvas->ExcludeRectFromClip(page);
  canvas->FillRectWithColor(RectOffsetBy(page, kShadow, kShadow), clWindowText);
}

TColor TcxCustomLookAndFeelPainter::PageColorByIndex(int index) {
  static constexpr struct {
    int last;
    TColor color;
  } runs[] = {{2, clMaroon}, {6, clRed}, {18, clBlue}, {22, clRed}, {25, clNavy}, {26, clRed}};
  for (const auto& run : runs)
    if (index <= run.last) return run.color;
  return clBlue;
}
