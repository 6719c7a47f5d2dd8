#include "CustomizingTest.h"
#include "ReferencePicture.h"
#include "RowMoves.h"
#include "TListBox.h"
#include "TMenuItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarGroup.h"
#include "TdxBarManagerCategories.h"

namespace {

TEST(RowMovesTest, SelectedRowsMoveAsABlock) {
  const struct {
    std::vector<int> selected;
    bool up;
    std::vector<int> order;
  } cases[] = {
      {{2, 4}, true, {0, 2, 4, 1, 3, 5}},  {{1, 3}, false, {0, 2, 4, 1, 3, 5}},
      {{0, 3}, true, {0, 3, 1, 2, 4, 5}},  {{2, 5}, false, {0, 1, 3, 4, 2, 5}},
      {{5}, true, {0, 1, 2, 3, 5, 4}},     {{}, true, {0, 1, 2, 3, 4, 5}},
  };
  for (const auto& each : cases) EXPECT_EQ(MoveRows(6, each.selected, each.up), each.order);
  EXPECT_FALSE(CanMoveRows(6, {0, 1}, true));
  EXPECT_TRUE(CanMoveRows(6, {0, 2}, true));
  EXPECT_FALSE(CanMoveRows(6, {4, 5}, false));
  EXPECT_TRUE(CanMoveRows(6, {3, 5}, false));
  EXPECT_FALSE(CanMoveRows(6, {}, true));
}

// As a form designer has it.
class DesigningTest : public CustomizingHands {
 protected:
  struct TDesignedForm : TForm {
    using TForm::SetDesigning;
  };
  void SetUp() override {
    BarsTest::SetUp();
    Free(form);
    auto* designed = New<TDesignedForm>(Application());
    form = designed;
    form->SetBounds(100, 60, 400, 300);
    manager = New<TdxBarManager>(form);
    manager->SetStyle(bmsXP);
    tools = AddBar("Tools");
    for (const char* caption : {"Open", "Save", "Print"}) {
      TdxBarButton* item = Add(tools, caption);
      item->SetName(caption);
      item->SetCategory(0);
    }
    designed->SetDesigning(true);
    form->Show();
    manager->Customizing(true);
    window = ActiveCustomizationForm();
    ASSERT_TRUE(window);
    window->SetBounds(540, 60, window->Width(), window->Height());
    Application()->ProcessMessages();
  }
  // In the menu of the right button.
  void Choose(const char* item, const char* caption) {
    ClickAt(Middle(manager->ItemByName(item)), 2);
    TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
    for (int i = 0; i < entries->Count(); ++i)
      if (entries->Item(i)->Caption() == caption) return ClickAt(Middle(entries->Item(i)->Item()));
    FAIL() << caption;
  }
  TdxBar* tools = nullptr;
};

TEST_F(DesigningTest, CategoriesAndCommandsAreAddedAndMoved) {
  ClickTab(1);
  EXPECT_TRUE(MatchesPicture(Picture(window), "ui/bars/customizing/design-commands.png"));
  Click(Find<TListBox>(window));
  display().WhenIdle([&] { Press("Edit<enter>"); });
  Press("<ins>");
  ASSERT_EQ(manager->Categories()->Count(), 2);
  EXPECT_EQ(manager->Categories()->Get(0), "Edit");
  EXPECT_EQ(manager->ItemByName("Open")->Category(), 1);
  Press("<down>");
  ClickAt(Row("Print"));
  Press("<^up>");
  EXPECT_EQ(manager->Item(1)->Name(), "Print");
  display().WhenIdle([&] { Press("<tab><^a>Paste<enter>"); });
  Press("<ins>");
  ASSERT_EQ(manager->ItemCount(), 4);
  EXPECT_EQ(manager->Item(3)->Caption(), "Paste");
  EXPECT_EQ(manager->Item(3)->Category(), 1);
  Press("<del>");
  EXPECT_EQ(manager->ItemCount(), 3) << "the new one was selected";
}

TEST_F(DesigningTest, ACommandIsDroppedOnACategory) {
  manager->Categories()->Add("Edit");
  window->RefreshLists();
  ClickTab(1);
  auto* categories = Find<TListBox>(window);
  const auto place = [&](int row) {
    return categories->ClientToScreen({30, categories->ItemRect(row).Top + 5});
  };
  DragTo(Row("Print"), place(1));
  EXPECT_EQ(manager->ItemByName("Print")->Category(), 1);
  EXPECT_EQ(categories->ItemIndex(), 1);
  // One that is dropped elsewhere stays, and its category is open again.
  DragOver(Row("Print"), {place(0), {500, 500}});
  EXPECT_EQ(manager->ItemByName("Print")->Category(), 1);
  EXPECT_EQ(categories->ItemIndex(), 1);
  // One that is moved on its bar has nothing to do with it.
  DragTo(Middle(manager->ItemByName("Save")), Before(manager->ItemByName("Open")));
  EXPECT_EQ(Links(tools), "Save Open Print");
  EXPECT_EQ(categories->ItemIndex(), 1);
}

TEST_F(DesigningTest, CategoriesAreDraggedIntoAnotherOrder) {
  for (const char* name : {"Edit", "View"}) manager->Categories()->Add(name);
  window->RefreshLists();
  ClickTab(1);
  auto* categories = Find<TListBox>(window);
  const auto place = [&](int row) {
    return categories->ClientToScreen({30, categories->ItemRect(row).Top + 5});
  };
  MoveTo(place(2));
  display().PressButton();
  for (const int row : {2, 1, 0}) MoveTo(place(row));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(manager->Categories()->Get(0), "View");
  EXPECT_EQ(manager->Categories()->Get(2), "Edit");
  EXPECT_EQ(categories->ItemIndex(), 0);
  EXPECT_EQ(manager->ItemByName("Open")->Category(), 1);
}

TEST_F(DesigningTest, SeveralToolbarsAreDeletedAtOnce) {
  for (const char* caption : {"One", "Two", "Three"}) AddBar(caption);
  window->RefreshLists();
  ClickTab(0);
  ClickAt(Row("One"));
  display().PressKey(VK_SHIFT);
  ClickAt(Row("Two"));
  display().ReleaseKey(VK_SHIFT);
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<del>");
  EXPECT_FALSE(manager->BarByCaption("One"));
  EXPECT_FALSE(manager->BarByCaption("Two"));
  EXPECT_TRUE(manager->BarByCaption("Three"));
}

TEST_F(DesigningTest, NothingIsLeftWithoutAName) {
  ClickTab(1);
  Click(Find<TListBox>(window));
  display().WhenIdle([&] { Press("<enter><esc>"); });
  Press("<ins>");
  EXPECT_EQ(manager->Categories()->Count(), 1);
  ClickAt(Row("Print"));
  display().WhenIdle([&] { Press("<^a><del><enter>"); });
  display().WhenIdle([&] { Press("<enter>"); });
  Press("<ins>");
  ASSERT_EQ(manager->ItemCount(), 4);
  EXPECT_NE(manager->Item(3)->Name(), "");
}

TEST_F(DesigningTest, TheFormMayGoWhileADialogIsOpen) {
  const std::function<void()> questions[] = {
      [&] {
        Click(Find<TListBox>(window));
        display().WhenIdle([&] {
          Free(form);
          Press("Edit<enter>");
        });
        Press("<ins>");
      },
      [&] {
        ClickAt(Row("Print"));
        display().WhenIdle([&] {
          Free(form);
          Press("<tab><^a>Paste<enter>");
        });
        Press("<ins>");
      },
      [&] {
        manager->Categories()->Add("Edit");
        window->RefreshLists();
        Click(Find<TListBox>(window));
        display().WhenIdle([&] {
          Free(form);
          Press("<enter>");
        });
        Press("<del>");
      }};
  for (const auto& ask : questions) {
    ClickTab(1);
    ask();
    EXPECT_FALSE(form);
    TearDown();
    SetUp();
  }
}

TEST_F(DesigningTest, GroupsGetTheirMembers) {
  ClickTab(4);
  auto* groups = Find<CustomizingList>(window);
  ClickAt(ControlsTest::Middle(groups));
  Press("<ins>");
  ASSERT_EQ(manager->Groups().size(), 1u);
  TdxBarGroup* group = manager->Groups().front();
  EXPECT_EQ(group->Name(), "dxBarGroup1");
  Press("<tab><tab>");
  display().WhenIdle([&] { Press("<down><down><enter>"); });
  Press("<ins>");
  ASSERT_EQ(group->MemberCount(), 1);
  EXPECT_EQ(group->GetMember(0)->Name(), "Open");
  EXPECT_TRUE(MatchesPicture(Picture(window), "ui/bars/customizing/design-groups.png"));
}

TEST_F(DesigningTest, EachCommandIsListedWithItsUse) {
  manager->ItemByName("Open")->SetShortCut(ShortCut('O', {ssCtrl}));
  ClickTab(3);
  EXPECT_TRUE(MatchesPicture(Picture(window), "ui/bars/customizing/design-all.png"));
  ClickAt(Row("Save"));
  Press("<del>");
  EXPECT_EQ(Links(tools), "Open Print");
  Press("<del>");
  EXPECT_EQ(Links(tools), "Open") << "the next one was selected";
}

TEST_F(DesigningTest, ACommandIsTakenOffItsBarsOrDeleted) {
  ClickAt(Middle(manager->ItemByName("Open")), 2);
  EXPECT_TRUE(
      MatchesPicture(Picture(GetActiveBarControl()), "ui/bars/customizing/design-link.png"));
  Press("<esc>");
  TdxBar* other = AddBar("Other");
  other->ItemLinks()->AddItem(manager->ItemByName("Open"));
  Application()->ProcessMessages();
  display().WhenIdle([&] { Press("<enter>"); });
  Choose("Open", "&Delete");
  EXPECT_EQ(Links(tools) + Links(other), "Save Print");
  EXPECT_TRUE(manager->ItemByName("Open"));
  Choose("Save", "Delete Item");
  EXPECT_FALSE(manager->ItemByName("Save"));
  Choose("Print", "&Visible");
  EXPECT_FALSE(tools->ItemLinks()->Item(0)->Visible());
  Choose("Print", "Delete Link");
  EXPECT_TRUE(manager->ItemByName("Print"));
  EXPECT_EQ(Links(tools), "");
}

TEST_F(DesigningTest, ACommandOnSeveralBarsIsDeletedAfterAQuestion) {
  TdxBar* other = AddBar("Other");
  other->ItemLinks()->AddItem(manager->ItemByName("Open"));
  Application()->ProcessMessages();
  ClickAt(Middle(manager->ItemByName("Open")));
  for (const char* answer : {"n", "<enter>"}) {
    EXPECT_EQ(Links(tools) + Links(other), "Open Save PrintOpen");
    display().WhenIdle([&] { Press(answer); });
    Press("<del>");
  }
  EXPECT_EQ(Links(tools) + Links(other), "Save Print");
}

// With Shift; what the menu does then happens to all of them.
TEST_F(DesigningTest, SeveralCommandsOfABarAreChangedTogether) {
  const auto press = [&](const char* item, int button = 1) {
    ClickAt(Middle(manager->ItemByName(item)), button);
  };
  const auto pressToo = [&](const char* item) {
    display().PressKey(VK_SHIFT);
    press(item);
    display().ReleaseKey(VK_SHIFT);
  };
  const auto choose = [&](const char* caption) { Choose("Print", caption); };
  const auto link = [&](int i) { return tools->ItemLinks()->Item(i); };
  press("Save");
  pressToo("Open");
  pressToo("Print");
  EXPECT_TRUE(MatchesPicture(Shot(300, 60), "ui/bars/customizing/design-several.png"));
  press("Print", 2);
  const std::string entries = Links(GetActiveBarControl());
  EXPECT_EQ(entries.find("Add &Button"), std::string::npos) << entries;
  Press("<esc>");
  pressToo("Save");
  choose("&Visible");
  EXPECT_FALSE(link(0)->Visible());
  EXPECT_TRUE(link(1)->Visible()) << "a second press with Shift has taken it out again";
  EXPECT_FALSE(link(2)->Visible());
  press("Open");
  choose("&Visible");
  EXPECT_FALSE(link(0)->Visible()) << "only the other one was selected";
  EXPECT_TRUE(link(2)->Visible());
  pressToo("Open");
  choose("&Delete");
  EXPECT_EQ(Links(tools), "Save");
  EXPECT_TRUE(GetBarDesignController()->IsSelected(link(0)));
  EXPECT_EQ(manager->ItemCount(), 3);
}

TEST_F(DesigningTest, TwoQuickPressesWithShiftRenameNothing) {
  Choose("Open", "&Visible");
  TdxBarItem* save = manager->ItemByName("Save");
  ClickAt(Middle(save));
  display().Advance(1000);
  display().PressKey(VK_SHIFT);
  display().DoubleClick(Middle(save));
  display().ReleaseKey(VK_SHIFT);
  Application()->ProcessMessages();
  EXPECT_EQ(save->Caption(), "Save");
}

TEST_F(DesigningTest, WhatIsSelectedIsSelectedInAllLists) {
  const auto selected = [&] {
    std::string names;
    auto* list = Find<CustomizingList>(window);
    for (TObject* object : list->SelectedObjects())
      names += (names.empty() ? "" : " ") + static_cast<TComponent*>(object)->Name();
    return names;
  };
  ClickTab(1);
  ClickAt(Middle(manager->ItemByName("Save")));
  EXPECT_EQ(selected(), "Save");
  display().PressKey(VK_SHIFT);
  ClickAt(Row("Print"));
  display().ReleaseKey(VK_SHIFT);
  ClickTab(3);
  EXPECT_EQ(selected(), "Save Print");
  ClickAt(Row("Open"));
  ClickTab(1);
  EXPECT_EQ(selected(), "Open");
  ClickTab(0);
  EXPECT_EQ(selected(), "");
  ClickAt(Row("Tools"));
  ClickTab(1);
  EXPECT_EQ(selected(), "");
}

TEST_F(DesigningTest, NewCommandsComeBehindTheSelectedOne) {
  ClickAt(Middle(manager->ItemByName("Open")), 2);
  TdxBarItemLinks* entries = GetActiveBarControl()->ItemLinks();
  ASSERT_EQ(entries->Item(1)->Caption(), "Add &Button");
  ClickAt(Middle(entries->Item(1)->Item()));
  EXPECT_EQ(Links(tools), "Open New Button Save Print");
  EXPECT_EQ(tools->ItemLinks()->Item(1)->Item()->Owner(), form);
}

}  // namespace
