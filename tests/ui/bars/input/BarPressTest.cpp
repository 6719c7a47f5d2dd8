#include "BarLookups.h"
#include "BarsTest.h"
#include "TCustomEdit.h"
#include "TImage.h"
#include "TdxBarEdit.h"
#include "WindowRoutines.h"

namespace {

// Two toolbars, File (New, Close) and Save on the first, a field and Send on the second; a field of
// the form has the keyboard.
class BarPressTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    TdxBar* first = AddBar("Standard");
    file = Add<TdxBarSubItem>(first, "&File");
    create = AddCommand(file, "&New");
    AddCommand(file, "&Close");
    save = AddCommand(first, "Save");
    TdxBar* second = AddBar("Fields");
    name = Add<TdxBarEdit>(second, "Name");
    send = AddCommand(second, "Send");
    field = New<TEdit>(form);
    field->SetParent(form);
    field->SetBounds(10, 200, 200, 24);
    field->SetFocus();
    Application()->ProcessMessages();
  }
  // Without a move before it.
  void PressHere() {
    display().PressButton();
    display().ReleaseButton();
    Application()->ProcessMessages();
  }

  TdxBarSubItem* file = nullptr;
  TdxBarButton* create = nullptr;
  TdxBarButton* save = nullptr;
  TdxBarEdit* name = nullptr;
  TdxBarButton* send = nullptr;
  TEdit* field = nullptr;
};

// However the mouse and the button have met, one click is one command, and the keys stay where they
// were.
TEST_F(BarPressTest, EachClickCounts) {
  const struct {
    const char* how;
    std::function<void()> click;
  } cases[] = {
      {"it becomes enabled below the mouse",
       [&] {
         send->SetEnabled(false);
         MoveTo(send);
         send->SetEnabled(true);
         PressHere();
       }},
      {"it comes up below the mouse",
       [&] {
         const TPoint place = Middle(send);
         send->SetVisible(ivNever);
         MoveTo(place);
         send->SetVisible(ivAlways);
         Application()->ProcessMessages();
         PressHere();
       }},
      {"the mouse has gone on before the program has time",
       [&] {
         display().Click(Middle(send));
         display().MoveMouse(Middle(field));
         Application()->ProcessMessages();
       }},
      {"another bar has a menu open",
       [&] {
         Click(file);
         Click(send);
       }},
      {"somebody types in a field of another bar",
       [&] {
         Click(name);
         Press("x");
         Click(send);
       }},
  };
  for (const auto& c : cases) {
    clicked.clear();
    field->SetText("");
    c.click();
    EXPECT_EQ(clicked, "Send") << c.how;
    EXPECT_FALSE(GetActiveBarControl()) << c.how;
    Press("y");
    EXPECT_EQ(field->Text() + name->CurText(), name->GetFocusedLink() ? "xy" : "y") << c.how;
    MoveTo(Middle(field));
    display().Advance(1000);
    Application()->ProcessMessages();
  }
  EXPECT_TRUE(name->GetFocusedLink());
}

// The arrow of a button whose menu can't open.
TEST_F(BarPressTest, WhatDoesNothingTakesNoKeys) {
  send->SetButtonStyle(bsDropDown);
  send->SetDropDownEnabled(false);
  Application()->ProcessMessages();
  const TRect rect = ScreenRect(ControlOf(send));
  ClickAt({rect.Right - 4, (rect.Top + rect.Bottom) / 2});
  EXPECT_EQ(clicked, "");
  Press("y");
  EXPECT_EQ(field->Text(), "y");
}

TEST_F(BarPressTest, TheGroundOfABarClosesWhatIsOpenThere) {
  for (const int below : {8, 0}) {  // on its border, too
    Click(file);
    ASSERT_TRUE(IsOpen(file));
    const TRect rect = GetWindowRect(save->GetLink(0)->Control()->Parent()->WindowHandle());
    ClickAt({rect.Right - 20, rect.Top + below});
    EXPECT_FALSE(IsOpen(file));
    Press("y");
  }
  EXPECT_EQ(field->Text(), "yy");
}

