#include "BarLookups.h"
#include "MenusTest.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBarItem.h"

namespace {

struct Look {
  TdxBarManagerStyle style;
  const char* name;
};

// Side by side: what a menu has around and between its entries, one with large entries and
// descriptions, and one that scrolls.
class MenuLooksTest : public MenusTest, public testing::WithParamInterface<Look> {
 protected:
  void SetUp() override {
    MenusTest::SetUp();
    manager->SetStyle(GetParam().style);
  }
  void Copy(const PixelImage& from, PixelImage& sheet, int left) {
    const int width = std::min(from.width, sheet.width - left);
    for (int y = 0; y < std::min(from.height, sheet.height); ++y)
      std::copy_n(from.Row(y), width, sheet.Row(y) + left);
  }
};

TEST_P(MenuLooksTest, ShowsWhatAMenuCanHave) {
  PixelImage sheet(720, 210, 24);
  std::ranges::fill(sheet.pixels, 0xFF808890);

  auto* title = Add<TdxBarSeparator>(file->ItemLinks(), "Documents");
  title->SetShowCaption(true);
  AddCommand(file->ItemLinks(), "&Print")->SetShortCut(0x4000 + 'P');
  file->SetDetachable(true);
  file->SetDetachingBar(0);
  file->SetBarSize(20);
  for (int i = 0; i < 400; ++i) create->GetLink(0)->RegisterUse(true);
  Click(file);
  Copy(Picture(file->ItemLinks()->BarControl()), sheet, 5);
  Press("<^down>");
  Copy(Picture(file->ItemLinks()->BarControl()), sheet, 145);
  CloseActiveBarControl();

  auto* large = New<TdxBarPopupMenu>(form);
  large->ItemOptions()->SetSize(misLarge);
  large->ItemOptions()->SetShowDescriptions(true);
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(32, 32);
  glyph->Canvas()->Brush()->SetColor(clFuchsia);
  glyph->Canvas()->FillRect({0, 0, 32, 32});
  glyph->Canvas()->Brush()->SetColor(0xB0582F);
  glyph->Canvas()->FillRect({2, 2, 30, 30});
  for (const char* caption : {"Read &all", "&Write"}) {
    TdxBarButton* button = AddCommand(large->ItemLinks(), caption);
    button->SetDescription("The whole memory");
    button->SetLargeGlyph(glyph.get());
  }
  large->PopupEx({.point = {600, 100}, .waits = false});
  Press("<down>");
  Copy(Picture(large->GetBarControl()), sheet, 325);
  CloseActiveBarControl();

  auto* tall = New<TdxBarPopupMenu>(form);
  for (int i = 0; i < 60; ++i) AddCommand(tall->ItemLinks(), "Entry");
  tall->PopupEx({.point = {600, 100}, .waits = false});
  auto* window = static_cast<TdxBarSubMenuControl*>(tall->GetBarControl());
  display().MoveMouse({620, 300});
  display().Wheel(-120);
  Application()->ProcessMessages();
  const PixelImage scrolled = Picture(window);
  PixelImage ends(scrolled.width, 200, 24);
  for (int y = 0; y < 100; ++y) {
    std::copy_n(scrolled.Row(y), ends.width, ends.Row(y));
    std::copy_n(scrolled.Row(scrolled.height - 100 + y), ends.width, ends.Row(100 + y));
  }
  Copy(ends, sheet, 585);
  EXPECT_TRUE(MatchesPicture(sheet, std::string("ui/bars/menus/") + GetParam().name + ".png"));
}

INSTANTIATE_TEST_SUITE_P(Looks, MenuLooksTest,
                         testing::Values(Look{bmsXP, "native"}, Look{bmsStandard, "standard"},
                                         Look{bmsEnhanced, "enhanced"}, Look{bmsFlat, "flat"},
                                         Look{bmsOffice11, "office11"}),
                         [](const auto& info) { return std::string(info.param.name); });

}  // namespace
