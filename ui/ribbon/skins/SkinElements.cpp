#include "Clipping.h"
#include "Gradients.h"
#include "Office11Drawing.h"
#include "TdxCustomRibbonSkin.h"

// What each element of a ribbon is drawn with.

namespace {

TRect CenteredBox(const TRect& rect, int width, int height) {
  return Bounds(rect.Left + (rect.Width() - width) / 2, rect.Top + (rect.Height() - height) / 2,
                width, height);
}

// 0 and 1 for hot and pressed, in the three cells of a scroll button.
int ScrollCell(int state) {
  return state == ssHot ? 1 : state == ssPressed ? 2 : 0;
}

// Two lines side by side in the middle.
void DrawDoubleLine(HDC dc, const TRect& rect, bool horizontal, TColor dark, TColor light) {
  const TRect lines =
      horizontal ? CenteredBox(rect, rect.Width(), 2) : CenteredBox(rect, 2, rect.Height());
  TRect first = lines, second = lines;
  if (horizontal)
    first.Bottom = second.Top = lines.Top + 1;
  else
    first.Right = second.Left = lines.Left + 1;
  for (TRect* line : {&first, &second}) IntersectRect(*line, *line, rect);
  FillRectWithSolidColor(dc, first, horizontal ? dark : light);
  FillRectWithSolidColor(dc, second, horizontal ? light : dark);
}

constexpr SkinPart kCaptionGlyphs[] = {spMinimizeGlyph, spMaximizeGlyph, spRestoreGlyph,
                                       spCloseGlyph, spHelpGlyph};

// A little below the middle.
TRect CaptionGlyphRect(const TRect& rect) {
  return Bounds(rect.Left + (rect.Width() - 9) / 2, rect.Top + (rect.Height() - 9) / 2 + 1, 9, 9);
}

}  // namespace

// --- Application button and its menu ---

