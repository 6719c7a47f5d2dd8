#include "ControlsTest.h"
#include "TcxButton.h"

namespace {

class ButtonTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    form = MakeForm(300, 100);
  }
  TcxButton* Make(const char* caption, int left, int group, bool allowAllUp) {
    auto* button = New<TcxButton>(form);
    button->SetBounds(left, 10, 80, 25);
    button->SetCaption(caption);
    button->SetParent(form);
    button->SpeedButtonOptions()->SetAllowAllUp(allowAllUp);
    button->SpeedButtonOptions()->SetGroupIndex(group);
    return button;
  }
  TForm* form = nullptr;
};

TEST_F(ButtonTest, AGroupHasOneButtonDownAtMost) {
  for (bool allowAllUp : {false, true}) {
    const int group = allowAllUp ? 2 : 1;
    TcxButton* a = Make("A", 10, group, allowAllUp);
    TcxButton* b = Make("B", 100, group, allowAllUp);
    Click(a);
    EXPECT_TRUE(a->Down());
    Click(b);
    EXPECT_FALSE(a->Down());
    EXPECT_TRUE(b->Down());
    Click(b);
    EXPECT_EQ(b->Down(), !allowAllUp);
    a->SpeedButtonOptions()->SetDown(true);
    EXPECT_FALSE(b->Down()) << "also from code";
    a->Hide();
    b->Hide();
  }
}

TEST_F(ButtonTest, OnlyGroupedButtonsStayDownAndNotByTheirLetter) {
  TcxButton* single = Make("Single", 10, 0, true);
  Click(single);
  EXPECT_FALSE(single->Down());
  TcxButton* pen = Make("&Pen", 100, 3, true);
  display().HoldKeys({.alt = true});
  display().TypeKey('P');
  display().HoldKeys({});
  Application()->ProcessMessages();
  EXPECT_FALSE(pen->Down());
}

}  // namespace
