#include "Clipping.h"
#include "Gradients.h"
#include "Office11Drawing.h"
#include "TdxCustomRibbonSkin.h"
#include "cxGeometry.h"

// The elements of a ribbon that are more than one part of a picture.

namespace {

// 0 and 1 for hot and pressed, in the three cells of a scroll button.
int ScrollCell(int state) {
  return state == ssHot ? 1 : state == ssPressed ? 2 : 0;
}

// Two lines side by side in the middle.
void DrawDoubleLine(HDC dc, const TRect& rect, bool horizontal, TColor dark, TColor light) {
  const TRect lines =
      horizontal ? RectCenteredBox(rect, rect.Width(), 2) : RectCenteredBox(rect, 2, rect.Height());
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
  return RectOffsetBy(RectCenteredBox(rect, 9, 9), 0, 1);
}

}  // namespace

// --- Application button and its menu ---

void TdxCustomRibbonSkin::DrawApplicationMenuButton(HDC dc, const TRect& rect, int state) {
  if (state == ssHot)
    DrawSmallButton(dc, rect, ssHot);
  else
    Draw(spApplicationMenuButton, dc, rect);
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

void TdxCustomRibbonSkin::DrawContextBackground(HDC dc, const TRect& rect, TColor color) {
  FillRectWithSolidColor(dc, rect, color);
  Draw(spContextBackground, dc, rect);
}

void TdxCustomRibbonSkin::DrawGalleryScrollButton(HDC dc, const TRect& rect, int state, int side) {
  Draw(side == 1 ? spTabScrollLeft : spTabScrollRight, dc, rect, ScrollCell(state));
}

// --- Groups ---

void TdxCustomRibbonSkin::DrawCollapsedGroupButton(HDC dc, const TRect& rect, int state) {
  const bool own = state == ssHot || state == ssHighlighted || state == ssPressed;
  Draw(spCollapsedGroup, dc, rect, own ? state : ssNormal);
}

void TdxCustomRibbonSkin::DrawInRibbonGalleryScrollBar(HDC dc, const TRect& rect, int state,
                                                       int side) {
  Draw(side == 1 ? spGroupsScrollLeft : spGroupsScrollRight, dc, rect, ScrollCell(state));
}

// --- Buttons ---

void TdxCustomRibbonSkin::DrawButtonOrBackground(HDC dc, const TRect& rect, int state) {
  if (state == 1 || state == 2)
    DrawSmallButton(dc, rect, state == 1 ? ssHot : ssPressed);
  else
    DrawRibbonBackground(dc, rect);
}

void TdxCustomRibbonSkin::DrawHelpButton(HDC dc, const TRect& rect) {
  Draw(spHelpButton, dc, RectCenteredBox(rect, 16, 16));
}

// --- Arrows, marks, lines ---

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

// --- Drop-down windows and galleries ---

void TdxCustomRibbonSkin::DrawDropDownBackground(HDC dc, const TRect& rect) {
  FillRectWithSolidColor(dc, rect, GetPartColor(scDropDownFace));
}

void TdxCustomRibbonSkin::DrawGalleryBackground(HDC dc, const TRect& rect, int state) {
  FrameRectWithSolidColor(dc, rect, GetPartColor(scGalleryFrame, state));
  FillRectWithSolidColor(dc, RectInflatedBy(rect, -1, -1), GetPartColor(scGalleryFace, state));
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
  Draw(spGalleryVerticalGrip, dc, RectCenteredBox(band, band.Height() * 18 / 7, band.Height()));
}

void TdxCustomRibbonSkin::DrawGalleryVerticalSizeGripBottom(HDC dc, const TRect& rect) {
  const TRect band{rect.Left, rect.Top + 1, rect.Right, rect.Bottom};
  Draw(spGalleryVerticalGrip, dc, RectCenteredBox(band, band.Height() * 18 / 7, band.Height()));
}

void TdxCustomRibbonSkin::DrawInRibbonGalleryButton(HDC dc, const TRect& rect, int state,
                                                    int kind) {
  constexpr SkinPart kinds[] = {spGalleryButtonUp, spGalleryButtonDown, spGalleryButtonMore};
  if (kind >= 0 && kind < 3) Draw(kinds[kind], dc, rect, state);
}

// --- Menus ---

void TdxCustomRibbonSkin::DrawMenuSeparatorLine(HDC dc, const TRect& rect, bool horizontal) {
  DrawDoubleLine(dc, rect, horizontal, TColor(0xD8D8D8), TColor(0xF5F5F5));
}

void TdxCustomRibbonSkin::DrawSeparatorCaptionBackground(HDC dc, const TRect& rect) {
  FillRectWithSolidColor(dc, rect, GetPartColor(scSeparatorCaption));
}

// --- The ribbon's ground ---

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
  // Of the button's ground, none for some, and of its glyph; by state.
  constexpr std::pair<int, int> kCells[] = {{-1, 0}, {0, 1}, {1, 2}, {-1, 3}, {2, 3}};
  const auto [face, cell] = kCells[static_cast<int>(state)];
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

// --- Status bar and progress ---

void TdxCustomRibbonSkin::DrawStatusBarPanel(HDC dc, const TRect& rect, bool lowered) {
  Draw(lowered ? spStatusBar : spStatusBarRaised, dc, rect);
}

void TdxCustomRibbonSkin::DrawStatusBarSizeGrip(HDC dc, const TRect& rect) {
  DrawOffice11SizeGrip(dc, rect, GetPartColor(scSizeGripDot), GetPartColor(scSizeGripLight));
}
