#include "BarsTest.h"
#include "Input.h"
#include "ReferencePicture.h"

namespace {

class BarClickTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Standard");
    for (const char* caption : {"New", "Open", "Save"}) {
      buttons.push_back(Add(bar, caption));
      buttons.back()->OnClick = Do([this](TObject* sender) {
        clicked.push_back(static_cast<TdxBarItem*>(sender)->Caption());
      });
    }
  }
  TdxBar* bar = nullptr;
  std::vector<TdxBarButton*> buttons;
  std::vector<std::string> clicked;
};

TEST_F(BarClickTest, AButtonActsWhenItIsReleasedOverIt) {
  Click(buttons[1]);
  EXPECT_EQ(clicked, std::vector<std::string>{"Open"});
  PressOn(buttons[0]);
  EXPECT_EQ(clicked.size(), 1u);
  MoveTo(buttons[2]);
  Release();
  EXPECT_EQ(clicked.size(), 1u);
  PressOn(buttons[0]);
  MoveTo(buttons[2]);
  MoveTo(buttons[0]);
  Release();
  EXPECT_EQ(clicked, (std::vector<std::string>{"Open", "New"}));
  buttons[1]->SetEnabled(false);
  Click(buttons[1]);
  EXPECT_EQ(clicked.size(), 2u);
}

TEST_F(BarClickTest, TheFaceOfADropDownButtonActsWhileItsMenuIsOpen) {
  auto* menu = New<TdxBarPopupMenu>(form);
  Add(menu, "Entry");
  buttons[1]->SetButtonStyle(bsDropDown);
  buttons[1]->SetDropDownMenu(menu);
  Application()->ProcessMessages();
  const TRect button = ScreenRect(ControlOf(buttons[1]));
  const TPoint arrow{button.Right - 4, button.Top + 8};
  ClickAt(arrow);
  ASSERT_TRUE(menu->ItemLinks()->BarControl());
  EXPECT_TRUE(clicked.empty());
  display().Advance(1000);
  ClickAt({button.Left + 8, button.Top + 8});
  EXPECT_FALSE(menu->ItemLinks()->BarControl());
  EXPECT_EQ(clicked, std::vector<std::string>{"Open"});
  EXPECT_FALSE(bar->Control()->IsActive());
  ClickAt(arrow);
  ASSERT_TRUE(menu->ItemLinks()->BarControl());
  display().Advance(1000);
  ClickAt(arrow);
  EXPECT_FALSE(menu->ItemLinks()->BarControl());
  EXPECT_EQ(clicked.size(), 1u);
}

TEST_F(BarClickTest, AnythingMayEndWhileAButtonIsHeld) {
  const std::function<void()> ends[] = {[&] { Free(form); }, [&] { Free(manager); },
                                        [&] { Free(bar); }, [&] { Free(buttons[0]); }};
  for (const TdxBarDockingStyle place : {dsTop, dsNone})
    for (const auto& end : ends) {
      bar->SetDockingStyle(place);
      Application()->ProcessMessages();
      PressOn(buttons[0]);
      end();
      Release();
      EXPECT_TRUE(clicked.empty());
      EXPECT_FALSE(GetCapture());
      TearDown();
      buttons.clear();
      SetUp();
    }
}

TEST_F(BarClickTest, TheMouseIsFreeWhenTheButtonWasMadeAnewMeanwhile) {
  PressOn(buttons[0]);
  buttons[0]->GetLink(0)->RecreateControl();
  Release();
  EXPECT_FALSE(GetCapture());
}

TEST_F(BarClickTest, ShowsWhatTheMouseDoes) {
  buttons[2]->SetEnabled(false);
  bar->ItemLinks()->Item(2)->SetBeginGroup(true);
  MoveTo(buttons[0]);
  const PixelImage hot = Picture(form);
  PressOn(buttons[0]);
  const PixelImage pressed = Picture(form);
  Release();
  MoveTo(TPoint{5, 5});
  display().Advance(1000);
  Application()->ProcessMessages();
  const PixelImage idle = Picture(form);
  PixelImage sheet(200, 120);
  const PixelImage* parts[] = {&idle, &hot, &pressed};
  for (int y = 0; y < sheet.height; ++y)
    std::copy_n(parts[y / 40]->Row(y % 40), sheet.width, sheet.Row(y));
  EXPECT_TRUE(MatchesPicture(sheet, "ui/bars/toolbars/states.png"));
}

}  // namespace
