#include "BarLookups.h"
#include "RibbonAccessibility.h"
#include "RibbonTest.h"
#include "TCustomEdit.h"
#include "TdxBarNavigationController.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

class RibbonKeyTipsTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    home->SetKeyTip("h");
    clipboard = AddGroup(home, "Clipboard", {"&Cut", "C&opy", "&Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"&Chart"});
    quick = manager->Bars()->Add();
    for (const char* caption : {"Save", "Undo"}) Add(quick, caption);
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    for (TdxBar* bar : {clipboard, pictures, quick})
      for (int i = 0; i < bar->ItemLinks()->Count(); ++i)
        Button(bar, i)->OnClick = Do([this](TObject* sender) {
          clicked += static_cast<TdxBarItem*>(sender)->Caption() + " ";
        });
    edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetTop(250);
    form->Show();
    edit->SetFocus();
  }

  // In the order of the ribbon's elements.
  std::string Tips() {
    std::string tips;
    const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
        ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
    for (const auto& window : windows->Windows()) tips += window->Caption() + " ";
    return tips;
  }
  std::string TipsAfter(std::string_view keys) {
    Press(keys);
    return Tips();
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
  TdxBar* quick = nullptr;
  TEdit* edit = nullptr;
  std::string clicked;
};

TEST_F(RibbonKeyTipsTest, LeadToAnyCommandAndBack) {
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("y"), "C ");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("h"), "C O P ");
  EXPECT_EQ(TipsAfter("o"), "");
  EXPECT_EQ(clicked, "C&opy ");
  EXPECT_EQ(TipsAfter("<alt>2"), "");
  EXPECT_EQ(clicked, "C&opy Undo ");
  EXPECT_EQ(TipsAfter("<alt><esc>"), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x") << "the focus is where it was";
}

TEST_F(RibbonKeyTipsTest, OpenCollapsedGroupsAndRunWhatIsInThem) {
  TdxBar* wide =
      AddGroup(home, "With a caption that is so long that it has no room", {"One", "Another"});
  wide->ItemLinks()->Item(0)->Item()->SetKeyTip("e");
  Button(wide, 1)->OnClick = Do([this](TObject*) { clicked += "another "; });
  form->SetWidth(320);
  ASSERT_TRUE(static_cast<TdxRibbonGroupBarControl*>(wide->Control())->IsCollapsed());
  EXPECT_EQ(TipsAfter("<alt>h"), "C O P ZW ");
  EXPECT_EQ(TipsAfter("z"), "ZW ");
  EXPECT_EQ(TipsAfter("w"), "E Y ");
  EXPECT_EQ(TipsAfter("<esc>"), "C O P ZW ");
  EXPECT_EQ(TipsAfter("zwy"), "");
  EXPECT_EQ(clicked, "another ");
  EXPECT_FALSE(GetActiveBarControl());
  Press("<alt>hy");
  EXPECT_EQ(clicked, "another another ") << "without opening it";
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

TEST_F(RibbonKeyTipsTest, ShowTheGroupsOfAMinimizedRibbon) {
  ribbon->SetShowTabGroups(false);
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("h"), "C O P ");
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("yc");
  EXPECT_EQ(clicked, "&Chart ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  EXPECT_EQ(Tips(), "");
}

TEST_F(RibbonKeyTipsTest, GoOnInMenus) {
  auto* more = Add<TdxBarSubItem>(clipboard, "&More");
  Add(more, "&Special")->OnClick = Do([this](TObject*) { clicked += "special "; });
  EXPECT_EQ(TipsAfter("<alt>hm"), "S ");
  EXPECT_EQ(TipsAfter("<esc>"), "C O P M ");
  EXPECT_EQ(TipsAfter("ms"), "");
  EXPECT_EQ(clicked, "special ");
}

TEST_F(RibbonKeyTipsTest, NumberTheQuickAccessToolbar) {
  while (quick->ItemLinks()->Count() < 46) Add(quick, "More");
  std::string tips = TipsAfter("<alt>");
  EXPECT_NE(tips.find("8 9 09 08 "), tips.npos) << tips;
  EXPECT_NE(tips.find(" 00 "), tips.npos) << tips;
  tips = TipsAfter("00");
  EXPECT_NE(tips.find(" 0X 0Y 0Z "), tips.npos) << tips;
  EXPECT_TRUE(tips.ends_with("0Z ")) << tips;
  EXPECT_TRUE(TipsAfter("<esc>").starts_with("H Y F 1 ")) << Tips();
}

// --- Without letters ---

class RibbonArrowsTest : public RibbonKeyTipsTest {
 protected:
  std::string Selected() {
    auto* helper = GetBarNavigationController()->SelectedObject();
    if (!helper) return "";
    if (auto* item = Cast<TdxBarItemControl>(helper->OwnerObject())) return item->GetCaption();
    if (auto* tab = Cast<TdxRibbonTab>(helper->OwnerObject())) return tab->Caption();
    if (auto* bar = Cast<TdxBarControl>(helper->OwnerObject())) return bar->GetCaption();
    return IsRibbonButtonSelected(ribbon, RibbonPart::ApplicationButton) ? "(application)" : "?";
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return Selected();
  }
};

TEST_F(RibbonArrowsTest, WalkAllOfTheRibbon) {
  EXPECT_EQ(After("<alt>"), "Home");
  EXPECT_EQ(After("<left>"), "(application)");
  EXPECT_EQ(After("<right>"), "Home");
  EXPECT_EQ(After("<right>"), "Insert");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_EQ(After("<down>"), "&Chart");
  EXPECT_EQ(After("<up>"), "Insert");
  EXPECT_EQ(After("<left><down>"), "&Cut");
  EXPECT_EQ(After("<enter>"), "");
  EXPECT_EQ(clicked, "&Cut ");
  EXPECT_EQ(After("<alt><down>"), "&Cut");
  EXPECT_EQ(After("<esc>"), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

TEST_F(RibbonArrowsTest, TabGoesRoundTheRibbon) {
  std::string way = After("<alt>");
  for (int i = 0; i < 9; ++i) way += " " + After("<tab>");
  EXPECT_EQ(way, "Home &Cut C&opy &Paste (application) Save Undo  Home &Cut");
  EXPECT_EQ(After("<+tab>"), "Home");
}

}  // namespace
