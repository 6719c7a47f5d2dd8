#include "TcxPCSlantedPainter.h"

#include "ColorArithmetic.h"
#include "Gradients.h"
#include "Regions.h"
#include "TImageList.h"
#include "TabColors.h"
#include "cxGeometry.h"

namespace {
constexpr int kCut = 6;
constexpr int kPlainCut = 2;  // of corners that are neither slanted nor cut
}  // namespace

// --- Sizes ---

int TcxPCSlantedPainter::GetSlantSize() {
  return Info().TabSlants()->Kind() == skSlant ? Info().RowHeight() - 1 : kCut;
}

TcxTabSlantPositions TcxPCSlantedPainter::GetEffectiveSlantPositions() {
  const bool isSlanted = Info().TabSlants()->Kind() == skSlant && !Info().Rotate();
  return isSlanted ? Info().TabSlants()->Positions() : TcxTabSlantPositions();
}

int TcxPCSlantedPainter::GetTabMinContentWidth() {
  if (Info().Rotate()) return 0;
  const TcxTabSlantPositions positions = Info().TabSlants()->Positions();
  const int ends = positions.Has(spLeft) + positions.Has(spRight);
  if (ends == 0) return 8;
  return Info().TabSlants()->Kind() == skSlant ? (GetSlantSize() - 2) * ends + 8
                                               : GetSlantSize() * ends + (2 - ends) + 4;
}

int TcxPCSlantedPainter::GetTabImageAreaWidth(const TcxTab* tab) {
  const TabPadding padding = GetTabPadding(-1);
  const int image = ShowsImage(tab) ? ImageSize().cx + padding.Gap : 0;
  return std::max(padding.Before + padding.After + image, GetTabMinContentWidth());
}

int TcxPCSlantedPainter::CalculateTabLength(TcxTab* tab, int textWidth) {
  if (Info().TabWidth() > 0) return Info().TabWidth();
  return GetTabImageAreaWidth(tab) + textWidth;
}

int TcxPCSlantedPainter::GetTabContentHeight() {
  const int image = ImageSize().cx > 0 ? ImageSize().cy + 5 + (Info().MultiLine() ? 2 : 0) : 0;
  return std::max(MaxTextHeight() + 6, image);
}

// Captions of turned tabs run to the tab's outer edge or come from there.
bool TcxPCSlantedPainter::StartsAtOuterEdge(int i) const {
  const TcxRotation rotation = TextRotation();
  const TcxTabPosition start = rotation == raNone               ? tpLeft
                               : rotation == raCounterclockwise ? tpBottom
                                                                : tpTop;
  return i >= 0 && Info().SideOfTab(i) == start;
}

TabPadding TcxPCSlantedPainter::GetTabPadding(int i) {
  TabPadding padding{.Before = 3, .After = 3, .Gap = 3};
  if (Info().Rotate()) {
    padding.Before = 2;
    padding.After = 6;
    if (StartsAtOuterEdge(i)) std::swap(padding.Before, padding.After);
    padding.ImageTop = padding.ImageBottom = 2;
    padding.TextTop = 4;
    padding.TextBottom = 2;
  } else {
    const bool isSlanted = Info().TabSlants()->Kind() == skSlant;
    const int slant = isSlanted ? GetSlantSize() : kCut;
    const TcxTabSlantPositions positions = Info().TabSlants()->Positions();
    // A plain end lies under the neighbour's slant.
    if (isSlanted && !positions.IsEmpty()) padding.Before = padding.After = slant / 2;
    if (positions.Has(spLeft)) padding.Before = slant;
    if (positions.Has(spRight)) padding.After = slant;
    padding.ImageTop = 4;
    padding.TextTop = 5;
    padding.ImageBottom = padding.TextBottom = 1;
    KeepAboveNextRow(padding);
  }
  return padding;
}

// Of several rows, each covers the edge of the one behind it.
void TcxPCSlantedPainter::KeepAboveNextRow(TabPadding& padding) {
  if (!Info().MultiLine()) return;
  padding.TextTop -= 3;
  padding.TextBottom += 3;
  padding.ImageBottom += 2;
}

