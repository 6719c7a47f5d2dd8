#include "PainterDrawing.h"

#include "TBitmap.h"
#include "cxGeometry.h"

void DrawRings(TcxCanvas* canvas, TRect bounds, std::initializer_list<Ring> rings,
               TcxBorders sides) {
  for (const Ring& ring : rings) {
    canvas->DrawTwoColorBorders(bounds, ring.leftTop, ring.rightBottom, sides);
    InflateRect(bounds, -1, -1);
  }
}

void FillPolygon(TcxCanvas* canvas, std::span<const TPoint> points, TColor color) {
  canvas->SetBrushColor(color);
  canvas->CanvasPen()->SetColor(color);
  canvas->DrawPolygon(points);
}

void DrawLines(TcxCanvas* canvas, std::span<const TPoint> points, TColor color) {
  canvas->CanvasPen()->SetColor(color);
  canvas->DrawPolyline(points);
}

void DrawEngravedLine(TcxCanvas* canvas, const TRect& bounds, TColor dark, TColor light) {
  const TRect line = RectInflatedBySides(bounds, 0, 0, -1, -1);
  canvas->FillRectWithColor(line, dark);
  canvas->FillRectWithColor(RectOffsetBy(line, 1, 1), light);
}

void DrawExpandCross(TcxCanvas* canvas, const TRect& bounds, bool expanded) {
  const auto [x, y] = RectCenterPoint(bounds);
  const int arm = (bounds.Width() - 4) / 2;
  canvas->FillRectWithColor({x - arm, y, x + arm + 1, y + 1}, clBtnText);
  if (!expanded) canvas->FillRectWithColor({x, y - arm, x + 1, y + arm + 1}, clBtnText);
}

void DrawSortArrow(TcxCanvas* canvas, const TRect& bounds, TSize size, bool ascending, TColor light,
                   TColor dark) {
  const int odd = size.cx % 2;
  const int x = (bounds.Left + bounds.Right) / 2 - (1 - odd);
  const int down = ascending ? 1 : -1;
  const int y = ascending ? (bounds.Top + bounds.Bottom - size.cy) / 2
                          : (bounds.Top + bounds.Bottom + size.cy) / 2 - 1;
  const int base = y + (size.cy - 1) * down;
  const int right = size.cx / 2, left = right - (1 - odd);
  const TPoint baseRight{x + right, base}, baseLeft{x - left, base};

  DrawLines(canvas, {{x + right, base - down}, {x + right - left, y}, baseRight}, light);
  DrawLines(canvas, {baseRight, baseLeft}, ascending ? light : dark);
  DrawLines(canvas, {baseLeft, {x, y}, {x - left, y + (size.cy - odd) * down}}, dark);
}

void FillScrollBarTrack(TcxCanvas* canvas, const TRect& bounds, bool pressed) {
  TBrush* brush = canvas->CanvasBrush();
  brush->SetBitmap(pressed ? AllocPatternBitmap(clBlack, cl3DDkShadow)
                           : AllocPatternBitmap(clBtnFace, clBtnHighlight));
  canvas->FillRectWithColor(bounds, clDefault);
  brush->SetBitmap(nullptr);
}

TRect MonthArrowBounds(TRect header, int borderWidth, int offset, bool next) {
  header.Top += borderWidth;
  InflateRect(header, 0, -1);
  const int height = header.Height() / 2 | 1;
  const int width = height / 2 + 1;
  const int x = next ? header.Right - offset + 1 : header.Left + offset - 1 - width;
  return Bounds(x, (header.Top + header.Bottom - height) / 2 - 1, width, height + 1);
}

void DrawMonthArrows(TcxCanvas* canvas, const TRect& header, int borderWidth,
                     const CalendarArrows& arrows) {
  const auto draw = [&](bool next) {
    const TRect r = MonthArrowBounds(header, borderWidth, arrows.offset, next);
    const int base = next ? r.Left : r.Right, tip = next ? r.Right : r.Left;
    const TPoint points[] = {{base, r.Top}, {base, r.Bottom}, {tip, r.Top + r.Width()}};
    FillPolygon(canvas, points, clWindowText);
  };
  if (arrows.previous) draw(false);
  if (arrows.next) draw(true);
}

void DrawSplitterLines(TcxCanvas* canvas, TRect& bounds, bool horizontal, TColor first,
                       TColor second) {
  canvas->DrawTwoColorBorders(bounds, first, second,
                              horizontal ? TcxBorders{bTop, bBottom} : TcxBorders{bLeft, bRight});
  InflateRect(bounds, horizontal ? 1 : -1, horizontal ? -1 : 1);
}

void DrawCellText(TcxCanvas* canvas, const CellArgs& cell) {
  if (cell.text.empty()) return;
  static constexpr unsigned horizontal[] = {ctLeft, ctRight, ctCenter};
  static constexpr unsigned vertical[] = {ctTop, ctBottom, ctVCenter};
  unsigned flags = horizontal[cell.alignHorz] | vertical[cell.alignVert];
  flags |= cell.multiLine ? ctWordBreak : ctSingleLine;
  if (cell.endEllipsis) flags |= ctEndEllipsis;
  if (cell.font) canvas->SetCanvasFont(cell.font);
  if (cell.textColor != clDefault) canvas->CanvasFont()->SetColor(cell.textColor);
  const ClearBrush clear(canvas);
  canvas->DrawTextInRect(cell.text, cell.textBounds, flags);
}

void DrawButtonText(TcxCanvas* canvas, TRect bounds, const ButtonArgs& button, TColor color,
                    bool engraved) {
  if (button.text.empty()) return;
  // The middle of the letters, not of the line, stands in the middle of the button.
  if (bounds.Height() % 2 != 0) --bounds.Bottom;
  if (bounds.Height() < 18) --bounds.Top;
  canvas->CanvasFont()->SetColor(color);
  const ClearBrush clear(canvas);
  canvas->DrawTextInRect(
      button.text, bounds,
      ctCenter | ctVCenter | ctShowPrefix | (button.wordWrap ? ctWordBreak : ctSingleLine),
      !engraved);
}

void FillWithParams(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params) {
  if (params.Color != clDefault) canvas->SetBrushColor(params.Color);
  canvas->FillOrTileRect(bounds, params.Bitmap);
}
