#include "DrawText.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

NavigationSizes TcxCustomLookAndFeelPainter::NavigationButtonMetrics(bool next) {
  const TRect borders = next ? TRect{2, 6, 0, 6} : TRect{0, 6, 2, 6};
  return {.borders = borders, .hasText = true, .arrow = {7, 7}};
}

NavigationLayout TcxCustomLookAndFeelPainter::NavigationButtonsLayout(bool next, bool arrowOnly,
                                                                      const TRect& bounds,
                                                                      int textExtent,
                                                                      int otherTextExtent) {
  const NavigationSizes sizes = NavigationButtonMetrics(next);
  const int arrowRoom = 3 * sizes.arrow.cy;
  if (arrowOnly || !sizes.hasText) {
    const int height = arrowRoom + sizes.borders.Top + sizes.borders.Bottom;
    const TRect button = RectCenteredBox(bounds, bounds.Width(), height);
    return {.button = button, .arrow = RectCenteredBoxOfSize(button, sizes.arrow)};
  }

  const TRect content = RectInsideMargins(bounds, sizes.borders);
  NavigationLayout layout{
      .button = bounds,
      .arrow = RectCenteredBoxOfSize(RectWithHeight(content, arrowRoom), sizes.arrow),
      .text = RectInflatedBySides(content, 0, -arrowRoom - 5, 0, -2 * sizes.arrow.cy)};
  const int missing = std::max(textExtent, otherTextExtent) - layout.text.Height();
  if (missing <= 0) return layout;
  OffsetRect(layout.arrow, 0, -missing);
  InflateRect(layout.text, 0, missing);
  InflateRect(layout.button, 0, missing);
  return layout;
}

void TcxCustomLookAndFeelPainter::PaintNavigationButton(TcxCanvas* canvas, TRect bounds,
                                                        TcxButtonState state, bool next,
                                                        const TRect& arrowBounds) {
  const TcxBorders sides = NavigationButtonSides(next);
  canvas->FillRectWithColor(bounds, clBtnFace);
  canvas->FillBorderStrips(bounds, clBtnShadow, 1, sides);
  const Ring inner = state == cxbsPressed ? kSunkenOuter : Ring{clBtnHighlight, clBtnFace};
  DrawRings(canvas, RectInsideMargins(bounds, MarginsOf(sides, 1)), {inner}, sides);
  PaintNavigationArrow(canvas, arrowBounds, ButtonGlyphColor(state), next);
}

void TcxCustomLookAndFeelPainter::PaintNavigationButtonWithText(TcxCanvas* canvas,
                                                                const NavigationLayout& layout,
                                                                std::string_view text,
                                                                TcxButtonState state, bool next) {
  PaintNavigationButton(canvas, layout.button, state, next, layout.arrow);
  if (layout.text.IsEmpty() || NavigationButtonTextColor(state) == clNone) return;
  const ClearBrush clear(canvas);
  DrawRotatedText(canvas, text, layout.text, DT_CENTER | DT_VCENTER | DT_SINGLELINE,
                  NavigationButtonTextColor(state, canvas->CanvasFont()->Color()),
                  raCounterclockwise);
}

void TcxCustomLookAndFeelPainter::PaintNavigationArrow(TcxCanvas* canvas, const TRect& bounds,
                                                       TColor color, bool next) {
  // An angle, and a bar that it points to.
  const int rows = (bounds.Height() + 1) / 2;
  for (int i = 0; i < rows; ++i) {
    const int x = next ? bounds.Left + i : bounds.Right - 2 - i;
    canvas->FillRectWithColor(Bounds(x, bounds.Top + i, 2, 1), color);
    canvas->FillRectWithColor(Bounds(x, bounds.Bottom - 1 - i, 2, 1), color);
  }
  canvas->FillBorderStrips(bounds, color, 1, {next ? bRight : bLeft});
}
