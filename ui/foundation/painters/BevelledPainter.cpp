#include "BevelledPainter.h"

#include "PainterDrawing.h"
#include "cxGeometry.h"

void BevelledPainter::PaintSeparator(TcxCanvas* canvas, const TRect& bounds, bool vertical) {
  DrawEngravedLine(canvas, CenteredStripBounds(bounds, 2, vertical), clBtnShadow, clBtnHighlight);
}

void BevelledPainter::PaintHeaderFrame(TcxCanvas* canvas, const TRect& bounds, TcxBorders neighbors,
                                       TcxBorders sides) {
  DrawRings(canvas, bounds, {kRaisedInner});
  // The line between two headers is shorter than they are high.
  const int top = bounds.Top, bottom = bounds.Bottom - 1, right = bounds.Right - 1;
  const auto joinAt = [&](int x) {
    canvas->SetPixelColor(x, top + 1, clBtnFace);
    canvas->SetPixelColor(x, bottom - 1, clBtnFace);
  };
  if (neighbors.Has(bLeft)) joinAt(bounds.Left);
  if (neighbors.Has(bRight)) {
    joinAt(right);
    canvas->SetPixelColor(right, top, clBtnHighlight);
  }
}

void BevelledPainter::PaintSortArrow(TcxCanvas* canvas, const TRect& bounds, bool ascending) {
  DrawSortArrow(canvas, bounds, SortArrowSize(), ascending, clBtnHighlight, clBtnShadow);
}

void BevelledPainter::PaintFooterFrame(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kRaisedInner});
}

void BevelledPainter::PaintFooterCellFrame(TcxCanvas* canvas, const TRect& bounds) {
  DrawRings(canvas, bounds, {kSunkenOuter});
}

void BevelledPainter::PaintFilterDropDownButton(TcxCanvas* canvas, const TRect& bounds,
                                                TcxButtonState state, bool active) {
  DrawRings(canvas, bounds, {state == cxbsPressed ? kSunkenOuter : kRaisedInner});
  canvas->FillRectWithColor(RectInflatedBy(bounds, -1, -1), clBtnFace);
  PaintDropDownArrow(canvas, bounds, FilterArrowColor(active, clBtnText));
}

void BevelledPainter::PaintTabItemFrame(TcxCanvas* canvas, TRect edgeBounds, bool vertical,
                                        TcxBorders sides, TcxBorder edge) {
  TRect& r = edgeBounds;
  const int top = sides.Has(bTop) ? 1 : 0, bottom = sides.Has(bBottom) ? 1 : 0;
  // A pixel beside each end of the edge makes the corner round.
  if (vertical && edge == bLeft) {
    r.Top += 1 + top;
    r.Bottom -= 1 + bottom;
    canvas->SetPixelColor(r.Left + 1, r.Top - 1, clBtnHighlight);
    canvas->SetPixelColor(r.Left + 1, r.Bottom, clBtnHighlight);
  } else if (vertical && edge != bRight) {
    if (sides.Has(bLeft)) ++r.Left;
  } else if (!vertical && edge == bTop) {
    InflateRect(r, -1, 0);
    canvas->SetPixelColor(r.Left - 1, r.Top + 1, clBtnHighlight);
    canvas->SetPixelColor(r.Right, r.Top + 1, clBtnHighlight);
  } else if (!vertical && edge != bBottom) {
    r.Top += 2 * top;
    r.Bottom -= bottom;
  }
  canvas->FillRectWithColor(r,
                            edge == (vertical ? bBottom : bRight) ? clBtnShadow : clBtnHighlight);
}

void BevelledPainter::PaintTabsPane(TcxCanvas* canvas, const TRect& bounds, TcxBorders sides,
                                    bool vertical) {
  DrawRings(canvas, bounds, {kRaisedInner}, sides);
}
