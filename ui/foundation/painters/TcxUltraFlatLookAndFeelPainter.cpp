#include "TcxUltraFlatLookAndFeelPainter.h"

#include "ColorArithmetic.h"
#include "PainterDrawing.h"
#include "cxGeometry.h"

void TcxUltraFlatLookAndFeelPainter::PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillBorderStrips(bounds, clBtnShadow);
}

void TcxUltraFlatLookAndFeelPainter::PaintSeparator(TcxCanvas* canvas, const TRect& bounds,
                                                    bool vertical) {
  canvas->FillRectWithColor(CenteredStripBounds(bounds, ControlBorderWidth(), vertical),
                            clBtnShadow);
}

TColor TcxUltraFlatLookAndFeelPainter::ButtonFaceColor(TcxButtonState state) {
  if (state == cxbsHot) return SystemHotColor();
  return state == cxbsPressed ? SystemPressedColor() : clBtnFace;
}

TRect TcxUltraFlatLookAndFeelPainter::ButtonFocusBounds(TcxCanvas* canvas, const TRect& bounds) {
  const TRect inner = RectInflatedBy(bounds, -3, -3);
  return inner.IsEmpty() ? bounds : inner;
}

void TcxUltraFlatLookAndFeelPainter::PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxButtonState state) {
  if (state == cxbsDefault) return canvas->FillBorderStrips(bounds, clWindowFrame, 2);
  const TColor color = state == cxbsNormal     ? clBtnText
                       : state == cxbsDisabled ? clBtnShadow
                                               : clHighlight;
  canvas->FillBorderStrips(bounds, color);
}

TRect TcxUltraFlatLookAndFeelPainter::ButtonGroupBorderWidths(int count, int index) {
  const bool isFirst = index == 0, isLast = index == count - 1;
  return {isFirst ? 2 : 1, 2, isLast && !isFirst ? 2 : 1, 2};
}

void TcxUltraFlatLookAndFeelPainter::PaintGroupButton(TcxCanvas* canvas, TRect bounds,
                                                      TcxButtonState state, int count, int index,
                                                      TColor frameColor) {
  const int first = index == 0 ? 1 : 0, last = index == count - 1 ? 1 : 0;
  bounds = RectInflatedBySides(bounds, -first, -1, -last, -1);
  if (state == cxbsNormal || state == cxbsDisabled) {
    canvas->FillBorderStrips(bounds, frameColor);
    InflateRect(bounds, -1, -1);
  } else {
    TcxBorders lines{bLeft, bRight};
    if (first) lines.Exclude(bLeft);
    if (last) lines.Exclude(bRight);
    canvas->FillBorderStrips(bounds, HighlightBorderColor(), 1, lines);
    bounds = RectInsideMargins(bounds, MarginsOf(lines, 1));
  }
  canvas->FillRectWithColor(bounds, ButtonFaceColor(state));
}

void TcxUltraFlatLookAndFeelPainter::PaintButtonGroupFrame(TcxCanvas* canvas, const TRect& bounds,
                                                           bool inPlace, bool selected) {
  canvas->FillBorderStrips(bounds, inPlace    ? clBtnText
                                   : selected ? HighlightBorderColor()
                                              : TColor{clBtnShadow});
}

void TcxUltraFlatLookAndFeelPainter::PaintNavigatorButton(TcxCanvas* canvas, const TRect& bounds,
                                                          TcxButtonState state) {
  PaintButton(canvas, bounds,
              {.state = state, .hasFrame = state == cxbsHot || state == cxbsPressed});
}

void TcxUltraFlatLookAndFeelPainter::PaintNavigationButton(TcxCanvas* canvas, TRect bounds,
                                                           TcxButtonState state, bool next,
                                                           const TRect& arrowBounds) {
  canvas->FillRectWithColor(bounds, ButtonFaceColor(state));
  canvas->FillBorderStrips(bounds, state == cxbsHot ? ShadowBorderColor() : DarkBorderColor(), 1,
                           NavigationButtonSides(next));
  PaintNavigationArrow(canvas, arrowBounds, ButtonGlyphColor(state, clDefault), next);
}

void TcxUltraFlatLookAndFeelPainter::PaintExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                       bool expanded, TColor color) {
  canvas->FillBorderStrips(bounds, clBtnShadow);
  const TRect face = RectInflatedBy(bounds, -1, -1);
  canvas->FillRectWithColor(face, color == clDefault ? clBtnFace : color);
  DrawExpandCross(canvas, face, expanded);
  canvas->ExcludeRectFromClip(bounds);
}

void TcxUltraFlatLookAndFeelPainter::PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxButtonState state) {
  DrawRings(canvas, bounds, {PlainRing(clBtnText), PlainRing(CheckBoxColor(state))});
}

RadioButtonColors TcxUltraFlatLookAndFeelPainter::ColorsOfRadioButton(TcxButtonState state,
                                                                      bool focused,
                                                                      bool highlighted) {
  const bool isLit =
      highlighted || state == cxbsHot || state == cxbsPressed || (focused && state != cxbsDisabled);
  const TColor outline = isLit ? clHighlight : clBtnShadow;
  const TColor body = state <= cxbsNormal ? clWindow : ButtonFaceColor(state);
  return {outline, outline, body, body, body, state == cxbsDisabled ? clBtnShadow : clWindowText};
}

