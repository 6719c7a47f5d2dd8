#include "RibbonTest.h"

namespace {

class RibbonTabsTest : public RibbonTest {};

TEST_F(RibbonTabsTest, ShowsTheGroupsOfTheTabThatIsClicked) {
  TdxRibbonTab* home = AddTab("Home");
  TdxBar* clipboard = AddGroup(home, "Clipboard", {"Cut", "Copy", "Paste"});
  TdxRibbonTab* insert = AddTab("Insert");
  TdxBar* pictures = AddGroup(insert, "Pictures", {"Chart"});
  form->Show();
  EXPECT_TRUE(home->Active());
  int clicks = 0;
  Button(clipboard, 1)->OnClick = Do([&](TObject*) { ++clicks; });
  Click(Button(clipboard, 1));
  EXPECT_EQ(clicks, 1);
  ClickTab(insert);
  EXPECT_TRUE(insert->Active());
  EXPECT_TRUE(IsWindowVisible(pictures->Control()->WindowHandle()));
  EXPECT_FALSE(IsWindowVisible(clipboard->Control()->WindowHandle()));
}

}  // namespace
