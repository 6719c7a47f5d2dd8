#include "TcxPCTabsPainter.h"

#include <algorithm>

#include "DrawTurned.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "ThemedPart.h"
#include "cxGeometry.h"

bool TcxPCTabsPainter::IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) {
  const int style = lookAndFeel->GetPainterForThemedObject(tcTab)->StyleIndex();
  return style == 1 || style == 3;
}

bool TcxPCTabsPainter::IsDefaultForLookAndFeel(const TcxLookAndFeel* lookAndFeel) {
  return lookAndFeel->NativeStyle();
}

bool TcxPCTabsPainter::IsNativePainting() {
  return Info().LookAndFeel()->NativeStyle() && ThemeAvailable(tcTab);
}

// --- Sizes ---

TRect TcxPCTabsPainter::GetTabAdjustment(int i) {
  return i == Info().MainTab() ? TRect{2, 2, 2, GetPageOverlap()} : TRect();
}

TabPadding TcxPCTabsPainter::GetTabPadding(int i) {
  TabPadding padding = Inherited::GetTabPadding(i);
  padding.Before = padding.After = IsTabPressed(i) ? 5 : 3;
  if (!IsNativePainting() || i != Info().MainTab()) return padding;
  // The theme's open tab is larger, but its caption stays in line with the others.
  const TabPadding other = Inherited::GetTabPadding(-1);
  const TRect growth = GetTabAdjustment(i);
  padding.ImageTop = other.ImageTop + growth.Top;
  padding.TextTop = other.TextTop + growth.Top;
  padding.ImageBottom = other.ImageBottom + growth.Bottom;
  padding.TextBottom = other.TextBottom + growth.Bottom;
  return padding;
}

int TcxPCTabsPainter::GetTabContentHeight() {
  return Inherited::GetTabContentHeight() - (Info().Rotate() ? 2 : 3);
}

TRect TcxPCTabsPainter::GetEmbeddedInsets() {
  return Info().IsEmbedded() ? TRect{2, 2, 2, 0} : TRect();
}

// The selected tab covers the page's edge.
TRect TcxPCTabsPainter::GetTabsAreaInsets() {
  TRect insets = Inherited::GetTabsAreaInsets();
  if (insets.Top > 0) insets.Top -= GetPageOverlap();
  if (insets.Bottom > 0) insets.Bottom -= GetPageOverlap();
  return insets;
}

TcxPCTabsAreaInfo TcxPCTabsPainter::CalculateTabsArea(TcxPCNavigatorButtons buttons) {
  TcxPCTabsAreaInfo area = Inherited::CalculateTabsArea(buttons);
  area.RowBounds = RectInflatedBy(area.Bounds, -2, -2);
  area.FirstRowShift = GetPageOverlap();
  area.LastRowShift = -GetPageOverlap();
  area.RowSpacing = 0;
  return area;
}

// --- Tabs and page ---

void TcxPCTabsPainter::DrawTab(int i) {
  if (!IsNativePainting()) return DrawClassicTab(i);
  const ThemedPart tab = ThemedTab(i);
  TcxCanvas* canvas = Info().Canvas();
  const TRect bounds = Info().TabBounds(i);
  if (bounds.IsEmpty()) return;
  constexpr TcxRotation rotations[] = {raNone, raHalfTurn, raCounterclockwise, raClockwise};
  const TcxRotation rotation = rotations[Info().SideOfTab(i)];
  if (rotation == raNone) {
    tab.Draw(canvas, bounds);
    return;
  }
  DrawTurned(canvas, bounds, rotation,
             [&](TcxCanvas* upright, const TRect& all) { tab.Draw(upright, all); });
}

void TcxPCTabsPainter::DrawClassicTab(int i) {
  TcxCanvas* canvas = Info().Canvas();
  const SideView view = ViewOfTab(i);
  const int l = view.Length(), t = view.Thickness();
  canvas->FillRectWithColor(view.Rect({2, 2, l - 2, t}), GetTabColor(i));
  const bool isLit = view.IsOuterEdgeLit();
  DrawOutline(canvas, view, {{l - 1, t - 1}, {l - 1, 2}}, cl3DDkShadow);
  DrawOutline(canvas, view, {{l - 2, t - 1}, {l - 2, 2}, {l - 2, 1}}, clBtnShadow);
  DrawOutline(canvas, view, {{l - 3, 0}, {2, 0}}, isLit ? clBtnHighlight : cl3DDkShadow);
  DrawOutline(canvas, view, {{l - 3, 1}, {2, 1}}, isLit ? cl3DLight : clBtnShadow);
  DrawOutline(canvas, view, {{1, 1}, {0, 2}, {0, t - 1}}, clBtnHighlight);
  DrawOutline(canvas, view, {{1, 2}, {1, t - 1}}, cl3DLight);
}

void TcxPCTabsPainter::DrawTabFocus(int i) {
  if (!IsNativePainting()) return Inherited::DrawTabFocus(i);
  if (!Info().IsFocused() || i != Info().MainTab()) return;
  // A line of accent says where the keyboard is.
  const SideView view = ViewOfTab(i);
  const int t = view.Thickness();
  Info().Canvas()->FillRectWithColor(view.Rect({8, t - 4, view.Length() - 8, t - 2}), clHighlight);
}

void TcxPCTabsPainter::PaintFrame(TcxCanvas* canvas) {
  if (!IsNativePainting()) return Inherited::PaintFrame(canvas);
  // The corner under the first tab is square.
  constexpr int corners[][2] = {{1, 2}, {4, 3}, {1, 4}, {2, 3}};
  ThemedPart(tcTab, TABP_PANE, corners[Info().TabPosition()][Info().IsReversed()])
      .Draw(canvas, GetFrameRect());
}

void TcxPCTabsPainter::FillClientArea(TcxCanvas* canvas) {
  // The theme's pane has its own ground.
  if (!IsNativePainting()) Inherited::FillClientArea(canvas);
}

// --- Navigator ---

// The theme's buttons stand in the middle of the row.
int TcxPCTabsPainter::GetNavigatorEdgeOffset() {
  const int edge = Info().IsEmbedded() ? 2 : 0;
  if (!IsNativePainting()) return edge;
  return edge + 2 + std::max((Info().RowHeight() - GetNavigatorButtonThickness()) / 2, 0);
}

int TcxPCTabsPainter::GetNavigatorButtonLength(TcxPCNavigatorButton button) {
  return IsNativePainting() ? 17 : Inherited::GetNavigatorButtonLength(button);
}

void TcxPCTabsPainter::PaintNavigatorButton(TcxPCNavigatorButton button, const TRect& rect) {
  if (!IsNativePainting()) return Inherited::PaintNavigatorButton(button, rect);
  constexpr int states[] = {TS_NORMAL, TS_PRESSED, TS_HOT, TS_DISABLED};
  const int state =
      Info().IsEnabled() ? states[Info().NavigatorButtonState(button)] : int{TS_DISABLED};
  const bool isVertical = Info().IsVertical();
  const auto part = [&] {
    switch (button) {
      case nbTopLeft:
        return isVertical ? SPNP_UP : SPNP_DOWNHORZ;
      case nbBottomRight:
        return isVertical ? SPNP_DOWN : SPNP_UPHORZ;
      default:
        return SPNP_DOWN;
    }
  };
  if (button == nbClose)
    ThemedPart(tcWindow, WP_SMALLCLOSEBUTTON, state).Draw(Info().Canvas(), rect);
  else
    ThemedPart(tcSpin, part(), state).Draw(Info().Canvas(), rect);
}
