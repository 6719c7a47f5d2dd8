#include "Input.h"
#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TCustomEdit.h"
#include "TcxTextEdit.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarEdit.h"
#include "TdxRibbonCollapsedGroupPopupBarControl.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"

namespace {

class GroupsFitTest : public RibbonTest {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    home = AddTab("Home");
    for (const char* caption : {"Satellites of today", "Transponders of today"})
      groups.push_back(
          AddGroup(home, caption, {"Sort by frequency and symbol rate", "Remove doubles", "Add"}));
    form->Show();
  }
  void SetWidth(int width) {
    form->SetWidth(width);
    Application()->ProcessMessages();
  }
  TdxRibbonGroupBarControl* Group(int index) {
    return static_cast<TdxRibbonGroupBarControl*>(
        groups.at(static_cast<std::size_t>(index))->Control());
  }
  const TdxRibbonGroupsDockControlViewInfo& ViewInfo() { return home->DockControl()->ViewInfo(); }

  TdxRibbonTab* home = nullptr;
  std::vector<TdxBar*> groups;
};

// What gave way first comes back last, and at each width the ribbon looks the same either way.
TEST_F(GroupsFitTest, GroupsGiveWayStepByStep) {
  for (int i = 0; i < 3; ++i)
    groups.push_back(AddGroup(home, "More " + std::to_string(i), {"Some text", "Other"}));
  std::map<int, std::vector<TRect>> places;
  const auto look = [&] {
    std::vector<TRect> look;
    for (std::size_t i = 0; i < groups.size(); ++i)
      look.push_back(Group(static_cast<int>(i))->BoundsRect());
    return look;
  };
  int former = INT_MAX;
  for (int width = 900; width >= 300; width -= 7) {
    SetWidth(width);
    EXPECT_LE(ViewInfo().GetTotalWidth(), former);
    former = ViewInfo().GetTotalWidth();
    const int room = ribbon->GroupsSite()->Width() - 6;
    EXPECT_EQ(ViewInfo().HasRightScrollButton(), former > room) << "at " << width;
    places[width] = look();
  }
  for (const auto& [width, there] : places) {
    SetWidth(width);
    EXPECT_EQ(look(), there) << "at " << width;
  }
}

struct TWitness : TObject {
  void Collapsed(TdxCustomRibbon*, TdxRibbonTab*, TdxRibbonTabGroup* group) {
    seen += "-" + group->ToolBar()->Caption().substr(0, 1);
  }
  void Expanded(TdxCustomRibbon*, TdxRibbonTab*, TdxRibbonTabGroup* group) {
    seen += "+" + group->ToolBar()->Caption().substr(0, 1);
  }
  std::string seen;
};

TEST_F(GroupsFitTest, ACollapsedGroupOpensBelow) {
  const auto witness = MakeOwned<TWitness>();
  ribbon->OnTabGroupCollapsed =
      TdxRibbonTabGroupNotifyEvent::Of<&TWitness::Collapsed>(witness.get());
  ribbon->OnTabGroupExpanded = TdxRibbonTabGroupNotifyEvent::Of<&TWitness::Expanded>(witness.get());
  SetWidth(310);
  ASSERT_TRUE(Group(1)->IsCollapsed());
  int clicks = 0;
  Button(groups[1], 1)->OnClick = Do([&](TObject*) { ++clicks; });
  const TPoint middle = Group(1)->ClientToScreen({20, 30});
  ClickAt(middle);
  ASSERT_TRUE(Is<TdxRibbonCollapsedGroupPopupBarControl>(Group(1)->ChildBar()));
  ClickAt(middle);
  EXPECT_EQ(Group(1)->ChildBar(), nullptr) << "the same press closes it";
  ClickAt(middle);
  const TRect item = ScreenRect(ControlOf(Button(groups[1], 1), 1));
  ClickAt({item.Left + 10, item.Top + 10});
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(Group(1)->ChildBar(), nullptr);
  EXPECT_EQ(Group(1)->MarkState(), msNormal);
  SetWidth(640);
  EXPECT_EQ(witness->seen, "-T+T");
  for (int i = 0; i < 3; ++i) Button(groups[0], i)->SetCaption(std::string(40, 'W'));
  Application()->ProcessMessages();
  EXPECT_EQ(witness->seen, "-T+T-T") << "other items leave it no room";
  for (int i = 0; i < 3; ++i) Button(groups[0], i)->SetCaption("Add");
  Application()->ProcessMessages();
  home->Groups()->Item(1)->SetCanCollapse(false);
  SetWidth(310);
  EXPECT_FALSE(Group(1)->IsCollapsed());
}

// Also after a command in it has got another caption.
TEST_F(GroupsFitTest, TheOpenedGroupHasRoomForItsCaptions) {
  SetWidth(310);
  ClickAt(Group(1)->ClientToScreen({20, 30}));
  TCustomdxBarControl* popup = Group(1)->ChildBar();
  ASSERT_TRUE(popup);
  const auto lacking = [&] {
    int most = 0;
    for (int i = 0; i < 3; ++i) {
      TdxBarItemControl* control = ControlOf(Button(groups[1], i), 1);
      most = std::max(most, control->TextWidth(control->GetCaption()) - control->Bounds().Width());
    }
    return most;
  };
  EXPECT_LE(lacking(), 0);
  EXPECT_TRUE(MatchesPicture(Picture(popup), "ui/ribbon/groups/opened.png"));
  const int width = popup->Width();
  Press("<down>");
  Button(groups[1], 0)->SetCaption("Sort by frequency, symbol rate and polarization");
  Application()->ProcessMessages();
  ASSERT_EQ(Group(1)->ChildBar(), popup);
  EXPECT_GT(popup->Width(), width);
  EXPECT_LE(lacking(), 0);
}

