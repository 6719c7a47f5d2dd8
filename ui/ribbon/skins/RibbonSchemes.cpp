#include "RibbonSchemes.h"

#include "Gradients.h"
#include "TdxBarSkinManager.h"

namespace {

enum Scheme { Blue, Black, Silver };

// The colours of a key for some states, or for all others; 0xBBGGRR.
struct SchemeColors {
  SkinColor key;
  std::string_view states;
  std::uint32_t colors[3];
};

// clang-format off
constexpr SchemeColors kColors[] = {
    {scEditFace, "0", {0xFBF2EA, 0xE8E8E8, 0xE8E8E8}},
    {scEditFace, "1", {0xEFEFEF, 0xEFEFEF, 0xEFEFEF}},
    {scEditFace, "23458", {0xFFFFFF, 0xFFFFFF, 0xFFFFFF}},
    {scEditFrame, "0", {0xDEC1AB, 0x898989, 0x898989}},
    {scEditFrame, "1", {0xC6BBB1, 0xCCCCCC, 0xCCCCCC}},
    {scEditFrame, "23458", {0xE1C7B3, 0x898989, 0x898989}},
    {scEditHotFrame, "0", {0xDEC1AB, 0x898989, 0x898989}},
    {scEditHotFrame, "18", {0xC6BBB1, 0xCCCCCC, 0xCCCCCC}},
    {scEditHotFrame, "2", {0x99CEDB, 0x99CEDB, 0x99CEDB}},
    {scEditHotFrame, "3", {0xDEC7AD, 0xB7B7B7, 0xB7B7B7}},
    {scEditHotFrame, "4", {0x45667B, 0x45667B, 0x45667B}},
    {scEditHotFrame, "5", {0x6B99A5, 0x6B99A5, 0x6B99A5}},
    {scDateHeader, "", {0xDAD5D2, 0xDAD5D2, 0xDAD5D2}},
    {scSeparatorCaption, "", {0xEFE7DE, 0xEFEBEF, 0xEFEBEF}},
    {scTipLine, "", {0xDDBB9E, 0xA49991, 0xA49991}},
    {scGalleryFace, "23", {0xFBF3EC, 0xF7F7F7, 0xF2F1F0}},
    {scGalleryFace, "", {0xF8E6D4, 0xE2E2DA, 0xECEAE8}},
    {scGalleryFrame, "23", {0xEDD0B9, 0xACACAC, 0xA4A4A4}},
    {scGalleryFrame, "", {0xEDD0B9, 0xACACAC, 0xB8B1A9}},
    {scGalleryFilterText, "0", {0x6E1500, 0xFFFFFF, 0xFFFFFF}},
    {scGalleryFilterText, "2", {0xFF6600, 0x32D2FF, 0x32D2FF}},
    {scMenuText, "0234567", {0x6E1500, 0x464646, 0x5C534C}},
    {scEditSelectionFrame, "3", {0x85B6CA, 0x85B6CA, 0x85B6CA}},
    {scEditSelectionFrame, "8", {0xCDCDCD, 0xCDCDCD, 0xCDCDCD}},
    {scApplicationMenuSide, "", {0xEDD3BE, 0x504F4F, 0xD8D2CD}},
    {scApplicationMenuOuterFrame, "", {0xFFFFFF, 0x716C6B, 0xFAFAFA}},
    {scApplicationMenuInnerFrame, "", {0xCAAF9B, 0x414243, 0xB4AEA9}},
    {scStatusBar, "", {0xEBC3A4, 0x696969, 0xB5AEAA}},
    {scRibbon, "", {0xFFDBBF, 0x535353, 0xDDD4D0}},
    {scRibbonBottomEdge, "", {0xF3E2D5, 0x626262, 0x808080}},
    {scSizeGripDot, "", {0x805D45, 0x252525, 0x7E7670}},
    {scSizeGripLight, "", {0xE8C9B1, 0xCCCCCC, 0xD9D0CD}},
    {scCaptionText, "0", {0xAA6A3E, 0xFFD1AE, 0xAA6E35}},
    {scCaptionText, "", {0xA0A0A0, 0xE1E1E1, 0x8A8A8A}},
    {scDocumentName, "0", {0x797069, 0xFFFFFF, 0x6A625C}},
    {scDocumentName, "", {0xA0A0A0, 0xE1E1E1, 0x8A8A8A}},
    {scTabText, "3", {0x8B4215, 0x000000, 0x595453}},
    {scTabText, "", {0x8B4215, 0xFFFFFF, 0x595453}},
    {scGroupText, "", {0x8B4215, 0x464646, 0x5C534C}},
    {scGroupCaptionText, "", {0xAA6A3E, 0xFFFFFF, 0x5C534C}},
    {scStatusBarText, "0", {0x8B4215, 0xFFFFFF, 0x595453}},
    {scStatusBarText, "2", {0x8B4215, 0x000000, 0x595453}},
    {scStatusBarText, "", {0x8D8D8D, 0xC2C2C2, 0x8D8D8D}},
};
// clang-format on

TColor ColorOf(Scheme scheme, int key, int state, TColor inherited) {
  const char digit = static_cast<char>('0' + state);
  for (const SchemeColors& row : kColors)
    if (row.key == key && (row.states.empty() || row.states.find(digit) != row.states.npos))
      return TColor(row.colors[scheme]);
  return inherited;
}

void DrawEdge(HDC dc, const TRect& rect, TColor upper, TColor lower) {
  FillRectWithSolidColor(dc, {rect.Left, rect.Top, rect.Right, rect.Bottom - 1}, upper);
  FillRectWithSolidColor(dc, {rect.Left, rect.Top + 1, rect.Right, rect.Bottom}, lower);
}

}  // namespace

TColor TdxBlueRibbonSkin::GetPartColor(int key, int state) const {
  return ColorOf(Blue, key, state, Inherited::GetPartColor(key, state));
}

TColor TdxBlackRibbonSkin::GetPartColor(int key, int state) const {
  return ColorOf(Black, key, state, Inherited::GetPartColor(key, state));
}

TColor TdxSilverRibbonSkin::GetPartColor(int key, int state) const {
  return ColorOf(Silver, key, state, Inherited::GetPartColor(key, state));
}

void TdxBlueRibbonSkin::DrawRibbonBottomEdge(HDC dc, const TRect& rect) {
  DrawEdge(dc, rect, TColor(0xEBC3A4), TColor(0xF3E2D5));
}

void TdxBlackRibbonSkin::DrawRibbonBottomEdge(HDC dc, const TRect& rect) {
  DrawEdge(dc, rect, TColor(0x4F4F4F), TColor(0x626262));
}

void TdxSilverRibbonSkin::DrawRibbonBottomEdge(HDC dc, const TRect& rect) {
  DrawEdge(dc, rect, TColor(0x808080), TColor(0xDCE1EB));
}

void StartRibbonSkins() {
  const auto add = [](TdxCustomRibbonSkin* skin) {
    if (BarSkinManager()->AddSkin(skin) < 0) Free(skin);
  };
  add(New<TdxBlueRibbonSkin>());
  add(New<TdxBlackRibbonSkin>());
  add(New<TdxSilverRibbonSkin>());
}

void StopRibbonSkins() {
  for (int i = BarSkinManager()->SkinCount(); i-- > 0;)
    if (TdxCustomBarSkin* skin = BarSkinManager()->Skin(i); Is<TdxCustomRibbonSkin>(skin))
      BarSkinManager()->RemoveSkin(skin);
}
