#include "FormText.h"
#include "Format.h"
#include "InOneUpdate.h"
#include "Input.h"
#include "RowBalance.h"
#include "TButton.h"
#include "TCustomEdit.h"
#include "TabsFixture.h"
#include "TdxStream.h"
#include "Text.h"

namespace {

class TabControlTest : public TabsFixture {
 protected:
  void Watch(TcxTabControl* tabs) {
    tabs->OnChange = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
    tabs->OnChanging = TcxTabChangingEvent::Of<&TWatcher::Changing>(watcher);
    tabs->OnCanClose = TcxPCCanCloseEvent::Of<&TWatcher::Changing>(watcher);
  }
};

TEST_F(TabControlTest, TheMouseOpensTabs) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  Watch(tabs);
  EXPECT_EQ(tabs->TabIndex(), 0) << "the first one, silently";
  ClickTab(tabs, 1);
  EXPECT_EQ(tabs->TabIndex(), 1);
  EXPECT_EQ(watcher->Changes, 1);
  EXPECT_FALSE(tabs->Focused()) << "only a click on the open tab takes the focus";
  ClickTab(tabs, 1);
  EXPECT_TRUE(tabs->Focused());
  tabs->Tabs()->Tabs(2)->SetEnabled(false);
  ClickTab(tabs, 2);
  EXPECT_EQ(tabs->TabIndex(), 1) << "disabled";
  tabs->SetTabIndex(2);
  EXPECT_EQ(tabs->TabIndex(), 2) << "by code it opens";
  watcher->Allows = false;
  ClickTab(tabs, 0);
  EXPECT_EQ(tabs->TabIndex(), 2) << "refused";
  EXPECT_EQ(watcher->Changes, 2);
}

TEST_F(TabControlTest, KeysOpenTabs) {
  TcxTabControl* tabs = Make({"&A", "&B", "&C", "&D"});
  tabs->SetFocus();
  const auto opens = [&](const char* keys, int index) {
    Press(keys);
    EXPECT_EQ(tabs->TabIndex(), index) << keys;
  };
  tabs->Tabs()->Tabs(1)->SetEnabled(false);
  opens("<right>", 2);
  opens("<down><right>", 3);
  opens("<^tab>", 0);
  opens("<^+tab>", 3);
  opens("<home>", 0);
  opens("<end><left>", 2);
  opens("<%A>", 0);
  opens("<%B>", 0);
  tabs->SetTabPosition(tpLeft);
  opens("<up>", 2);  // the row runs upwards
}

// Enter in a field clicks the form's button, and a tab that is marked only while the tabs have the
// focus.
TEST_F(TabControlTest, TabsLikeButtonsHaveAMark) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  tabs->SetStyle(pcsButtons);
  auto* button = New<TButton>(form);
  button->SetParent(form);
  button->SetBounds(400, 200, 50, 25);
  button->SetDefault(true);
  button->OnClick = TNotifyEvent::Of<&TWatcher::Changed>(watcher);
  auto* edit = New<TEdit>(form);
  edit->SetParent(tabs);
  edit->SetBounds(20, 50, 80, 22);
  tabs->SetFocus();
  Press("<right><right>");
  EXPECT_EQ(tabs->FocusedTab(), 2);
  EXPECT_EQ(tabs->TabIndex(), 0);
  edit->SetFocus();
  Press("<enter>");
  EXPECT_EQ(tabs->TabIndex(), 0);
  EXPECT_EQ(watcher->Changes, 1);
  tabs->SetFocus();
  Press("<enter>");
  EXPECT_EQ(tabs->TabIndex(), 2);
  EXPECT_EQ(watcher->Changes, 1);
  Press("<left><space>");
  EXPECT_EQ(tabs->TabIndex(), 1);

  // Pressed here, released elsewhere: nothing.
  const TRect tab = tabs->VisibleTabBounds(0);
  display().MoveMouse(tabs->ClientToScreen({tab.Left + 5, tab.Top + 5}));
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->PressedTab(), 0);
  display().MoveMouse(tabs->ClientToScreen({200, 80}));
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->TabIndex(), 1);
  ClickTab(tabs, 0);
  EXPECT_EQ(tabs->TabIndex(), 0);
}

TEST_F(TabControlTest, OneTabShowsTheFocus) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  tabs->SetStyle(pcsButtons);
  tabs->SetMultiLine(true);
  tabs->SetFocus();
  Press("<right>");
  const PixelImage seen = Picture(tabs);
  tabs->Invalidate();
  EXPECT_EQ(seen.pixels, Picture(tabs).pixels);
}

