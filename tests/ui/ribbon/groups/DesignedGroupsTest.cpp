#include "BarLookups.h"
#include "FormText.h"
#include "LinkEntries.h"
#include "ReferencePicture.h"
#include "RibbonTest.h"
#include "TdxBarDesignController.h"
#include "TdxBarPopupMenu.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonPopupMenu.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

// What a designer is offered for a command, where it stands in rows and has sizes.
class DesignedGroupsTest : public RibbonTest {
 protected:
  struct Designer : TComponent {
    static void Open(TComponent* component) { (component->*&Designer::SetDesigning)(true); }
  };
  void SetUp() override {
    RibbonTest::SetUp();
    group = AddGroup(AddTab("Home"), "Clipboard", {"Paste", "Copy"});
    Application()->ProcessMessages();
    Designer::Open(manager);
    link = group->ItemLinks()->Item(1);
    GetBarDesignController()->SelectObject(link);
    menu = New<TdxBarPopupMenu>(form);
  }
  TdxBarItem* Find(TdxBarItemLinks* entries, const std::string& caption) {
    for (int i = 0; i < entries->Count(); ++i)
      if (entries->Item(i)->Caption() == caption) return entries->Item(i)->Item();
    return nullptr;
  }
  // Through its menus.
  void Choose(std::initializer_list<const char*> captions) {
    menu->ItemLinks()->Clear();
    FillWithLinkActions(menu->ItemLinks(), link);
    TdxBarItemLinks* entries = menu->ItemLinks();
    TdxBarItem* entry = nullptr;
    for (const char* caption : captions) {
      entry = Find(entries, caption);
      ASSERT_TRUE(entry) << caption;
      entries = entry->GetItemLinks();
    }
    entry->ExecuteClick();
  }

  TdxBar* group = nullptr;
  TdxBarItemLink* link = nullptr;
  TdxBarPopupMenu* menu = nullptr;
};

TEST_F(DesignedGroupsTest, PlaceAndSizesOfACommandAreChosen) {
  Choose({"&Position", "ipContinuesRow"});
  EXPECT_EQ(link->Position(), ipContinuesRow);
  Choose({"ButtonG&roup", "bgpStart"});
  EXPECT_EQ(link->ButtonGroup(), bgpStart);
  Choose({"ButtonG&roup", "Ungroup"});
  EXPECT_EQ(link->ButtonGroup(), bgpNone);
  Choose({"Dis&tributed"});
  EXPECT_FALSE(link->Distributed());
  Choose({"View&Levels", "ivlSmallIcon"});
  EXPECT_EQ(link->ViewLevels(), (kRealViewLevels - TdxBarItemViewLevels{ivlSmallIcon}));
  Choose({"View&Levels", "ivlSmallIconWithText ONLY"});
  EXPECT_EQ(link->ViewLevels(), TdxBarItemViewLevels{ivlSmallIconWithText});
  Choose({"View&Levels", "All"});
  EXPECT_EQ(link->ViewLevels(), kRealViewLevels);
  EXPECT_FALSE(Find(menu->ItemLinks(), "Defa&ult style"));
  EXPECT_FALSE(Find(menu->ItemLinks(), "&Most recently used"));
}

TEST_F(DesignedGroupsTest, SelectedCommandsBecomeOneGroupOfButtons) {
  TdxBarItemLinks* links = group->ItemLinks();
  for (const char* caption : {"Cut", "Clear"}) Add(group, caption);
  for (const int i : {3, 2}) GetBarDesignController()->SelectObject(links->Item(i), soAdd);
  const auto positions = [&] {
    std::vector<TdxBarButtonGroupPosition> all;
    for (int i = 0; i < links->Count(); ++i) all.push_back(links->Item(i)->ButtonGroup());
    return all;
  };
  Choose({"ButtonG&roup", "Group"});
  EXPECT_EQ(positions(), (std::vector{bgpNone, bgpStart, bgpMember, bgpMember}));
  Choose({"ButtonG&roup", "Ungroup"});
  EXPECT_EQ(positions(), (std::vector{bgpNone, bgpNone, bgpNone, bgpNone}));
}

TEST_F(DesignedGroupsTest, TabsAndGroupsAreAdded) {
  Designer::Open(ribbon);
  TdxRibbonTab* home = ribbon->Tabs()->Item(0);
  const auto choose = [&](TPoint at, const char* caption) {
    display().Advance(1000);
    display().MoveMouse(at);
    display().Click(at, 2);
    Application()->ProcessMessages();
    ASSERT_TRUE(GetActiveBarControl()) << caption;
    TdxBarItem* entry = Find(GetActiveBarControl()->ItemLinks(), caption);
    ASSERT_TRUE(entry) << caption;
    ClickAt(Middle(entry));
  };
  choose(TabPlace(home), "Add Tab");
  ASSERT_EQ(ribbon->Tabs()->ItemCount(), 2);
  TdxRibbonTab* added = ribbon->Tabs()->Item(1);
  EXPECT_EQ(added->Caption(), added->Name());
  choose(TabPlace(added), "Add Group With Toolbar");
  EXPECT_TRUE(added->Active());
  ASSERT_EQ(added->Groups()->Count(), 1);
  const TdxBars* bars = manager->Bars();
  EXPECT_EQ(added->Groups()->Item(0)->ToolBar(), bars->Item(bars->ItemCount() - 1));
  TdxRibbonGroupsDockControl* dock = added->DockControl();
  choose(dock->ClientToScreen({dock->Width() - 10, 20}), "Add Empty Group");
  EXPECT_EQ(added->Groups()->Count(), 2);

  auto* group =
      static_cast<TdxRibbonGroupBarControl*>(added->Groups()->Item(0)->ToolBar()->Control());
  const TRect window = GetWindowRect(group->WindowHandle());
  const TPoint selector{window.Left + 10, window.Bottom - 10};
  ClickAt(selector);
  EXPECT_TRUE(MatchesPicture(Picture(ribbon), "ui/ribbon/groups/designed.png"));
  choose(selector, "Delete Group");
  EXPECT_EQ(added->Groups()->Count(), 1);
  display().Click(TabPlace(added), 2);
  Application()->ProcessMessages();
  EXPECT_TRUE(MatchesPicture(Picture(GetActiveBarControl()), "ui/ribbon/groups/design.png"));
  choose(TabPlace(added), "Delete Tab");
  EXPECT_EQ(ribbon->Tabs()->ItemCount(), 1);
  EXPECT_TRUE(home->Active());
}

