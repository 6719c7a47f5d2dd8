#include "FormText.h"
#include "RibbonTest.h"
#include "TFont.h"
#include "TPanel.h"
#include "TcxEventHandlerCollection.h"
#include "TdxBarSkinManager.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonStatusBar.h"

namespace {

class RibbonTabsTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    clipboard = AddGroup(home, "Clipboard", {"Cut", "Copy", "Paste"});
    insert = AddTab("Insert");
    pictures = AddGroup(insert, "Pictures", {"Chart"});
    view = AddTab("View");
    form->Show();
  }
  bool IsShown(TdxBar* bar) {
    return bar->Control() && bar->Control()->HandleAllocated() &&
           IsWindowVisible(bar->Control()->WindowHandle());
  }

  TdxRibbonTab* home = nullptr;
  TdxRibbonTab* insert = nullptr;
  TdxRibbonTab* view = nullptr;
  TdxBar* clipboard = nullptr;
  TdxBar* pictures = nullptr;
};

TEST_F(RibbonTabsTest, ShowsTheGroupsOfTheTabThatIsClicked) {
  int clicks = 0;
  Button(clipboard, 1)->OnClick = Do([&](TObject*) { ++clicks; });
  Click(Button(clipboard, 1));
  EXPECT_EQ(clicks, 1);
  ClickTab(insert);
  EXPECT_TRUE(insert->Active());
  EXPECT_TRUE(IsShown(pictures));
  EXPECT_FALSE(IsShown(clipboard));
}

// --- A tab that goes ---

class Refusal : public TObject {
 public:
  void Refuse(TdxCustomRibbon*, TdxRibbonTab* tab, bool& allow) {
    allow = false;
    if (freesNext) Free(tab);
  }
  bool freesNext = false;
};

TEST_F(RibbonTabsTest, ARefusalKeepsTheTabButNotOneThatGoes) {
  const auto refusal = MakeOwned<Refusal>();
  ribbon->OnTabChanging = TdxRibbonTabChangingEvent::Of<&Refusal::Refuse>(refusal.get());
  ClickTab(insert);
  EXPECT_TRUE(home->Active());
  home->SetVisible(false);
  EXPECT_TRUE(insert->Active()) << "a tab without a header cannot stay";
  Free(insert);
  EXPECT_TRUE(view->Active()) << "nor a dead one";
  home->SetVisible(true);
  insert = AddTab("Insert");
  refusal->freesNext = true;
  Free(view);
  EXPECT_EQ(ribbon->ActiveTab(), home) << "the handler has freed the one that was to follow";
}

TEST_F(RibbonTabsTest, TheNextTabWithAHeaderFollows) {
  TdxRibbonContext* context = ribbon->Contexts()->AddContext();
  insert->SetContext(context);
  Free(home);
  EXPECT_TRUE(view->Active()) << "the context is hidden";
  context->SetVisible(true);
  insert->SetActive(true);
  context->SetVisible(false);
  EXPECT_TRUE(view->Active());
  Free(view);
  EXPECT_EQ(ribbon->ActiveTab(), nullptr);
}

TEST_F(RibbonTabsTest, ATabThatBecomesActiveHasAHeader) {
  insert->SetContext(ribbon->Contexts()->AddContext());
  EXPECT_FALSE(insert->IsShown());
  insert->SetActive(true);
  EXPECT_TRUE(insert->IsShown());
}

TEST_F(RibbonTabsTest, ACommandHasNoKeyWhileItsTabIsHidden) {
  TdxRibbonContext* context = ribbon->Contexts()->AddContext();
  insert->SetContext(context);
  TdxBarButton* command = AddCommand(AddGroup(insert, "Table", {}), "Row ");
  command->SetShortCut(VK_F5);
  form->SetFocus();
  Press("<f5>");
  EXPECT_EQ(clicked, "");
  context->SetVisible(true);
  Press("<f5>");
  insert->SetVisible(false);
  Press("<f5>");
  EXPECT_EQ(clicked, "Row ");
}