TEST_F(TabControlTest, TheMarkStaysWithItsTab) {
  TcxTabControl* tabs = Make({"A", "B", "C", "D"});
  tabs->SetStyle(pcsButtons);
  tabs->SetFocus();
  Press("<right><right>");
  tabs->Tabs()->Delete(1);
  Press("<enter>");
  EXPECT_EQ(tabs->Tabs()->Get(tabs->TabIndex()), "C");
  Press("<right>");
  tabs->Tabs()->Tabs(2)->SetEnabled(false);
  Press("<enter>");
  EXPECT_EQ(tabs->Tabs()->Get(tabs->TabIndex()), "C");
  tabs->SetStyle(pcsTabs);
  EXPECT_EQ(tabs->FocusedTab(), -1);
}

TEST_F(TabControlTest, SeveralTabsCanBeMarked) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  const auto marked = [&] {
    std::string all;
    for (int i = 0; i < 3; ++i)
      if (tabs->Tabs()->Tabs(i)->Selected()) all += tabs->Tabs()->Get(i);
    return all;
  };
  const auto click = [&](int i) {
    const TRect tab = tabs->VisibleTabBounds(i);
    ClickAt(tabs, tab.Left + 8, tab.Top + 8, {.control = true});
  };
  tabs->Tabs()->Tabs(2)->SetSelected(true);
  EXPECT_EQ(marked(), "") << "not in this style";
  tabs->SetStyle(pcsButtons);
  tabs->SetMultiSelect(true);
  click(1);
  click(2);
  EXPECT_EQ(marked(), "BC");
  click(1);
  EXPECT_EQ(marked(), "C");
  EXPECT_EQ(tabs->TabIndex(), 0);
  click(0);
  EXPECT_EQ(tabs->TabIndex(), -1);
  ClickTab(tabs, 1);
  EXPECT_EQ(marked(), "");
  EXPECT_EQ(tabs->TabIndex(), 1);
}

TEST_F(TabControlTest, HotTabsFollowTheMouse) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  const auto hotAt = [&](int i) {
    const TRect tab = tabs->VisibleTabBounds(i);
    display().MoveMouse(tabs->ClientToScreen({tab.Left + 8, tab.Top + 8}));
    Application()->ProcessMessages();
    return tabs->HotTab();
  };
  EXPECT_EQ(hotAt(1), 1);
  EXPECT_EQ(hotAt(2), 2);
  tabs->Tabs()->Tabs(1)->SetEnabled(false);
  EXPECT_EQ(hotAt(1), -1);
  hotAt(2);
  display().MoveMouse(form->ClientToScreen({450, 250}));
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->HotTab(), -1);
  tabs->LookAndFeel()->SetNativeStyle(false);
  EXPECT_EQ(hotAt(2), -1) << "the other looks only on request";
  tabs->SetHotTrack(true);
  EXPECT_EQ(hotAt(2), 2);
}

TEST_F(TabControlTest, ARowThatIsTooLongScrolls) {
  for (const TcxTabPosition side : {tpTop, tpBottom, tpLeft, tpRight}) {
    SCOPED_TRACE(static_cast<int>(side));
    TcxTabControl* tabs = MakeMany(10, 200);
    tabs->SetTabPosition(side);
    const auto state = [&](TcxPCNavigatorButton button) {
      return tabs->NavigatorButtonState(button);
    };
    const bool isReversed = tabs->IsReversed();
    const TcxPCNavigatorButton back = isReversed ? nbBottomRight : nbTopLeft;
    const TcxPCNavigatorButton on = isReversed ? nbTopLeft : nbBottomRight;
    ASSERT_TRUE(tabs->NavigatorButtons().Has(nbTopLeft));
    EXPECT_EQ(state(back), nbsDisabled);
    ClickButton(tabs, on);
    EXPECT_EQ(tabs->FirstPaintedTab(), 1);
    for (int i = 0; i < 12; ++i) ClickButton(tabs, on);
    EXPECT_EQ(state(on), nbsDisabled);
    EXPECT_EQ(tabs->VisibleTabBounds(9), tabs->TabBounds(9)) << "the last one is whole";
    tabs->SetTabIndex(1);
    EXPECT_EQ(tabs->FirstPaintedTab(), 1);
    tabs->SetTabIndex(7);
    EXPECT_EQ(tabs->VisibleTabBounds(7), tabs->TabBounds(7));

    const int size = tabs->GetSizeForAllTabs();
    tabs->IsVertical() ? tabs->SetHeight(size - 1) : tabs->SetWidth(size - 1);
    EXPECT_FALSE(tabs->NavigatorButtons().IsEmpty());
    tabs->IsVertical() ? tabs->SetHeight(size) : tabs->SetWidth(size);
    EXPECT_TRUE(tabs->NavigatorButtons().IsEmpty());
    EXPECT_EQ(tabs->FirstPaintedTab(), 0);
    Free(tabs);
  }
}

