#include "BarLookups.h"
#include "Input.h"
#include "RibbonAccessibility.h"
#include "RibbonTest.h"
#include "TCheckBox.h"
#include "TCustomEdit.h"
#include "TLabel.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarEdit.h"
#include "TdxBarLargeButton.h"
#include "TdxBarNavigationController.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

class RibbonKeyTipsTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    home->SetKeyTip("h");
    clipboard = AddGroup(home, "Clipboard", {"&Cut", "C&opy", "&Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"&Chart"});
    quick = manager->Bars()->Add();
    for (const char* caption : {"Save", "Undo"}) Add(quick, caption);
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    for (TdxBar* bar : {clipboard, pictures, quick})
      for (int i = 0; i < bar->ItemLinks()->Count(); ++i)
        Button(bar, i)->OnClick = Do([this](TObject* sender) {
          clicked += static_cast<TdxBarItem*>(sender)->Caption() + " ";
        });
    ribbon->ApplicationButton()->SetMenu(New<TdxBarApplicationMenu>(form));
    edit = New<TEdit>(form);
    edit->SetParent(form);
    edit->SetTop(250);
    form->Show();
    edit->SetFocus();
  }

  // In the order of the ribbon's elements.
  std::string Tips() {
    std::string tips;
    const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
        ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
    for (const auto& window : windows->Windows()) tips += window->Caption() + " ";
    return tips;
  }
  std::string TipsAfter(std::string_view keys) {
    Press(keys);
    return Tips();
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
  TdxBar* quick = nullptr;
  TEdit* edit = nullptr;
  std::string clicked;
};

TEST_F(RibbonKeyTipsTest, LeadToAnyCommandAndBack) {
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("y"), "C ");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("h"), "C O P ");
  EXPECT_EQ(TipsAfter("o"), "");
  EXPECT_EQ(clicked, "C&opy ");
  EXPECT_EQ(TipsAfter("<alt>2"), "");
  EXPECT_EQ(clicked, "C&opy Undo ");
  EXPECT_EQ(TipsAfter("<alt><esc>"), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x") << "the focus is where it was";
}

TEST_F(RibbonKeyTipsTest, StayWhenAWindowComesByItself) {
  auto* box = New<TCheckBox>(form);
  box->SetParent(form);
  for (const bool isMinimized : {false, true}) {
    ribbon->SetShowTabGroups(!isMinimized);
    for (const char* before : {"<alt>", "<alt>h"}) {
      clicked.clear();
      box->SetFocus();
      Press(before);
      New<TForm>(form)->Show();
      form->SetFocus();
      Press(std::string_view("<alt>ho").substr(std::strlen(before)));
      EXPECT_EQ(clicked, "C&opy ") << before << isMinimized;
    }
  }
  Press("<alt>");
  New<TForm>(form)->Show();
  Application()->ProcessMessages();
  EXPECT_EQ(Tips(), "") << "this one keeps the keyboard";
}

