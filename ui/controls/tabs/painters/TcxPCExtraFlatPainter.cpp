#include "TcxPCExtraFlatPainter.h"

#include "TabColors.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "cxGeometry.h"

// --- Sizes ---

int TcxPCExtraFlatPainter::GetTabImageAreaWidth(const TcxTab* tab) {
  return ShowsImage(tab) ? ImageSize().cx + 4 : 0;
}

int TcxPCExtraFlatPainter::CalculateTabLength(TcxTab* tab, int textWidth) {
  if (Info().TabWidth() > 0) return Info().TabWidth();
  return GetTabImageAreaWidth(tab) + textWidth + (textWidth > 0 ? 9 : 12);
}

int TcxPCExtraFlatPainter::CalculateRowHeight() {
  int height = std::max(GetTabContentHeight() - 3, GetTabMinHeight());
  if (Info().Rotate() && ImageSize().cx > 0 && (height - ImageSize().cy) % 2 != 0) ++height;
  return std::max(height, Info().TabHeight() - 4);
}

TabPadding TcxPCExtraFlatPainter::GetTabPadding(int i) {
  const int side = i == Info().MainTab() ? 3 : 2;
  return {.Before = side, .After = side, .Gap = 5};
}

TRect TcxPCExtraFlatPainter::GetTabAdjustment(int i) {
  return i == Info().MainTab() ? TRect{1, 1, 1, 1} : TRect();
}

TcxPCTabsAreaInfo TcxPCExtraFlatPainter::CalculateTabsArea(TcxPCNavigatorButtons buttons) {
  const TSize size = Info().LevelSize();
  const int end = kStripEdge + 3;
  const TRect rows =
      RectInflatedBy(WithoutNavigator({0, 0, size.cx, size.cy}, buttons), -end, -kStripEdge);
  return {RectInflatedBy(rows, 1, 1), rows, 1, -1, GetTabsSpacing().rows - 1};
}

TRect TcxPCExtraFlatPainter::GetDisplayRectInsets() {
  TRect insets = GetTabsAreaInsets();
  const int frame = HasFrame() ? GetFrameWidth() : 0;
  for (int TRect::*side : {&TRect::Left, &TRect::Top, &TRect::Right, &TRect::Bottom})
    insets.*side += insets.*side > 0 ? kBand : frame;
  return insets;
}

// --- Colours ---

TColor TcxPCExtraFlatPainter::GetTabAreaColor() {
  return Info().IsEmbedded() ? Info().Color() : LightFaceColor();
}

TColor TcxPCExtraFlatPainter::GetPlainTabColor(int i) {
  return i == Info().MainTab() ? clBtnFace : GetTabAreaColor();
}

TColor TcxPCExtraFlatPainter::GetBandColor() {
  return Info().MainTab() < 0 ? TColor{clBtnFace} : GetTabColor(Info().MainTab());
}

// --- Drawing ---

SideView TcxPCExtraFlatPainter::ViewOfStrip(int row) const {
  const TRect tabs = Info().LevelRowBounds(row);
  const TRect strip = RectInflatedBy({0, tabs.Top, Info().LevelSize().cx, tabs.Bottom}, 0, 6);
  return {Info().ToControl(strip), Info().SideOfRow(row)};
}

void TcxPCExtraFlatPainter::PaintTabs() {
  for (int row = 0; row < Info().RowCount(); ++row) {
    const SideView view = ViewOfStrip(row);
    FillStrip(view);
    const bool isBesidePage = Info().IsBesidePage(row);
    DrawStripLine(view, isBesidePage);
    const int line = view.Thickness() - 6;
    if (isBesidePage)
      Info().Canvas()->FillRectWithColor(view.Rect({0, line + 1, view.Length(), line + 1 + kBand}),
                                         GetBandColor());
  }
  // Its sides go on to the strip.
  if (HasFrame()) PaintFrame(Info().Canvas());
  const int main = Info().MainTab();
  for (int i = Info().FirstPaintedTab(); i < Info().LastPaintedTab(); ++i)
    if (i != main && i + 1 != main && Info().RowOfTab(i) == Info().RowOfTab(i + 1) &&
        !Info().VisibleTabBounds(i + 1).IsEmpty())
      // Rows may run backwards.
      DrawSeparator(ViewOfTab(i), Info().IsReversed() ? -1 : ViewOfTab(i).Length());
  Inherited::PaintTabs();
}

