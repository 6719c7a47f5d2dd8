#include "BarsTest.h"
#include "MenuButtons.h"

namespace {

class MenuButtonsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    menu = manager->AddToolBar(true);
    for (const char* caption : {"&File", "&Edit", "&View"}) Add<TdxBarSubItem>(menu, caption);
    manager->OnCloseButtonClick = Do([this](TObject*) { ++closes; });
    manager->SetShowCloseButton(true);
    Application()->ProcessMessages();
  }
  TRect Button() { return menu->Control()->Buttons().RectOf(mbClose); }
  TPoint Middle() {
    return menu->Control()->ClientToScreen(
        {(Button().Left + Button().Right) / 2, (Button().Top + Button().Bottom) / 2});
  }
  TRect LastItem() { return menu->ItemLinks()->Item(2)->ItemRect(); }
  TdxBar* menu = nullptr;
  int closes = 0;
};

TEST_F(MenuButtonsTest, TheMainMenuHasACloseButton) {
  EXPECT_GT(Button().Left, LastItem().Right);
  ClickAt(Middle());
  EXPECT_EQ(closes, 1);
  // Released elsewhere, it does nothing.
  display().MoveMouse(Middle());
  display().PressButton();
  MoveTo({Middle().X - 60, Middle().Y});
  Release();
  EXPECT_EQ(closes, 1);
  EXPECT_TRUE(menu->IsDocked()) << "its press is no drag";
  manager->SetShowCloseButton(false);
  EXPECT_TRUE(Button().IsEmpty());
}

TEST_F(MenuButtonsTest, NoItemLiesBelowIt) {
  menu->ItemLinks()->Item(2)->Item()->SetAlign(TdxBarItemAlign::iaRight);
  Application()->ProcessMessages();
  EXPECT_EQ(LastItem().Right, Button().Left);
  EXPECT_LT(Button().Top, LastItem().Bottom);
}

TEST_F(MenuButtonsTest, ItHasARowOfItsOwnWhereTheItemsFillTheirs) {
  const int height = menu->Control()->Height();
  form->SetWidth(LastItem().Right + 30);
  Application()->ProcessMessages();
  EXPECT_GT(menu->Control()->Height(), height);
  EXPECT_GE(Button().Top, LastItem().Bottom);
}

}  // namespace
