#include "PainterDrawing.h"
#include "TcxPCStandardPainter.h"
#include "cxGeometry.h"

// The buttons beside the tabs.

int TcxPCStandardPainter::GetNavigatorButtonLength(TcxPCNavigatorButton button) {
  if (button != nbGoDialog) return GetNavigatorButtonThickness();
  return GetNavigatorButtonThickness() - (Info().IsVertical() ? 7 : 8);
}

// From left to right or from top to bottom. The one that closes is always outermost.
std::vector<TcxPCNavigatorButton> TcxPCStandardPainter::OrderOf(
    TcxPCNavigatorButtons buttons) const {
  std::vector<TcxPCNavigatorButton> order{nbGoDialog, nbTopLeft, nbBottomRight, nbClose};
  if (!Info().IsNavigatorAtEnd()) std::swap(order.front(), order.back());
  std::erase_if(order, [&](TcxPCNavigatorButton button) { return !buttons.Has(button); });
  return order;
}

int TcxPCStandardPainter::LengthOf(const std::vector<TcxPCNavigatorButton>& buttons) {
  int length = 0;
  for (std::size_t i = 0; i < buttons.size(); ++i) {
    length += GetNavigatorButtonLength(buttons[i]);
    if (i > 0) length += GetNavigatorButtonsDistance(buttons[i - 1], buttons[i]);
  }
  return length;
}

int TcxPCStandardPainter::GetNavigatorAreaLength(TcxPCNavigatorButtons buttons) {
  if (buttons.IsEmpty()) return 0;
  return LengthOf(OrderOf(buttons)) + GetNavigatorEndOffset() + GetNavigatorToTabsGap();
}

TRect TcxPCStandardPainter::WithoutNavigator(TRect rect, TcxPCNavigatorButtons buttons) {
  TRect insets = Level(GetEmbeddedInsets());
  if (!buttons.IsEmpty())
    (Info().IsNavigatorAtEnd() ? insets.Right : insets.Left) = GetNavigatorAreaLength(buttons);
  return RectInsideMargins(rect, insets);
}

TRect TcxPCStandardPainter::GetNavigatorButtonBounds(TcxPCNavigatorButton button) {
  const std::vector<TcxPCNavigatorButton> order = OrderOf(Info().NavigatorButtons());
  const auto end = std::ranges::find(order, button);
  if (end == order.end()) return {};
  const TSize size = Info().LevelSize();
  int x = Info().IsNavigatorAtEnd() ? size.cx - LengthOf(order) - GetNavigatorEndOffset()
                                    : GetNavigatorEndOffset();
  for (auto at = order.begin(); at != end; ++at)
    x += GetNavigatorButtonLength(*at) + GetNavigatorButtonsDistance(*at, at[1]);
  const int thickness = GetNavigatorButtonThickness();
  const int y =
      Info().IsFar() ? size.cy - thickness - GetNavigatorEdgeOffset() : GetNavigatorEdgeOffset();
  return Info().ToControl(MakeRectFromBounds(x, y, GetNavigatorButtonLength(button), thickness));
}

void TcxPCStandardPainter::PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect) {
  const TRect inside = DrawNavigatorButtonFrame(button, rect);
  Info().Canvas()->FillRectWithColor(inside, GetNavigatorButtonColor(button));
  DrawNavigatorGlyph(button, rect);
}

TRect TcxPCStandardPainter::DrawNavigatorButtonFrame(TcxPCNavigatorButton button,
                                                     const TRect& rect) {
  const bool isPressed = Info().NavigatorButtonState(button) == nbsPressed;
  if (isPressed)
    DrawRings(Info().Canvas(), rect, {kSunkenOuter, kSunkenInner});
  else
    DrawRings(Info().Canvas(), rect, {kRaisedOuter, kRaisedInner});
  return RectInflatedBy(rect, -2, -2);
}

TcxPCStandardPainter::Glyph TcxPCStandardPainter::GetNavigatorGlyph(TcxPCNavigatorButton button) {
  const TColor color = Info().NavigatorButtonState(button) == nbsHot ? clHotLight : clBtnText;
  return {color, color, !IsNavigatorButtonEnabled(button)};
}

namespace {

void DrawCross(TcxCanvas* canvas, TPoint at, int size, int strokes, TColor color) {
  for (int i = 0; i < size; ++i)
    for (int stroke = 0; stroke < strokes; ++stroke) {
      canvas->SetPixelColor(at.X + i + stroke, at.Y + i, color);
      canvas->SetPixelColor(at.X + size - 1 - i + stroke, at.Y + i, color);
    }
}

void DrawTriangle(TcxCanvas* canvas, TPoint at, int size, TcxArrowDirection direction, TColor fill,
                  TColor line) {
  const int s = size - 1;
  const TPoint shapes[][3] = {{{0, s}, {s, 0}, {2 * s, s}},
                              {{0, 0}, {2 * s, 0}, {s, s}},
                              {{s, 0}, {0, s}, {s, 2 * s}},
                              {{0, 0}, {s, s}, {0, 2 * s}}};
  TPoint points[3];
  for (int i = 0; i < 3; ++i)
    points[i] = {at.X + shapes[direction][i].X, at.Y + shapes[direction][i].Y};
  canvas->SetBrushColor(fill);
  canvas->CanvasPen()->SetColor(line);
  canvas->DrawPolygon(points);
}

}  // namespace

void TcxPCStandardPainter::DrawNavigatorGlyph(TcxPCNavigatorButton button, const TRect& rect) {
  TcxCanvas* canvas = Info().Canvas();
  const Glyph glyph = GetNavigatorGlyph(button);
  const bool isVertical = Info().IsVertical();
  const TcxArrowDirection direction = button == nbGoDialog  ? adDown
                                      : button == nbTopLeft ? isVertical ? adUp : adLeft
                                      : isVertical          ? adDown
                                                            : adRight;
  const int size = button == nbGoDialog ? 4 : 5;
  TSize box{2 * size - 1, size};
  if (direction == adLeft || direction == adRight) std::swap(box.cx, box.cy);
  const int cross = glyph.isSmallCross ? 7 : 8;
  if (button == nbClose) box = {cross + 1, cross};
  const TRect place = RectCenteredBoxOfSize(rect, box);
  const int shift = Info().NavigatorButtonState(button) == nbsPressed ? 1 : 0;

  const auto draw = [&](int offset, TColor fill, TColor line) {
    const TPoint at{place.Left + shift + offset, place.Top + shift + offset};
    if (button == nbClose)
      DrawCross(canvas, at, cross, 2, line);
    else
      DrawTriangle(canvas, at, size, direction, fill, line);
  };
  if (!glyph.isEngraved) return draw(0, glyph.fill, glyph.line);
  draw(1, clBtnHighlight, clBtnHighlight);
  draw(0, clBtnShadow, clBtnShadow);
}
