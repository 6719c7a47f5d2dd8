#include "RibbonTest.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonTabGroupsPopupWindow.h"

namespace {

class MinimizedTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    clipboard = AddGroup(home, "Clipboard", {"Cut", "Copy", "Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"Chart"});
    form->Show();
    openHeight = ribbon->Height();
    ribbon->SetShowTabGroups(false);
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
  int openHeight = 0;
};

TEST_F(MinimizedTest, AClickShowsTheGroupsUntilACommandIsChosen) {
  EXPECT_LT(ribbon->Height(), openHeight / 2);
  ClickTab(insert);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  ClickTab(insert);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown()) << "the same tab again only closes";
  ClickTab(home);
  ClickTab(insert);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown()) << "another one shows its own";
  int clicks = 0;
  Button(pictures, 0)->OnClick = Do([&](TObject*) { ++clicks; });
  Click(Button(pictures, 0));
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  ClickTab(insert);
  ClickAt(form->ClientToScreen({300, 300}));
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown()) << "a press beside it";
}

TEST_F(MinimizedTest, KeysAndDoubleClicksBringTheGroupsBack) {
  ClickTab(home);
  Press("<esc>");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("<^f1>");
  EXPECT_TRUE(ribbon->ShowTabGroups());
  EXPECT_EQ(ribbon->Height(), openHeight);
  DoubleClickTab(insert);
  EXPECT_TRUE(ribbon->ShowTabGroups()) << "it was another tab";
  DoubleClickTab(insert);
  EXPECT_FALSE(ribbon->ShowTabGroups());
  DoubleClickTab(home);
  EXPECT_TRUE(ribbon->ShowTabGroups());
}

TEST_F(MinimizedTest, TheRibbonMayDieWhileItsGroupsAreOpen) {
  ClickTab(home);
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(ribbon); });
  Click(Button(clipboard, 0));
  EXPECT_EQ(ribbon, nullptr);
  EXPECT_TRUE(OpenPopups().empty());
}

TEST_F(MinimizedTest, TheFormMayCloseWhileItsGroupsAreOpen) {
  ClickTab(home);
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(form); });
  Click(Button(clipboard, 0));
  EXPECT_TRUE(OpenPopups().empty());
}

}  // namespace