TEST_F(DesignedGroupsTest, DelDeletesWhatIsSelectedAndGoesOnToTheNext) {
  Designer::Open(ribbon);
  TdxRibbonTab* home = ribbon->Tabs()->Item(0);
  TdxRibbonTab* view = AddTab("View");
  AddGroup(home, "Font", {"Bold", "Italic"});
  Application()->ProcessMessages();
  const auto selected = [] { return GetBarDesignController()->LastSelectedObject(); };
  ClickAt(TabPlace(view));
  EXPECT_EQ(selected(), view);
  EXPECT_TRUE(MatchesPicture(Picture(ribbon), "ui/ribbon/groups/selected-tab.png"));
  Press("<del>");
  ASSERT_EQ(ribbon->Tabs()->ItemCount(), 1);
  EXPECT_EQ(selected(), home);

  const TRect window = GetWindowRect(group->Control()->WindowHandle());
  ClickAt({window.Left + 10, window.Bottom - 10});
  EXPECT_EQ(selected(), home->Groups()->Item(0));
  Press("<del>");
  ASSERT_EQ(home->Groups()->Count(), 1);
  EXPECT_EQ(selected(), home->Groups()->Item(0));

  TdxBarItemLinks* font = home->Groups()->Item(0)->ToolBar()->ItemLinks();
  GetBarDesignController()->SelectObject(font->Item(1));
  Press("<del>");
  ASSERT_EQ(font->Count(), 1);
  EXPECT_EQ(selected(), font->Item(0));
}

TEST_F(DesignedGroupsTest, OnlyTheQuickAccessToolbarTakesAButtonForAGroup) {
  const auto offers = [&](TdxBarItemLink* of) {
    menu->ItemLinks()->Clear();
    GetBarDesignController()->SelectObject(of);
    FillWithLinkActions(menu->ItemLinks(), of);
    return Find(menu->ItemLinks(), "Add Gro&upButton");
  };
  EXPECT_FALSE(offers(link));
  TdxBar* quick = AddBar("Quick");
  ribbon->QuickAccessToolbar()->SetToolbar(quick);
  TdxBarItem* entry = offers(quick->ItemLinks()->AddItem(link->Item()));
  ASSERT_TRUE(entry);
  entry->ExecuteClick();
  ASSERT_EQ(quick->ItemLinks()->Count(), 2);
  EXPECT_EQ(quick->ItemLinks()->Item(1)->Caption(), "GroupButton");
}

TEST_F(DesignedGroupsTest, ANewRibbonBeginsWithATab) {
  TForm* designed = MakeForm(400, 300);
  Designer::Open(designed);
  auto* bars = New<TdxBarManager>(designed);
  auto* made = New<TdxCustomRibbon>(designed);
  EXPECT_EQ(made->BarManager(), bars);
  ASSERT_EQ(made->Tabs()->ItemCount(), 1);
  EXPECT_EQ(made->Tabs()->Item(0)->Caption(), made->Tabs()->Item(0)->Name());
  made->SetName("Made");
  EXPECT_EQ(made->Tabs()->Item(0)->Caption(), "MadeTab1");
  auto* menu = New<TdxRibbonPopupMenu>(designed);
  EXPECT_EQ(menu->Ribbon(), made);
  Free(menu);
  made->SetParent(designed);
  const std::string text = DescribeForm(designed);
  TForm* read = MakeForm(400, 300);
  Designer::Open(read);
  ReadForm(text, read);
  auto* copy = Cast<TdxCustomRibbon>(read->FindComponent("Made"));
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->Tabs()->ItemCount(), 1);
}

class BesideGroupsTest : public RibbonTest {};

TEST_F(BesideGroupsTest, NoMenuOffersToHideThem) {
  TdxRibbonTab* tab = AddTab("Home");
  AddGroup(tab, "Clipboard", {"Paste"});
  Application()->ProcessMessages();
  const TRect dock = tab->DockControl()->ClientRect();
  display().Click(tab->DockControl()->ClientToScreen({dock.Right - 10, 20}), 2);
  Application()->ProcessMessages();
  EXPECT_FALSE(GetActiveBarControl());
}

}  // namespace