TEST_F(GroupsFitTest, AMenuCanBeLarge) {
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(32, 32);
  glyph->Canvas()->Brush()->SetColor(clGreen);
  glyph->Canvas()->FillRect({2, 2, 30, 30});
  auto* markers = Add<TdxBarSubItem>(groups[1], "Markers of the day");
  markers->SetLargeGlyph(glyph.get());
  Add(markers, "Set");
  auto* plain = Add<TdxBarSubItem>(groups[1], "Plain");
  Add(plain, "Set");
  SetWidth(900);
  EXPECT_EQ(ControlOf(markers)->ViewInfo()->GetViewLevel(), ivlLargeIconWithText);
  Click(markers);
  ASSERT_TRUE(IsOpen(markers));
  EXPECT_TRUE(MatchesPicture(Picture(form), "ui/ribbon/groups/submenu.png"));
  Press("<esc>");
  markers->GetLink(0)->SetViewLevels({ivlSmallIconWithText, ivlSmallIcon});
  EXPECT_EQ(ControlOf(markers)->ViewInfo()->GetViewLevel(), ivlSmallIconWithText);
}

TEST_F(GroupsFitTest, AButtonInTheCaptionOpensADialog) {
  int clicks = 0;
  TdxBarCaptionButton* button = groups[1]->CaptionButtons()->Add();
  button->SetOnClick(Do([&](TObject*) { ++clicks; }));
  Application()->ProcessMessages();
  const auto middle = [&]() -> TPoint {
    const TRect window = GetWindowRect(Group(1)->WindowHandle());
    return {window.Left + (button->Rect.Left + button->Rect.Right) / 2,
            window.Top + (button->Rect.Top + button->Rect.Bottom) / 2};
  };
  ClickAt(middle());
  EXPECT_EQ(clicks, 1);
  button->SetEnabled(false);
  ClickAt(middle());
  EXPECT_EQ(clicks, 1);
  button->SetEnabled(true);
  SetWidth(1200);
  const int width = Group(1)->Width();
  for (int i = 0; i < 9; ++i) groups[1]->CaptionButtons()->Add()->SetOnClick(button->OnClick());
  EXPECT_GT(Group(1)->Width(), width) << "there is room for all";
  // Another one slides below the mouse.
  MoveTo(middle());
  display().PressButton();
  Application()->ProcessMessages();
  Free(button);
  Release();
  EXPECT_EQ(clicks, 1);
}

TEST_F(GroupsFitTest, AClickInTheOpenedGroupMayFreeAll) {
  SetWidth(310);
  Button(groups[1], 1)->OnClick = Do([&](TObject*) { Free(form); });
  ClickAt(Group(1)->ClientToScreen({20, 30}));
  const TRect item = ScreenRect(ControlOf(Button(groups[1], 1), 1));
  ClickAt({item.Left + 10, item.Top + 10});
  EXPECT_EQ(form, nullptr);
}

TEST_F(GroupsFitTest, AFieldInACollapsedGroupIsOutOfSight) {
  auto* name = New<TEdit>(form);
  name->SetBounds(0, 0, 90, 22);
  Add<TdxBarControlContainerItem>(groups[1], "Name")->SetControl(name);
  auto* own = Add<TdxBarEdit>(groups[1], "Own");
  SetWidth(900);
  ASSERT_FALSE(Group(1)->IsCollapsed());
  EXPECT_TRUE(IsWindowVisible(name->WindowHandle()));
  Click(own);
  Press("a");
  SetWidth(310);
  ASSERT_TRUE(Group(1)->IsCollapsed());
  EXPECT_FALSE(IsWindowVisible(name->WindowHandle()));
  EXPECT_TRUE(GetWindowRect(GetFocus()).IsEmpty()) << "nor does the toolbar's own cover the group";
  SetWidth(900);
  EXPECT_TRUE(IsWindowVisible(name->WindowHandle()));
  Press("b");
  EXPECT_EQ(own->CurText(), "ab");
}

TEST_F(GroupsFitTest, AStretchedFieldShrinksWithItsColumn) {
  SetWidth(900);
  auto* name = New<TcxTextEdit>(form);  // its height is its own
  name->SetWidth(60);
  TdxBar* bar = AddGroup(home, "Search", {"Among those of today"});
  auto* item = Add<TdxBarControlContainerItem>(bar, "Name");
  item->SetAlign(TdxBarItemAlign::iaClient);
  item->SetControl(name);
  Application()->ProcessMessages();
  EXPECT_GT(name->Width(), 60);
  Button(bar, 0)->SetCaption("All");
  Application()->ProcessMessages();
  EXPECT_EQ(name->Width(), 60);
}

// The groups stay open above the form until he is done.
TEST_F(GroupsFitTest, WhoTypesInAGroupGoesOnWhileTheRibbonIsMinimized) {
  auto* document = New<TEdit>(form);
  document->SetParent(form);
  document->SetBounds(10, 300, 100, 22);
  document->SetFocus();
  auto* own = Add<TdxBarEdit>(groups[0], "Own");
  SetWidth(900);
  Click(own);
  Press("a");
  for (const bool isShown : {false, true, false}) {
    Press("<^f1>");
    EXPECT_EQ(ribbon->ShowTabGroups(), isShown);
    Press("b");
  }
  EXPECT_EQ(own->CurText(), "abbb");
  Press("<enter>");
  EXPECT_EQ(own->Text(), "abbb");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  Press("c");
  EXPECT_EQ(document->Text(), "c");
}

}  // namespace
