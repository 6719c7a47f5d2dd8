#include <cmath>

#include "RibbonSkinTest.h"
#include "TcxBitmap.h"

namespace {

double Brightness(TColor color) {
  const auto channel = [color](int shift) {
    const double c = (ColorToRGB(color) >> shift & 0xFF) / 255.0;
    return c <= 0.03928 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4);
  };
  return 0.2126 * channel(0) + 0.7152 * channel(8) + 0.0722 * channel(16);
}

double Contrast(TColor a, TColor b) {
  const auto [dark, light] = std::minmax({Brightness(a), Brightness(b)});
  return (light + 0.05) / (dark + 0.05);
}

TEST_P(RibbonSkinTest, EveryTextIsReadableOnItsGround) {
  using Draw = std::function<void(TdxCustomRibbonSkin*, HDC, const TRect&)>;
  const auto tab = [](SkinTabState state) -> Draw {
    return [state](auto* skin, HDC dc, const TRect& r) { skin->DrawTab(dc, r, state); };
  };
  // The black skin writes white on contexts, which are white themselves unless somebody chose.
  const auto contextTab = [](SkinTabState state, TColor color) -> Draw {
    return [=](auto* skin, HDC dc, const TRect& r) { skin->DrawContextTab(dc, r, color, state); };
  };
  const auto context = [](TColor color) -> Draw {
    return [=](auto* skin, HDC dc, const TRect& r) { skin->DrawContextBackground(dc, r, color); };
  };
  const auto button = [](int state) -> Draw {
    return [=](auto* skin, HDC dc, const TRect& r) { skin->DrawSmallButton(dc, r, state); };
  };
  const struct {
    const char* what;
    SkinColor text;
    int state;
    Draw draw;
  } cases[] = {
      {"tab", scTabText, ssNormal, tab(tsNormal)},
      {"hot tab", scTabText, ssHot, tab(tsHot)},
      {"active tab", scTabText, ssHighlighted, tab(tsActive)},
      {"active hot tab", scTabText, ssHighlighted, tab(tsActiveHot)},
      {"tab chosen by keyboard", scTabText, ssHighlighted, tab(tsKeySelected)},
      {"tab of a white context", scContextTabText, ssNormal, contextTab(tsNormal, clWhite)},
      {"tab of a black context", scContextTabText, ssNormal, contextTab(tsNormal, clBlack)},
      {"hot tab of a white context", scContextTabText, ssHot, contextTab(tsHot, clWhite)},
      {"active tab of a black context", scContextTabText, ssHighlighted,
       contextTab(tsActive, clBlack)},
      {"white context", scContextText, ssNormal, context(clWhite)},
      {"black context", scContextText, ssNormal, context(clBlack)},
      {"document's name", scDocumentName, 0,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawFormCaption(dc, r, {.active = true}); }},
      {"caption", scCaptionText, 0,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawFormCaption(dc, r, {.active = true}); }},
      {"group", scGroupText, 0,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawGroupBody(dc, r, ssNormal); }},
      {"collapsed group", scGroupText, 0,
       [](auto* skin, HDC dc, const TRect& r) {
         skin->DrawCollapsedGroupButton(dc, r, ssPressed);
       }},
      {"caption of a group", scGroupCaptionText, 0,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawGroupCaptionBand(dc, r, ssHot); }},
      {"hot button", scItemText, ssHot, button(ssHot)},
      {"pressed button", scItemText, ssPressed, button(ssPressed)},
      {"checked hot button", scItemText, ssCheckedHot, button(ssCheckedHot)},
      {"menu", scMenuText, ssNormal,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawMenuContent(dc, r); }},
      {"button of the application menu", scItemText, ssNormal,
       [](auto* skin, HDC dc, const TRect& r) {
         skin->DrawApplicationMenuButton(dc, r, ssNormal);
       }},
      {"tip", scTipText, ssNormal,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawScreenTip(dc, r); }},
      {"status bar", scStatusBarText, ssNormal,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawStatusBar(dc, r); }},
      {"raised status bar", scStatusBarText, ssNormal,
       [](auto* skin, HDC dc, const TRect& r) { skin->DrawStatusBarPanel(dc, r, false); }},
  };
  const auto bitmap = MakeOwned<TcxBitmap>(60, 31);
  for (const auto& c : cases) {
    Skin()->DrawRibbonBackground(bitmap->Canvas()->Handle(), bitmap->FullRect());
    c.draw(Skin(), bitmap->Canvas()->Handle(), bitmap->FullRect());
    EXPECT_GE(Contrast(Skin()->GetPartColor(c.text, c.state), bitmap->Canvas()->Pixels(30, 15)),
              4.5)
        << c.what;
  }
}

INSTANTIATE_TEST_SUITE_P(Schemes, RibbonSkinTest, testing::Values("Blue", "Black", "Silver"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
