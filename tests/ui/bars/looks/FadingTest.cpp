#include "BarLookups.h"
#include "BarsTest.h"
#include "MenuButtons.h"
#include "TTestSkin.h"
#include "TdxBarSkinnedPainter.h"
#include "TdxFader.h"

namespace {

// What becomes hot softly on a bar with a skin.
class FadingTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Tools");
    save = AddCommand(bar, "Save");
    open = AddCommand(bar, "Open");
    UseSkin(bar);
  }
  void TearDown() override {
    BarsTest::TearDown();
    skin_.reset();
  }
  void UseSkin(TdxBar* skinned) {
    skinned->Control()->SetPainter(New<TdxBarSkinnedPainter>(static_cast<TObject*>(skin_.get())));
    skinned->Control()->PainterChanged();
    Application()->ProcessMessages();
  }
  void Pass(int milliseconds) {
    for (int i = 0; i < milliseconds; i += 10) {
      display().Advance(10);
      Application()->ProcessMessages();
    }
  }
  static bool IsFading() { return GlobalFader()->IsFading(); }
  // Of a place that no text covers.
  TColor ColorAt(const TRect& screen) {
    return static_cast<TColor>(display().Screen().Row(screen.Top + 2)[screen.Left + 2] & 0xFFFFFF);
  }

  TdxBar* bar = nullptr;
  TdxBarButton* save = nullptr;
  TdxBarButton* open = nullptr;

 private:
  Owned<TTestSkin> skin_ = MakeOwned<TTestSkin>();
};

TEST_F(FadingTest, AButtonBecomesHotInSteps) {
  const TRect rect = ScreenRect(ControlOf(save));
  const TColor normal = ColorAt(rect);
  MoveTo(save);
  ASSERT_TRUE(IsFading());
  Pass(20);
  const TColor between = ColorAt(rect);
  Pass(300);
  EXPECT_FALSE(IsFading());
  const TColor hot = ColorAt(rect);
  EXPECT_NE(between, normal);
  EXPECT_NE(between, hot);
  MoveTo(open);
  EXPECT_TRUE(IsFading());
  Pass(600);
  EXPECT_FALSE(IsFading());
  EXPECT_EQ(ColorAt(rect), normal);
}

TEST_F(FadingTest, AFadingButtonIsPressedAndMayGo) {
  const TRect rect = ScreenRect(ControlOf(save));
  PressOn(save);
  ASSERT_TRUE(IsFading());
  const TColor pressed = ColorAt(rect);
  Pass(300);
  EXPECT_EQ(ColorAt(rect), pressed);
  Release();
  EXPECT_EQ(clicked, "Save");
  MoveTo(open);
  ASSERT_TRUE(IsFading());
  Free(open);
  Free(save);
  Pass(600);
  EXPECT_FALSE(IsFading());
}

TEST_F(FadingTest, AMarkFadesUntilItIsPressed) {
  const TRect mark = bar->Control()->GetMarkRect();
  const TPoint middle = bar->Control()->ClientToScreen(
      {(mark.Left + mark.Right) / 2, (mark.Top + mark.Bottom) / 2});
  MoveTo(middle);
  EXPECT_EQ(bar->Control()->MarkState(), msHot);
  EXPECT_TRUE(IsFading());
  ClickAt(middle);
  EXPECT_EQ(bar->Control()->MarkState(), msDropped);
  EXPECT_FALSE(IsFading());
  CloseActiveBarControl();
  MoveTo(TPoint{1, 1});
  MoveTo(middle);
  bar->SetVisible(false);
  Pass(600);
  EXPECT_FALSE(IsFading());
}

TEST_F(FadingTest, AMainMenusButtonFades) {
  TdxBar* menu = AddBar("Menu");
  Add<TdxBarSubItem>(menu, "File");
  manager->SetShowCloseButton(true);
  menu->SetIsMainMenu(true);
  UseSkin(menu);
  const TRect close = menu->Control()->Buttons().RectOf(mbClose);
  ASSERT_FALSE(close.IsEmpty());
  MoveTo(menu->Control()->ClientToScreen(
      {(close.Left + close.Right) / 2, (close.Top + close.Bottom) / 2}));
  EXPECT_TRUE(IsFading());
  Free(menu);
  Pass(600);
  EXPECT_FALSE(IsFading());
}

}  // namespace
