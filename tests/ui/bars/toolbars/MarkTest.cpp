#include "BarsTest.h"
#include "MessageBox.h"
#include "ReferencePicture.h"
#include "TdxBarEdit.h"
#include "TdxBarQuickControl.h"

namespace {

// A bar of twelve buttons in a form that has room for some of them.
class MarkTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Standard");
    bar->SetAllowQuickCustomizing(false);  // the mark stands only for what has no room
    for (int i = 0; i < 12; ++i) {
      buttons.push_back(Add(bar, "Button " + std::to_string(i)));
      buttons.back()->OnClick = NoteClick();
    }
  }
  TdxBarQuickControl* Menu() { return Cast<TdxBarQuickControl>(bar->Control()->ChildBar()); }
  void ClickMark() {
    const TRect rect = bar->Control()->GetMarkRectOnScreen();
    ClickAt({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  static bool IsShown(TdxBarItem* item) { return !item->GetLink(0)->ItemRect().IsEmpty(); }
  int ShownCount() {
    int count = 0;
    for (TdxBarButton* button : buttons) count += IsShown(button);
    return count;
  }
  TdxBar* bar = nullptr;
  std::vector<TdxBarButton*> buttons;
};

TEST_F(MarkTest, OpensWhatHasNoRoom) {
  const int shown = ShownCount();
  ASSERT_GT(shown, 0);
  ASSERT_LT(shown, 12);
  EXPECT_LE(buttons[shown - 1]->GetLink(0)->ItemRect().Right, bar->Control()->GetMarkRect().Left);
  ClickMark();
  ASSERT_TRUE(Menu());
  EXPECT_EQ(Menu()->ItemLinks()->VisibleItemCount(), 12 - shown);
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/bars/toolbars/mark.png"));
  ClickAt(Middle(buttons[11], 1));
  EXPECT_EQ(clicked, "Button 11");
  EXPECT_FALSE(Menu());
  EXPECT_EQ(bar->Control()->MarkState(), msNormal);
  // What is used has its place on the bar from now on, and what is new takes none.
  Application()->ProcessMessages();
  EXPECT_TRUE(IsShown(buttons[11]));
  EXPECT_TRUE(IsShown(buttons[0]));
  EXPECT_FALSE(IsShown(buttons[shown - 1]));
  EXPECT_FALSE(IsShown(Add(bar, "New")));
  EXPECT_TRUE(IsShown(buttons[11]));
  bar->SetUseRecentItems(false);
  EXPECT_FALSE(IsShown(buttons[11]));
}

// "Stop", say, which is there only while something runs.
TEST_F(MarkTest, ACommandThatAppearsIsSeen) {
  buttons[11]->SetVisible(ivNever);
  ASSERT_FALSE(IsShown(buttons[11]));
  const int shown = ShownCount();
  buttons[11]->SetVisible(ivAlways);
  EXPECT_TRUE(IsShown(buttons[11]));
  EXPECT_EQ(ShownCount(), shown);
}

// Also where it stands there anyway, and takes the last one's room itself.
TEST_F(MarkTest, TellsOfEachThatHasNoRoom) {
  bar->SetAllowQuickCustomizing(true);
  int whole = 0;
  for (int width = 600; width < 1000; width += 3) {
    form->SetWidth(width);
    EXPECT_EQ(bar->Control()->IsTruncated(), ShownCount() < 12) << width;
    whole += ShownCount() == 12;
  }
  EXPECT_GT(whole, 0);
}

// Whatever commands come out of the mark, and whether they ask something.
TEST_F(MarkTest, AFieldKeepsItsRoomWhileSomebodyTypesThere) {
  auto* name = Add<TdxBarEdit>(bar, "Name");
  name->SetVisible(ivNever);
  name->SetVisible(ivAlways);
  for (const bool asks : {false, true}) {
    Click(name);
    Press("<^a>Ann");
    for (TdxBarButton* button : buttons) {
      if (IsShown(button)) continue;
      if (asks)
        button->OnClick = Do([](TObject*) { MessageDlg("Saved", mtInformation, {mbOK}, 0); });
      ClickMark();
      if (asks) display().WhenIdle([this] { Press("<enter>"); });
      ClickAt(Middle(button, 1));
      Application()->ProcessMessages();
      EXPECT_TRUE(IsShown(name));
    }
    Press("a<enter>");
    EXPECT_EQ(name->Text(), "Anna");
  }
}

// What is typed in the menu is entered by the press that closes it.
TEST_F(MarkTest, APressRunsNoCommandThatTheEntryMovesThere) {
  auto* field = Add<TdxBarEdit>(bar, "Field");
  for (const bool moves : {false, true}) {
    field->OnChange = Do([&](TObject*) { buttons[0]->SetVisible(moves ? ivNever : ivAlways); });
    ClickMark();
    ClickAt(Middle(field, 1));
    Press(moves ? "<^a>b" : "a");
    Click(buttons[1]);
    EXPECT_EQ(field->Text(), moves ? "b" : "a");
    EXPECT_EQ(clicked, "Button 1");
  }
}

TEST_F(MarkTest, ClosesOnAnotherPressAndGoesWithItsCause) {
  ClickMark();
  ASSERT_TRUE(Menu());
  ClickMark();
  EXPECT_FALSE(Menu());
  ClickMark();
  Click(buttons[0]);
  EXPECT_FALSE(Menu());
  EXPECT_EQ(clicked, "Button 0");
  form->SetWidth(1200);
  EXPECT_EQ(ShownCount(), 12);
  EXPECT_FALSE(bar->Control()->HasMark());
}

TEST_F(MarkTest, AClickInTheMenuMayFreeTheBar) {
  buttons[11]->OnClick = Do([this](TObject*) { Free(bar); });
  ClickMark();
  ASSERT_TRUE(Menu());
  ClickAt(Middle(buttons[11], 1));
  EXPECT_FALSE(bar);
  EXPECT_EQ(manager->Bars()->ItemCount(), 0);
}

}  // namespace