TEST_F(RibbonTabsTest, ATabTakesItsToolbarsToAnotherRibbon) {
  TForm* second = MakeForm(500, 300);
  second->SetBounds(700, 40, 500, 300);
  auto* next = New<TdxCustomRibbon>(second);
  next->SetBarManager(manager);
  next->SetParent(second);
  second->Show();
  home->MoveToCollection(nullptr);
  EXPECT_TRUE(insert->Active());
  Free(ribbon);
  clipboard->SetCaption("Alone");
  home->MoveToCollection(next->Tabs());
  EXPECT_TRUE(home->Active());
  clipboard->SetCaption("Together");
  int clicks = 0;
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { ++clicks; });
  Application()->ProcessMessages();
  Click(Button(clipboard, 0));
  EXPECT_EQ(clicks, 1);
}

struct TTabEnder : TObject {
  void End(TdxCustomRibbon*) { Free(*tab); }
  TdxRibbonTab** tab = nullptr;
};

TEST_F(RibbonTabsTest, ATabMayEndOnItsWayToAnotherRibbon) {
  TForm* second = MakeForm(500, 300);
  auto* next = New<TdxCustomRibbon>(second);
  next->SetBarManager(manager);
  next->SetParent(second);
  const auto ender = MakeOwned<TTabEnder>();
  ender->tab = &home;
  ribbon->OnTabChanged = TdxRibbonEvent::Of<&TTabEnder::End>(ender.get());
  home->MoveToCollection(next->Tabs());
  EXPECT_EQ(home, nullptr);
  EXPECT_EQ(next->TabCount(), 0);
  EXPECT_TRUE(insert->Active());
}

// --- Toolbars as groups ---

TEST_F(RibbonTabsTest, TabsShareAToolbarUntilItDies) {
  view->Groups()->AddGroup()->SetToolBar(clipboard);
  EXPECT_EQ(clipboard->DockControl(), home->DockControl());
  view->SetActive(true);
  EXPECT_EQ(clipboard->DockControl(), view->DockControl());
  EXPECT_TRUE(IsShown(clipboard));
  Free(clipboard);
  EXPECT_EQ(home->Groups()->Count(), 0);
  EXPECT_EQ(view->Groups()->Count(), 0);
}

TEST_F(RibbonTabsTest, ARefusedToolbarLeavesTheGroupAsItWas) {
  TdxBar* tools = AddGroup(home, "Tools", {"Hammer"});
  TdxRibbonTabGroup* group = home->Groups()->Item(0);
  EXPECT_THROW(group->SetToolBar(tools), EdxRibbonException);
  EXPECT_EQ(group->ToolBar(), clipboard);
  EXPECT_TRUE(IsShown(clipboard));
  ribbon->QuickAccessToolbar()->SetToolbar(tools);
  EXPECT_EQ(home->Groups()->Count(), 1) << "it is a group no longer";
  EXPECT_THROW(group->SetToolBar(tools), EdxRibbonException);
}

TEST_F(RibbonTabsTest, AClickMayFreeWhatItStandsOn) {
  const std::function<void()> deeds[] = {[&] { Free(clipboard); }, [&] { Free(insert); },
                                         [&] { Free(ribbon); }};
  TdxBar* more = AddGroup(insert, "More", {"Button"});
  Button(clipboard, 0)->OnClick = Do([&](TObject*) { deeds[0](); });
  Click(Button(clipboard, 0));
  EXPECT_EQ(home->Groups()->Count(), 0);
  insert->SetActive(true);
  Button(pictures, 0)->OnClick = Do([&](TObject*) { deeds[1](); });
  Click(Button(pictures, 0));
  EXPECT_EQ(ribbon->TabCount(), 2);
  home->Groups()->AddGroup()->SetToolBar(more);
  home->SetActive(true);
  Button(more, 0)->OnClick = Do([&](TObject*) { deeds[2](); });
  Click(Button(more, 0));
  EXPECT_EQ(ribbon, nullptr);
}

// Whoever hears of another tab may close the form.
struct TCloser : TObject {
  void Close(TdxCustomRibbon*, TdxRibbonTab*, bool&) { Free(*form); }
  void CloseAfter(TdxCustomRibbon*) { Free(*form); }
  TForm** form = nullptr;
};

TEST_F(RibbonTabsTest, AFormMayCloseAsItsTabChanges) {
  const auto closer = MakeOwned<TCloser>();
  closer->form = &form;
  ribbon->OnTabChanging = TdxRibbonTabChangingEvent::Of<&TCloser::Close>(closer.get());
  ClickTab(insert);
  EXPECT_EQ(form, nullptr);
}
TEST_F(RibbonTabsTest, OrOnceItHasChanged) {
  const auto closer = MakeOwned<TCloser>();
  closer->form = &form;
  ribbon->OnTabChanged = TdxRibbonEvent::Of<&TCloser::CloseAfter>(closer.get());
  ClickTab(insert);
  EXPECT_EQ(form, nullptr);
}

