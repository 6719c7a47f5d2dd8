#include "PainterDrawing.h"
#include "TcxWinXPLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

namespace {

ThemedPart SizeBox() {
  return {tcScrollBar, SBP_SIZEBOX};
}

ThemedPart TrackBarThumb(TcxTrackBarThumbShape shape, bool horizontal,
                         TcxButtonState state = cxbsNormal) {
  constexpr int lying[] = {TKP_THUMBTOP, TKP_THUMBBOTTOM, TKP_THUMB};
  constexpr int upright[] = {TKP_THUMBLEFT, TKP_THUMBRIGHT, TKP_THUMBVERT};
  constexpr int kDisabled = 5;
  constexpr int states[] = {TS_HOT, TS_NORMAL, TS_HOT, TS_PRESSED, kDisabled};
  return {tcTrackBar, horizontal ? lying[shape] : upright[shape], states[state]};
}

}  // namespace

void TcxWinXPLookAndFeelPainter::PaintScrollBarPart(TcxCanvas* canvas, const TRect& bounds,
                                                    bool horizontal, TcxButtonState state,
                                                    TcxScrollBarPart part) {
  if (bounds.IsEmpty() || (part == spThumb && state == cxbsDisabled)) return;
  if (!ThemeAvailable(tcScrollBar))
    return Inherited::PaintScrollBarPart(canvas, bounds, horizontal, state, part);
  const auto draw = [&](int lying, int upright) {
    ThemedPart(tcScrollBar, horizontal ? lying : upright, OfPart(state)).Draw(canvas, bounds);
  };
  switch (part) {
    case spArrowBefore:
    case spArrowAfter:
      return PaintArrowButton(canvas, bounds, true, ScrollArrowDirection(horizontal, part), state);
    case spThumb:
      return draw(SBP_THUMBHORZ, SBP_THUMBVERT);
    case spPageBefore:
      return draw(SBP_TRACKHORZBEFORE, SBP_TRACKVERTBEFORE);
    case spPageAfter:
      return draw(SBP_TRACKHORZAFTER, SBP_TRACKVERTAFTER);
    case spNone:
      return;
  }
}

TSize TcxWinXPLookAndFeelPainter::ScrollBarButtonSize() {
  return SizeBox().SizeOr(Inherited::ScrollBarButtonSize());
}

int TcxWinXPLookAndFeelPainter::ScrollBarMinThumbSize(bool vertical) {
  constexpr int kLeast = 8;
  const ThemedPart gripper(tcScrollBar, vertical ? SBP_GRIPPERVERT : SBP_GRIPPERHORZ);
  const TSize size = gripper.SizeOr({});
  const int length = vertical ? size.cy : size.cx;
  return length ? std::max(kLeast, length + 4) : kLeast;
}

void TcxWinXPLookAndFeelPainter::PaintSizeGripGlyph(TcxCanvas* canvas, const TRect& bounds) {
  if (!SizeBox().Draw(canvas, bounds)) Inherited::PaintSizeGripGlyph(canvas, bounds);
}

// --- Track bars ---

TRect TcxWinXPLookAndFeelPainter::TrackBarThumbBounds(const TRect& bounds,
                                                      TcxTrackBarThumbShape shape,
                                                      bool horizontal) {
  const TSize size = TrackBarThumb(shape, horizontal).SizeOr({});
  return size == TSize{} ? Inherited::TrackBarThumbBounds(bounds, shape, horizontal)
                         : RectCenteredBoxOfSize(bounds, size);
}

void TcxWinXPLookAndFeelPainter::PaintTrackBarTrack(TcxCanvas* canvas, const TRect& bounds,
                                                    TColor color, bool horizontal) {
  if (!ThemedPart(tcTrackBar, horizontal ? TKP_TRACK : TKP_TRACKVERT).Draw(canvas, bounds))
    Inherited::PaintTrackBarTrack(canvas, bounds, color, horizontal);
}

void TcxWinXPLookAndFeelPainter::PaintTrackBarThumb(TcxCanvas* canvas, const TRect& bounds,
                                                    TColor color, TcxTrackBarThumbShape shape,
                                                    bool horizontal, TcxButtonState state) {
  if (!TrackBarThumb(shape, horizontal, state).Draw(canvas, bounds))
    Inherited::PaintTrackBarThumb(canvas, bounds, color, shape, horizontal, state);
}

// --- Progress and calendars ---

void TcxWinXPLookAndFeelPainter::PaintProgressIndicator(TcxCanvas* canvas, const TRect& bounds,
                                                        bool transparent,
                                                        const TcxViewParameters& params,
                                                        const TRect& done) {
  if (!ThemedPart(tcProgress, PP_BAR).Draw(canvas, bounds))
    return Inherited::PaintProgressIndicator(canvas, bounds, transparent, params, done);
  ThemedPart(tcProgress, PP_FILL).Draw(canvas, done);
}

TColor TcxWinXPLookAndFeelPainter::ProgressBarTextColorByPart(bool overBar) {
  return overBar && ThemeAvailable(tcProgress) ? clWhite
                                               : Inherited::ProgressBarTextColorByPart(overBar);
}

void TcxWinXPLookAndFeelPainter::PaintCalendarHeader(TcxCanvas* canvas, const CellArgs& header,
                                                     const CalendarArrows& arrows) {
  CellArgs whole = header;
  whole.sides = cxBordersAll;
  whole.state = cxbsNormal;
  whole.alignHorz = taCenter;
  whole.isRightmost = !header.neighbors.Has(bRight);
  PaintHeader(canvas, whole);
  if (!ThemeAvailable(tcButton))
    return DrawMonthArrows(canvas, header.bounds, ControlBorderWidth(), arrows);
  const auto arrow = [&](bool next) {
    return MonthArrowBounds(header.bounds, ControlBorderWidth(), arrows.offset, next);
  };
  if (arrows.previous) PaintStateArrowGlyph(canvas, arrow(false), adLeft, cxbsNormal);
  if (arrows.next) PaintStateArrowGlyph(canvas, arrow(true), adRight, cxbsNormal);
}

void TcxWinXPLookAndFeelPainter::PaintCalendarPanel(TcxCanvas* canvas, TRect& bounds) {
  if (!ThemedPart(tcHeader, HP_HEADERITEMLEFT).Draw(canvas, bounds))
    Inherited::PaintCalendarPanel(canvas, bounds);
}
