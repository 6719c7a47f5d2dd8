#include "DrawTurned.h"
#include "PainterDrawing.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

ThemedPart PushButton(TcxButtonState state = cxbsNormal) {
  return {tcButton, BP_PUSHBUTTON, OfPushButton(state)};
}

// Check boxes and radio buttons have the same four states with each of their marks.
int OfMark(TcxButtonState state, int mark) {
  return OfPart(state) + 4 * mark;
}

ThemedPart Expander(bool expanded = false) {
  return {tcTreeView, TVP_GLYPH, expanded ? 2 : 1};
}

}  // namespace

void TcxWinXPLookAndFeelPainter::PaintButton(TcxCanvas* canvas, TRect bounds,
                                             const ButtonArgs& button) {
  const ThemedPart part = button.isToolButton
                              ? ThemedPart(tcToolBar, TP_BUTTON, OfPart(button.state))
                              : PushButton(button.state);
  if (!part.Draw(canvas, bounds)) return Inherited::PaintButton(canvas, bounds, button);
  const TColor color =
      button.textColor == clDefault ? part.ColorOr(TMT_TEXTCOLOR, clBtnText) : button.textColor;
  DrawButtonText(canvas, bounds, button, color);
}

void TcxWinXPLookAndFeelPainter::PaintButtonFocus(TcxCanvas* canvas, const TRect& bounds,
                                                  TcxButtonState state) {
  if (!ThemedPart(tcButton, BP_FOCUSRING).Draw(canvas, bounds))
    Inherited::PaintButtonFocus(canvas, bounds, state);
}

int TcxWinXPLookAndFeelPainter::ButtonBorderWidth(TcxButtonState state) {
  return PushButton(state).InsetsOr({2, 2, 2, 2}).Left;
}

TColor TcxWinXPLookAndFeelPainter::ButtonFaceColor(TcxButtonState state) {
  return PushButton(state).ColorOr(TMT_COLOR, clBtnFace);
}

TColor TcxWinXPLookAndFeelPainter::ButtonGlyphColor(TcxButtonState state, TColor color) {
  return PushButton(state).ColorOr(TMT_TEXTCOLOR, Inherited::ButtonGlyphColor(state, color));
}

TRect TcxWinXPLookAndFeelPainter::ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) {
  if (!ThemeAvailable(tcButton)) return Inherited::ButtonFocusBounds(canvas, bounds);
  return RectInsideMargins(bounds, PushButton().InsetsOr({}));
}

// --- In a row ---

TRect TcxWinXPLookAndFeelPainter::GroupButtonDisplayBounds(const TRect& bounds, int count,
                                                           int index) {
  return PushButton().IsSeeThrough() ? RectInflatedBy(bounds, 1, 1) : bounds;
}

TRect TcxWinXPLookAndFeelPainter::ButtonGroupBorderWidths(int count, int index) {
  const TRect widths = PushButton().InsetsOr(Inherited::ButtonGroupBorderWidths(count, index));
  const int less = PushButton().IsSeeThrough() ? 1 : 0;
  return {widths.Left - less, widths.Top - less, widths.Right - less, widths.Bottom - less};
}

void TcxWinXPLookAndFeelPainter::PaintGroupButton(TcxCanvas* canvas, TRect bounds,
                                                  TcxButtonState state, int count, int index,
                                                  TColor frameColor) {
  if (!ThemeAvailable(tcButton))
    return Inherited::PaintGroupButton(canvas, bounds, state, count, index, frameColor);
  // Round at the ends of the row alone.
  constexpr int kCorner = 8;
  const bool isFirst = index == 0, isLast = index == count - 1;
  const ScopedClip clip(canvas);
  canvas->IntersectClipWithRect(bounds);
  ThemedPart(tcButton, BP_PUSHBUTTON, OfPart(state))
      .Draw(canvas, RectInflatedBySides(bounds, isFirst ? 0 : kCorner, 0, isLast ? 0 : kCorner, 0));
  const TRect line = RectInflatedBy(bounds, 0, -1);
  if (!isFirst) canvas->FillBorderStrips(line, DefaultPanelBorderColor(), 1, {bLeft});
  if (!isLast) canvas->FillBorderStrips(line, DefaultPanelBorderColor(), 1, {bRight});
}

void TcxWinXPLookAndFeelPainter::PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxButtonState state) {
  if (!ThemedPart(tcButton, BP_PUSHBUTTON, OfPart(state)).Draw(canvas, bounds))
    Inherited::PaintNavigatorButton(canvas, bounds, state);
}

void TcxWinXPLookAndFeelPainter::PaintNavigationButton(TcxCanvas* canvas, TRect bounds,
                                                       TcxButtonState state, bool next,
                                                       const TRect& arrowBounds) {
  if (!ThemeAvailable(tcTab))
    return Inherited::PaintNavigationButton(canvas, bounds, state, next, arrowBounds);
  DrawTurned(canvas, bounds, next ? raCounterclockwise : raClockwise,
             [&](TcxCanvas* level, const TRect& all) {
               ThemedPart(tcTab, TABP_TABITEM, OfPart(state)).Draw(level, all);
             });
  PaintNavigationArrow(canvas, arrowBounds, ButtonGlyphColor(state, clDefault), next);
}

// --- Arrows ---

void TcxWinXPLookAndFeelPainter::PaintArrowButton(TcxCanvas* canvas, const TRect& bounds,
                                                  bool framed, TcxArrowDirection direction,
                                                  TcxButtonState state) {
  if (!ThemedPart(tcScrollBar, SBP_ARROWBTN, OfMark(state, direction)).Draw(canvas, bounds))
    Inherited::PaintArrowButton(canvas, bounds, framed, direction, state);
}