TEST_F(TabControlTest, ATabThatOpensDuringAnUpdateIsSeenAfterIt) {
  TcxTabControl* tabs = MakeMany(3);
  tabs->Tabs()->BeginUpdate();
  for (int i = 0; i < 20; ++i) tabs->Tabs()->Insert(0, "New and long");
  tabs->SetTabIndex(15);
  tabs->Tabs()->Delete(0);
  tabs->Tabs()->EndUpdate();
  EXPECT_EQ(tabs->TabIndex(), 14);
  EXPECT_EQ(tabs->VisibleTabBounds(14), tabs->TabBounds(14));
}

TEST_F(TabControlTest, AHeldArrowGoesOnUntilTheEndOrTheMouseIsTakenAway) {
  TcxTabControl* tabs = MakeMany(40, 200);
  const TRect arrow = tabs->Painter()->GetNavigatorButtonBounds(nbBottomRight);
  const auto hold = [&] {
    display().MoveMouse(tabs->ClientToScreen({arrow.Left + 5, arrow.Top + 5}));
    display().PressButton();
    Application()->ProcessMessages();
  };
  const auto wait = [&](int milliseconds) {
    display().Advance(milliseconds);
    Application()->ProcessMessages();
  };
  hold();
  EXPECT_EQ(tabs->FirstPaintedTab(), 1);
  wait(310);
  EXPECT_EQ(tabs->FirstPaintedTab(), 2);
  wait(150);
  wait(150);
  EXPECT_EQ(tabs->FirstPaintedTab(), 4);
  tabs->Perform(WM_CANCELMODE);
  wait(1000);
  EXPECT_EQ(tabs->FirstPaintedTab(), 4);
  display().ReleaseButton();
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->NavigatorButtonState(nbBottomRight), nbsHot);
  display().MoveMouse(tabs->ClientToScreen({50, 8}));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->FirstPaintedTab(), 5);
  display().MoveMouse(tabs->ClientToScreen({50, 80}));
  display().Wheel(-120);
  Application()->ProcessMessages();
  EXPECT_EQ(tabs->FirstPaintedTab(), 5) << "the page has the wheel";
}

TEST_F(TabControlTest, AMenuHasAllTabsThatCanBeOpened) {
  TcxTabControl* tabs = Make({"&Zoo", "B", "A&nt", "Hidden", "Grey"});
  Watch(tabs);
  tabs->Tabs()->Tabs(3)->SetVisible(false);
  tabs->Tabs()->Tabs(4)->SetEnabled(false);
  tabs->SetOptions(tabs->Options() + TcxPCOptions{pcoGoDialog, pcoSort});
  display().WhenIdle([&] { display().TypeText(u"n"); });
  ClickButton(tabs, nbGoDialog);
  EXPECT_EQ(tabs->TabIndex(), 2);
  // Sorted without the marks: Ant, B, Zoo.
  display().WhenIdle([&] {
    display().TypeKey(VK_DOWN);
    display().TypeKey(VK_DOWN);
    display().TypeKey(VK_RETURN);
  });
  ClickButton(tabs, nbGoDialog);
  EXPECT_EQ(tabs->TabIndex(), 1);
  EXPECT_EQ(watcher->Changes, 2);
  EXPECT_NE(tabs->NavigatorButtonState(nbGoDialog), nbsPressed);
  // A click on the button closes it, and does not open it again.
  display().WhenIdle([&] {
    const TRect r = tabs->Painter()->GetNavigatorButtonBounds(nbGoDialog);
    display().Click(tabs->ClientToScreen({r.Left + 5, r.Top + 5}));
  });
  ClickButton(tabs, nbGoDialog);
  Application()->ProcessMessages();
  // Tabs that go meanwhile do not lead to another one.
  display().WhenIdle([&] {
    tabs->Tabs()->Delete(0);
    display().TypeText(u"n");
  });
  ClickButton(tabs, nbGoDialog);
  EXPECT_EQ(tabs->Tabs()->Get(tabs->TabIndex()), "A&nt");
  const TRect tab = tabs->TabBounds(0);
  tabs->SetHideTabs(true);
  EXPECT_EQ(tabs->IndexOfTabAt(tab.Left + 5, tab.Top + 5), -1);
}

