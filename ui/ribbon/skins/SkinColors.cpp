#include "BarSkinParts.h"
#include "TdxCustomRibbonSkin.h"

namespace {

bool IsDisabled(int state) {
  return state == ssDisabled || state == ssDisabledHighlighted;
}

}  // namespace

TColor TdxCustomRibbonSkin::GetPartColor(int key, int state) const {
  switch (key) {
    case scEditText:
      return state == ssDisabled ? clGrayText : clWindowText;
    case scTipText:
      return TColor(0x4C4C4C);
    case scDropDownFace:
      return TColor(0xFAFAFA);
    case scGalleryHeaderText:
      return GetPartColor(scMenuText);
    case scGalleryItemFrame:
      return state == ssHot          ? TColor(0x3694F2)
             : state == ssChecked    ? TColor(0x1048EF)
             : state == ssCheckedHot ? TColor(0x3695F2)
                                     : clDefault;
    case scGalleryItemInnerFrame:
      return state == ssHot || state == ssChecked ? TColor(0x94E2FF)
             : state == ssCheckedHot              ? TColor(0x95E3FF)
                                                  : clDefault;
    case scItemText:
      return IsDisabled(state) ? TColor(0x8D8D8D) : GetPartColor(scGroupText);
    case scMenuText:
      return IsDisabled(state) ? TColor(0xA7A7A7) : clDefault;
    case scMenuDetachArea:
      return TColor(0xF7F7F7);
    case scMenuExtraPane:
      return TColor(0xEEEAE9);
    case scMenuSplitLine:
      return TColor(0xBDB6A5);
    case scMenuFace:
      return TColor(0xF5F5F5);
    case scContextText:
    case scContextTextOnGlass:
      return GetPartColor(scTabText);
    case scContextTabText:
      return GetPartColor(scTabText, state);
    default:
      return clDefault;
  }
}

TRect TdxCustomRibbonSkin::GetPartContentOffsets(int key) const {
  switch (key) {
    case bspBar:
      return {2, 2, 2, 1};
    case rspApplicationButtonGlyph:
      return {8, 8, 10, 10};
    case rspToolbarBelow:
      return {2, 2, 2, 2};
    case rspGroupsArea:
    case rspContextGroupsArea:
      return {3, 3, 3, 4};
    default:
      return {};
  }
}

int TdxCustomRibbonSkin::GetPartSize(int key) const {
  return key == bspBar || key == rspTabsOverlap ? 1 : key == bspGroupButton ? 3 : 0;
}
