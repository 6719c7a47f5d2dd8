#include "DesktopTest.h"
#include "RibbonUnits.h"
#include "TCustomEdit.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarButton.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonKeyTipWindows.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "TdxRibbonTab.h"
#include "TestOnX11.h"

namespace {

// A ribbon on a real X server with a window manager, worked by real keys alone.
class KeyTipsOnX11Test : public TestOnX11 {
 protected:
  KeyTipsOnX11Test() : TestOnX11(RibbonUnits()) {
    form = New<TForm>(Application());
    form->SetBounds(60, 60, 620, 320);
    manager = New<TdxBarManager>(form);
    ribbon = New<TdxCustomRibbon>(form);
    ribbon->SetBarManager(manager);
    ribbon->SetParent(form);
    AddGroup("Home", "H", "Clipboard", {"&Cut", "C&opy", "&Paste"});
    AddGroup("Insert", "NI", "Pictures", {"&Chart"});
    TdxBar* quick = AddBar("Quick", {"Save", "Undo"});
    ribbon->QuickAccessToolbar()->SetToolbar(quick);
    quick->SetVisible(true);
    auto* menu = New<TdxBarApplicationMenu>(form);
    menu->ItemLinks()->AddItem(Command("&Exit"));
    ribbon->ApplicationButton()->SetMenu(menu);
    field = New<TEdit>(form);
    field->SetParent(form);
    field->SetBounds(10, 250, 200, 24);
    form->Show();
    EXPECT_TRUE(WaitFor([&] { return form->Active() && field->Focused(); }));
    Wait();
    clicked.clear();
  }

  TdxBarButton* Command(const char* caption) {
    auto* button = New<TdxBarButton>(form);
    button->SetCaption(caption);
    button->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject* sender) {
      clicked += static_cast<TdxBarButton*>(sender)->Caption() + " ";
    });
    return button;
  }
  TdxBar* AddBar(const char* caption, std::initializer_list<const char*> commands) {
    TdxBar* bar = manager->Bars()->Add();
    bar->SetCaption(caption);
    for (const char* command : commands) bar->ItemLinks()->AddItem(Command(command));
    return bar;
  }
  void AddGroup(const char* tabCaption, const char* keyTip, const char* caption,
                std::initializer_list<const char*> commands) {
    TdxRibbonTab* tab = ribbon->Tabs()->Add();
    tab->SetCaption(tabCaption);
    tab->SetKeyTip(keyTip);
    TdxBar* bar = AddBar(caption, commands);
    tab->Groups()->AddGroup()->SetToolBar(bar);
    bar->SetVisible(true);
  }

  std::string Tips() {
    std::string tips;
    const auto* windows = dynamic_cast<TdxRibbonKeyTipWindows*>(
        ribbon->AccessibilityHelper()->QueryKeyTipWindowsManager());
    for (const auto& window : windows->Windows()) tips += window->Caption() + " ";
    return tips;
  }
  std::string TipsAfter(const std::string& keys) {
    Do("key --delay 30 " + keys);
    return Tips();
  }
  // While the program may be in a loop of its own.
  static void PressSlowly(const std::string& steps) {
    std::atomic<bool> isDone = false;
    std::thread hand([&] {
      Hand(steps);
      isDone = true;
    });
    EXPECT_TRUE(WaitFor([&] { return isDone.load(); }));
    hand.join();
  }

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  TdxCustomRibbon* ribbon = nullptr;
  TEdit* field = nullptr;
  static inline std::string clicked;
};

TEST_F(KeyTipsOnX11Test, LeadToEveryCommandAndTheFocusStays) {
  EXPECT_EQ(TipsAfter("Alt_L"), "H NI F 1 2 ");
  EXPECT_EQ(TipsAfter("n"), "NI ");
  EXPECT_EQ(TipsAfter("i"), "C ");
  EXPECT_EQ(TipsAfter("Escape"), "H NI F 1 2 ");
  EXPECT_EQ(TipsAfter("h o"), "");
  EXPECT_EQ(TipsAfter("alt+h p"), "") << "held at the first letter";
  EXPECT_EQ(TipsAfter("F10 2"), "");
  EXPECT_EQ(clicked, "C&opy &Paste Undo ");
  ribbon->SetShowTabGroups(false);
  EXPECT_EQ(TipsAfter("Alt_L h"), "C O P ");
  EXPECT_EQ(TipsAfter("Escape"), "H NI F 1 2 ");
  EXPECT_FALSE(ribbon->IsTabGroupsPopupShown());
  EXPECT_EQ(TipsAfter("n i c"), "");
  EXPECT_EQ(clicked, "C&opy &Paste Undo &Chart ");
  PressSlowly("key Alt_L sleep 0.2 key f sleep 0.3 key e");
  EXPECT_EQ(clicked, "C&opy &Paste Undo &Chart &Exit ");
  Do("key x");
  EXPECT_EQ(field->Text(), "x");
}

TEST_F(KeyTipsOnX11Test, GoWhenTheUserTurnsToSomethingElse) {
  ASSERT_NE(TipsAfter("Alt_L"), "");
  Do("getactivewindow windowsize 500 300");
  EXPECT_TRUE(WaitFor([&] { return form->ClientWidth() == 500; }));
  EXPECT_EQ(Tips(), "") << "the window's frame";
  ASSERT_NE(TipsAfter("Alt_L"), "");
  desktop.ShowOtherProgram();
  EXPECT_TRUE(WaitFor([&] { return !form->Active(); }));
  Wait();
  EXPECT_EQ(Tips(), "");
}

TEST_F(KeyTipsOnX11Test, DoNotComeWithTheWindowManagersShortcuts) {
  PressSlowly("keydown alt sleep 0.1 key Tab sleep 0.7");
  EXPECT_EQ(Tips(), "");
  PressSlowly("key Escape keyup alt sleep 0.7");
  EXPECT_EQ(Tips(), "");
  Do("key x");
  EXPECT_EQ(field->Text(), "x");
}

// By a press in it or by the desktop's keys.
TEST_F(KeyTipsOnX11Test, AnotherFormClosesTheGroups) {
  auto* other = New<TForm>(Application());
  other->SetCaption("Other");
  other->SetBounds(100, 420, 300, 100);
  other->Show();
  Wait();
  ribbon->SetShowTabGroups(false);
  const std::string press = To(other->ClientToScreen({150, 50})) + "click 1";
  for (const std::string& way : {press, std::string("search --name Other windowactivate")}) {
    Do(To(form->ClientToScreen({30, 240})) + "click 1");
    EXPECT_TRUE(WaitFor([&] { return form->Active(); }));
    ribbon->ShowTabGroupsPopup();
    Wait();
    ASSERT_TRUE(ribbon->IsTabGroupsPopupShown());
    Do(way);
    EXPECT_TRUE(WaitFor([&] { return !ribbon->IsTabGroupsPopupShown(); })) << way;
    EXPECT_TRUE(other->Active());
  }
}

}  // namespace