void TcxPCExtraFlatPainter::FillStrip(const SideView& view) {
  const TRect strip = view.Rect({0, 3, view.Length(), view.Thickness() - 6});
  Info().Canvas()->FillRectWithColor(strip, GetTabAreaColor());
}

void TcxPCExtraFlatPainter::DrawStripLine(const SideView& view, bool) {
  const int line = view.Thickness() - 6;
  TcxCanvas* canvas = Info().Canvas();
  canvas->FillRectWithColor(view.Rect({0, line, view.Length(), line + 1 + kBand}), clBtnFace);
  canvas->FillRectWithColor(view.Rect({0, line, view.Length(), line + 1}),
                            view.IsOuterEdgeLit() ? clWhite : clBlack);
}

void TcxPCExtraFlatPainter::FillTab(const SideView& view, int i) {
  Info().Canvas()->FillRectWithColor(view.Rect({0, 0, view.Length(), view.Thickness()}),
                                     GetTabColor(i));
}

void TcxPCExtraFlatPainter::DrawTab(int i) {
  FillTab(ViewOfTab(i), i);
  if (i == Info().MainTab()) DrawMainTabOutline(ViewOfTab(i));
}

void TcxPCExtraFlatPainter::DrawMainTabOutline(const SideView& view) {
  const int l = view.Length(), t = view.Thickness();
  TcxCanvas* canvas = Info().Canvas();
  DrawOutline(canvas, view, {{l - 1, t - 1}, {l - 1, 0}}, clBlack);
  DrawOutline(canvas, view, {{l - 2, 0}, {0, 0}}, view.IsOuterEdgeLit() ? clWhite : clBlack);
  DrawOutline(canvas, view, {{0, 0}, {0, t - 1}}, clWhite);
}

void TcxPCExtraFlatPainter::DrawSeparator(const SideView& view, int x) {
  Info().Canvas()->FillRectWithColor(view.Rect({x, 2, x + 1, view.Thickness() - 2}), clBtnShadow);
}

void TcxPCExtraFlatPainter::DrawTabFocus(int i) {
  if (Info().IsFocused() && i == Info().MainTab() && Info().VisibleTab(i)->Enabled())
    Info().Canvas()->DrawFocusFrame(RectInflatedBy(Info().TabBounds(i), -2, -2));
}

// The page is open towards its tabs.
void TcxPCExtraFlatPainter::DrawFrameSides(TcxCanvas* canvas, const TRect& rect, Ring colors) {
  TcxBorders sides = cxBordersAll;
  const TRect insets = GetTabsAreaInsets();
  const bool isVertical = Info().IsVertical();
  if (insets.Top > 0) sides.Exclude(isVertical ? bLeft : bTop);
  if (insets.Bottom > 0) sides.Exclude(isVertical ? bRight : bBottom);
  DrawRings(canvas, rect, {colors}, sides);
}

void TcxPCExtraFlatPainter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawFrameSides(canvas, rect, {clBtnHighlight, clBtnShadow});
}

// The band changes with the tab.
void TcxPCExtraFlatPainter::RepaintTab(int i) {
  if (i != Info().MainTab()) return Inherited::RepaintTab(i);
  const SideView strip = ViewOfStrip(Info().RowOfTab(i));
  Info().Invalidate(strip.Rect({0, 0, strip.Length(), strip.Thickness()}));
}

// --- Navigator ---

