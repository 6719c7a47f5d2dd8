#include "MenusTest.h"

namespace {

class MenuTimingTest : public MenusTest {
 protected:
  void Rest(int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
  }
};

TEST_F(MenuTimingTest, ASubMenuOpensAfterAWhile) {
  Click(file);
  MoveTo(recent);
  Rest(350);
  EXPECT_FALSE(IsOpen(recent));
  Rest(100);
  EXPECT_TRUE(IsOpen(recent));
  MoveTo(create);
  Rest(350);
  EXPECT_TRUE(IsOpen(recent));
  Rest(100);
  EXPECT_FALSE(IsOpen(recent));
  MoveTo(recent);
  Rest(300);
  MoveTo(create);
  Rest(1000);
  EXPECT_FALSE(IsOpen(recent)) << "the mouse only came by";
}

TEST_F(MenuTimingTest, TheWayToAnOpenSubMenuMayCrossOtherEntries) {
  auto* other = Add<TdxBarSubItem>(file->ItemLinks(), "&Other");
  AddCommand(other->ItemLinks(), "&Three");
  Click(file);
  Click(recent);
  ASSERT_TRUE(IsOpen(recent));
  MoveTo(other);
  Rest(300);
  MoveTo(first);
  Rest(1000);
  EXPECT_TRUE(IsOpen(recent));
  EXPECT_FALSE(IsOpen(other));
  EXPECT_EQ(file->ItemLinks()->BarControl()->SelectedLink()->Item(), recent);
  MoveTo(other);
  Rest(450);
  EXPECT_TRUE(IsOpen(other));
  EXPECT_FALSE(IsOpen(recent));
}

TEST_F(MenuTimingTest, AnIdleMenuRunsNoTimer) {
  Click(file);
  MoveTo(recent);
  Rest(500);
  MoveTo(first);
  Rest(500);
  Press("<esc><esc>");
  EXPECT_FALSE(IsOpen(file));
  display().WhenIdle([] { PostQuitMessage(0); });
  TMsg message;
  const int wakes = display().Wakes();
  GetMessage(message);
  EXPECT_LE(display().Wakes(), wakes + 1);
}

// --- Animation ---

class MenuAnimationTest : public MenusTest,
                          public testing::WithParamInterface<TdxBarMenuAnimations> {};

TEST_P(MenuAnimationTest, EndsWithTheWholeMenu) {
  Click(file);
  const TRect whole = file->ItemLinks()->BarControl()->BoundsRect();
  const PixelImage picture = Picture(file->ItemLinks()->BarControl());
  Press("<esc>");
  display().Advance(1000);
  manager->SetMenuAnimations(GetParam());
  const auto open = [&] {
    display().Click(Middle(file));
    Application()->ProcessMessages();
    return file->ItemLinks()->BarControl();
  };
  TCustomdxBarControl* menu = open();
  ASSERT_TRUE(menu);
  const bool grows = GetParam() != maFade;
  EXPECT_EQ(menu->BoundsRect() != whole, grows);
  for (int i = 0; i < 40; ++i) {
    display().Advance(16);
    Application()->ProcessMessages();
  }
  EXPECT_EQ(menu->BoundsRect(), whole);
  EXPECT_TRUE(Picture(menu).pixels == picture.pixels);
  Press("<esc>");
  display().Advance(1000);
  // A key ends it at once, and so does the end of the menu.
  menu = open();
  Press("<down>");
  EXPECT_EQ(menu->BoundsRect(), whole);
  Press("<esc>");
  display().Advance(1000);
  open();
  Free(form);
  display().Advance(1000);
  Application()->ProcessMessages();
}

INSTANTIATE_TEST_SUITE_P(, MenuAnimationTest, testing::Values(maUnfold, maSlide, maFade));

}  // namespace
