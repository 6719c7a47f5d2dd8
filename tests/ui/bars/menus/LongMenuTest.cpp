#include "Input.h"
#include "MenusTest.h"

namespace {

// 60 entries, of which a screen of 960 pixels shows about half.
class LongMenuTest : public MenusTest {
 protected:
  void SetUp() override {
    MenusTest::SetUp();
    menu = New<TdxBarPopupMenu>(form);
    for (int i = 0; i < 60; ++i)
      entries.push_back(AddCommand(menu->ItemLinks(), ("Entry " + std::to_string(i)).c_str()));
    menu->PopupEx({.point = {600, 10}, .waits = false});
    Application()->ProcessMessages();
  }
  TdxBarSubMenuControl* Window() {
    return static_cast<TdxBarSubMenuControl*>(menu->GetBarControl());
  }
  bool IsShown(int entry) { return !entries[entry]->GetLink(0)->ItemRect().IsEmpty(); }
  // Where its arrows are.
  TPoint ArrowPoint(bool lower) {
    const TRect items = Window()->ItemsRect();
    return Window()->ClientToScreen({items.Left + 20, lower ? items.Bottom - 4 : items.Top + 4});
  }
  void RestFor(int milliseconds) {
    for (int i = 0; i < milliseconds; i += 20) {
      display().Advance(20);
      Application()->ProcessMessages();
    }
  }

  TdxBarPopupMenu* menu = nullptr;
  std::vector<TdxBarButton*> entries;
};

TEST_F(LongMenuTest, StaysOnTheScreenAndScrollsToAllEntries) {
  EXPECT_LE(Window()->Top() + Window()->Height(), 920);
  EXPECT_TRUE(IsShown(0));
  EXPECT_FALSE(IsShown(59));
  MoveTo(ArrowPoint(true));
  RestFor(400);
  EXPECT_FALSE(IsShown(0));
  RestFor(10'000);
  EXPECT_TRUE(IsShown(59));
  MoveTo(ArrowPoint(false));
  RestFor(10'000);
  EXPECT_TRUE(IsShown(0));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(Window()->FirstShownIndex(), 3);
  Press("<up>");
  EXPECT_TRUE(IsShown(59)) << "from the first entry round to the last one";
  Press("<enter>");
  EXPECT_EQ(clicked, "Entry 59");
}

TEST_F(LongMenuTest, TheWheelBringsOtherEntriesBelowTheMouse) {
  auto* more = Add<TdxBarSubItem>(menu->ItemLinks(), "More");
  AddCommand(more->ItemLinks(), "Inside");
  more->GetLink(0)->SetIndex(10);
  Application()->ProcessMessages();
  Click(more);
  ASSERT_TRUE(IsOpen(more));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_FALSE(IsOpen(more)) << "its entry has moved away from it";
  ASSERT_TRUE(Window()->SelectedLink());
  const TPoint mouse = GetCursorPos();
  EXPECT_TRUE(PtInRect(ScreenRect(Window()->GetSelectedControl()), mouse));
}

TEST_F(LongMenuTest, AHotArrowIsNoClickAndTheEntryBelowItGetsHot) {
  MoveTo(ArrowPoint(true));
  display().Click(ArrowPoint(true));
  Application()->ProcessMessages();
  ASSERT_TRUE(Window());
  EXPECT_EQ(clicked, "");
  RestFor(10'000);
  ASSERT_TRUE(Window()->SelectedLink());
  EXPECT_EQ(Window()->SelectedLink()->Item(), entries[59]);
  display().Click(ArrowPoint(true));
  Application()->ProcessMessages();
  EXPECT_EQ(clicked, "Entry 59");
}

}  // namespace
