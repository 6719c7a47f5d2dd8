#include "BarControlAccessibility.h"
#include "BarKeyTips.h"
#include "BarLookups.h"
#include "BarNeighbours.h"
#include "BarRoots.h"
#include "BarsTest.h"
#include "Input.h"
#include "TListBox.h"
#include "TStrings.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarKeyTipWindows.h"
#include "TdxBarNavigationController.h"
#include "TdxDockControl.h"

namespace {

// A bar whose items have key tips, as those of a ribbon.
class TTippedBar : public TdxBarControlAccessibilityHelper {
  CLASS(TTippedBar, TdxBarControlAccessibilityHelper)
 public:
  IdxBarKeyTipWindowsManager* QueryKeyTipWindowsManager() override {
    if (!windows) windows = New<TdxBarKeyTipWindows>();
    return windows;
  }
  bool ActsAsKeyTipContainer() override { return true; }
  TdxBarKeyTipWindows* windows = nullptr;

 protected:
  void FreeParts() override {
    Free(windows);
  }
};

class TTippedBarControl : public TdxBarControl {
  CLASS(TTippedBarControl, TdxBarControl)
 public:
  ClassRef<TdxBarAccessibilityHelper> AccessibilityHelperClass() override {
    return TTippedBar::Class();
  }
};
class TTippedDock : public TdxBarDockControl {
  CLASS(TTippedDock, TdxBarDockControl)
 public:
  ClassRef<TdxBarControl> BarControlClass() override { return TTippedBarControl::Class(); }
};

TdxBar* rootBar = nullptr;

class KeyTipsTest : public BarsTest {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    bar = AddBar("Tools");
    open = AddCommand(bar, "&Open");
    AddCommand(bar, "&Print")->SetKeyTip("px");
    AddCommand(bar, "Paste")->SetKeyTip("py");
    more = Add<TdxBarSubItem>(bar, "&More");
    AddCommand(more, "&Red");
    auto* dock = New<TTippedDock>(form);
    dock->SetBarManager(manager);
    dock->SetParent(form);
    dock->SetDockAlign(dalTop);
    bar->SetDockControl(dock);
    rootBar = bar;
    SetWindowRootFinder([](HWND) { return rootBar->Control()->AccessibilityHelper(); });
  }
  void TearDown() override {
    SetWindowRootFinder(nullptr);
    BarsTest::TearDown();
  }
  std::string Tips() {
    std::string tips;
    const auto* root = static_cast<TTippedBar*>(bar->Control()->AccessibilityHelper());
    if (!root->windows) return {};
    for (const auto& window : root->windows->Windows()) tips += window->Caption() + " ";
    return tips;
  }
  std::string TipsAfter(std::string_view keys) {
    Press(keys);
    return Tips();
  }

  TdxBar* bar = nullptr;
  TdxBarButton* open = nullptr;
  TdxBarSubItem* more = nullptr;
};

TEST_F(KeyTipsTest, ComeWithAltAndAreTyped) {
  EXPECT_EQ(TipsAfter("<alt>"), "O PX PY M ");
  EXPECT_EQ(TipsAfter("p"), "PX PY ");
  EXPECT_EQ(TipsAfter("y"), "");
  EXPECT_EQ(clicked, "Paste");
  open->SetEnabled(false);
  EXPECT_EQ(TipsAfter("<alt>o"), "O ") << "it stays, and does nothing";
  EXPECT_EQ(TipsAfter("<esc>"), "");
  EXPECT_EQ(clicked, "Paste");
}

TEST_F(KeyTipsTest, ReachTheButtonsOfACaption) {
  TdxBarCaptionButton* button = bar->CaptionButtons()->Add();
  button->KeyTip = "z";
  button->SetOnClick(Do([&](TObject*) { clicked += "caption"; }));
  EXPECT_EQ(TipsAfter("<alt>"), "O PX PY M ") << "it is not seen";
  Press("<esc>");
  button->Rect = {2, 2, 10, 10};
  EXPECT_EQ(TipsAfter("<alt>"), "O PX PY M Z ");
  Press("z");
  EXPECT_EQ(clicked, "caption");
  EXPECT_FALSE(GetActiveBarControl());
  button->AccessibilityHelper()->SelectObject(false);
  EXPECT_EQ(button->State(), bbHot);
  Press("<enter>");
  EXPECT_EQ(clicked, "captioncaption");
  EXPECT_EQ(button->State(), bbNormal);
}

TEST_F(KeyTipsTest, WaitWhileAltIsDown) {
  display().PressKey(VK_MENU);
  Application()->ProcessMessages();
  display().Advance(400);
  Application()->ProcessMessages();
  EXPECT_TRUE(GetBarNavigationController()->IsWaitingForKeyTips());
  EXPECT_EQ(Tips(), "");
  display().Advance(200);
  Application()->ProcessMessages();
  EXPECT_EQ(Tips(), "O PX PY M ");
  ClickAt(form, 200, 200);
  EXPECT_EQ(Tips(), "");
  EXPECT_FALSE(GetActiveBarControl());
}

