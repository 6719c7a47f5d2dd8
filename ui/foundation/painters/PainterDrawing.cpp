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

void DrawExpandCross(TcxCanvas* canvas, const TRect& bounds, bool expanded, TColor color) {
  const auto [x, y] = RectCenterPoint(bounds);
  const int arm = (bounds.Width() - 4) / 2;
  canvas->FillRectWithColor({x - arm, y, x + arm + 1, y + 1}, color);
  if (!expanded) canvas->FillRectWithColor({x, y - arm, x + 1, y + arm + 1}, color);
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

void DrawMonthArrows(TcxCanvas* canvas, TRect header, int borderWidth, const CalendarArrows& arrows,
                     TColor color) {
  header.Top += borderWidth;
  InflateRect(header, 0, -1);
  const int height = header.Height() / 2 | 1;
  const int top = (header.Top + header.Bottom - height) / 2 - 1;
  const auto draw = [&](int x, int outwards) {
    const int tip = height / 2 + 1;
    const TPoint points[] = {{x, top}, {x, top + height + 1}, {x + tip * outwards, top + tip}};
    FillPolygon(canvas, points, color);
  };
  if (arrows.previous) draw(header.Left + arrows.offset - 1, -1);
  if (arrows.next) draw(header.Right - arrows.offset + 1, 1);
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

void FillWithParams(TcxCanvas* canvas, const TRect& bounds, const TcxViewParameters& params) {
  if (params.Color != clDefault) canvas->SetBrushColor(params.Color);
  canvas->FillOrTileRect(bounds, params.Bitmap);
}