void TdxCustomRibbonSkin::DrawApplicationButton(HDC dc, const TRect& rect, int state) {
  Draw(spApplicationButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawApplicationMenuButton(HDC dc, const TRect& rect, int state) {
  if (state == ssHot)
    DrawSmallButton(dc, rect, ssHot);
  else
    Draw(spApplicationMenuButton, dc, rect);
}

void TdxCustomRibbonSkin::DrawApplicationMenuBorder(HDC dc, const TRect& rect) {
  Draw(spApplicationMenuBorder, dc, rect);
}

void TdxCustomRibbonSkin::DrawApplicationMenuContentHeader(HDC dc, const TRect& rect) {
  Draw(spApplicationMenuHeader, dc, rect);
}

void TdxCustomRibbonSkin::DrawApplicationMenuContentFooter(HDC dc, const TRect& rect) {
  Draw(spApplicationMenuFooter, dc, rect);
}

// --- Tabs and contexts ---

void TdxCustomRibbonSkin::DrawTab(HDC dc, const TRect& rect, SkinTabState state) {
  Draw(spTab, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawContextTab(HDC dc, const TRect& rect, TColor color,
                                         SkinTabState state) {
  FillRectWithSolidColor(dc, rect, color);
  Draw(spContextTab, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawTabSeparator(HDC dc, const TRect& rect, std::uint8_t alpha) {
  Draw(spTabSeparator, dc, rect, 0, alpha);
}

void TdxCustomRibbonSkin::DrawContextTabSeparator(HDC dc, const TRect& rect) {
  Draw(spContextTabSeparator, dc, rect);
}

void TdxCustomRibbonSkin::DrawContextBackground(HDC dc, const TRect& rect, TColor color) {
  FillRectWithSolidColor(dc, rect, color);
  Draw(spContextBackground, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryScrollButton(HDC dc, const TRect& rect, int state, int side) {
  Draw(side == 1 ? spTabScrollLeft : spTabScrollRight, dc, rect, ScrollCell(state));
}

// --- Groups ---

void TdxCustomRibbonSkin::DrawTabGroupsArea(HDC dc, const TRect& rect) {
  Draw(spTabGroupsArea, dc, rect);
}

void TdxCustomRibbonSkin::DrawContextTabGroupsArea(HDC dc, const TRect& rect) {
  Draw(spContextTabGroupsArea, dc, rect);
}

void TdxCustomRibbonSkin::DrawGroupBody(HDC dc, const TRect& rect, int state) {
  Draw(spGroupBody, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawGroupCaptionBand(HDC dc, const TRect& rect, int state) {
  Draw(spGroupCaptionBand, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawGroupCaptionButton(HDC dc, const TRect& rect, int state) {
  Draw(spGroupCaptionButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawGroupCaptionButtonGlyph(HDC dc, const TRect& rect, int state) {
  Draw(spGroupCaptionGlyph, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawCollapsedGroupButton(HDC dc, const TRect& rect, int state) {
  const bool own = state == ssHot || state == ssHighlighted || state == ssPressed;
  Draw(spCollapsedGroup, dc, rect, own ? state : ssNormal);
}

void TdxCustomRibbonSkin::DrawCollapsedGroupImageFrame(HDC dc, const TRect& rect, int state) {
  Draw(spCollapsedGroupImage, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawInRibbonGalleryScrollBar(HDC dc, const TRect& rect, int state,
                                                       int side) {
  Draw(side == 1 ? spGroupsScrollLeft : spGroupsScrollRight, dc, rect, ScrollCell(state));
}

// --- Buttons ---

void TdxCustomRibbonSkin::DrawSmallButton(HDC dc, const TRect& rect, int state) {
  Draw(spSmallButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawSmallButtonGlyphPart(HDC dc, const TRect& rect, int state) {
  Draw(spSmallButtonMain, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawSmallButtonDropButton(HDC dc, const TRect& rect, int state) {
  Draw(spSmallButtonDrop, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawLargeButton(HDC dc, const TRect& rect, int state) {
  Draw(spLargeButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawLargeButtonGlyphPart(HDC dc, const TRect& rect, int state) {
  Draw(spLargeButtonMain, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawLargeButtonDropButtonPart(HDC dc, const TRect& rect, int state) {
  Draw(spLargeButtonDrop, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawButtonGroupButton(HDC dc, const TRect& rect, int state) {
  Draw(spGroupedButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawButtonGroupBorderLeft(HDC dc, const TRect& rect) {
  Draw(spButtonGroupLeft, dc, rect);
}

void TdxCustomRibbonSkin::DrawButtonGroupBorderRight(HDC dc, const TRect& rect) {
  Draw(spButtonGroupRight, dc, rect);
}

void TdxCustomRibbonSkin::DrawButtonGroupSeparator(HDC dc, const TRect& rect, int state) {
  Draw(spButtonGroupSeparator, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawButtonGroupSplitSeparator(HDC dc, const TRect& rect, int state) {
  Draw(spButtonGroupSplitSeparator, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawButtonOrBackground(HDC dc, const TRect& rect, int state) {
  if (state == 1 || state == 2)
    DrawSmallButton(dc, rect, state == 1 ? ssHot : ssPressed);
  else
    DrawRibbonBackground(dc, rect);
}

void TdxCustomRibbonSkin::DrawHelpButton(HDC dc, const TRect& rect) {
  Draw(spHelpButton, dc, CenteredBox(rect, 16, 16));
}

// --- Arrows, marks, lines ---

void TdxCustomRibbonSkin::DrawDropDownArrow(HDC dc, const TRect& rect, int state) {
  Draw(spDropDownArrow, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawMenuArrowDown(HDC dc, const TRect& rect) {
  Draw(spMenuArrowDown, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuArrowRight(HDC dc, const TRect& rect) {
  Draw(spMenuArrowRight, dc, rect);
}

void TdxCustomRibbonSkin::DrawScrollArrow(HDC dc, const TRect& rect) {
  Draw(spScrollArrow, dc, rect);
}

void TdxCustomRibbonSkin::DrawMarkArrow(HDC dc, const TRect& rect, int state) {
  const int a = rect.Height() / 7;
  Draw(spMarkArrow, dc, {rect.Left + 3, rect.Top + 3 * a, rect.Right - 3, rect.Bottom - 2 * a},
       state);
}

void TdxCustomRibbonSkin::DrawMarkArrowWithChevron(HDC dc, const TRect& rect, int state) {
  const int a = rect.Height() / 7;
  Draw(spMarkArrowWithChevron, dc,
       {rect.Left + a + 1, rect.Top + 3 * a, rect.Right - a + 1, rect.Bottom - 2 * a}, state);
}

void TdxCustomRibbonSkin::DrawSeparator(HDC dc, const TRect& rect, bool horizontal) {
  DrawDoubleLine(dc, rect, horizontal, TColor(0xAAA6A2), TColor(0xEBE8E6));
}

// --- Editors ---

void TdxCustomRibbonSkin::DrawEditButtonBackground(HDC dc, const TRect& rect, int state) {
  Draw(spEditButton, dc, rect, state);
}

// --- Drop-down windows and galleries ---

void TdxCustomRibbonSkin::DrawDropDownBorder(HDC dc, const TRect& rect) {
  Draw(spDropDownBorder, dc, rect);
}

void TdxCustomRibbonSkin::DrawDropDownBackground(HDC dc, const TRect& rect) {
  FillRectWithSolidColor(dc, rect, GetPartColor(scDropDownFace));
}

void TdxCustomRibbonSkin::DrawGalleryBackground(HDC dc, const TRect& rect, int state) {
  TRect inside = rect;
  InflateRect(inside, -1, -1);
  FrameRectWithSolidColor(dc, rect, GetPartColor(scGalleryFrame, state));
  FillRectWithSolidColor(dc, inside, GetPartColor(scGalleryFace, state));
}

void TdxCustomRibbonSkin::DrawGalleryFilterBand(HDC dc, const TRect& rect) {
  Draw(spGalleryFilterBand, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryGroupHeader(HDC dc, const TRect& rect) {
  Draw(spGalleryGroupHeader, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryTopSizingBand(HDC dc, const TRect& rect) {
  Draw(spGalleryTopBand, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryBottomSizingBand(HDC dc, const TRect& rect) {
  Draw(spGalleryBottomBand, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryTopSizeGrip(HDC dc, const TRect& rect) {
  TRect grip{0, rect.Top + 1, rect.Right - 2, rect.Bottom - 3};
  grip.Left = grip.Right - grip.Height();
  Draw(spGalleryTopGrip, dc, grip);
}

void TdxCustomRibbonSkin::DrawGalleryBottomSizeGrip(HDC dc, const TRect& rect) {
  TRect grip{0, rect.Top + 3, rect.Right - 2, rect.Bottom - 1};
  grip.Left = grip.Right - grip.Height();
  Draw(spGalleryBottomGrip, dc, grip);
}

void TdxCustomRibbonSkin::DrawGalleryVerticalSizeGripTop(HDC dc, const TRect& rect) {
  const TRect band{rect.Left, rect.Top, rect.Right, rect.Bottom - 1};
  Draw(spGalleryVerticalGrip, dc, CenteredBox(band, band.Height() * 18 / 7, band.Height()));
}

void TdxCustomRibbonSkin::DrawGalleryVerticalSizeGripBottom(HDC dc, const TRect& rect) {
  const TRect band{rect.Left, rect.Top + 1, rect.Right, rect.Bottom};
  Draw(spGalleryVerticalGrip, dc, CenteredBox(band, band.Height() * 18 / 7, band.Height()));
}

void TdxCustomRibbonSkin::DrawInRibbonGalleryButton(HDC dc, const TRect& rect, int state,
                                                    int kind) {
  constexpr SkinPart kinds[] = {spGalleryButtonUp, spGalleryButtonDown, spGalleryButtonMore};
  if (kind >= 0 && kind < 3) Draw(kinds[kind], dc, rect, state);
}

// --- Menus ---

void TdxCustomRibbonSkin::DrawMenuContent(HDC dc, const TRect& rect) {
  Draw(spMenuContent, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuGlyphColumn(HDC dc, const TRect& rect) {
  Draw(spMenuGlyphColumn, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuMark(HDC dc, const TRect& rect) {
  Draw(spMenuMark, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuSeparatorHorz(HDC dc, const TRect& rect) {
  Draw(spMenuSeparatorHorz, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuSeparatorVert(HDC dc, const TRect& rect) {
  Draw(spMenuSeparatorVert, dc, rect);
}

void TdxCustomRibbonSkin::DrawMenuSeparatorLine(HDC dc, const TRect& rect, bool horizontal) {
  DrawDoubleLine(dc, rect, horizontal, TColor(0xD8D8D8), TColor(0xF5F5F5));
}

void TdxCustomRibbonSkin::DrawMenuScrollArea(HDC dc, const TRect& rect, int state) {
  Draw(spMenuScrollArea, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawMenuCheckBackground(HDC dc, const TRect& rect, int state) {
  Draw(spMenuCheckBackground, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawMenuCheckGlyph(HDC dc, const TRect& rect, int state) {
  Draw(spMenuCheckGlyph, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawMenuDetachBand(HDC dc, const TRect& rect, int state) {
  Draw(spMenuDetachBand, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawScreenTip(HDC dc, const TRect& rect) {
  Draw(spScreenTip, dc, rect);
}

void TdxCustomRibbonSkin::DrawSeparatorCaptionBackground(HDC dc, const TRect& rect) {
  FillRectWithSolidColor(dc, rect, GetPartColor(scSeparatorCaption));
}

// --- The ribbon's ground ---

void TdxCustomRibbonSkin::DrawRibbonTopArea(HDC dc, const TRect& rect) {
  Draw(spRibbonTopArea, dc, rect);
}

void TdxCustomRibbonSkin::DrawRibbonBackground(HDC dc, const TRect& rect) {
  FillRectWithSolidColor(dc, rect, GetPartColor(scRibbon));
}

// --- The form ---

void TdxCustomRibbonSkin::DrawFormCaption(HDC dc, const TRect& rect,
                                          const TdxRibbonFormCaptionData& form) {
  if (form.state == wsMaximized) return Draw(spMaximizedCaption, dc, rect, !form.active);
  if (form.state != wsMinimized) return Draw(spCaption, dc, rect, !form.active);
  const int edge = rect.Bottom - 1;
  Draw(spCaption, dc, {rect.Left, rect.Top, rect.Right, edge}, !form.active);
  Draw(spThinBottomBorder, dc, {rect.Left, edge, rect.Right, rect.Bottom}, !form.active);
}

void TdxCustomRibbonSkin::DrawFormBorders(HDC dc, const TRect& widths,
                                          const TdxRibbonFormCaptionData& form, int captionHeight) {
  const TRect& f = form.bounds;
  const int state = !form.active;
  const int left = f.Left + widths.Left, right = f.Right - widths.Right;
  const int bottom = f.Bottom - widths.Bottom;
  if (captionHeight > 0) {
    Draw(spCaptionLeftBorder, dc, {f.Left, f.Top, left, captionHeight}, state);
    Draw(spCaptionRightBorder, dc, {right, f.Top, f.Right, captionHeight}, state);
  }
  const bool thin = widths.Bottom < 2;
  if (thin)
    Draw(spThinBottomBorder, dc, {left, bottom, right, f.Bottom}, state);
  else
    Draw(form.IsThinFramed() ? spThickBottomBorderOfThinFrame : spThickBottomBorder, dc,
         {f.Left, bottom, f.Right, f.Bottom}, state);
  const int sidesTop = captionHeight + widths.Top, sidesBottom = thin ? f.Bottom : bottom;
  Draw(spLeftBorder, dc, {f.Left, sidesTop, left, sidesBottom}, state);
  Draw(spRightBorder, dc, {right, sidesTop, f.Right, sidesBottom}, state);
}

void TdxCustomRibbonSkin::DrawFormCaptionButton(HDC dc, const TRect& rect, CaptionButtonState state,
                                                CaptionGlyph glyph) {
  const auto [face, cell] = [state]() -> std::pair<int, int> {
    switch (state) {
      case CaptionButtonState::Normal:
        return {-1, 0};
      case CaptionButtonState::Hot:
        return {0, 1};
      case CaptionButtonState::Pressed:
        return {1, 2};
      case CaptionButtonState::Inactive:
        return {-1, 3};
      case CaptionButtonState::InactiveHot:
        return {2, 3};
    }
    return {-1, 0};
  }();
  Draw(spCaptionButton, dc, rect, face);
  Draw(kCaptionGlyphs[static_cast<int>(glyph)], dc, CaptionGlyphRect(rect), cell);
}

void TdxCustomRibbonSkin::DrawMDIButton(HDC dc, const TRect& rect, int state, CaptionGlyph glyph) {
  Draw(kCaptionGlyphs[static_cast<int>(glyph)], dc, CaptionGlyphRect(rect),
       state >= 1 && state <= 3 ? state : 0);
}

void TdxCustomRibbonSkin::DrawFormStatusBarBorder(HDC dc, const TRect& rect,
                                                  const TdxRibbonFormCaptionData& form, bool raised,
                                                  bool left) {
  const SkinPart part = form.IsThinFramed() ? (left ? spThinFrameLeft : spThinFrameRight)
                                            : (left ? spFrameLeft : spFrameRight);
  Draw(part, dc, rect, (form.active ? 0 : 2) + raised);
}

// --- Quick-access toolbar ---

void TdxCustomRibbonSkin::DrawQuickAccessToolbar(HDC dc, const TRect& rect,
                                                 const ToolbarPlace& place) {
  if (place.belowRibbon) return Draw(spToolbarBelowRibbon, dc, rect);
  const int round = rect.Height() / 2;
  if (rect.Width() - round < round) return;
  const int state = place.inCaption && !place.active;
  const int top = rect.Top + (place.inCaption ? 4 : 3);
  const int bottom = rect.Bottom - (place.inCaption ? 3 : 4);
  const int middle = rect.Left + (place.hasApplicationButton ? 15 : 7);
  Draw(place.hasApplicationButton ? spToolbarLeftByButton : spToolbarLeft, dc,
       {rect.Left, top, middle, bottom}, state);
  Draw(spToolbarRight, dc, {middle, top, rect.Right - round, bottom}, state);
}

void TdxCustomRibbonSkin::DrawQuickAccessToolbarGroupButton(HDC dc, const TRect& rect, int state,
                                                            const ToolbarPlace& place) {
  const bool plain = place.belowRibbon || (place.inCaption && !place.active);
  Draw(plain ? spToolbarGroupButtonBelow : spToolbarGroupButton, dc, rect, state);
}

void TdxCustomRibbonSkin::DrawQuickAccessToolbarDefaultGlyph(HDC dc, const TRect& rect) {
  Draw(spToolbarDefaultGlyph, dc, rect);
}

void TdxCustomRibbonSkin::DrawQuickAccessToolbarPopup(HDC dc, const TRect& rect) {
  Draw(spToolbarPopup, dc, rect);
}

// --- Status bar and progress ---

void TdxCustomRibbonSkin::DrawStatusBar(HDC dc, const TRect& rect) {
  Draw(spStatusBar, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarPanel(HDC dc, const TRect& rect, bool lowered) {
  Draw(lowered ? spStatusBar : spStatusBarRaised, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarPanelSeparator(HDC dc, const TRect& rect) {
  Draw(spStatusBarPanelSeparator, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarToolbarSeparator(HDC dc, const TRect& rect) {
  Draw(spStatusBarToolbarSeparator, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarGripBackground(HDC dc, const TRect& rect) {
  Draw(spStatusBarGrip, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarSizeGrip(HDC dc, const TRect& rect) {
  DrawOffice11SizeGrip(dc, rect, GetPartColor(scSizeGripDot), GetPartColor(scSizeGripLight));
}

void TdxCustomRibbonSkin::DrawProgressSolidBand(HDC dc, const TRect& rect) {
  Draw(spProgressSolidBand, dc, rect);
}

void TdxCustomRibbonSkin::DrawProgressDiscreteBand(HDC dc, const TRect& rect) {
  Draw(spProgressDiscreteBand, dc, rect);
}

void TdxCustomRibbonSkin::DrawProgressSubstrate(HDC dc, const TRect& rect) {
  Draw(spProgressSubstrate, dc, rect);
}