TEST_F(KeyTipsTest, GoWhenAnotherWindowHasTheKeyboard) {
  auto* other = New<TForm>(Application());
  other->Show();
  Application()->ProcessMessages();
  for (const int wait : {100, 600}) {
    form->SetFocus();
    display().PressKey(VK_MENU);
    Application()->ProcessMessages();
    display().Advance(wait);
    Application()->ProcessMessages();
    EXPECT_EQ(Tips(), wait == 600 ? "O PX PY M " : "");
    // As Alt+Tab does, whose Tab the window manager takes.
    other->SetFocus();
    display().Advance(600);
    Application()->ProcessMessages();
    EXPECT_EQ(Tips(), "");
    display().ReleaseKey(VK_MENU);
    Application()->ProcessMessages();
  }
}

// A timer's. The letters are still the bars', and no list takes them.
TEST_F(KeyTipsTest, StayWhenAWindowComesByItself) {
  auto* list = New<TListBox>(form);
  list->SetParent(form);
  for (const char* item : {"Oslo", "Paris", "Rome", "York"}) list->Items()->Add(item);
  const auto remind = [this] {
    auto* reminder = New<TForm>(form);
    reminder->SetLeft(700);
    reminder->Show();
    return reminder;
  };
  const struct {
    const char* before;
    const char* after;
    const char* command;
  } cases[] = {{"<alt>", "o", "&Open"},
               {"<alt>p", "y", "Paste"},
               {"<alt>m", "r", "&Red"},
               {"<alt><right>", "<enter>", "&Print"}};
  for (const auto& [before, after, command] : cases) {
    SCOPED_TRACE(before);
    clicked.clear();
    list->SetFocus();
    Press(before);
    remind();
    form->SetFocus();
    Press(after);
    EXPECT_EQ(clicked, command);
  }
  EXPECT_EQ(list->ItemIndex(), -1);
  list->SetFocus();
  display().PressKey(VK_MENU);
  Application()->ProcessMessages();
  remind();
  form->SetFocus();
  display().ReleaseKey(VK_MENU);
  Application()->ProcessMessages();
  EXPECT_EQ(Tips(), "O PX PY M ");
}

TEST_F(KeyTipsTest, GoDownALevelAndBack) {
  Press("<alt>m");
  ASSERT_TRUE(more->ItemLinks()->BarControl());
  Press("<esc>");
  EXPECT_FALSE(more->ItemLinks()->BarControl());
  Press("<esc>");
  Press("<alt>mr");
  EXPECT_EQ(clicked, "&Red");
}

TEST(KeyTipTextsTest, AreMadeUnique) {
  const std::pair<std::vector<std::string>, std::string> cases[] = {
      {{"Y", "Y", "Y"}, "Y1 Y2 Y3 "},
      {{"A", "AB"}, "A1 AB "},
      {{"A", "B", "A", "A1"}, "A11 B A2 A12 "},
      {std::vector<std::string>(10, "Y"), "Y01 Y02 Y03 Y04 Y05 Y06 Y07 Y08 Y09 Y10 "}};
  for (const auto& [texts, expected] : cases) {
    BarKeyTipList tips;
    for (const std::string& text : texts) {
      tips.push_back(MakeOwned<TdxBarKeyTipData>());
      tips.back()->info.text = text;
    }
    MakeKeyTipsUnique(tips);
    std::string result;
    for (const auto& tip : tips) result += tip->info.text + " ";
    EXPECT_EQ(result, expected);
  }
}

// Elements on a grid of 100: the nearest in a direction.
TEST(BarNeighboursTest, AreFoundOnTheScreen) {
  struct TElement : TdxBarAccessibilityHelper {
    TRect rect;
    TRect GetScreenRect() override { return rect; }
  };
  const auto make = [](int x, int y) {
    auto element = MakeOwned<TElement>();
    element->rect = Bounds(100 * x, 100 * y, 50, 50);
    return element;
  };
  const Owned<TElement> all[] = {make(0, 0), make(1, 0), make(2, 0), make(0, 1), make(2, 1)};
  std::vector<TdxBarAccessibilityHelper*> list;
  for (const auto& element : all) list.push_back(element.get());
  const auto find = [&](int from, TdxBarDirection direction, bool wraps) {
    const auto* found = FindNearestInDirection(all[from]->rect, list, direction, wraps);
    return found ? static_cast<int>(std::ranges::find(list, found) - list.begin()) : -1;
  };
  EXPECT_EQ(find(0, bdRight, false), 1);
  EXPECT_EQ(find(1, bdLeft, false), 0);
  EXPECT_EQ(find(2, bdDown, false), 4);
  EXPECT_EQ(find(4, bdUp, false), 2);
  EXPECT_EQ(find(2, bdRight, false), -1);
  EXPECT_EQ(find(2, bdRight, true), 0);
  EXPECT_EQ(find(0, bdLeft, true), 2);
  EXPECT_EQ(find(0, bdUp, true), -1);
}

}  // namespace