TcxPCSlantedPainter::Spacing TcxPCSlantedPainter::GetTabsSpacing() {
  const TcxTabSlantPositions positions = GetEffectiveSlantPositions();
  const int ends = positions.Has(spLeft) + positions.Has(spRight);
  return {ends == 0 ? 1 : -(GetSlantSize() / 2) * ends, -3};
}

int TcxPCSlantedPainter::GetTabsAreaExtension(TcxTabSlantPosition end) {
  return GetEffectiveSlantPositions().Has(end) ? 1 : 0;
}

TRect TcxPCSlantedPainter::GetEmbeddedInsets() {
  return Info().IsEmbedded() ? TRect{2, 2, 2, 0} : TRect();
}

// The row's edge is a line between tabs and page, which the open tab covers.
TcxPCTabsAreaInfo TcxPCSlantedPainter::CalculateTabsArea(TcxPCNavigatorButtons buttons) {
  TcxPCTabsAreaInfo area = Inherited::CalculateTabsArea(buttons);
  const bool isReversed = Info().IsReversed();
  area.Bounds.Left += GetTabsAreaExtension(isReversed ? spRight : spLeft);
  area.Bounds.Right -= GetTabsAreaExtension(isReversed ? spLeft : spRight);
  area.RowBounds = area.Bounds;
  area.FirstRowShift = 1;
  area.LastRowShift = -1;
  return area;
}

TRect TcxPCSlantedPainter::GetTabsAreaInsets() {
  TRect insets = Inherited::GetTabsAreaInsets();
  if (!HasFrame()) return insets;
  // The frame has the line.
  if (insets.Top > 0) --insets.Top;
  if (insets.Bottom > 0) --insets.Bottom;
  return insets;
}

TRect TcxPCSlantedPainter::GetTabAdjustment(int i) {
  return i == Info().MainTab() ? TRect{0, 0, 0, 1} : TRect();
}

// --- Shapes ---

int TcxPCSlantedPainter::HeightOf(const SideView& view, int i) const {
  return view.Thickness() - (i == Info().MainTab() ? 1 : 0);
}

TcxPCSlantedPainter::Points TcxPCSlantedPainter::GetTabOutline(int length, int height) {
  const bool isSlanted = Info().TabSlants()->Kind() == skSlant;
  const auto cut = [&](TcxTabSlantPosition end) {
    if (isSlanted) return GetEffectiveSlantPositions().Has(end) ? height - 1 : kPlainCut;
    return Info().TabSlants()->Positions().Has(end) ? kCut : kPlainCut;
  };
  const int left = cut(spLeft), right = cut(spRight);
  return {{0, height - 1},         {0, left},           {left, 0},
          {length - 1 - right, 0}, {length - 1, right}, {length - 1, height - 1}};
}

// With the outline's own pixels.
TcxRegion TcxPCSlantedPainter::RegionOf(int i) {
  const SideView view = ViewAlongRow(i);
  const int height = HeightOf(view, i);
  Points outline = GetTabOutline(view.Length(), height);
  outline.front().Y = outline.back().Y = view.Thickness() - 1;
  for (TPoint& point : outline) point = view.Point(point);
  TcxRegion region(CreatePolygonRgn(outline, WINDING));
  // A region has no pixels on its right and bottom edges.
  for (const TPoint shift : {TPoint{1, 0}, TPoint{0, 1}, TPoint{1, 1}}) {
    TcxRegion moved(CreatePolygonRgn(outline, WINDING));
    moved.Translate(shift);
    region.CombineWith(moved, roAdd);
  }
  return region;
}

bool TcxPCSlantedPainter::IsPointInTab(int i, TPoint point) {
  if (!RegionOf(i).Contains(point)) return false;
  // The open tab lies over its neighbour.
  return i + 1 != Info().MainTab() || !RegionOf(i + 1).Contains(point);
}

// --- Colours ---

TColor TcxPCSlantedPainter::GetPlainTabColor(int) {
  return Info().IsEmbedded() ? TColor{clBtnFace} : Info().Color();
}

TColor TcxPCSlantedPainter::GetClientColor() {
  if (!Info().IsEmbedded() || Info().MainTab() < 0) return Inherited::GetClientColor();
  const TColor color = Info().TabColor(Info().MainTab(), true);
  return color == clDefault ? TColor{clBtnFace} : color;
}

