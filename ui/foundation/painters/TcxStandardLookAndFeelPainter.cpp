#include "TcxStandardLookAndFeelPainter.h"

#include "FrameControls.h"
#include "PainterDrawing.h"
#include "TcxFlatLookAndFeelPainter.h"
#include "cxGeometry.h"

namespace {

constexpr Ring kOuterLine{kLitEdge, cl3DDkShadow};
constexpr Ring kInnerLine{cl3DLight, clBtnShadow};

}  // namespace

void TcxStandardLookAndFeelPainter::PaintControlBorder(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kSunkenOuter, kSunkenInner});
}

void TcxStandardLookAndFeelPainter::PaintButtonFrame(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxButtonState state) {
  if (state == cxbsPressed)
    DrawRings(canvas, bounds, {PlainRing(clBlack), PlainRing(clBtnShadow)});
  else if (state == cxbsDefault)
    DrawRings(canvas, bounds, {PlainRing(clBlack), kOuterLine, kInnerLine});
  else
    DrawRings(canvas, bounds, {kOuterLine, kInnerLine});
}

void TcxStandardLookAndFeelPainter::PaintExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                      bool expanded, TColor color) {
  DrawRings(canvas, bounds, {kOuterLine});
  const TRect inside = RectInflatedBy(bounds, -1, -1);
  canvas->FillBorderStrips(inside, clBtnShadow, 1, {bRight, bBottom});
  const TRect face = RectInflatedBySides(inside, 0, 0, -1, -1);
  canvas->FillRectWithColor(face, color == clDefault ? clBtnFace : color);
  DrawExpandCross(canvas, face, expanded);
  canvas->ExcludeRectFromClip(bounds);
}

void TcxStandardLookAndFeelPainter::PaintGroupExpandButton(TcxCanvas* canvas, const TRect& bounds,
                                                           TcxButtonState state, bool expanded) {
  TcxFlatLookAndFeelPainter::Class()->PaintGroupExpandButton(canvas, bounds, state, expanded);
}

void TcxStandardLookAndFeelPainter::PaintCheckBorder(TcxCanvas* canvas, const TRect& bounds,
                                                     TcxButtonState state) {
  DrawRings(canvas, bounds, {kSunkenInner, kSunkenOuter});
}

void TcxStandardLookAndFeelPainter::PaintHeaderSectionFrame(TcxCanvas* canvas, const TRect& bounds,
                                                            TcxBorders sides,
                                                            TcxButtonState state) {
  if (state == cxbsPressed)
    DrawRings(canvas, bounds, {PlainRing(clBtnShadow)}, sides);
  else
    DrawRings(canvas, bounds, {kOuterLine, kInnerLine}, sides);
}

void TcxStandardLookAndFeelPainter::PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds,
                                                       bool horizontal, TcxButtonState state,
                                                       TcxScrollBarPart part) {
  if (bounds.IsEmpty() || (part == spThumb && state == cxbsDisabled)) return;
  const bool isPressed = state == cxbsPressed;
  if (part == spPageBefore || part == spPageAfter)
    return FillScrollBarTrack(canvas, bounds, isPressed);

  if (part == spThumb) {
    const int border = ButtonBorderWidth(cxbsNormal);
    canvas->FillRectWithColor(RectInflatedBy(bounds, -border, -border), clBtnFace);
  } else {
    static constexpr unsigned glyphs[] = {DFCS_SCROLLUP, DFCS_SCROLLDOWN, DFCS_SCROLLLEFT,
                                          DFCS_SCROLLRIGHT};
    unsigned glyph = glyphs[ScrollArrowDirection(horizontal, part)];
    if (state == cxbsDisabled) glyph |= DFCS_INACTIVE;
    if (isPressed) glyph |= DFCS_FLAT;
    const ScopedClip clip(canvas);
    canvas->IntersectClipWithRect(bounds);
    DrawFrameControl(canvas->CanvasHandle(), RectOffsetBy(bounds, isPressed, isPressed), DFC_SCROLL,
                     glyph);
  }
  if (isPressed && part != spThumb)
    DrawRings(canvas, bounds, {PlainRing(clBtnShadow), PlainRing(clBtnFace)});
  else
    DrawRings(canvas, bounds, {{clBtnFace, cl3DDkShadow}, kRaisedInner});
}

void TcxStandardLookAndFeelPainter::PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                                        const CalendarArrows& arrows) {
  const TcxBorders sides = cxBordersAll - header.neighbors * TcxBorders{bLeft, bRight};
  canvas->FillBorderStrips(header.bounds, clBlack, 1, sides);
  CellArgs inside = header;
  inside.bounds = RectInsideMargins(header.bounds, MarginsOf(sides, HeaderBorderWidth()));
  inside.sides = cxBordersAll;
  inside.alignHorz = taCenter;
  inside.alignVert = vaCenter;
  PaintHeader(canvas, inside);
  DrawMonthArrows(canvas, header.bounds, ControlBorderWidth(), arrows);
}

void TcxStandardLookAndFeelPainter::PaintSplitterFrame(TcxCanvas* canvas, const TRect& bounds,
                                                       const TcxViewParameters& params,
                                                       bool horizontal) {
  TRect inside = bounds;
  DrawSplitterLines(canvas, inside, horizontal, clBtnFace, cl3DDkShadow);
  DrawSplitterLines(canvas, inside, horizontal, clBtnHighlight, clBtnShadow);
  FillWithParams(canvas, inside, params);
}

void TcxStandardLookAndFeelPainter::PaintGroupBoxFrame(TcxCanvas* canvas, const TRect& bounds,
                                                       TcxBorders sides, bool active) {
  const TRect dark = RectInflatedBySides(bounds, 0, 0, -1, -1);
  canvas->FillBorderStrips(dark, clBtnShadow, 1, sides);
  canvas->FillBorderStrips(RectOffsetBy(dark, 1, 1), clBtnHighlight, 1, sides);
}

void TcxStandardLookAndFeelPainter::PaintTrackBarTrackFrame(TcxCanvas* canvas,
                                                            const TRect& bounds) {
  DrawRings(canvas, bounds, {kSunkenOuter, kSunkenInner});
}

void TcxStandardLookAndFeelPainter::PaintTrackBarThumbEdges(TcxCanvas* canvas,
                                                            const ThumbEdges& edges) {
  DrawLines(canvas, edges.outerLight, clBtnHighlight);
  DrawLines(canvas, edges.innerDark, clBtnShadow);
  DrawLines(canvas, edges.outerDark, cl3DDkShadow);
}

void TcxStandardLookAndFeelPainter::PaintTrackBarThumbFrame(TcxCanvas* canvas,
                                                            const TRect& bounds) {
  DrawRings(canvas, bounds, {kOuterLine, kInnerLine});
}