void TcxWinXPLookAndFeelPainter::PaintStateArrowGlyph(TcxCanvas* canvas, TRect bounds,
                                                      TcxArrowDirection direction,
                                                      TcxButtonState state) {
  if (!ThemedPart(tcButton, BP_ARROW, OfMark(state, direction)).Draw(canvas, bounds))
    Inherited::PaintStateArrowGlyph(canvas, bounds, direction, state);
}

void TcxWinXPLookAndFeelPainter::PaintArrowButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxButtonState state) {
  if (!PushButton(state).Draw(canvas, bounds))
    Inherited::PaintArrowButtonFrame(canvas, bounds, state);
}

// --- Expanding ---

void TcxWinXPLookAndFeelPainter::PaintExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                   bool expanded, TColor color) {
  if (!Expander(expanded).Draw(canvas, bounds))
    return Inherited::PaintExpandButton(canvas, bounds, expanded, color);
  canvas->ExcludeRectFromClip(bounds);
}

int TcxWinXPLookAndFeelPainter::ExpandButtonSide() {
  return Expander().SizeOr({Inherited::ExpandButtonSide(), 0}).cx;
}

void TcxWinXPLookAndFeelPainter::PaintSmallExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                        bool expanded, TColor color,
                                                        TColor borderColor) {
  if (ThemeAvailable(tcTreeView)) return PaintExpandButton(canvas, bounds, expanded, color);
  Inherited::PaintSmallExpandButton(canvas, bounds, expanded, clDefault, borderColor);
}

int TcxWinXPLookAndFeelPainter::SmallExpandButtonSide() {
  return Expander().SizeOr({Inherited::SmallExpandButtonSide(), 0}).cx;
}

void TcxWinXPLookAndFeelPainter::PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxButtonState state, bool expanded) {
  const int part = expanded ? EBP_GROUPCOLLAPSE : EBP_GROUPEXPAND;
  if (!ThemedPart(tcExplorerBar, part, OfPart(state)).Draw(canvas, bounds))
    Inherited::PaintGroupExpandButton(canvas, bounds, state, expanded);
}

void TcxWinXPLookAndFeelPainter::PaintRotatedGroupExpandButton(TcxCanvas* canvas,
                                                               const TRect& bounds,
                                                               TcxRotation rotation, bool expanded,
                                                               TcxButtonState state) {
  if (!ThemeAvailable(tcExplorerBar))
    return Inherited::PaintRotatedGroupExpandButton(canvas, bounds, rotation, expanded, state);
  DrawTurned(canvas, bounds, rotation, [&](TcxCanvas* level, const TRect& all) {
    PaintGroupExpandButton(level, all, state, expanded);
  });
}

int TcxWinXPLookAndFeelPainter::GroupExpandButtonSide() {
  return ThemedPart(tcExplorerBar, EBP_GROUPEXPAND)
      .SizeOr({Inherited::GroupExpandButtonSide(), 0})
      .cx;
}

// --- Check boxes and radio buttons ---

void TcxWinXPLookAndFeelPainter::PaintCheckBox(TcxCanvas* canvas, const TRect& bounds,
                                               TcxButtonState state, TcxCheckBoxState checkState) {
  if (!ThemedPart(tcButton, BP_CHECKBOX, OfMark(state, checkState)).Draw(canvas, bounds))
    Inherited::PaintCheckBox(canvas, bounds, state, checkState);
}

void TcxWinXPLookAndFeelPainter::PaintCheckMark(TcxCanvas* canvas, const TRect& bounds,
                                                TColor color, bool checked, TcxButtonState state) {
  if (!ThemedPart(tcButton, BP_CHECKBOX, OfMark(state, checked)).Draw(canvas, bounds))
    Inherited::PaintCheckMark(canvas, bounds, color, checked, state);
}

void TcxWinXPLookAndFeelPainter::PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds,
                                                  TcxButtonState state) {
  // The theme's mark has one.
  if (!ThemeAvailable(tcButton)) Inherited::PaintCheckBorder(canvas, bounds, state);
}

int TcxWinXPLookAndFeelPainter::CheckBorderWidth() {
  return ThemeAvailable(tcButton) ? 0 : Inherited::CheckBorderWidth();
}

TSize TcxWinXPLookAndFeelPainter::CheckBoxGlyphSize() {
  return ThemedPart(tcButton, BP_CHECKBOX).SizeOr(Inherited::CheckBoxGlyphSize());
}

void TcxWinXPLookAndFeelPainter::PaintRadioButton(TcxCanvas* canvas, int x, int y,
                                                  TcxButtonState state, bool checked, bool focused,
                                                  bool highlighted, TColor color) {
  if (!ThemeAvailable(tcButton))
    return Inherited::PaintRadioButton(canvas, x, y, state, checked, focused, highlighted, color);
  const TSize size = RadioButtonGlyphSize();
  const TRect bounds = MakeRectFromBounds(x, y, size.cx, size.cy);
  if (color != clDefault) canvas->FillRectWithColor(bounds, color);
  ThemedPart(tcButton, BP_RADIOBUTTON, OfMark(state, checked)).Draw(canvas, bounds);
}

TSize TcxWinXPLookAndFeelPainter::RadioButtonGlyphSize() {
  return ThemedPart(tcButton, BP_RADIOBUTTON).SizeOr(Inherited::RadioButtonGlyphSize());
}