TEST_F(TabControlTest, TheOpenTabCanBeClosed) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  Watch(tabs);
  tabs->SetOptions({pcoCloseButton});
  tabs->SetTabIndex(1);
  watcher->Allows = false;
  ClickButton(tabs, nbClose);
  EXPECT_EQ(tabs->Tabs()->Count(), 3);
  watcher->Allows = true;
  ClickButton(tabs, nbClose);
  EXPECT_EQ(tabs->Tabs()->Count(), 2);
  EXPECT_EQ(tabs->Tabs()->Get(tabs->TabIndex()), "C");
  // The handler closes it itself: no other tab goes in its place.
  watcher->Act = [&] {
    if (tabs->Tabs()->Count() == 2) tabs->Tabs()->Delete(1);
  };
  ClickButton(tabs, nbClose);
  EXPECT_EQ(tabs->Tabs()->Text(), "A\r\n");
}

TEST_F(TabControlTest, TheOpenTabStaysOpenWhenOthersComeAndGo) {
  TcxTabControl* tabs = Make({"A", "B", "C", "D"});
  tabs->SetTabIndex(2);
  Watch(tabs);
  const auto open = [&] { return tabs->Tabs()->Get(tabs->TabIndex()); };
  tabs->Tabs()->Insert(0, "New");
  EXPECT_EQ(open(), "C");
  tabs->Tabs()->Delete(1);
  EXPECT_EQ(open(), "C");
  tabs->Tabs()->Move(0, 3);
  EXPECT_EQ(open(), "C");
  tabs->Tabs()->Move(tabs->TabIndex(), 0);
  EXPECT_EQ(open(), "C");
  tabs->Tabs()->Exchange(0, 3);
  EXPECT_EQ(open(), "C");
  tabs->SetTabIndex(1);
  tabs->Tabs()->SetText("1\r\n2\r\n3\r\n");
  EXPECT_EQ(open(), "2") << "the number stays when all are new";
  tabs->Tabs()->SetText("New\r\n1\r\n2\r\n");
  EXPECT_EQ(open(), "2");
  EXPECT_EQ(watcher->Changes, 1);
  tabs->Tabs()->Clear();
  EXPECT_EQ(tabs->TabIndex(), -1);
}

TEST_F(TabControlTest, WhereTheLastTabGoesInAnUpdateTheOneBeforeItIsOpen) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  tabs->SetTabIndex(2);
  InOneUpdate(tabs->Tabs(), [&] {
    tabs->Tabs()->Delete(2);
    EXPECT_EQ(tabs->TabIndex(), 1);
    tabs->Tabs()->Add("New");
  });
  EXPECT_EQ(tabs->TabIndex(), 1);
}

// As by a field that is left, and by whose text the tabs are sorted.
TEST_F(TabControlTest, APressIsForTheTabThatOneHasSeen) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  tabs->OnMouseDown = {form, [](TObject*, TObject* sender, TMouseButton, TShiftState, int, int) {
                         static_cast<TcxTabControl*>(sender)->Tabs()->SetText("New\nA\nB\nC\n");
                       }};
  ClickTab(tabs, 1);
  EXPECT_EQ(tabs->Tabs()->Get(tabs->TabIndex()), "B");
}

TEST_F(TabControlTest, RefusalsAndMistakesAreTold) {
  TcxTabControl* tabs = Make({"A", "B", "C"});
  const auto message = [](auto call) -> std::string {
    try {
      call();
    } catch (const EdxException& e) {
      return e.Message();
    }
    return "nothing";
  };
  EXPECT_EQ(message([&] { (void)tabs->Tabs()->Get(5); }),
            "TcxTabs.Get: Tab's index (5) out of bounds");
  EXPECT_EQ(message([&] { tabs->Tabs()->Insert(4, "X"); }),
            "TcxTabs.Insert: Tab's index (4) out of bounds");
  EXPECT_EQ(message([&] { (void)tabs->VisibleTab(3); }),
            "TcxTabs.GetVisibleTab: TabVisibleIndex (3) must be between 0 and 2");
  tabs->SetTabIndex(7);
  tabs->SetTabIndex(-2);
  tabs->SetStyle(99);
  tabs->SetImageBorder(-1);
  EXPECT_EQ(tabs->TabIndex(), 0);
  EXPECT_EQ(tabs->Style(), 0);
  EXPECT_EQ(tabs->ImageBorder(), 0);
}