bool TcxPCSlantedPainter::HasGradient(int i) {
  return i != Info().MainTab() && Info().Options().Has(pcoGradient);
}

// --- Drawing ---

void TcxPCSlantedPainter::DrawPolyline(const SideView& view, Points points, TColor color) {
  for (TPoint& point : points) point = view.Point(point);
  DrawLines(Info().Canvas(), points, color);
  Info().Canvas()->SetPixelColor(points.back().X, points.back().Y, color);
}

// Rows beside the page lie over those behind them.
void TcxPCSlantedPainter::PaintTabs() {
  const int main = Info().MainTab();
  const int count = Info().RowCount();
  const int near = Info().TabsAreaRowCount();
  const auto paintRow = [&](int row) {
    for (int i = Info().LastPaintedTab(); i >= Info().FirstPaintedTab(); --i)
      if (i != main && Info().RowOfTab(i) == row && !PaintTab(i)) return false;
    DrawRowEdge(row);
    return true;
  };
  for (int row = 0; row < near; ++row)
    if (!paintRow(row)) return;
  for (int row = count - 1; row >= near; --row)
    if (!paintRow(row)) return;
  if (main >= Info().FirstPaintedTab() && main <= Info().LastPaintedTab()) PaintTab(main);
}

void TcxPCSlantedPainter::DrawRowEdge(int row) {
  TRect tabs = Info().LevelRowBounds(row);
  // Only the page is wider than its tabs.
  const bool isBesidePage = Info().IsBesidePage(row);
  tabs.Left = isBesidePage ? 0 : Info().TabsAreaBounds().Left;
  tabs.Right = isBesidePage ? Info().LevelSize().cx : Info().TabsAreaBounds().Right;
  const SideView view(Info().ToControl(tabs), Info().SideOfRow(row));
  const int line = view.Thickness();
  Info().Canvas()->FillRectWithColor(view.Rect({0, line, view.Length(), line + 1}),
                                     GetOutlineColor());
}

void TcxPCSlantedPainter::DrawTab(int i) {
  const SideView view = ViewAlongRow(i);
  TcxCanvas* canvas = Info().Canvas();
  {
    const ScopedClip clip(canvas);
    canvas->SetClipRegion(RegionOf(i), roIntersect);
    FillTab(view, i);
    DrawHighlightBand(view, i);
  }
  Points outline = GetTabOutline(view.Length(), HeightOf(view, i));
  if (i == Info().MainTab()) {
    // Down to the page.
    outline.insert(outline.begin(), {outline.front().X, view.Thickness() - 1});
    outline.push_back({outline.back().X, view.Thickness() - 1});
  }
  DrawTabLines(view, i, outline);
}

void TcxPCSlantedPainter::FillTab(const SideView& view, int i) {
  TcxCanvas* canvas = Info().Canvas();
  const TRect all = view.Rect({0, 0, view.Length(), view.Thickness()});
  const TColor color = GetTabColor(i);
  if (!HasGradient(i)) return canvas->FillRectWithColor(all, color);
  const bool isHot = i == Info().HotTab();
  TColor outer = LightenTabColor(color, isHot ? 20 : 13);
  TColor inner = isHot ? color : DarkenColorByPercent(color, 90);
  if (!view.IsOuterEdgeLit()) std::swap(outer, inner);
  FillRectWithGradient(canvas->CanvasHandle(), all, outer, inner, view.IsVertical());
}

void TcxPCSlantedPainter::DrawTabLines(const SideView& view, int, const Points& outline) {
  DrawPolyline(view, outline, GetOutlineColor());
}

void TcxPCSlantedPainter::DrawHighlightBand(const SideView& view, int i) {
  if (i == Info().MainTab() || i == Info().HotTab())
    Info().Canvas()->FillRectWithColor(view.Rect({0, 0, view.Length(), 4}), clHighlight);
}

void TcxPCSlantedPainter::DrawTabFocus(int i) {
  if (!Info().IsFocused() || i != Info().MainTab() || !Info().VisibleTab(i)->Enabled()) return;
  const TRect text = TabContentLayout().TextRect;
  if (text.IsEmpty()) return;
  const bool isVertical = Info().IsVertical() != Info().Rotate();
  TRect frame = RectInflatedBy(text, isVertical ? 2 : 3, isVertical ? 3 : 2);
  // Only the tab is painted anew.
  IntersectRect(frame, frame, Info().VisibleTabBounds(i));
  Info().Canvas()->DrawFocusFrame(frame);
}

