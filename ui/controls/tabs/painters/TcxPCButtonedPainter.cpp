#include "TcxPCButtonedPainter.h"

#include "cxGeometry.h"

TabPadding TcxPCButtonedPainter::GetTabPadding(int i) {
  TabPadding padding = Inherited::GetTabPadding(i);
  padding.Before = padding.ShortBefore = ImageSize().cx > 0 ? 3 : 4;
  padding.After = padding.ShortAfter = 4;
  return padding;
}

TRect TcxPCButtonedPainter::GetTabsAreaInsets() {
  TRect insets = Inherited::GetTabsAreaInsets();
  if (insets.Top > 0) insets.Top += 2;
  if (insets.Bottom > 0) insets.Bottom += 2;
  return insets;
}

TColor TcxPCButtonedPainter::GetTabColor(int i) {
  if (Info().VisibleTab(i)->Highlighted()) return clHighlight;
  const TColor color = Inherited::GetTabColor(i);
  if (color != clDefault) return color;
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

// In the middle between neighbours of a row.
void TcxPCFlatButtonsPainter::DrawSeparators() {
  TcxCanvas* canvas = Info().Canvas();
  for (int i = Info().FirstPaintedTab(); i < Info().LastPaintedTab(); ++i) {
    if (Info().RowOfTab(i) != Info().RowOfTab(i + 1)) continue;
    if (Info().VisibleTabBounds(i + 1).IsEmpty()) continue;
    const SideView view = ViewOfTab(i), next = ViewOfTab(i + 1);
    const TRect a = Info().TabBounds(i), b = Info().TabBounds(i + 1);
    // Rows may run backwards.
    const int gap = view.IsVertical() ? std::max(a.Top, b.Top) - std::min(a.Bottom, b.Bottom)
                                      : std::max(a.Left, b.Left) - std::min(a.Right, b.Right);
    if (gap < 4) continue;
    const bool isBackwards = view.IsVertical() ? b.Top < a.Top : b.Left < a.Left;
    const SideView& first = isBackwards ? next : view;
    const int x = first.Length() + gap / 2 - 1;
    const int t = first.Thickness();
    canvas->FillRectWithColor(first.Rect({x, 1, x + 1, t - 1}), clBtnShadow);
    canvas->FillRectWithColor(first.Rect({x + 1, 1, x + 2, t - 1}), clBtnHighlight);
  }
}