// --- Stored forms ---

TEST_F(RibbonTabsTest, ComesBackFromAStoredForm) {
  form->SetName("Form");
  manager->SetName("Manager");
  ribbon->SetName("Ribbon");
  for (int i = 0; i < manager->ItemCount(); ++i) {
    manager->Item(i)->SetName("Item" + std::to_string(i));
    manager->Item(i)->SetCategory(manager->DefaultCategory());
  }
  TdxRibbonContext* context = ribbon->Contexts()->AddContext();
  context->SetCaption("Chart");
  context->SetVisible(true);
  view->SetContext(context);
  insert->SetActive(true);
  home->Groups()->Item(0)->SetCanCollapse(false);
  ribbon->SetRibbonSkinName("Silver");
  const std::string stored = DescribeForm(form);

  Free(form);

  form = MakeForm(640, 400);
  ReadForm(stored, form);
  form->Show();
  Application()->ProcessMessages();
  auto* read = static_cast<TdxCustomRibbon*>(form->FindComponent("Ribbon"));
  ASSERT_EQ(read->TabCount(), 3);
  EXPECT_EQ(read->RibbonSkinName(), "Silver");
  TdxRibbonTab* first = read->Tabs()->Item(0);
  EXPECT_EQ(first->Caption(), "Home");
  EXPECT_FALSE(first->Groups()->Item(0)->CanCollapse());
  EXPECT_EQ(first->Groups()->Item(0)->ToolBar()->Caption(), "Clipboard");
  EXPECT_EQ(read->Tabs()->Item(2)->Context(), read->Contexts()->Item(0));
  EXPECT_EQ(read->ActiveTab(), read->Tabs()->Item(1));
  EXPECT_TRUE(IsShown(read->ActiveTab()->Groups()->Item(0)->ToolBar()));
}

// --- Its look ---

TEST_F(RibbonTabsTest, GroupsFollowTheirFont) {
  const TSize before{clipboard->Control()->Width(), ribbon->Height()};
  ribbon->Fonts()->Group()->SetHeight(-24);
  EXPECT_GT(clipboard->Control()->Width(), before.cx + 10);
  EXPECT_GT(ribbon->Height(), before.cy + 20);
  EXPECT_EQ(ribbon->Fonts()->AssignedFonts(), TdxRibbonAssignedFonts{afGroup});
}

TEST_F(RibbonTabsTest, KeepsTheSkinThatItPaintsWith) {
  TdxCustomBarSkin* skin = BarSkinManager()->FindSkin(ribbon->RibbonSkinName());
  EXPECT_FALSE(BarSkinManager()->RemoveSkin(skin));
  EXPECT_TRUE(skin->IsLocked());
  Free(ribbon);
  EXPECT_FALSE(skin->IsLocked());
}

TEST_F(RibbonTabsTest, ItsToolbarsStayWithTheirManager) {
  TdxBar* quick = AddBar("Quick");
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  TForm* otherForm = MakeForm(500, 300);
  ribbon->SetBarManager(New<TdxBarManager>(otherForm));
  Application()->ProcessMessages();
  EXPECT_FALSE(quick->DockControl());
  EXPECT_FALSE(clipboard->DockControl());
  ribbon->SetBarManager(manager);
  Application()->ProcessMessages();
  EXPECT_EQ(quick->DockControl(), ribbon->QuickAccessToolbar()->DockControl());
  EXPECT_TRUE(IsShown(quick));
  EXPECT_TRUE(IsShown(clipboard));
}

TEST_F(RibbonTabsTest, ItsManagerForgetsItWhenItGoes) {
  const int others = manager->SystemFontHandlers()->Count() - 1;
  Free(ribbon);
  EXPECT_EQ(manager->SystemFontHandlers()->Count(), others);
  EXPECT_EQ(manager->WriteIniFileHandlers()->Count(), 0);
}