void TcxUltraFlatLookAndFeelPainter::PaintHeaderSimple(TcxCanvas* canvas, const CellArgs& header) {
  CellArgs content = header;
  content.drawBackground = nullptr;
  content.textBounds = RectInflatedBy(header.textBounds, -1, -1);
  PaintContent(canvas, content);
  PaintHeaderFrame(canvas, RectInflatedBy(header.bounds, -1, -1), header.neighbors, header.sides);
}

void TcxUltraFlatLookAndFeelPainter::PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxBorders neighbors, TcxBorders sides) {
  canvas->FillBorderStrips(bounds, clBtnText, 1, sides + TcxBorders{bRight, bBottom});
}

void TcxUltraFlatLookAndFeelPainter::PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds,
                                                             TcxBorders sides,
                                                             TcxButtonState state) {
  canvas->FillBorderStrips(bounds, state == cxbsDisabled ? clBtnShadow : clBlack, 1, sides);
}

void TcxUltraFlatLookAndFeelPainter::PaintHeaderSectionContent(TcxCanvas* canvas,
                                                               const CellArgs& section) {
  const bool isPlain = section.state == cxbsDefault || section.state == cxbsNormal;
  canvas->FillRectWithColor(section.bounds,
                            isPlain ? section.color : ButtonFaceColor(section.state));
  PaintHeaderSectionText(canvas, section);
}

void TcxUltraFlatLookAndFeelPainter::PaintSortArrow(TcxCanvas* canvas, const TRect& bounds,
                                                    bool ascending) {
  DrawSortArrow(canvas, bounds, SortArrowSize(), ascending, clBtnShadow, clBtnShadow);
}

void TcxUltraFlatLookAndFeelPainter::PaintFooterPanel(TcxCanvas* canvas, const TRect& bounds,
                                                      TcxBorders sides) {
  canvas->FillBorderStrips(bounds, DefaultFooterSeparatorColor(), FooterSeparatorWidth(), sides);
}

void TcxUltraFlatLookAndFeelPainter::PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) {
  PaintFooterPanel(canvas, bounds, {bRight, bBottom});
}

void TcxUltraFlatLookAndFeelPainter::PaintFooterCellFrame(TcxCanvas* canvas, const TRect& bounds) {
  canvas->FillBorderStrips(bounds, DefaultFooterSeparatorColor());
}

void TcxUltraFlatLookAndFeelPainter::PaintFilterDropDownButton(TcxCanvas* canvas,
                                                               const TRect& bounds,
                                                               TcxButtonState state, bool active) {
  canvas->FillBorderStrips(bounds, StateBorderColor(state));
  canvas->FillRectWithColor(RectInflatedBy(bounds, -1, -1), ButtonFaceColor(state));
  PaintDropDownArrow(canvas, bounds, FilterArrowColor(active, ButtonGlyphColor(state, clDefault)));
}

void TcxUltraFlatLookAndFeelPainter::PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds,
                                                       bool vertical, TcxBorders sides,
                                                       TcxBorder edge) {
  const bool isDark = edge == (vertical ? bBottom : bRight);
  if (isDark && !vertical) edgeBounds.Bottom -= TabBorderWidth(vertical);
  canvas->FillRectWithColor(edgeBounds, isDark ? DarkBorderColor() : ShadowBorderColor());
}

void TcxUltraFlatLookAndFeelPainter::PaintTabsPane(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxBorders sides, bool vertical) {
  canvas->FillBorderStrips(bounds, ShadowBorderColor(), TabBorderWidth(vertical), sides);
}

void TcxUltraFlatLookAndFeelPainter::PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds,
                                                        bool horizontal, TcxButtonState state,
                                                        TcxScrollBarPart part) {
  if (bounds.IsEmpty() || (part == spThumb && state == cxbsDisabled)) return;
  if (part == spPageBefore || part == spPageAfter)
    return FillScrollBarTrack(canvas, bounds, state == cxbsPressed);
  PaintButton(canvas, bounds, {.state = state});
  if (part != spThumb)
    PaintStateArrowGlyph(canvas, bounds, ScrollArrowDirection(horizontal, part), state);
}

void TcxUltraFlatLookAndFeelPainter::PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds,
                                                        const TcxViewParameters& params,
                                                        bool horizontal) {
  TRect inside = bounds;
  DrawSplitterLines(canvas, inside, horizontal, DefaultPanelBorderColor(),
                    DefaultPanelBorderColor());
  FillWithParams(canvas, inside, params);
}

void TcxUltraFlatLookAndFeelPainter::PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxBorders sides, bool active) {
  canvas->FillBorderStrips(bounds, active ? clHighlight : clBtnShadow, 1, sides);
}

void TcxUltraFlatLookAndFeelPainter::PaintTrackBarThumbEdges(TcxCanvas* canvas,
                                                             const ThumbEdges& edges) {
  DrawLines(canvas, edges.outerLight, TrackBarLineColor());
  DrawLines(canvas, edges.outerDark, TrackBarLineColor());
}

void TcxUltraFlatLookAndFeelPainter::PaintPageAreaBackground(TcxCanvas* canvas,
                                                             const TRect& bounds) {
  canvas->FillRectWithColor(bounds,
                            CombineColors([](int c) { return c + (255 - c) / 3; }, clBtnShadow));
}