void TcxPCSlantedPainter::DrawClientFrame(TcxCanvas* canvas, const TRect& rect) {
  DrawRings(canvas, rect, {PlainRing(GetOutlineColor())});
}

// --- Navigator ---

int TcxPCSlantedPainter::GetNavigatorButtonLength(TcxPCNavigatorButton button) {
  constexpr int lengths[] = {17, 17, 13, 16};
  return lengths[button];
}

TColor TcxPCSlantedPainter::GetNavigatorButtonColor(TcxPCNavigatorButton button) {
  switch (Info().NavigatorButtonState(button)) {
    case nbsHot:
      return BlendColors(clBtnFace, clWhite, 35);
    case nbsPressed:
      return BlendColors(clBtnFace, clBlack, 90);
    default:
      return clBtnFace;
  }
}

TcxPCSlantedPainter::Glyph TcxPCSlantedPainter::GetNavigatorGlyph(TcxPCNavigatorButton button) {
  const TColor color = !IsNavigatorButtonEnabled(button) ? TColor{clBtnShadow}
                       : Info().NavigatorButtonState(button) == nbsPressed
                           ? BlendColors(Info().Color(), clWhite, 10)
                           : TColor{clBtnText};
  return {.fill = color, .line = color, .isSmallCross = true};
}

TRect TcxPCSlantedPainter::DrawNavigatorButtonFrame(TcxPCNavigatorButton button,
                                                    const TRect& rect) {
  const TcxPCNavigatorButtonState state = Info().NavigatorButtonState(button);
  const bool isDark = state == nbsPressed || state == nbsHot;
  DrawRings(Info().Canvas(), rect, {PlainRing(isDark ? clBlack : clBtnShadow)});
  return RectInflatedBy(rect, -1, -1);
}

// --- Notebook ---

// The open tab's slant lies over the end of the tab before it.
TabPadding TcxPCOneNotePainter::GetTabPadding(int) {
  const int before = GetSlantSize();
  const int after = std::max(before - 8, 4);
  TabPadding padding{.Before = before,
                     .After = after,
                     .ImageTop = 3,
                     .ImageBottom = 1,
                     .TextTop = 4,
                     .TextBottom = 1,
                     .Gap = 3};
  KeepAboveNextRow(padding);
  return padding;
}

TcxPCOneNotePainter::Points TcxPCOneNotePainter::GetTabOutline(int length, int height) {
  return {{1, height - 1}, {height - 3, 3}, {height + 2, 0},
          {length - 3, 0}, {length - 1, 2}, {length - 1, height - 1}};
}

TColor TcxPCOneNotePainter::GetOutlineColor() {
  return CurrentNotebookColors().mainOutline;
}

bool TcxPCOneNotePainter::HasGradient(int i) {
  return Info().Options().Has(pcoGradient) && (i != Info().MainTab() || i == Info().HotTab());
}

void TcxPCOneNotePainter::DrawTabLines(const SideView& view, int i, const Points& outline) {
  const NotebookColors& colors = CurrentNotebookColors();
  const TColor color = GetTabColor(i);
  TColor line = colors.outline;
  TColor light = BlendColors(BlendColors(clWhite, colors.shade, 50), color, 50);
  TColor right = BlendColors(colors.shade, color, 50);
  if (i == Info().HotTab()) {
    line = light = right = colors.hotOutline;
  } else if (i == Info().MainTab()) {
    line = colors.mainOutline;
    light = BlendColors(clWhite, color, 60);
    right = BlendColors(light, color, 70);
  }
  const int l = view.Length(), t = view.Thickness();
  const int h = t - (i == Info().MainTab() ? 1 : 0);
  DrawPolyline(view, {{2, h - 1}, {h - 3, 4}, {h + 2, 1}, {l - 4, 1}}, light);
  DrawPolyline(view, {{l - 3, 1}, {l - 2, 2}, {l - 2, t - 1}}, right);
  DrawPolyline(view, outline, line);
}
