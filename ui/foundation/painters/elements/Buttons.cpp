#include "DrawImageOrGlyph.h"
#include "PainterDrawing.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

void TcxCustomLookAndFeelPainter::PaintButton(TcxCanvas* canvas, TRect bounds,
                                              const ButtonArgs& button) {
  const TcxButtonState state = button.state;
  if (button.hasFrame) {
    PaintButtonFrame(canvas, bounds, state);
    InflateRect(bounds, -ButtonBorderWidth(state), -ButtonBorderWidth(state));
  }
  canvas->FillRectWithColor(bounds,
                            button.color == clDefault ? ButtonFaceColor(state) : button.color);
  if (state == cxbsPressed)
    bounds = RectOffsetBy(bounds, ButtonPressedTextShift(), ButtonPressedTextShift());
  DrawButtonText(canvas, bounds, button,
                 button.textColor == clDefault ? ButtonGlyphColor(state) : button.textColor,
                 state == cxbsDisabled);
}

void TcxCustomLookAndFeelPainter::PaintButtonFocus(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxButtonState state) {
  canvas->DrawFocusFrame(ButtonFocusBounds(canvas, bounds));
}

TColor TcxCustomLookAndFeelPainter::ButtonGlyphColor(TcxButtonState state, TColor color) {
  if (state == cxbsDisabled) return clBtnShadow;
  return color == clDefault ? clBtnText : color;
}

TRect TcxCustomLookAndFeelPainter::ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) {
  const TRect inner = RectInflatedBy(bounds, -4, -4);
  return inner.IsEmpty() ? bounds : inner;
}

void TcxCustomLookAndFeelPainter::PaintButtonImage(TcxCanvas* canvas, TCustomImageList* images,
                                                   int index, bool enabled, const TRect& bounds) {
  DrawImageOrGlyph(canvas->CanvasHandle(), bounds, bounds, {nullptr, images, index},
                   enabled ? imsNormal : imsDisabled);
}

TRect TcxCustomLookAndFeelPainter::ButtonGroupBorderWidths(int count, int index) {
  const int width = ButtonBorderWidth(cxbsNormal);
  return {width, width, width, width};
}

void TcxCustomLookAndFeelPainter::PaintGroupButton(TcxCanvas* canvas, TRect bounds,
                                                   TcxButtonState state, int count, int index,
                                                   TColor frameColor) {
  PaintButton(canvas, bounds, {.state = state});
}

void TcxCustomLookAndFeelPainter::PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state) {
  PaintButton(canvas, bounds, {.state = state});
}

void TcxCustomLookAndFeelPainter::PaintEditorButton(TcxCanvas* canvas, const TRect& bounds,
                                                    int kind, TcxButtonState state, int position) {
  // The editor clips to the button, and its own border goes around it: what is left of the button's
  // frame parts it from the text.
  const int width = ButtonBorderWidth(state);
  TRect face = bounds;
  position == 0 ? face.Right -= width : face.Left += width;
  PaintButton(canvas, RectInflatedBy(face, width, width), {.state = state});
  const TColor color = ButtonGlyphColor(state);
  if (kind == 1) return PaintDropDownArrow(canvas, face, color);
  if (kind != 0) return;
  constexpr int kDot = 2, kStep = 4;
  int x = (face.Left + face.Right - 2 * kStep - kDot) / 2;
  const int y = (face.Top + face.Bottom - kDot) / 2;
  for (int i = 0; i < 3; ++i, x += kStep)
    canvas->FillRectWithColor({x, y, x + kDot, y + kDot}, color);
}
