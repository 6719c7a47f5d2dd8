#include "TdxCustomRibbonSkin.h"

// What the bars ask for by number (IdxSkin), and who draws it.

namespace {

using Skin = TdxCustomRibbonSkin;

struct PlainPart {
  int number;
  void (Skin::*draw)(HDC dc, const TRect& rect);
};
constexpr PlainPart kPlainParts[] = {
    {20, &Skin::DrawSeparatorCaptionBackground},
    {30, &Skin::DrawProgressSolidBand},
    {31, &Skin::DrawProgressDiscreteBand},
    {32, &Skin::DrawProgressSubstrate},
    {40, &Skin::DrawScreenTip},
    {56, &Skin::DrawDropDownBackground},
    {57, &Skin::DrawGalleryTopSizingBand},
    {58, &Skin::DrawGalleryBottomSizingBand},
    {59, &Skin::DrawGalleryTopSizeGrip},
    {60, &Skin::DrawGalleryBottomSizeGrip},
    {61, &Skin::DrawGalleryVerticalSizeGripTop},
    {62, &Skin::DrawGalleryVerticalSizeGripBottom},
    {63, &Skin::DrawGalleryGroupHeader},
    {65, &Skin::DrawGalleryFilterBand},
    {360, &Skin::DrawScrollArrow},
    {365, &Skin::DrawMenuArrowDown},
    {366, &Skin::DrawMenuArrowRight},
    {380, &Skin::DrawMenuGlyphColumn},
    {390, &Skin::DrawMenuContent},
    {400, &Skin::DrawMenuSeparatorHorz},
    {410, &Skin::DrawMenuSeparatorVert},
    {442, &Skin::DrawMenuMark},
    {450, &Skin::DrawDropDownBorder},
    {452, &Skin::DrawApplicationMenuBorder},
    {453, &Skin::DrawApplicationMenuContentHeader},
    {454, &Skin::DrawApplicationMenuContentFooter},
    {470, &Skin::DrawButtonGroupBorderLeft},
    {490, &Skin::DrawButtonGroupBorderRight},
};

struct StatePart {
  int number;
  void (Skin::*draw)(HDC dc, const TRect& rect, int state);
};
constexpr StatePart kStateParts[] = {
    {3, &Skin::DrawSmallButton},
    {4, &Skin::DrawSmallButtonDropButton},
    {5, &Skin::DrawSmallButtonGlyphPart},
    {6, &Skin::DrawLargeButton},
    {7, &Skin::DrawLargeButtonDropButtonPart},
    {8, &Skin::DrawLargeButtonGlyphPart},
    {11, &Skin::DrawEditButtonBackground},
    {13, &Skin::DrawEditButton},
    {14, &Skin::DrawSpinButtonsArea},
    {15, &Skin::DrawSpinDownButton},
    {16, &Skin::DrawSpinUpButton},
    {50, &Skin::DrawGalleryBackground},
    {69, &Skin::DrawReservedPart},
    {336, &Skin::DrawMarkArrow},
    {337, &Skin::DrawMarkArrowWithChevron},
    {340, &Skin::DrawDropDownArrow},
    {370, &Skin::DrawMenuDetachBand},
    {430, &Skin::DrawMenuCheckBackground},
    {440, &Skin::DrawMenuCheckGlyph},
    {446, &Skin::DrawMenuScrollArea},
    {458, &Skin::DrawApplicationMenuButton},
    {460, &Skin::DrawButtonGroupButton},
    {480, &Skin::DrawButtonGroupSeparator},
    {500, &Skin::DrawButtonGroupSplitSeparator},
    {510, &Skin::DrawGroupCaptionButtonGlyph},
    {515, &Skin::DrawGroupCaptionButton},
    {1000, &Skin::DrawCollapsedGroupButton},
    {1001, &Skin::DrawCollapsedGroupImageFrame},
};

}  // namespace

bool TdxCustomRibbonSkin::DrawBarPart(HDC dc, const TRect& rect, int part, int state) {
  for (const PlainPart& p : kPlainParts)
    if (p.number == part) {
      (this->*p.draw)(dc, rect);
      return true;
    }
  for (const StatePart& p : kStateParts)
    if (p.number == part) {
      (this->*p.draw)(dc, rect, state);
      return true;
    }
  switch (part) {
    case 0:
    case 2:
      DrawSeparator(dc, rect, part == 0);
      return true;
    case 53:
    case 54:
    case 55:
      DrawInRibbonGalleryButton(dc, rect, state, part - 53);
      return true;
    case 396:
    case 397:
      DrawMenuSeparatorLine(dc, rect, part == 396);
      return true;
    default:
      return false;
  }
}