// Toolbars stay with their manager.
TEST_F(RibbonTabsTest, ATabCanMoveToARibbonWithAnotherManager) {
  TdxRibbonTab* tab = AddTab("Guest");
  TdxBar* group = AddGroup(tab, "Group", {"One", "Two"});
  TForm* otherForm = MakeForm(500, 300);
  auto* otherManager = New<TdxBarManager>(otherForm);
  auto* other = New<TdxCustomRibbon>(otherForm);
  other->SetBarManager(otherManager);
  other->SetParent(otherForm);
  form->Show();
  otherForm->Show();
  for (int i = 0; i < 2; ++i) {
    tab->MoveToCollection(other->Tabs());
    other->SetActiveTab(tab);
    Application()->ProcessMessages();
    EXPECT_EQ(tab->Ribbon(), other);
    EXPECT_EQ(group->BarManager(), manager);
    EXPECT_FALSE(group->DockControl());
    tab->MoveToCollection(ribbon->Tabs());
    ribbon->SetActiveTab(tab);
    Application()->ProcessMessages();
    EXPECT_EQ(group->DockControl(), tab->DockControl());
    EXPECT_TRUE(group->Control() && IsWindowVisible(group->Control()->WindowHandle()));
  }
  tab->MoveToCollection(other->Tabs());
  Free(otherForm);
  EXPECT_EQ(ribbon->TabCount(), 3);
}

TEST_F(RibbonTabsTest, ARibbonEndsAsAWholeThoughAHandlerRaises) {
  struct TRaiser : TObject {
    void Raise(TdxBarManager*, TdxBar*) { throw Exception("no"); }
  };
  const auto raiser = MakeOwned<TRaiser>();
  auto* statusBar = New<TdxRibbonStatusBar>(form);
  statusBar->SetParent(form);
  statusBar->SetRibbon(ribbon);
  manager->OnBarDockingStyleChange = TdxBarEvent::Of<&TRaiser::Raise>(raiser.get());
  manager->OnBarVisibleChange = manager->OnBarDockingStyleChange;
  expectErrors = true;
  Free(ribbon);
  EXPECT_FALSE(errors.empty());
  EXPECT_FALSE(statusBar->Ribbon());
  manager->OnBarDockingStyleChange = {};
  manager->OnBarVisibleChange = {};
}

// The form's OnCreate may scroll a list to its end, or make what its OnResize uses: that comes with
// the window.
TEST_F(RibbonTabsTest, ItsFormHasItsLayoutBeforeItIsShown) {
  Free(form);
  form = New<TForm>(Application());
  ReadForm(R"(F: TForm {
    ClientWidth = 500  ClientHeight = 400
    Bars: TdxBarManager {
      Edit: TdxBar { Visible = True  ItemLinks = < { ItemName = "Copy" } > }
      Quick: TdxBar { Visible = True  ItemLinks = < { ItemName = "Copy" } > }
      Copy: TdxBarLargeButton { Caption = "Copy" }
    }
    Ribbon: TdxCustomRibbon {
      BarManager = Bars  QuickAccessToolbar.Toolbar = Quick
      Home: TdxRibbonTab { Caption = "Home"  Groups = < { ToolBar = Edit } > }
    }
    Rest: TPanel { Align = alClient }
  })",
           form);
  EXPECT_FALSE(form->HandleAllocated());
  const auto* const rest = As<TPanel>(form->FindComponent("Rest"));
  const int height = rest->Height();
  form->Show();
  Application()->ProcessMessages();
  EXPECT_EQ(rest->Height(), height);
}

// Its docks came before it, and lie below it all the same.
TEST_F(RibbonTabsTest, ABannerStaysAboveIt) {
  for (const char* places : {"", "Top = 0"}) {
    Free(form);
    form = New<TForm>(Application());
    ReadForm(std::string("F: TForm { ClientWidth = 500 ClientHeight = 400 "
                         "Bars: TdxBarManager { } "
                         "Banner: TPanel { Align = alTop Height = 40 } "
                         "News: TPanel { Align = alTop Height = 20 } "
                         "Ribbon: TdxCustomRibbon { BarManager = Bars ") +
                 places + " } Below: TPanel { Align = alTop Height = 30 Top = 300 } }",
             form);
    form->Show();
    Application()->ProcessMessages();
    const auto top = [&](const char* name) {
      return As<TControl>(form->FindComponent(name))->Top();
    };
    EXPECT_EQ(top("Banner"), 0);
    EXPECT_EQ(top("News"), 40);
    EXPECT_EQ(top("Ribbon"), 60);
    EXPECT_GT(top("Below"), 60);
  }
}

}  // namespace
