#include "TcxFlatLookAndFeelPainter.h"

#include "PainterDrawing.h"
#include "cxGeometry.h"

void TcxFlatLookAndFeelPainter::PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kSunkenOuter});
}

void TcxFlatLookAndFeelPainter::PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                 TcxButtonState state) {
  if (state == cxbsPressed)
    DrawRings(canvas, bounds, {kSunkenOuter});
  else if (state == cxbsDefault)
    DrawRings(canvas, bounds, {PlainRing(clBlack), kRaisedInner});
  else
    DrawRings(canvas, bounds, {Ring{kLitEdge, clBtnShadow}});
}

void TcxFlatLookAndFeelPainter::PaintExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                  bool expanded, TColor color) {
  PaintButton(canvas, bounds, {.color = color});
  DrawExpandCross(canvas, RectInflatedBy(bounds, -1, -1), expanded);
  canvas->ExcludeRectFromClip(bounds);
}

void TcxFlatLookAndFeelPainter::PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds,
                                                 TcxButtonState state) {
  DrawRings(canvas, bounds, {kSunkenOuter, PlainRing(CheckBoxColor(state))});
}

RadioButtonColors TcxFlatLookAndFeelPainter::ColorsOfRadioButton(TcxButtonState state, bool focused,
                                                                 bool highlighted) {
  RadioButtonColors colors = Inherited::ColorsOfRadioButton(state, focused, highlighted);
  colors.ringLight = colors.ringDark = cl3DLight;
  return colors;
}

void TcxFlatLookAndFeelPainter::PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds,
                                                        TcxBorders sides, TcxButtonState state) {
  DrawRings(canvas, bounds, {state == cxbsPressed ? kSunkenOuter : kRaisedInner}, sides);
}

void TcxFlatLookAndFeelPainter::PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds,
                                                   bool horizontal, TcxButtonState state,
                                                   TcxScrollBarPart part) {
  if (bounds.IsEmpty() || (part == spThumb && state == cxbsDisabled)) return;
  if (part == spPageBefore || part == spPageAfter)
    return FillScrollBarTrack(canvas, bounds, state == cxbsPressed);
  if (state == cxbsHot) state = cxbsNormal;
  PaintButton(canvas, bounds, {.state = state});
  if (part == spThumb) return;
  const int border = ButtonBorderWidth(cxbsNormal);
  PaintStateArrowGlyph(canvas, RectInflatedBy(bounds, -border, -border),
                       ScrollArrowDirection(horizontal, part), state);
}

void TcxFlatLookAndFeelPainter::PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds,
                                                   const TcxViewParameters& params,
                                                   bool horizontal) {
  TRect inside = bounds;
  DrawSplitterLines(canvas, inside, horizontal, clBtnHighlight, clBtnShadow);
  FillWithParams(canvas, inside, params);
}

void TcxFlatLookAndFeelPainter::PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) {
  canvas->FillRectWithColor(bounds, DefaultCalendarHeaderColor());
  canvas->FillBorderStrips(bounds, clBtnFace, 1, {bBottom});
  --bounds.Bottom;
}

void TcxFlatLookAndFeelPainter::PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds,
                                                   TcxBorders sides, bool active) {
  DrawRings(canvas, bounds, {PlainRing(clBtnShadow), PlainRing(clBtnHighlight)}, sides);
}

void TcxFlatLookAndFeelPainter::PaintTrackBarTrackFrame(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kSunkenOuter, PlainRing(clBtnFace)});
}

void TcxFlatLookAndFeelPainter::PaintTrackBarThumbEdges(TcxCanvas* canvas,
                                                        const ThumbEdges& edges) {
  DrawLines(canvas, edges.outerLight, clBtnHighlight);
  DrawLines(canvas, edges.outerDark, clBtnShadow);
}

void TcxFlatLookAndFeelPainter::PaintTrackBarThumbFrame(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kRaisedInner});
}
