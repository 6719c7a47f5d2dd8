#include "Input.h"
#include "MenusTest.h"
#include "MessageBox.h"
#include "TCustomEdit.h"
#include "TdxBarEdit.h"

namespace {

class SubMenuTest : public MenusTest {};

TEST_F(SubMenuTest, OpensTakesAClickAndCloses) {
  Click(file);
  ASSERT_TRUE(IsOpen(file));
  Click(create);
  EXPECT_EQ(clicked, "&New");
  EXPECT_FALSE(IsOpen(file));
  Click(file);
  Click(recent);
  ASSERT_TRUE(IsOpen(recent));
  Click(first);
  EXPECT_EQ(clicked, "&New&One");
  EXPECT_FALSE(IsOpen(recent));
  EXPECT_FALSE(IsOpen(file));
}

// A press on the bar may go on to an entry. A hand that trembles hasn't gone there.
TEST_F(SubMenuTest, APressThatSlipsIntoTheMenuOnlyOpensIt) {
  const auto drag = [&](int way) {
    const TRect opener = ScreenRect(ControlOf(file));
    const TPoint press{opener.Left + 10, opener.Bottom - 2};
    Drag(press, {press.X, press.Y + way});
  };
  drag(8);
  ASSERT_TRUE(IsOpen(file));
  EXPECT_EQ(clicked, "");
  Click(create);
  EXPECT_EQ(clicked, "&New");
  EXPECT_FALSE(IsOpen(file));
  drag(14);
  EXPECT_EQ(clicked, "&New&New");
  EXPECT_FALSE(IsOpen(file));
}

TEST_F(SubMenuTest, TellsOnceThatItClosesWhoeverClosesIt) {
  const std::function<void()> ways[] = {[this] { Press("<esc>"); }, [this] { Click(create); },
                                        [this] { ClickAt(form, 200, 200); },
                                        [this] { manager->Bars()->Item(0)->SetVisible(false); }};
  file->OnPopup = Do([this](TObject*) { clicked += "("; });
  file->OnCloseUp = Do([this](TObject*) { clicked += ")"; });
  for (const auto& close : ways) {
    display().Advance(1000);
    Click(file);
    close();
  }
  EXPECT_EQ(clicked, "()()&New()()");
}

TEST_F(SubMenuTest, ClosesWithoutAClick) {
  Click(file);
  display().Advance(1000);
  Click(file);
  EXPECT_FALSE(IsOpen(file)) << "a second press";
  display().Advance(1000);
  Click(file);
  ClickAt(form, 200, 200);
  EXPECT_FALSE(IsOpen(file)) << "a press elsewhere";
  Click(file);
  Click(recent);
  Press("<esc>");
  EXPECT_FALSE(IsOpen(recent));
  EXPECT_TRUE(IsOpen(file));
  Press("<esc>");
  EXPECT_FALSE(IsOpen(file));
  EXPECT_EQ(clicked, "");
}

TEST_F(SubMenuTest, ACommandRunsAlsoWhenItsOwnListHasOpened) {
  auto* templates = New<TdxBarPopupMenu>(form);
  AddCommand(templates, "&Letter");
  create->SetButtonStyle(bsDropDown);
  create->SetDropDownMenu(templates);
  Click(file);
  MoveTo(create);
  display().Advance(500);
  Application()->ProcessMessages();
  ASSERT_TRUE(ControlOf(create)->IsDroppedDown());
  Click(create);
  EXPECT_EQ(clicked, "&New");
  EXPECT_FALSE(IsOpen(file));
}

TEST_F(SubMenuTest, APressThatOpensAListRunsNoCommandWhereItSlips) {
  auto* templates = New<TdxBarPopupMenu>(form);
  AddCommand(templates, "&Letter");
  TdxBarButton* remove = AddCommand(bar, "Delete");
  remove->SetButtonStyle(bsDropDown);
  remove->SetDropDownMenu(templates);
  Application()->ProcessMessages();
  const TRect button = ScreenRect(ControlOf(remove));
  const TPoint arrow{button.Right - 4, button.Top + 6};
  const TPoint face{button.Left + 10, button.Top + 6};
  Drag(arrow, face);
  EXPECT_TRUE(templates->PopupVisible());
  EXPECT_EQ(clicked, "");
  ClickAt(face);
  EXPECT_EQ(clicked, "Delete");
}

TEST_F(SubMenuTest, AListOfTwoButtonsStaysWhileItsBarChanges) {
  auto* templates = New<TdxBarPopupMenu>(form);
  AddCommand(templates, "&Letter");
  for (const char* caption : {"One", "Two"}) {
    TdxBarButton* button = AddCommand(bar, caption);
    button->SetButtonStyle(bsDropDown);
    button->SetDropDownMenu(templates);
  }
  Application()->ProcessMessages();
  TdxBarItemControl* one = bar->ItemLinks()->Item(1)->Control();
  const TRect arrow = ScreenRect(one);
  display().WhenIdle([&] {
    file->SetCaption("Another");
    Application()->ProcessMessages();
    EXPECT_TRUE(templates->PopupVisible());
    Press("<esc><esc>");
  });
  ClickAt({arrow.Right - 4, arrow.Top + 6});
}

TEST_F(SubMenuTest, IsWorkedByKeys) {
  Click(file);
  Press("<down><enter>");
  EXPECT_EQ(clicked, "&New");
  Click(file);
  Press("rt");
  EXPECT_EQ(clicked, "&New&Two");
  EXPECT_FALSE(IsOpen(file));
}

TEST_F(SubMenuTest, AContextMenuRunsUntilItCloses) {
  auto* menu = New<TdxBarPopupMenu>(form);
  AddCommand(menu->ItemLinks(), "&Cut");
  TdxBarButton* copy = AddCommand(menu->ItemLinks(), "C&opy");
  menu->OnPopup = Do([&](TObject*) { clicked += '('; });
  menu->OnCloseUp = Do([&](TObject*) { clicked += menu->PopupVisible() ? '?' : ')'; });
  display().WhenIdle([&] { display().Click(Middle(copy)); });
  menu->Popup(250, 250);
  EXPECT_EQ(clicked, "()C&opy");
  display().WhenIdle([&] { display().Click({105, 300}); });
  menu->Popup(250, 250);
  EXPECT_EQ(clicked, "()C&opy()");
}

TEST_F(SubMenuTest, AContextMenuShowsFieldsAsItOpens) {
  auto* menu = New<TdxBarPopupMenu>(form);
  TdxBarEdit* const fields[] = {Add<TdxBarEdit>(menu, "Name"), Add<TdxBarEdit>(menu, "Town")};
  for (TdxBarEdit* field : fields) field->SetVisible(ivNever);
  menu->OnPopup = Do([&](TObject*) {
    for (TdxBarEdit* field : fields) field->SetVisible(ivAlways);
  });
  bool isShown = false;
  display().WhenIdle([&] {
    isShown = menu->PopupVisible();
    Press("<esc>");
  });
  menu->Popup(250, 250);
  EXPECT_TRUE(isShown);
}

TEST_F(SubMenuTest, AContextMenuThatCouldNotOpenOpensTheNextTime) {
  auto* menu = New<TdxBarPopupMenu>(form);
  TdxBarButton* copy = AddCommand(menu, "C&opy");
  menu->OnPopup = Do([](TObject*) { throw Exception("No entries"); });
  EXPECT_THROW(menu->Popup(250, 250), Exception);
  EXPECT_FALSE(menu->PopupVisible());
  menu->OnPopup = {};
  display().WhenIdle([&] { display().Click(Middle(copy)); });
  menu->Popup(250, 250);
  EXPECT_EQ(clicked, "C&opy");
}

TEST_F(SubMenuTest, OpensByCode) {
  for (const bool byKey : {false, true}) {
    file->DropDown(byKey);
    Application()->ProcessMessages();
    ASSERT_TRUE(IsOpen(file));
    EXPECT_EQ(ControlOf(create)->IsSelected(), byKey);
    Press("<down>");
    if (byKey) Press("<up>");
    Press("<enter>");
  }
  EXPECT_EQ(clicked, "&New&New");
  auto* menu = New<TdxBarPopupMenu>(form);
  TdxBarButton* copy = AddCommand(menu, "C&opy");
  TdxBarButton* button = Add(bar, "Copy");
  button->SetButtonStyle(bsDropDown);
  button->SetDropDownMenu(menu);
  button->DropDown();
  Click(copy);
  EXPECT_EQ(clicked, "&New&NewC&opy");
}

// Whatever the command does, nothing more has to come before the program goes on.
TEST_F(SubMenuTest, AContextMenuReturnsAtOnce) {
  auto* menu = New<TdxBarPopupMenu>(form);
  TdxBarButton* work = AddCommand(menu->ItemLinks(), "&Work");
  const std::function<void()> deeds[] = {
      [] {},
      [] { Application()->ProcessMessages(); },
      [&] {
        display().WhenIdle([&] { display().TypeKey(VK_RETURN); });
        Application()->MessageBox("Done", "Work", MB_OK);
      },
      [&] { form->Close(); },
  };
  for (const auto& deed : deeds) {
    form->Show();
    bool isDone = false;
    work->OnClick = Do([&](TObject*) {
      deed();
      isDone = true;
    });
    display().WhenIdle([&] { display().PressKey('W'); });
    menu->Popup(250, 250);
    EXPECT_TRUE(isDone);
    display().ReleaseKey('W');
  }
}

// What a click may take away, from the entry to the form.
class ClickThatFreesTest : public SubMenuTest, public testing::WithParamInterface<int> {};

TEST_P(ClickThatFreesTest, EndsWell) {
  const bool inMenu = GetParam() % 2;
  TdxBarButton* button = inMenu ? first : AddCommand(bar->ItemLinks(), "On the bar");
  button->OnClick = Do([&](TObject*) {
    TObject* const victims[] = {button->GetLink(0), button, recent, bar, manager, form};
    Free(victims[GetParam() / 2]);
    clicked = "done";
  });
  if (inMenu) {
    Click(file);
    Click(recent);
  }
  Click(button);
  EXPECT_EQ(clicked, "done");
}

INSTANTIATE_TEST_SUITE_P(, ClickThatFreesTest, testing::Range(0, 12));

// A text on the bar that tells of progress, say.
TEST_F(MenusTest, StaysOpenWhileItsBarChanges) {
  TdxBarButton* other = Add(bar, "Ready");
  Click(file);
  ASSERT_TRUE(IsOpen(file));
  other->SetCaption("Reading");
  EXPECT_TRUE(IsOpen(file));
  other->SetEnabled(false);
  EXPECT_TRUE(IsOpen(file));
  other->SetVisible(ivNever);
  EXPECT_TRUE(IsOpen(file));
  first->SetCaption("Another");
  create->SetVisible(ivNever);
  EXPECT_TRUE(IsOpen(file));
  Click(recent);
  create->SetVisible(ivAlways);
  EXPECT_TRUE(IsOpen(recent));
}

// Opened by a click or its letter, it leaves nothing behind that keeps the keyboard.
TEST_F(SubMenuTest, LettersArriveInTheFormAfterEsc) {
  auto* field = New<TEdit>(form);
  field->SetParent(form);
  field->SetBounds(10, 200, 100, 21);
  field->SetFocus();
  auto* drop = Add(bar, "More");
  auto* menu = New<TdxBarPopupMenu>(form);
  Add(menu->ItemLinks(), "Other");
  drop->SetButtonStyle(bsDropDown);
  drop->SetDropDownMenu(menu);
  for (TdxBarItem* item : std::initializer_list<TdxBarItem*>{file, drop}) {
    const TRect rect = ScreenRect(ControlOf(item));
    ClickAt({rect.Right - 4, (rect.Top + rect.Bottom) / 2});
    Press("<esc>a");
  }
  Press("<%f><esc>a");
  EXPECT_EQ(field->Text(), "aaa");
}

TEST_F(SubMenuTest, TheMenuOfAButtonInAMenuOpensWhereASubMenuDoes) {
  auto* menu = New<TdxBarPopupMenu>(form);
  AddCommand(menu, "C&opy");
  TdxBarButton* button = Add(file, "Copy");
  button->SetButtonStyle(bsDropDown);
  button->SetDropDownMenu(menu);
  const auto offset = [&](TdxBarItem* opener) {
    Click(file);
    MoveTo(opener);
    display().Advance(1000);
    Application()->ProcessMessages();
    TdxBarItemLinks* links = opener->GetItemLinks();
    const int top =
        links->BarControl() ? GetWindowRect(links->BarControl()->WindowHandle()).Top : 0;
    const int offset = top - ScreenRect(ControlOf(opener)).Top;
    Press("<esc><esc><esc>");
    return offset;
  };
  EXPECT_EQ(offset(button), offset(recent));
}

}  // namespace
