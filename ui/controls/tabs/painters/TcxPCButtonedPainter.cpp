#include "TcxPCButtonedPainter.h"

#include <map>

#include "cxGeometry.h"

TabPadding TcxPCButtonedPainter::GetTabPadding(int i) {
  TabPadding padding = Inherited::GetTabPadding(i);
  padding.Before = ImageSize().cx > 0 ? 3 : 4;
  padding.After = 4;
  return padding;
}

TRect TcxPCButtonedPainter::GetTabsAreaInsets() {
  TRect insets = Inherited::GetTabsAreaInsets();
  if (insets.Top > 0) insets.Top += 2;
  if (insets.Bottom > 0) insets.Bottom += 2;
  return insets;
}

TColor TcxPCButtonedPainter::GetPlainTabColor(int i) {
  return i == Info().MainTab() ? clBtnHighlight : clBtnFace;
}

bool TcxPCButtonedPainter::IsTabPressed(int i) {
  return i != Info().FocusedTab() &&
         (i == Info().PressedTab() || i == Info().MainTab() || Info().VisibleTab(i)->Selected());
}

void TcxPCButtonsPainter::DrawTab(int i) {
  TcxCanvas* canvas = Info().Canvas();
  const TRect bounds = Info().TabBounds(i);
  DrawBevel(canvas, bounds, IsTabPressed(i));
  canvas->FillRectWithColor(RectInflatedBy(bounds, -2, -2), GetTabColor(i));
}

void TcxPCFlatButtonsPainter::DrawTab(int i) {
  TcxCanvas* canvas = Info().Canvas();
  TRect inside = Info().TabBounds(i);
  if (IsTabPressed(i)) {
    DrawBevel(canvas, inside, true);
    InflateRect(inside, -2, -2);
  } else if (i == Info().HotTab() || i == Info().FocusedTab()) {
    DrawRings(canvas, inside, {{clBtnHighlight, clBtnShadow}});
    InflateRect(inside, -1, -1);
  }
  canvas->FillRectWithColor(inside, GetTabColor(i));
}

void TcxPCFlatButtonsPainter::PaintTabs() {
  DrawSeparators();
  Inherited::PaintTabs();
}

// Between neighbours of a row, and between those of two rows when the tabs are turned.
void TcxPCFlatButtonsPainter::DrawSeparators() {
  const bool isTurned = Info().Rotate();
  std::map<std::pair<int, int>, TRect> ends;  // of the tabs so far, by row and place
  for (int i = Info().FirstPaintedTab(); i <= Info().LastPaintedTab(); ++i) {
    if (Info().VisibleTabBounds(i).IsEmpty()) continue;
    const TRect tab = Info().TabBounds(i);
    const int row = Info().RowOfTab(i);
    const int place = !isTurned ? 0 : Info().IsVertical() ? tab.Top : tab.Left;
    for (const int other : {row - 1, row, row + 1}) {
      const auto neighbour = ends.find({other, place});
      if (neighbour != ends.end() && (other == row) != isTurned)
        DrawSeparator(neighbour->second, tab);
    }
    ends[{row, place}] = tab;
  }
}

// In the middle between two tabs, whichever comes first.
void TcxPCFlatButtonsPainter::DrawSeparator(const TRect& a, const TRect& b) {
  const bool isBeside = a.Right <= b.Left || b.Right <= a.Left;
  const int end = isBeside ? std::min(a.Right, b.Right) : std::min(a.Bottom, b.Bottom);
  const int gap = (isBeside ? std::max(a.Left, b.Left) : std::max(a.Top, b.Top)) - end;
  if (gap < 4) return;
  int at = end + gap / 2 - 1;
  for (const TColor color : {clBtnShadow, clBtnHighlight}) {
    Info().Canvas()->FillRectWithColor(isBeside ? TRect{at, a.Top + 1, at + 1, a.Bottom - 1}
                                                : TRect{a.Left + 1, at, a.Right - 1, at + 1},
                                       color);
    ++at;
  }
}
