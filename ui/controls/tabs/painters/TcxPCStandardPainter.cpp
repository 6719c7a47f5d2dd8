#include "TcxPCStandardPainter.h"

#include <optional>

#include "TImageList.h"
#include "cxGeometry.h"

// --- Sizes ---

bool TcxPCStandardPainter::ShowsImage(const TcxTab* tab) {
  return ImageSize().cx > 0 && (!tab || Info().Rotate() || Info().GetTabImageIndex(tab) >= 0);
}

int TcxPCStandardPainter::GetTabImageAreaWidth(const TcxTab* tab) {
  return ShowsImage(tab) ? ImageSize().cx + 18 : 12;
}

int TcxPCStandardPainter::GetTabMinWidth(const TcxTab* tab) {
  return std::max(GetTabImageAreaWidth(tab), GetTabMinLength());
}

int TcxPCStandardPainter::CalculateTabLength(TcxTab* tab, int textWidth) {
  if (Info().TabWidth() > 0) return Info().TabWidth();
  return std::max(GetTabImageAreaWidth(tab) + textWidth, GetTabMinWidth(tab));
}

int TcxPCStandardPainter::GetTabContentHeight() {
  const int image = ImageSize().cx > 0 ? ImageSize().cy + 6 : 0;
  return std::max(image, MaxTextHeight() + 8);
}

TcxPCStandardPainter::Spacing TcxPCStandardPainter::GetTabsSpacing() {
  switch (GetStandardStyle()) {
    case tsButtons:
      return {3, 3};
    case tsFlatButtons:
      return Info().Rotate() ? Spacing{3, 10} : Spacing{10, 3};
    default:
      return {};
  }
}

TabPadding TcxPCStandardPainter::GetTabPadding(int i) {
  const bool isPressed = IsTabPressed(i);
  TabPadding padding{.Gap = 6};
  if (IsButtonStyle()) {
    padding.Before = padding.After = 3;
    padding.ImageTop = -1;
    padding.ImageBottom = padding.TextBottom = 1;
    return padding;
  }
  padding.Before = padding.After = isPressed ? 4 : 2;
  padding.ImageTop = padding.TextTop = 1;
  padding.ImageBottom = isPressed ? 3 : 0;
  padding.TextBottom = isPressed ? 2 : -1;
  return padding;
}

TcxPCTabsAreaInfo TcxPCStandardPainter::CalculateTabsArea(TcxPCNavigatorButtons buttons) {
  const TSize size = Info().LevelSize();
  const TRect area = WithoutNavigator({0, 0, size.cx, size.cy}, buttons);
  return {.Bounds = area, .RowBounds = area, .RowSpacing = GetTabsSpacing().rows};
}

// --- Painting ---

void DrawOutline(TcxCanvas* canvas, const SideView& view, std::initializer_list<TPoint> points,
                 TColor color) {
  std::vector<TPoint> turned;
  for (const TPoint point : points) turned.push_back(view.Point(point));
  DrawLines(canvas, turned, color);
  canvas->SetPixelColor(turned.back().X, turned.back().Y, color);
}

void TcxPCStandardPainter::Paint() {
  PaintBackground();
  if (IsDying()) return;
  PaintPage(Info().Canvas());
  if (Info().HideTabs()) return;
  PaintTabs();
  for (const TcxPCNavigatorButton button : {nbTopLeft, nbBottomRight, nbGoDialog, nbClose})
    if (!IsDying() && Info().NavigatorButtons().Has(button))
      PaintNavigatorButton(button, GetNavigatorButtonBounds(button));
}

// Around the page.
void TcxPCStandardPainter::PaintBackground() {
  const TRect all{0, 0, Info().Width(), Info().Height()};
  TcxCanvas* canvas = Info().Canvas();
  const ScopedClip clip(canvas);
  // The theme's page has round corners.
  const bool isNative = IsNativePainting();
  canvas->ExcludeRectFromClip(
      RectInflatedBy(GetDisplayRect(), isNative ? -4 : 0, isNative ? -4 : 0));
  if (isNative && Info().ParentBackground())
    Info().PaintParentBackground(all);
  else
    canvas->FillRectWithColor(all, GetBackgroundColor());
}

void TcxPCStandardPainter::PaintTabs() {
  const int main = Info().MainTab();
  for (int i = Info().LastPaintedTab(); i >= Info().FirstPaintedTab(); --i)
    if (i != main && !PaintTab(i)) return;
  if (main >= Info().FirstPaintedTab() && main <= Info().LastPaintedTab()) PaintTab(main);
}

bool TcxPCStandardPainter::PaintTab(int i) {
  // A handler may have taken tabs away.
  if (i >= Info().VisibleCount()) return true;
  TcxCanvas* canvas = Info().Canvas();
  const TRect visible = Info().VisibleTabBounds(i);
  if (visible.IsEmpty() || !canvas->IsRectVisible(visible)) return true;
  const ObjectLink tab(Info().VisibleTab(i));
  // Only what is partly hidden needs a clip.
  std::optional<ScopedClip> clip;
  if (Info().IsOwnerDraw() || visible != Info().TabBounds(i)) {
    clip.emplace(canvas);
    canvas->IntersectClipWithRect(visible);
  }
  const bool isDrawn = Info().DrawTabByEvent(tab.Get());
  if (IsDying()) return false;
  if (!tab || tab->VisibleIndex() != i) return true;
  if (!isDrawn) {
    DrawTab(i);
    if (!DrawTabContent(tab.Get(), i)) return !IsDying();
    DrawTabFocus(i);
  }
  Info().AfterPaintTab(tab.Get(), TabContentLayout());
  return !IsDying();
}

void TcxPCStandardPainter::DrawTabFocus(int i) {
  if (!Info().IsFocused() || !Info().VisibleTab(i)->Enabled()) return;
  if (i != (Info().FocusedTab() >= 0 ? Info().FocusedTab() : Info().MainTab())) return;
  TcxCanvas* canvas = Info().Canvas();
  canvas->DrawFocusFrame(RectInflatedBy(Info().TabBounds(i), -4, -4));
}

void TcxPCStandardPainter::PaintFrame(TcxCanvas* canvas) {
  TRect frame = GetFrameRect();
  frame.Right = std::max(frame.Right, frame.Left + 2 * GetFrameWidth());
  frame.Bottom = std::max(frame.Bottom, frame.Top + 2 * GetFrameWidth());
  DrawClientFrame(canvas, frame);
}

void TcxPCStandardPainter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawBevel(canvas, rect, false);
}
