#include "BarHints.h"
#include "InOneUpdate.h"
#include "RibbonTest.h"
#include "TcxDateEdit.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarEdit.h"
#include "TdxBarScreenTipRepository.h"
#include "TdxRibbonController.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTabsViewInfo.h"
#include "TdxRibbonViewInfo.h"

namespace {

class RibbonMouseTest : public RibbonTest {
 protected:
  void AddTabs(int count) {
    for (int i = 0; i < count; ++i) AddTab("Transponders " + std::to_string(i));
    form->Show();
  }
  TPoint Middle(RibbonPart part) {
    const TRect rect = ribbon->ViewInfo().GetButtonBounds(part);
    return ribbon->ClientToScreen({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2});
  }
  // The mouse rests there long enough for a hint.
  bool HasHint(TPoint place) {
    MoveTo(form->ClientToScreen({300, 300}));
    display().Advance(2000);
    Application()->ProcessMessages();
    MoveTo(place);
    display().Advance(1100);
    Application()->ProcessMessages();
    return GetBarHints()->IsShown();
  }
  TdxRibbonTab* Tab(int index) { return ribbon->Tabs()->Item(index); }
  TdxRibbonTabsViewInfo& Row() { return ribbon->ViewInfo().Tabs(); }
};

TEST_F(RibbonMouseTest, TheTabBelowTheMouseIsHot) {
  AddTabs(3);
  TdxBar* bar = AddGroup(Tab(0), "Group", {"Button"});
  MoveTo(TabPlace(Tab(1)));
  EXPECT_TRUE(Tab(1)->IsHot());
  BarsTest::MoveTo(Button(bar, 0));
  EXPECT_FALSE(Tab(1)->IsHot());
  MoveTo(TabPlace(Tab(1)));
  EXPECT_TRUE(Tab(1)->IsHot());
  MoveTo(form->ClientToScreen({300, 300}));
  display().Advance(200);
  Application()->ProcessMessages();
  EXPECT_FALSE(Tab(1)->IsHot());
}

TEST_F(RibbonMouseTest, TheWheelWalksTheTabsToTheirEnds) {
  AddTabs(3);
  AddGroup(Tab(1), "Group", {"Button"});
  MoveTo(TabPlace(Tab(0)));
  const auto turn = [this](int notches) {
    display().Wheel(120 * notches);
    Application()->ProcessMessages();
    return ribbon->ActiveTab()->PositionInCollection();
  };
  EXPECT_EQ(turn(1), 0);
  EXPECT_EQ(turn(-1), 1);
  MoveTo(ribbon->ClientToScreen({20, 60}));
  EXPECT_EQ(turn(-1), 2) << "over the groups, too";
  EXPECT_EQ(turn(-1), 2);
  ribbon->SetShowTabGroups(false);
  MoveTo(TabPlace(Tab(0)));
  EXPECT_EQ(turn(1), 2) << "not while it is minimized";
}

TEST_F(RibbonMouseTest, ARefusedEntryHoldsBackTheWheel) {
  AddTabs(2);
  auto* day = New<TcxDateEdit>(form);
  day->SetTop(250);
  day->SetParent(form);
  day->SetFocus();
  Press("<^a>31.31.");
  expectErrors = true;
  MoveTo(TabPlace(Tab(0)));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(ribbon->ActiveTab(), Tab(0));
  EXPECT_FALSE(errors.empty());
}

TEST_F(RibbonMouseTest, ATabRowWithoutRoomScrolls) {
  AddTabs(25);
  EXPECT_EQ(Row().ScrollPosition(), 0);
  EXPECT_TRUE(Row().LeftScrollButton().IsEmpty());
  MoveTo(Middle(RibbonPart::TabScrollRight));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(Row().ScrollPosition(), 14);
  display().Advance(460);
  Application()->ProcessMessages();
  EXPECT_GT(Row().ScrollPosition(), 14) << "it goes on while the button is held";
  Release();
  const int stopped = Row().ScrollPosition();
  display().Advance(200);
  Application()->ProcessMessages();
  EXPECT_EQ(Row().ScrollPosition(), stopped);
  EXPECT_FALSE(Row().LeftScrollButton().IsEmpty());
  Tab(24)->SetActive(true);
  EXPECT_TRUE(Row().RightScrollButton().IsEmpty()) << "the active tab is seen";
  form->SetWidth(1270);
  Application()->ProcessMessages();
  EXPECT_EQ(Row().Find(Tab(0))->Bounds().Left, Row().Bounds().Left);
}

TEST_F(RibbonMouseTest, TheActiveTabIsSeenHoweverItBecameActive) {
  AddTabs(25);
  form->Hide();
  Tab(24)->SetActive(true);
  form->Show();
  EXPECT_TRUE(Row().RightScrollButton().IsEmpty());
  InOneUpdate(ribbon, [this] { Tab(0)->SetActive(true); });
  EXPECT_TRUE(Row().LeftScrollButton().IsEmpty());
  for (int i = 0; i < 25; ++i) Tab(i)->SetVisible(false);
  EXPECT_TRUE(Row().RightScrollButton().IsEmpty()) << "there is nothing to scroll";
}

TEST_F(RibbonMouseTest, GroupsWithoutRoomScroll) {
  AddTabs(1);
  for (int i = 0; i < 4; ++i) {
    AddGroup(Tab(0), "Group " + std::to_string(i), {"Sort by frequency", "Remove doubles"});
    Tab(0)->Groups()->Item(i)->SetCanCollapse(false);
  }
  form->SetWidth(320);
  Application()->ProcessMessages();
  const auto& groups = Tab(0)->DockControl()->ViewInfo();
  ASSERT_TRUE(groups.HasRightScrollButton());
  const TRect right = ribbon->ViewInfo().GetButtonBounds(RibbonPart::GroupsScrollRight);
  const TRect site = ribbon->ViewInfo().GroupsDockControlSiteBounds();
  ClickAt(ribbon->ClientToScreen({right.Left + 5, site.Top + 40}));
  EXPECT_EQ(groups.ScrollPosition(), -10);
  EXPECT_TRUE(groups.HasLeftScrollButton());
  form->SetWidth(700);
  Application()->ProcessMessages();
  EXPECT_EQ(groups.ScrollPosition(), 0);
}

TEST_F(RibbonMouseTest, TabsWithCutCaptionsHaveHints) {
  AddTabs(5);
  EXPECT_FALSE(HasHint(TabPlace(Tab(1))));
  form->SetWidth(320);
  Application()->ProcessMessages();
  EXPECT_TRUE(HasHint(TabPlace(Tab(1))));
  Free(Tab(1));
  display().Advance(200);
  Application()->ProcessMessages();
  EXPECT_FALSE(GetBarHints()->IsShown());
}

struct THelper : TObject {
  void Help(TdxCustomRibbon* sender) {
    Free(sender);
    isAsked = true;
  }
  bool isAsked = false;
};

TEST_F(RibbonMouseTest, TheHelpButtonIsThereForItsEvent) {
  AddTabs(2);
  EXPECT_TRUE(ribbon->ViewInfo().GetButtonBounds(RibbonPart::HelpButton).IsEmpty());
  const auto helper = MakeOwned<THelper>();
  ribbon->SetOnHelpButtonClick(TdxRibbonEvent::Of<&THelper::Help>(helper.get()));
  const TPoint button = Middle(RibbonPart::HelpButton);
  EXPECT_FALSE(HasHint(button));
  auto* tips = New<TdxBarScreenTipRepository>(form);
  ribbon->SetHelpButtonScreenTip(tips->Items()->Add());
  EXPECT_TRUE(HasHint(button));
  Free(tips);
  EXPECT_EQ(ribbon->HelpButtonScreenTip(), nullptr);
  ribbon->SetBarManager(nullptr);  // help needs no bars
  ClickAt(button);
  EXPECT_TRUE(helper->isAsked);
  ribbon = nullptr;
}

TEST_F(RibbonMouseTest, WhatItsButtonsOpenFindsTheTextOfAField) {
  struct TOpener : TObject {
    void Open(TdxCustomRibbon*, bool& isHandled) {
      isHandled = true;
      found = name->Text();
    }
    void OpenGroup(TObject*) { found = name->Text(); }
    TdxBarEdit* name;
    std::string found;
  };
  AddTabs(1);
  TdxBar* group = AddGroup(Tab(0), "Group", {"Button"});
  TdxBar* quick = AddBar("Quick");
  Add(quick, "Undo");
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  const auto opener = MakeOwned<TOpener>();
  opener->name = Add<TdxBarEdit>(group, "Name");
  ribbon->OnApplicationButtonClick =
      TdxRibbonApplicationButtonClickEvent::Of<&TOpener::Open>(opener.get());
  TdxBarCaptionButton* corner = group->CaptionButtons()->Add();
  corner->SetOnClick(TNotifyEvent::Of<&TOpener::OpenGroup>(opener.get()));
  Application()->ProcessMessages();
  const TRect window = GetWindowRect(group->Control()->WindowHandle());
  const TPoint places[] = {
      Middle(RibbonPart::ApplicationButton),
      {window.Left + corner->Rect.Left + 3, window.Top + corner->Rect.Top + 3}};
  for (const TPoint place : places) {
    opener->found = "nobody asked";
    Click(opener->name);
    Press("<^a>Astra");
    ClickAt(place);
    EXPECT_EQ(opener->found, "Astra");
  }
}

TEST_F(RibbonMouseTest, AFormThatIsTooSmallHidesTheRibbon) {
  AddTabs(2);
  const int height = ribbon->Height();
  form->SetHeight(249);
  EXPECT_EQ(ribbon->Height(), 0);
  form->SetHeight(250);
  EXPECT_EQ(ribbon->Height(), height);
  form->SetWidth(299);
  EXPECT_EQ(ribbon->Height(), 0);
}

TEST_F(RibbonMouseTest, AScreenTipNeedsNoHintBesideIt) {
  AddTabs(1);
  TdxBarButton* button = Button(AddGroup(Tab(0), "Group", {"Button"}), 0);
  Application()->ProcessMessages();
  button->SetHint("");
  EXPECT_FALSE(HasHint(BarsTest::Middle(button)));
  button->SetScreenTip(New<TdxBarScreenTipRepository>(form)->Items()->Add());
  EXPECT_TRUE(HasHint(BarsTest::Middle(button)));
}

TEST_F(RibbonMouseTest, WhatIsHiddenHasNoHint) {
  AddTabs(2);
  TdxBar* group = AddGroup(Tab(0), "Group", {"Button"});
  const TPoint button = BarsTest::Middle(Button(group, 0));
  EXPECT_TRUE(HasHint(button));
  MoveTo(form->ClientToScreen({300, 300}));
  display().Advance(2000);
  Application()->ProcessMessages();
  MoveTo(button);
  ribbon->SetShowTabGroups(false);
  display().Advance(1100);
  Application()->ProcessMessages();
  EXPECT_FALSE(GetBarHints()->IsShown());
}

TEST_F(RibbonMouseTest, AGroupThatShrinksLeavesTheMouse) {
  TdxRibbonTab* tab = AddTab("Wide");
  TdxBar* group = AddGroup(
      tab, "Group", {"A command with a caption that is wider than the form will be", "Another"});
  AddGroup(tab, "Other", {"A long caption, too", "And one more"});
  form->SetWidth(640);
  form->Show();
  ribbon->SetActiveTab(tab);
  Application()->ProcessMessages();
  const TRect item = ScreenRect(ControlOf(Button(group, 0)));
  MoveTo({item.Right - 4, item.Top + 8});
  ASSERT_TRUE(group->Control()->GetSelectedControl());
  form->SetWidth(320);
  Application()->ProcessMessages();
  ASSERT_LT(GetWindowRect(group->Control()->WindowHandle()).Right, item.Right - 4);
  EXPECT_FALSE(group->Control()->GetSelectedControl());
}

}  // namespace