TEST_F(RibbonKeyTipsTest, OpenCollapsedGroupsAndRunWhatIsInThem) {
  TdxBar* wide =
      AddGroup(home, "With a caption that is so long that it has no room", {"One", "Another"});
  wide->ItemLinks()->Item(0)->Item()->SetKeyTip("e");
  Button(wide, 1)->OnClick = Do([this](TObject*) { clicked += "another "; });
  form->SetWidth(320);
  ASSERT_TRUE(static_cast<TdxRibbonGroupBarControl*>(wide->Control())->IsCollapsed());
  EXPECT_EQ(TipsAfter("<alt>h"), "C O P ZW ");
  EXPECT_EQ(TipsAfter("z"), "ZW ");
  EXPECT_EQ(TipsAfter("w"), "E Y ");
  EXPECT_EQ(TipsAfter("<esc>"), "C O P ZW ");
  EXPECT_EQ(TipsAfter("zwy"), "");
  EXPECT_EQ(clicked, "another ");
  EXPECT_FALSE(GetActiveBarControl());
  Press("<alt>hy");
  EXPECT_EQ(clicked, "another another ") << "without opening it";
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

TEST_F(RibbonKeyTipsTest, AreNotShownForWhatIsScrolledAway) {
  for (const char* button : {"&First", "&Second"}) {
    AddGroup(home, "With a caption that is so long that it has no room", {button});
    home->Groups()->Item(home->Groups()->Count() - 1)->SetCanCollapse(false);
  }
  TdxBar* last = home->Groups()->Item(2)->ToolBar();
  Button(last, 0)->OnClick = Do([this](TObject*) { clicked += "second "; });
  form->SetWidth(320);
  const std::string tips = TipsAfter("<alt>h");
  EXPECT_EQ(tips.find('S'), tips.npos) << tips;
  Press("s");
  EXPECT_EQ(clicked, "second ") << "but they work";
}

TEST_F(RibbonKeyTipsTest, ShowTheGroupsOfAMinimizedRibbon) {
  ribbon->SetShowTabGroups(false);
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ");
  EXPECT_EQ(TipsAfter("h"), "C O P ");
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("yc");
  EXPECT_EQ(clicked, "&Chart ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  EXPECT_EQ(Tips(), "");
  for (const char* end : {"<alt>", "<f10>"}) {
    Press("<alt>h");
    EXPECT_EQ(TipsAfter(end), "");
    EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
    Press("x");
  }
  EXPECT_EQ(edit->Text(), "xx");
}

TEST_F(RibbonKeyTipsTest, RunWhatIsInLargeGroupsOfAMinimizedRibbon) {
  AddGroup(home, "Find", {"&Replace", "&Select"});
  auto* find = Add<TdxBarLargeButton>(clipboard, "&Find");
  find->OnClick = Do([this](TObject*) { clicked += "find "; });
  Application()->ProcessMessages();
  ribbon->SetShowTabGroups(false);
  Application()->ProcessMessages();
  Press("<alt>h");
  display().Advance(1000);
  Application()->ProcessMessages();
  Press("f");
  EXPECT_EQ(clicked, "find ");
}

TEST_F(RibbonKeyTipsTest, GoOnInMenus) {
  auto* more = Add<TdxBarSubItem>(clipboard, "&More");
  Add(more, "&Special")->OnClick = Do([this](TObject*) { clicked += "special "; });
  EXPECT_EQ(TipsAfter("<alt>hm"), "S ");
  EXPECT_EQ(TipsAfter("<esc>"), "C O P M ");
  EXPECT_EQ(TipsAfter("ms"), "");
  EXPECT_EQ(clicked, "special ");
}

TEST_F(RibbonKeyTipsTest, LeadOutOfAFieldThatTheyHaveLedTo) {
  auto* name = Add<TdxBarEdit>(clipboard, "&Name");
  Press("<alt>hn");
  EXPECT_EQ(TipsAfter("ast<alt>"), "H Y F 1 2 ");
  Press("yc");
  EXPECT_EQ(clicked, "&Chart ");
  EXPECT_EQ(name->Text(), "ast");
  // Also where Alt is held until the letter.
  Press("<alt>hnx");
  display().PressKey(VK_MENU);
  display().HoldKeys({.alt = true});
  display().TypeKey('Y');
  display().HoldKeys({});
  display().ReleaseKey(VK_MENU);
  EXPECT_EQ(TipsAfter(""), "C ");
  Press("c");
  EXPECT_EQ(clicked, "&Chart &Chart ");
}

TEST_F(RibbonKeyTipsTest, LeadOutOfAFieldInAMenu) {
  auto* more = Add<TdxBarSubItem>(clipboard, "&More");
  auto* name = Add<TdxBarEdit>(more, "Name");
  Click(more);
  Click(name);
  Press("a");
  display().PressKey(VK_MENU);
  display().HoldKeys({.alt = true});
  display().TypeKey('1');
  display().HoldKeys({});
  display().ReleaseKey(VK_MENU);
  Press("x");
  EXPECT_EQ(clicked, "Save ");
  EXPECT_EQ(edit->Text(), "x");
}

// Who holds Alt for a while and opens a list by it, say, types on.
TEST_F(RibbonKeyTipsTest, GoWithAnyOtherKeyWhileAltIsHeld) {
  display().PressKey(VK_MENU);
  display().HoldKeys({.alt = true});
  Application()->ProcessMessages();
  display().Advance(1000);
  Application()->ProcessMessages();
  EXPECT_NE(Tips(), "");
  display().TypeKey(VK_DOWN);
  display().HoldKeys({});
  display().ReleaseKey(VK_MENU);
  EXPECT_EQ(TipsAfter("2"), "");
  EXPECT_EQ(edit->Text(), "2");
}

TEST_F(RibbonKeyTipsTest, NumberTheQuickAccessToolbar) {
  while (quick->ItemLinks()->Count() < 46) Add(quick, "More");
  std::string tips = TipsAfter("<alt>");
  EXPECT_NE(tips.find("8 9 09 08 "), tips.npos) << tips;
  EXPECT_NE(tips.find(" 00 "), tips.npos) << tips;
  tips = TipsAfter("00");
  EXPECT_NE(tips.find(" 0X 0Y 0Z "), tips.npos) << tips;
  EXPECT_TRUE(tips.ends_with("0Z ")) << tips;
  EXPECT_TRUE(TipsAfter("<esc>").starts_with("H Y F 1 ")) << Tips();
}

TEST_F(RibbonKeyTipsTest, OpenAGroupFromTheQuickAccessToolbar) {
  ribbon->QuickAccessToolbar()->AddGroupButton(clipboard);
  ribbon->SetActiveTab(insert);
  EXPECT_EQ(TipsAfter("<alt>3"), "C O P ");
  EXPECT_EQ(TipsAfter("<esc>"), "H Y F 1 2 3 ");
  EXPECT_EQ(TipsAfter("3p"), "");
  EXPECT_EQ(clicked, "&Paste ");
}

TEST_F(RibbonKeyTipsTest, OpenTheApplicationMenu) {
  auto* menu = New<TdxBarApplicationMenu>(form);
  Add(menu, "&Exit")->OnClick = Do([this](TObject*) { clicked += "exit "; });
  auto* recent = Add<TdxBarSubItem>(menu, "&Recent");
  Add(recent, "&One");
  int closed = 0;
  menu->OnCloseUp = Do([&](TObject*) { ++closed; });
  ribbon->ApplicationButton()->SetMenu(menu);
  std::string tips;
  // The menu waits until it closes.
  const auto in = [&](int key) {
    display().WhenIdle([&, key] {
      tips += Tips() + "| ";
      display().TypeKey(key);
    });
  };
  for (const int key : {int{'R'}, int{VK_ESCAPE}, int{VK_ESCAPE}}) in(key);
  Press("<alt>f");
  EXPECT_EQ(tips, "E R | O | E R | ");
  EXPECT_EQ(Tips(), "H Y F 1 2 ");
  EXPECT_EQ(closed, 1);
  in('E');
  Press("f");
  EXPECT_EQ(clicked, "exit ");
  EXPECT_EQ(Tips(), "");
  EXPECT_EQ(closed, 2);
}

TEST_F(RibbonKeyTipsTest, LeaveALetterThatDoesNothingToTheForm) {
  auto* from = New<TEdit>(form);
  from->SetParent(form);
  auto* label = New<TLabel>(form);
  label->SetCaption("&From");
  label->SetFocusControl(from);
  label->SetParent(form);
  ribbon->ApplicationButton()->SetMenu(nullptr);
  display().PressKey(VK_MENU);
  Application()->ProcessMessages();
  Press("<%f>");
  display().ReleaseKey(VK_MENU);
  Application()->ProcessMessages();
  EXPECT_TRUE(from->Focused());
  EXPECT_EQ(TipsAfter("<alt>"), "H Y 1 2 ");
}

TEST_F(RibbonKeyTipsTest, AreTheTabsOwnUnlessTheyAreNumbers) {
  insert->SetKeyTip("1n");
  TdxRibbonContext* context = ribbon->Contexts()->AddContext();
  TdxRibbonTab* chart = AddTab("Chart");
  chart->SetKeyTip("jc");
  chart->SetContext(context);
  EXPECT_EQ(TipsAfter("<alt>"), "H Y F 1 2 ") << "the context is hidden";
  Press("<esc>");
  context->SetVisible(true);
  EXPECT_EQ(TipsAfter("<alt>"), "H Y JC F 1 2 ");
  Press("jc");
  EXPECT_EQ(ribbon->ActiveTab(), chart);
}

TEST_F(RibbonKeyTipsTest, StayWithWhatTheyBelongTo) {
  Press("<alt>");
  const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
      ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
  const int former = windows->Windows()[1]->Left();
  home->SetCaption("A longer caption");
  AddTab("View");
  Application()->ProcessMessages();
  EXPECT_EQ(Tips(), "H Y1 Y2 F 1 2 ");
  EXPECT_GT(windows->Windows()[1]->Left(), former + 30);
  form->SetLeft(form->Left() + 20);
  EXPECT_EQ(Tips(), "") << "the user has turned to the window's frame";
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

TEST_F(RibbonKeyTipsTest, GoWithCtrlF1AndAPress) {
  Press("<alt>");
  EXPECT_EQ(TipsAfter("<^f1>"), "");
  EXPECT_FALSE(ribbon->ShowTabGroups());
  Press("<^f1><alt><down>");
  EXPECT_TRUE(GetActiveBarControl());
  Press("<^f1>");
  EXPECT_FALSE(ribbon->ShowTabGroups());
  EXPECT_FALSE(GetActiveBarControl());
  Press("<^f1><alt>");
  ClickAt(form, 300, 300);
  EXPECT_EQ(Tips(), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

// A command, or what happens on the way to it, may take anything away.
TEST_F(RibbonKeyTipsTest, SurviveWhatCommandsDo) {
  TdxBarButton* cut = Button(clipboard, 0);
  cut->OnClick = Do([&](TObject*) { Free(cut); });
  Press("<alt>hc");
  EXPECT_EQ(cut, nullptr);
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(clipboard); });
  Press("<alt>ho");
  EXPECT_EQ(clipboard, nullptr);
  struct TTabEater : TObject {
    void Changing(TdxCustomRibbon*, TdxRibbonTab* tab, bool&) { Free(tab); }
  };
  const auto eater = MakeOwned<TTabEater>();
  ribbon->OnTabChanging = TdxRibbonTabChangingEvent::Of<&TTabEater::Changing>(eater.get());
  Press("<alt>y");
  EXPECT_EQ(ribbon->TabCount(), 1);
  ribbon->OnTabChanging = {};
  Press("<esc><esc>");
  Button(quick, 0)->OnClick = Do([&](TObject*) { Free(ribbon); });
  Press("<alt>1");
  EXPECT_EQ(ribbon, nullptr);
}

TEST_F(RibbonKeyTipsTest, SurviveTheForm) {
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { Free(form); });
  Press("<alt>hc");
  EXPECT_EQ(form, nullptr);
}

// --- Without letters ---

class RibbonArrowsTest : public RibbonKeyTipsTest {
 protected:
  std::string Selected() {
    auto* helper = GetBarNavigationController()->SelectedObject();
    if (!helper) return "";
    if (auto* item = Cast<TdxBarItemControl>(helper->OwnerObject())) return item->GetCaption();
    if (auto* tab = Cast<TdxRibbonTab>(helper->OwnerObject())) return tab->Caption();
    if (auto* bar = Cast<TdxBarControl>(helper->OwnerObject())) return bar->GetCaption();
    return IsRibbonButtonSelected(ribbon, RibbonPart::ApplicationButton) ? "(application)" : "?";
  }
  std::string After(std::string_view keys) {
    Press(keys);
    return Selected();
  }
};

TEST_F(RibbonArrowsTest, WalkAllOfTheRibbon) {
  EXPECT_EQ(After("<alt>"), "Home");
  EXPECT_EQ(After("<left>"), "(application)");
  EXPECT_EQ(After("<right>"), "Home");
  EXPECT_EQ(After("<right>"), "Insert");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_EQ(After("<down>"), "&Chart");
  EXPECT_EQ(After("<up>"), "Insert");
  EXPECT_EQ(After("<left><down>"), "&Cut");
  EXPECT_EQ(After("<enter>"), "");
  EXPECT_EQ(clicked, "&Cut ");
  EXPECT_EQ(After("<alt><down>"), "&Cut");
  EXPECT_EQ(After("<esc>"), "");
  Press("x");
  EXPECT_EQ(edit->Text(), "x");
}

TEST_F(RibbonArrowsTest, OpenWhatIsClosed) {
  ribbon->SetShowTabGroups(false);
  EXPECT_EQ(After("<alt>"), "(application)");
  EXPECT_EQ(After("<right>"), "Home");
  EXPECT_EQ(After("<right><enter>"), "&Chart");
  EXPECT_EQ(ribbon->ActiveTab(), insert);
  EXPECT_TRUE(ribbon->IsTabGroupsPopupShown());
  Press("<enter>");
  EXPECT_EQ(clicked, "&Chart ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  ribbon->SetShowTabGroups(true);

  TdxBar* wide = AddGroup(home, "With a caption that is so long that it has no room", {"One"});
  form->SetWidth(320);
  ribbon->SetActiveTab(home);
  EXPECT_EQ(After("<alt><down><right><right><right>"), wide->Caption());
  EXPECT_EQ(After("<enter>"), "One");
  EXPECT_EQ(After("<esc>"), wide->Caption());
  EXPECT_EQ(After("<up>"), "Home");
}

TEST_F(RibbonArrowsTest, EscLeavesTheMenuOfTheMark) {
  int helped = 0;
  struct THelp : TObject {
    void Click(TdxCustomRibbon*) { ++*count; }
    int* count = nullptr;
  };
  const auto help = MakeOwned<THelp>();
  help->count = &helped;
  ribbon->SetOnHelpButtonClick(TdxRibbonEvent::Of<&THelp::Click>(help.get()));
  Press("<alt><+tab>");
  const auto* mark = GetBarNavigationController()->SelectedObject();
  Press("<enter>");
  EXPECT_TRUE(GetActiveBarControl());
  Press("<esc>");
  EXPECT_FALSE(GetActiveBarControl());
  EXPECT_EQ(GetBarNavigationController()->SelectedObject(), mark);
  Press("<esc>");
  EXPECT_EQ(Selected(), "");
  Press("<alt><right><right>");
  EXPECT_TRUE(IsRibbonButtonSelected(ribbon, RibbonPart::HelpButton));
  Press("<enter>");
  EXPECT_EQ(helped, 1);
  EXPECT_EQ(Selected(), "");
}

TEST_F(RibbonArrowsTest, TabGoesRoundTheRibbon) {
  std::string way = After("<alt>");
  for (int i = 0; i < 9; ++i) way += " " + After("<tab>");
  EXPECT_EQ(way, "Home &Cut C&opy &Paste (application) Save Undo  Home &Cut");
  EXPECT_EQ(After("<+tab>"), "Home");
}

}  // namespace
