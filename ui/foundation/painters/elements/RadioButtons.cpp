#include "ColorArithmetic.h"
#include "DrawImageOrGlyph.h"
#include "FrameControls.h"
#include "LitEdge.h"
#include "TcxBitmap32.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

// As large as the system's own. 1 and 2 are the outline towards the light and away from it, 3 and 4
// the ring inside of it, 5 the body and 6 the dot.
constexpr std::string_view kPattern =
    "    11111    "
    "  113333311  "
    " 13355555342 "
    " 13555555542 "
    "1355566655542"
    "1355666665542"
    "1355666665542"
    "1355666665542"
    "1355566655542"
    " 13555555542 "
    " 13455555442 "
    "  224444422  "
    "    22222    ";
static_assert(kPattern.size() == kCheckBoxSize * kCheckBoxSize);

}  // namespace

void TcxCustomLookAndFeelPainter::PaintRadioButton(TcxCanvas* canvas, int x, int y,
                                                   TcxButtonState state, bool checked, bool focused,
                                                   bool highlighted, TColor color) {
  const RadioButtonColors colors = ColorsOfRadioButton(state, focused, highlighted);
  const TColor inks[] = {colors.outlineLight, colors.outlineDark,
                         colors.ringLight,    colors.ringDark,
                         colors.body,         checked ? colors.dot : colors.body};
  const TRect bounds = MakeRectFromBounds(x, y, kCheckBoxSize, kCheckBoxSize);
  if (color != clDefault) canvas->FillRectWithColor(bounds, color);

  const auto glyph = MakeOwned<TcxBitmap32>(kCheckBoxSize, kCheckBoxSize);
  const std::span<std::uint32_t> pixels = glyph->Pixels();
  for (std::size_t i = 0; i < kPattern.size(); ++i)
    pixels[i] = kPattern[i] == ' ' ? 0 : ColorToRGBQuad(inks[kPattern[i] - '1'], 255);
  DrawImageOrGlyph(canvas->CanvasHandle(), bounds, bounds, {glyph.get()}, imsNormal);
}

TSize TcxCustomLookAndFeelPainter::RadioButtonGlyphSize() {
  return {kCheckBoxSize, kCheckBoxSize};
}

RadioButtonColors TcxCustomLookAndFeelPainter::ColorsOfRadioButton(TcxButtonState state,
                                                                   bool focused, bool highlighted) {
  return {.outlineLight = clBtnShadow,
          .outlineDark = kLitEdge,
          .ringLight = cl3DDkShadow,
          .ringDark = cl3DLight,
          .body = CheckBoxColor(state),
          .dot = state == cxbsDisabled ? clBtnShadow : clWindowText};
}
