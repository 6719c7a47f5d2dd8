#pragma once

#include <initializer_list>
#include <span>

#include "LitEdge.h"
#include "PainterTypes.h"

// What painters draw their elements with. Not for controls.

// A frame of one pixel: its left and top sides, and its right and bottom sides.
struct Ring {
  TColor leftTop;
  TColor rightBottom;
};
constexpr Ring PlainRing(TColor color) {
  return {color, color};
}
constexpr Ring kRaisedOuter{cl3DLight, cl3DDkShadow};
constexpr Ring kRaisedInner{clBtnHighlight, clBtnShadow};
constexpr Ring kSunkenOuter{clBtnShadow, kLitEdge};
constexpr Ring kSunkenInner{cl3DDkShadow, cl3DLight};

// Each inside of the one before.
void DrawRings(TcxCanvas* canvas, TRect bounds, std::initializer_list<Ring> rings,
               TcxBorders sides = cxBordersAll);

void FillPolygon(TcxCanvas* canvas, std::span<const TPoint> points, TColor color);
// As lines do, it leaves out the last point.
void DrawLines(TcxCanvas* canvas, std::span<const TPoint> points, TColor color);
inline void DrawLines(TcxCanvas* canvas, std::initializer_list<TPoint> points, TColor color) {
  DrawLines(canvas, std::span(points.begin(), points.size()), color);
}

// Two pixels thick.
void DrawEngravedLine(TcxCanvas* canvas, const TRect& bounds, TColor dark, TColor light);

// A plus, or a minus when expanded.
void DrawExpandCross(TcxCanvas* canvas, const TRect& bounds, bool expanded);
// The outline of a triangle in the middle.
void DrawSortArrow(TcxCanvas* canvas, const TRect& bounds, TSize size, bool ascending, TColor light,
                   TColor dark);
// The drop-down arrow of a column's filter is blue when the filter is active.
constexpr TColor FilterArrowColor(bool active, TColor color) {
  return active ? clBlue : color;
}
// A button to the previous page has none at the left, one to the next page none at the right.
constexpr TcxBorders NavigationButtonSides(bool next) {
  return cxBordersAll - TcxBorders{next ? bRight : bLeft};
}
void FillScrollBarTrack(TcxCanvas* canvas, const TRect& bounds, bool pressed);
// Where the arrow of a scroll bar's button points.
constexpr TcxArrowDirection ScrollArrowDirection(bool horizontal, TcxScrollBarPart part) {
  const bool first = part == spArrowBefore;
  return horizontal ? first ? adLeft : adRight : first ? adUp : adDown;
}
// Where a month arrow stands in the whole header of a calendar; `borderWidth` is the control's.
TRect MonthArrowBounds(TRect header, int borderWidth, int offset, bool next);
void DrawMonthArrows(TcxCanvas* canvas, const TRect& header, int borderWidth,
                     const CalendarArrows& arrows);
// Two lines along a splitter. `bounds` becomes what lies between them, a pixel longer at both ends,
// so that frames around it stay open there.
void DrawSplitterLines(TcxCanvas* canvas, TRect& bounds, bool horizontal, TColor first,
                       TColor second);

// Text without a ground, until the scope ends.
class [[nodiscard]] ClearBrush {
 public:
  explicit ClearBrush(TcxCanvas* canvas) : brush_(canvas->CanvasBrush()) {
    brush_->SetStyle(bsClear);
  }
  ~ClearBrush() { brush_->SetStyle(bsSolid); }
  ClearBrush(const ClearBrush&) = delete;
  ClearBrush& operator=(const ClearBrush&) = delete;

 private:
  TBrush* brush_;
};

void DrawCellText(TcxCanvas* canvas, const CellArgs& cell);
// In the middle of what lies inside the button's border.
void DrawButtonText(TcxCanvas* canvas, TRect bounds, const ButtonArgs& button, TColor color,
                    bool engraved = false);
// With the bitmap if there is one, else with the colour.
void FillWithParams(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params);

// As much at each of the sides.
constexpr TRect MarginsOf(TcxBorders sides, int width) {
  const auto at = [&](TcxBorder side) { return sides.Has(side) ? width : 0; };
  return {at(bLeft), at(bTop), at(bRight), at(bBottom)};
}