TEST_F(TabControlTest, RowsAreFullAndTheOpenOneIsBesideThePage) {
  for (const TcxTabPosition side : {tpTop, tpBottom, tpLeft, tpRight}) {
    SCOPED_TRACE(static_cast<int>(side));
    TcxTabControl* tabs = MakeMany(12, 260);
    tabs->SetHeight(260);
    tabs->SetTabPosition(side);
    tabs->SetMultiLine(true);
    ASSERT_GT(tabs->RowCount(), 1);
    const bool isNear = side == tpTop || side == tpLeft;
    for (const int open : {0, 11, 5}) {
      tabs->SetTabIndex(open);
      EXPECT_EQ(tabs->RowOfTab(open), isNear ? tabs->RowCount() - 1 : 0);
      TRect page = tabs->GetDisplayRect();
      InflateRect(page, 2, 2);
      for (int i = 0; i < 12; ++i) {
        TRect common;
        if (i != open) {
          EXPECT_FALSE(IntersectRect(common, tabs->TabBounds(i), page)) << i;
        }
        for (int j = 0; j < i; ++j)
          if (i != open && j != open) {
            EXPECT_FALSE(IntersectRect(common, tabs->TabBounds(i), tabs->TabBounds(j))) << i << j;
          }
      }
    }
    tabs->SetScrollOpposite(true);
    tabs->SetTabIndex(isNear ? 0 : 11);
    EXPECT_EQ(tabs->TabsAreaRowCount(), isNear ? 1 : tabs->RowCount() - 1);
    tabs->SetRotate(true);
    Application()->ProcessMessages();
    Free(tabs);
  }
}

TEST_F(TabControlTest, WithoutRoomNothingIsPainted) {
  TcxTabControl* tabs = MakeMany(5);
  for (const bool multiLine : {false, true})
    for (const bool rotate : {false, true})
      for (const int size : {0, 1, 3, 20, 300}) {
        tabs->SetRotate(rotate);
        tabs->SetMultiLine(multiLine);
        for (const TcxTabPosition side : {tpTop, tpBottom, tpLeft, tpRight}) {
          tabs->SetTabPosition(side);
          tabs->SetBounds(10, 10, size, size);
          Application()->ProcessMessages();
          tabs->SetTabIndex((tabs->TabIndex() + 1) % 5);
          Application()->ProcessMessages();
        }
      }
}

TEST(RowBalanceTest, CostsAreExact) {
  RowCostChange change;
  change.Subtract(5000);
  change.Add(5000);
  change.Add(0);
  EXPECT_EQ(change.Sign(), 1);
  change.Subtract(1);
  EXPECT_EQ(change.Sign(), -1);
  change.Add(0);
  EXPECT_EQ(change.Sign(), 0) << "two rows cost as much as one with a free pixel more";
}

TEST(RowBalanceTest, RowsBecomeEquallyFull) {
  const std::vector<int> lengths(9, 300);
  const auto rows = BalanceRows({{0, 7}, {8, 8}}, lengths, 0, 2400);
  EXPECT_EQ(rows, (std::vector<TabRow>{{0, 3}, {4, 8}}));
}

TEST_F(TabControlTest, FormsStoreCaptionsAndSettings) {
  TcxTabControl* tabs = Make({"A", "B"});
  tabs->SetName("Stored");
  tabs->SetTabIndex(1);
  tabs->SetTabPosition(tpLeft);
  tabs->TabSlants()->SetKind(skCutCorner);
  const std::string text = DescribeForm(tabs);
  for (const char* line : {"ClientRectLeft = ", "TabIndex = 1", "TabPosition = tpLeft",
                           "TabSlants.Kind = skCutCorner", "Tabs.Strings"})
    EXPECT_NE(text.find(line), std::string::npos) << line << "\n" << text;
  tabs->SetName("");
  auto* copy = New<TcxTabControl>(form);
  ReadForm(text, copy);
  EXPECT_EQ(copy->Tabs()->Text(), "A\r\nB\r\n");
  EXPECT_EQ(copy->TabIndex(), 1);
  EXPECT_EQ(copy->GetDisplayRect(), tabs->GetDisplayRect());
}

}  // namespace