TEST_F(BarPressTest, WhatTheMarkHasOpenedClosesByAPressElsewhere) {
  auto* bar = static_cast<TdxBarControl*>(save->GetLink(0)->Control()->Parent());
  const TRect mark = bar->GetMarkRectOnScreen();
  ClickAt({mark.Left + 4, mark.Top + 4});
  ASSERT_TRUE(bar->ChildBar());
  // Its own menu is opened and closed.
  TdxBarItem* entry = bar->ChildBar()->ItemLinks()->Item(0)->Item();
  for (int i = 0; i < 2; ++i) {
    Click(entry);
    display().Advance(1000);
  }
  EXPECT_TRUE(bar->ChildBar());
  Click(field);
  EXPECT_FALSE(bar->ChildBar());
}

TEST_F(BarPressTest, AMenuHasTheKeysAgainWhenThoseAboveItClose) {
  const auto open = [&](const char* caption) {
    auto* menu = New<TdxBarPopupMenu>(form);
    AddCommand(menu, caption);
    menu->PopupEx({.point = {300, 300}, .waits = false});
    return menu;
  };
  auto* first = open("One");
  TdxBarControl* bars[] = {manager->Bars()->Item(0)->Control(),
                           manager->Bars()->Item(1)->Control()};
  for (TdxBarControl* bar : bars) bar->SetActive(true);
  for (TdxBarControl* bar : bars) bar->SetActive(false);
  EXPECT_EQ(GetActiveBarControl(), first->GetBarControl());
  Press("<esc>");
  EXPECT_FALSE(first->GetBarControl());
}

// As two slow clicks.
TEST_F(BarPressTest, ADoubleClickOpensAMenuAndClosesIt) {
  auto* more = Add<TdxBarSubItem>(file, "&More");
  AddCommand(more, "&Print");
  display().DoubleClick(Middle(file));
  Application()->ProcessMessages();
  EXPECT_FALSE(IsOpen(file));
  Press("y");
  EXPECT_EQ(field->Text(), "y");
  // One that lies in a menu stays.
  display().Advance(1000);
  Click(file);
  display().DoubleClick(Middle(more));
  Application()->ProcessMessages();
  EXPECT_TRUE(IsOpen(more));
}

// Who goes on with a picture wants its keys.
TEST_F(BarPressTest, APressBesideTheBarsEndsTheEntryInTheirFields) {
  auto* picture = New<TImage>(form);
  picture->SetParent(form);
  picture->SetBounds(230, 150, 60, 60);
  name->OnChange = Do([this](TObject*) { clicked += name->Text(); });
  picture->OnClick = Do([this](TObject*) { clicked += "."; });
  AddCommand(file, "Del")->SetShortCut(VK_DELETE);
  for (const TPoint place : {Middle(picture), form->ClientToScreen({390, 290})}) {
    clicked.clear();
    name->SetText("");
    Click(name);
    Press("12");
    ClickAt(place);
    EXPECT_EQ(clicked, place == Middle(picture) ? "12." : "12");
    Press("<del>y");
  }
  EXPECT_EQ(field->Text(), "yy");
  // Without another field the form has them.
  Free(field);
  Click(name);
  Press("3");
  clicked.clear();
  Click(picture);
  Press("<del>y");
  EXPECT_EQ(clicked, "3.Del");
}

TEST_F(BarPressTest, TwoQuickChoicesAreTwo) {
  for (int i = 0; i < 2; ++i) {
    PressOn(file);
    MoveTo(create);
    Release();
  }
  EXPECT_EQ(clicked, "&New&New");
}

// Save goes while the menu of its neighbour is open, and the neighbour comes below the mouse.
TEST_F(BarPressTest, AnOpenMenuStaysWhenItsBarMoves) {
  auto* edit = Add<TdxBarSubItem>(save->GetLink(0)->Owner(), "&Edit");
  AddCommand(edit, "C&ut");
  auto* view = Add<TdxBarSubItem>(save->GetLink(0)->Owner(), "&View");
  AddCommand(view, "&Zoom");
  Click(edit);
  save->SetVisible(ivNever);
  Application()->ProcessMessages();
  EXPECT_TRUE(IsOpen(edit));
  Press("<down><enter>");
  EXPECT_EQ(clicked, "C&ut");
}

}  // namespace
