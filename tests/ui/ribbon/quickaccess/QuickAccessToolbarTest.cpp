#include "QuickAccessTest.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TdxBarEditControl.h"
#include "TdxRibbonQuickAccessGroupButton.h"

namespace {

using QuickAccessToolbarTest = QuickAccessTest;

TEST_F(QuickAccessToolbarTest, ACommandIsAddedByItsMenuAndRemovedAgain) {
  int clicks = 0;
  TdxBarButton* cut = Button(clipboard, 0);
  cut->OnClick = Do([&](TObject*) { ++clicks; });
  RightClickAt(Middle(cut));
  EXPECT_EQ(Entries(), (std::vector<std::string>{
                           "&Add Cut to Quick Access Toolbar", "&More Commands...",
                           "&Show Quick Access Toolbar Below the Ribbon", "Mi&nimize the Ribbon"}));
  Choose("&Add Cut to Quick Access Toolbar");
  ASSERT_EQ(quick->ItemLinks()->Count(), 2);
  ClickAt(MiddleOf(quick->ItemLinks()->Item(1)));
  EXPECT_EQ(clicks, 1);

  RightClickAt(Middle(cut));
  EXPECT_FALSE(Entry("&Add Cut to Quick Access Toolbar")->Item()->Enabled()) << "it is there";
  Press("<esc>");
  RightClickAt(MiddleOf(quick->ItemLinks()->Item(1)));
  Choose("&Remove from Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 1);
  EXPECT_EQ(cut->LinkCount(), 1);
}

TEST_F(QuickAccessToolbarTest, AGroupStandsThereAsAButtonThatShowsIt) {
  RightClickAt(CaptionOf(clipboard));
  Choose("&Add to Quick Access Toolbar");
  ASSERT_TRUE(Toolbar().HasGroupButton(clipboard));
  TdxBarItemLink* link = quick->ItemLinks()->Item(1);
  EXPECT_EQ(link->Caption(), "Clipboard");
  int clicks = 0;
  TdxBarButton* copy = Button(clipboard, 1);
  copy->OnClick = Do([&](TObject*) { ++clicks; });
  ClickAt(MiddleOf(link));
  ASSERT_TRUE(link->Control()->IsDroppedDown());
  ClickAt(MiddleOf(link));
  EXPECT_FALSE(link->Control()->IsDroppedDown()) << "the same press does not open it again";
  ClickAt(MiddleOf(link));
  ASSERT_EQ(copy->LinkCount(), 2) << "the popup has links of its own";
  ClickAt(MiddleOf(copy->GetLink(1)));
  EXPECT_EQ(clicks, 1);
  EXPECT_FALSE(link->Control()->IsDroppedDown());
  EXPECT_EQ(copy->LinkCount(), 1);

  RightClickAt(MiddleOf(link));
  Choose("&Remove from Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 1);
  EXPECT_FALSE(manager->ItemByName("QAT" + clipboard->Name())) << "the item goes, too";
}

TEST_F(QuickAccessToolbarTest, ItsMarkComesAndGoesWithTheEntriesOfItsMenu) {
  Application()->ProcessMessages();
  const PixelImage before = Picture(ribbon);
  const int width = Bar()->Width();
  const TdxRibbonPopupMenuItems items = ribbon->PopupMenuItems();
  ribbon->SetPopupMenuItems({});
  Application()->ProcessMessages();
  EXPECT_LT(Bar()->Width(), width);
  EXPECT_NE(Picture(ribbon).pixels, before.pixels);
  ribbon->SetPopupMenuItems(items);
  Application()->ProcessMessages();
  EXPECT_EQ(Picture(ribbon).pixels, before.pixels);
}

TEST_F(QuickAccessToolbarTest, FieldsStandApart) {
  for (int i = 0; i < 2; ++i) Add<TdxBarEdit>(quick, "Field");
  Application()->ProcessMessages();
  const auto place = [&](int index) {
    return static_cast<TdxBarEditControl*>(quick->ItemLinks()->Item(index)->Control())
        ->GetEditRectInBar();
  };
  EXPECT_LT(place(1).Right, place(2).Left);
}

TEST_F(QuickAccessToolbarTest, AGroupsButtonLooksLikeTheGroup) {
  TdxBarItemLink* link = Toolbar().AddGroupButton(clipboard);
  Application()->ProcessMessages();
  const TPoint middle = MiddleOf(link);
  const auto glyph = MakeOwned<TBitmap>();
  glyph->SetSize(16, 16);
  glyph->Canvas()->Brush()->SetColor(clRed);
  glyph->Canvas()->FillRect({0, 0, 16, 16});
  glyph->Canvas()->SetPixels(0, 15, clWhite);  // the transparent one
  clipboard->SetGlyph(glyph.get());
  clipboard->SetCaption("Scissors");
  Application()->ProcessMessages();
  EXPECT_EQ(display().Screen().Row(middle.Y)[middle.X] & 0xFFFFFF, 0xFF0000U);
  EXPECT_EQ(link->Caption(), "Scissors");
}

TEST_F(QuickAccessToolbarTest, TheMarkOpensWhatPeopleChooseFrom) {
  ClickMark();
  EXPECT_EQ(Entries(), (std::vector<std::string>{
                           "Customize Quick Access Toolbar", "Save", "&More Commands...",
                           "&Show Quick Access Toolbar Below the Ribbon", "Mi&nimize the Ribbon"}));
  ClickMark();
  EXPECT_FALSE(GetActiveBarControl()) << "the same press does not open it again";
  ClickMark();
  const int tabsTop = ribbon->ViewInfo().GetTabsRowBounds().Top;
  Choose("&Show Quick Access Toolbar Below the Ribbon");
  EXPECT_LT(ribbon->ViewInfo().GetTabsRowBounds().Top, tabsTop);
  EXPECT_GT(Bar()->ClientToScreen({}).Y, ScreenRect(ControlOf(Button(clipboard, 0))).Bottom);
  ClickMark();
  Choose("Save");
  EXPECT_FALSE(quick->ItemLinks()->Item(0)->Visible());
  ClickMark();
  Choose("Save");
  EXPECT_TRUE(quick->ItemLinks()->Item(0)->Visible());
}

TEST_F(QuickAccessToolbarTest, WithoutTheToolbarTheMenuHasNoEntriesForIt) {
  Toolbar().SetVisible(false);
  RightClickAt(Middle(Button(clipboard, 0)));
  EXPECT_EQ(Entries(), (std::vector<std::string>{"&More Commands...", "Mi&nimize the Ribbon"}));
  Choose("Mi&nimize the Ribbon");
  EXPECT_FALSE(ribbon->ShowTabGroups());
}

TEST_F(QuickAccessToolbarTest, WhatDoesNotFitIsBehindTheMark) {
  form->SetWidth(400);
  for (int i = 0; i < 20; ++i) Add(quick, "Command " + std::to_string(i));
  Application()->ProcessMessages();
  TdxBarItemLink* last = quick->ItemLinks()->Item(20);
  ASSERT_TRUE(last->ItemRect().IsEmpty());
  EXPECT_LE(Bar()->GetMarkRectOnScreen().Right, ribbon->ClientToScreen({ribbon->Width(), 0}).X);
  int clicks = 0;
  last->Item()->OnClick = Do([&](TObject*) { ++clicks; });
  ClickMark();
  ASSERT_EQ(last->Item()->LinkCount(), 2);
  ClickAt(MiddleOf(last->Item()->GetLink(1)));
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(last->Item()->LinkCount(), 1);
  ClickMark();
  RightClickAt(MiddleOf(last->Item()->GetLink(1)));
  Choose("&Remove from Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 20);
  EXPECT_FALSE(GetActiveBarControl());
  // The button behind them has the menu.
  ClickMark();
  TCustomdxBarControl* popup = GetActiveBarControl();
  ClickAt(MiddleOf(popup->ItemLinks()->Item(popup->ItemLinks()->Count() - 1)));
  Choose("&Show Quick Access Toolbar Below the Ribbon");
  EXPECT_EQ(Toolbar().Position(), qtpBelowRibbon);
  EXPECT_FALSE(GetActiveBarControl());
}

TEST_F(QuickAccessToolbarTest, WhatPopsUpHasTheMenuToo) {
  ribbon->SetShowTabGroups(false);
  ClickTab(home);
  ASSERT_TRUE(ribbon->IsTabGroupsPopupShown());
  RightClickAt(Middle(Button(clipboard, 1)));
  Choose("&Add Copy to Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 2);
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown()) << "something was chosen";
  ribbon->SetShowTabGroups(true);
  // The popup of a group's button shows links of its own.
  TdxBarItemLink* group = Toolbar().AddGroupButton(clipboard);
  Application()->ProcessMessages();
  ClickAt(MiddleOf(group));
  RightClickAt(MiddleOf(Button(clipboard, 2)->GetLink(1)));
  Choose("&Add Paste to Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 4);
  EXPECT_FALSE(GetActiveBarControl());
  ClickAt(MiddleOf(group));
  const TRect popup = GetWindowRect(GetActiveBarControl()->WindowHandle());
  RightClickAt({(popup.Left + popup.Right) / 2, popup.Bottom - 6});
  EXPECT_FALSE(Entry("&Add to Quick Access Toolbar")->Item()->Enabled()) << "it is there";
  Press("<esc>");
}

// --- What goes away meanwhile ---

TEST_F(QuickAccessToolbarTest, ACommandMayFreeEverything) {
  RightClickAt(Middle(Button(clipboard, 0)));
  Choose("&Add Cut to Quick Access Toolbar");
  TdxBarItemLink* link = quick->ItemLinks()->Item(1);
  link->Item()->OnClick = Do([&](TObject*) { Free(clipboard); });
  ClickAt(MiddleOf(link));
  save->OnClick = Do([&](TObject*) { Free(form); });
  ClickAt(Middle(save));
  EXPECT_FALSE(form);
}

// Frees the form in the program's handlers.
struct TCloser : TObject {
  void More(TdxCustomRibbon*) { Free(*form); }
  void Fill(TdxBarManager*, TdxBarItemLinks*) { Free(*form); }
  TForm** form = nullptr;
};

TEST_F(QuickAccessToolbarTest, MoreCommandsMayCloseTheForm) {
  const auto closer = MakeOwned<TCloser>();
  closer->form = &form;
  ribbon->OnMoreCommands = TdxRibbonEvent::Of<&TCloser::More>(closer.get());
  ClickMark();
  Choose("&More Commands...");
  EXPECT_FALSE(form);
}

TEST_F(QuickAccessToolbarTest, SoMayWhoFillsTheMenu) {
  const auto closer = MakeOwned<TCloser>();
  closer->form = &form;
  manager->OnShowCustomizingPopup = TdxBarShowPopupEvent::Of<&TCloser::Fill>(closer.get());
  RightClickAt(Middle(save));
  EXPECT_FALSE(form);
}

TEST_F(QuickAccessToolbarTest, AMenuMaySurviveWhatItWasOpenedFor) {
  RightClickAt(Middle(Button(clipboard, 1)));
  ObjectLife::End(Button(clipboard, 1));
  Choose("&Add Copy to Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 1);
  RightClickAt(CaptionOf(clipboard));
  Free(clipboard);
  Choose("&Add to Quick Access Toolbar");
  EXPECT_EQ(quick->ItemLinks()->Count(), 1);
  ClickMark();
  Free(quick);
  EXPECT_FALSE(GetActiveBarControl());
  RightClickAt(TabPlace(home));
  Free(ribbon);
  Choose("Mi&nimize the Ribbon");
}

TEST_F(QuickAccessToolbarTest, GroupButtonsStandOnlyThereAndOnceForAGroup) {
  ASSERT_TRUE(Toolbar().AddGroupButton(clipboard));
  EXPECT_FALSE(Toolbar().AddGroupButton(clipboard));
  auto* button = Toolbar().FindGroupButton(clipboard);
  EXPECT_THROW(clipboard->ItemLinks()->AddItem(button), Exception);
  EXPECT_THROW(quick->ItemLinks()->AddItem(button), Exception);
  // One that was dragged off the toolbar is taken up again.
  Free(button->Links().front());
  EXPECT_TRUE(Toolbar().AddGroupButton(clipboard));
  EXPECT_EQ(Toolbar().FindGroupButton(clipboard), button);

  Free(clipboard);
  TdxBarItemLink* link = button->GetLink(0);
  EXPECT_EQ(link->Caption(), "GroupButton");
  ClickAt(MiddleOf(link));
  EXPECT_FALSE(link->Control()->IsDroppedDown());
  TdxBar* other = manager->Bars()->Add();
  Toolbar().SetToolbar(other);
  EXPECT_EQ(quick->ItemLinks()->Count(), 1) << "another toolbar has none of them";
}

TEST_F(QuickAccessToolbarTest, AToolbarThatIsNoGroupLeavesItsButton) {
  TdxBar* group = AddGroup(ribbon->ActiveTab(), "Passing", {"One"});
  auto* link = ribbon->QuickAccessToolbar()->AddGroupButton(group);
  ASSERT_TRUE(link);
  auto* button = As<TdxRibbonQuickAccessGroupButton>(link->Item());
  ribbon->ActiveTab()->Groups()->FindByToolBar(group)->SetToolBar(nullptr);
  EXPECT_EQ(button->Toolbar(), nullptr);
}

}  // namespace