TColor TcxPCExtraFlatPainter::GetNavigatorButtonColor(TcxPCNavigatorButton button) {
  const TcxPCNavigatorButtonState state = Info().NavigatorButtonState(button);
  return state == nbsPressed || state == nbsHot ? TColor{clBtnFace} : GetTabAreaColor();
}

TcxPCExtraFlatPainter::Glyph TcxPCExtraFlatPainter::GetNavigatorGlyph(TcxPCNavigatorButton button) {
  const bool isEnabled = IsNavigatorButtonEnabled(button);
  const bool isPressed = Info().NavigatorButtonState(button) == nbsPressed;
  const TColor color = !isEnabled ? clBtnShadow : isPressed ? clBtnHighlight : clBtnText;
  return {.fill = isEnabled ? color : LightFaceColor(), .line = color, .isSmallCross = true};
}

TRect TcxPCExtraFlatPainter::DrawNavigatorButtonFrame(TcxPCNavigatorButton button,
                                                      const TRect& rect) {
  const TcxPCNavigatorButtonState state = Info().NavigatorButtonState(button);
  if (state != nbsPressed && state != nbsHot) return rect;
  DrawRings(Info().Canvas(), rect,
            {state == nbsPressed ? Ring{cl3DDkShadow, cl3DLight} : Ring{cl3DLight, cl3DDkShadow}});
  return RectInflatedBy(rect, -1, -1);
}

// --- With dark lines ---

bool TcxPCUltraFlatPainter::IsLookAndFeelStyle(const TcxLookAndFeel* lookAndFeel) {
  return lookAndFeel->GetPainterForThemedObject(tcTab)->StyleIndex() == 2;
}

void TcxPCUltraFlatPainter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawFrameSides(canvas, rect, PlainRing(clBtnShadow));
}

void TcxPCUltraFlatPainter::DrawStripLine(const SideView& view, bool isBesidePage) {
  const int line = view.Thickness() - 6;
  TcxCanvas* canvas = Info().Canvas();
  canvas->FillRectWithColor(view.Rect({0, line, view.Length(), line + 1 + kBand}), clBtnFace);
  const int dark = isBesidePage ? line : line + 1;
  canvas->FillRectWithColor(view.Rect({0, dark, view.Length(), dark + 1}), clBlack);
}

void TcxPCUltraFlatPainter::DrawMainTabOutline(const SideView& view) {
  const int l = view.Length(), t = view.Thickness();
  DrawOutline(Info().Canvas(), view, {{0, t - 1}, {0, 0}, {l - 1, 0}, {l - 1, t - 1}}, clBlack);
}

int TcxPCUltraFlatPainter::GetNavigatorButtonLength(TcxPCNavigatorButton button) {
  constexpr int lengths[] = {15, 15, 11, 14};
  return lengths[button];
}

TColor TcxPCUltraFlatPainter::GetNavigatorButtonColor(TcxPCNavigatorButton button) {
  switch (Info().NavigatorButtonState(button)) {
    case nbsHot:
      return clBtnFace;
    case nbsPressed:
      return clBtnShadow;
    default:
      return LightFaceColor();
  }
}

TcxPCUltraFlatPainter::Glyph TcxPCUltraFlatPainter::GetNavigatorGlyph(TcxPCNavigatorButton button) {
  Glyph glyph = Inherited::GetNavigatorGlyph(button);
  glyph.fill = glyph.line;
  glyph.isEngraved = !Info().IsEnabled();
  return glyph;
}

TRect TcxPCUltraFlatPainter::DrawNavigatorButtonFrame(TcxPCNavigatorButton button,
                                                      const TRect& rect) {
  const TcxPCNavigatorButtonState state = Info().NavigatorButtonState(button);
  const bool isDark = state == nbsPressed || state == nbsHot;
  DrawRings(Info().Canvas(), rect, {PlainRing(isDark ? clBlack : clBtnShadow)});
  return RectInflatedBy(rect, -1, -1);
}
