#include "SeamsTest.h"

#include <sanitizer/allocator_interface.h>

#include <regex>

#include "Keys.h"
#include "TAreaSeries.h"
#include "TColorDialog.h"
#include "TFontDialog.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxLookAndFeel.h"
#include "TcxPageControl.h"
#include "TdxBarPopupMenu.h"
#include "TdxCustomRibbon.h"
#include "cxGrid.h"

namespace {

class StoredWindowTest : public SeamsTest {
 protected:
  // Of the desktop, with one page after the other in front.
  std::vector<PixelImage> Pictures(TSeamsForm* window) {
    auto* pages = window->Find<TcxPageControl>();
    pages->SetFocus();
    // No part of a form.
    window->Find<TcxGridTableView>()->DataController()->SetRecordCount(20);
    window->Find<TAreaSeries>()->Clear();
    for (const double value : {3, 1, 4}) window->Find<TAreaSeries>()->AddPoint(value);
    std::vector<PixelImage> pictures;
    for (int i = 0; i < pages->PageCount(); ++i) {
      pages->SetActivePage(pages->Pages(i));
      display().Advance(1000);
      Application()->ProcessMessages();
      pictures.push_back(display().Screen());
    }
    pages->SetActivePage(pages->Pages(0));
    return pictures;
  }
  // Their numbers count hidden controls, too.
  static std::string WithoutTabOrders(const std::string& text) {
    return std::regex_replace(text, std::regex("TabOrder = \\d+"), "TabOrder");
  }
  static void ExpectSame(const PixelImage& before, const PixelImage& after) {
    TRect area;
    for (int y = 0; y < before.height; ++y)
      for (int x = 0; x < before.width; ++x)
        if (before.Row(y)[x] != after.Row(y)[x]) UnionRect(area, area, Bounds(x, y, 1, 1));
    EXPECT_TRUE(area.IsEmpty()) << area.Left << ", " << area.Top << " to " << area.Right << ", "
                                << area.Bottom;
  }
};

TEST_F(StoredWindowTest, ComesBackAsItWas) {
  for (int look = 0; look < 6; ++look) {
    SCOPED_TRACE("look " + std::to_string(look));
    RootLookAndFeelInstance()->SetNativeStyle(look > 3);
    RootLookAndFeelInstance()->SetKind(static_cast<TcxLookAndFeelKind>(look % 4));
    TSeamsForm* window = Open(look % 3);
    window->Manager()->SetStyle(static_cast<TdxBarManagerStyle>(look));
    if (auto* ribbon = window->Find<TdxCustomRibbon>())
      ribbon->SetRibbonSkinName(look % 3 == 0 ? "Blue" : look % 3 == 1 ? "Black" : "Silver");
    const auto before = Pictures(window);
    const std::string text = window->Describe();
    Free(window);
    window = Read(text);
    const auto after = Pictures(window);
    for (std::size_t i = 0; i < before.size(); ++i) {
      SCOPED_TRACE("page " + std::to_string(i));
      ExpectSame(before[i], after[i]);
    }
    EXPECT_EQ(WithoutTabOrders(window->Describe()), WithoutTabOrders(text));
    Free(window);
  }
}

// Memory also tells of windows, timers, hooks and fonts that stay. ROUNDS=n makes the day longer.
TEST_F(SeamsTest, ADayLeavesNothingBehind) {
  const std::function<void()> answer = [&] {
    display().TypeKey(VK_ESCAPE);
    display().WhenIdle(answer);
  };
  display().WhenIdle(answer);
  const auto dropDownAll = [&](TSeamsForm* window) {
    auto* pages = window->Find<TcxPageControl>();
    pages->SetActivePage(pages->Pages(3));
    for (int i = 0; i < window->ComponentCount(); ++i)
      if (auto* edit = Cast<TcxCustomDropDownEdit>(window->Components(i));
          edit && edit->CanFocus()) {
        edit->SetFocus();
        Press("<f4><esc><esc>");
      }
  };
  const auto openMenusAndDialogs = [&](TSeamsForm* window) {
    Press("<alt><enter><down><right><esc><esc><esc><esc>");
    window->Find<TdxBarPopupMenu>()->Popup(300, 300);
    Press("<esc><esc>");
    for (const bool opens : {true, false}) {
      window->Manager()->Customizing(opens);
      Application()->ProcessMessages();
    }
    MakeOwned<TColorDialog>(nullptr)->Execute();
    MakeOwned<TFontDialog>(nullptr)->Execute();
  };
  const auto work = [&](int kind) {
    TSeamsForm* one = Open(kind);
    TSeamsForm* other = Open((kind + 1) % 3, 620);
    other->TakeSettings(one);
    ClickAt(other, 40, 200);
    Press("<f2>7<enter>");
    Free(one);
    other = Reopen(other);
    dropDownAll(other);
    openMenusAndDialogs(other);
    Free(other);
    Application()->ProcessMessages();
  };
  std::size_t before = 0;
  const int components = Application()->ComponentCount();
  const int rounds = std::getenv("ROUNDS") ? atoi(std::getenv("ROUNDS")) : 4;
  for (int round = 0; round < rounds; ++round) {
    if (round == rounds / 2) before = __sanitizer_get_current_allocated_bytes();
    for (int kind = 0; kind < 3; ++kind) work(kind);
    EXPECT_EQ(Application()->ComponentCount(), components);
    EXPECT_EQ(Screen()->FormCount(), 0);
    if (std::getenv("LOG")) std::cerr << __sanitizer_get_current_allocated_bytes() << "\n";
  }
  EXPECT_LT(__sanitizer_get_current_allocated_bytes(), before + 20'000);
}

}  // namespace
