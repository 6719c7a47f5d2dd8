#include "BarLookups.h"
#include "BarUnits.h"
#include "DesktopTest.h"
#include "TCustomForm.h"
#include "TMainMenu.h"
#include "TdxBarButton.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuControl.h"
#include "TestOnX11.h"

namespace {

// File (Recent (Plan), Close) on a real X server, worked by a real mouse.
class MenusOnX11Test : public TestOnX11 {
 protected:
  MenusOnX11Test() : TestOnX11(BarUnits()) {}
};

TEST_F(MenusOnX11Test, OpenUnderARealMouseAndCloseWithTheProgram) {
  auto* form = New<TForm>(Application());
  form->SetBounds(100, 100, 300, 200);
  auto* manager = New<TdxBarManager>(form);
  manager->SetStyle(bmsXP);
  manager->SetMenuAnimations(maSlide);
  static std::string clicked;
  const auto add = [&]<class Item>(TdxBarItemLinks* links, const char* caption, Item*) {
    Item* item = New<Item>(form);
    item->SetCaption(caption);
    item->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject* sender) {
      if (Is<TdxBarButton>(sender)) clicked += static_cast<TdxBarItem*>(sender)->Caption();
    });
    links->AddItem(item);
    return item;
  };
  TdxBarSubItem* const sub = nullptr;
  TdxBarButton* const button = nullptr;
  auto* file = add(manager->AddToolBar(true)->ItemLinks(), "&File", sub);
  auto* recent = add(file->ItemLinks(), "&Recent", sub);
  add(file->ItemLinks(), "&Close", button);
  auto* plan = add(recent->ItemLinks(), "&Plan", button);
  form->Show();
  ASSERT_TRUE(WaitFor([&] { return form->Active(); }));

  const auto move = [](TdxBarItem* item, const std::string& then = {}) {
    const TRect rect = ItemControlScreenRect(item->GetLink(0)->Control());
    Hand(To({(rect.Left + rect.Right) / 2, (rect.Top + rect.Bottom) / 2}) + then);
  };
  const auto isOpen = [](TdxBarSubItem* item) {
    TCustomdxBarControl* menu = item->ItemLinks()->BarControl();
    return menu && IsWindowVisible(menu->WindowHandle());
  };
  move(file, " click 1");
  ASSERT_TRUE(WaitFor([&] { return isOpen(file); }));
  move(recent);
  ASSERT_TRUE(WaitFor([&] { return isOpen(recent); }));
  move(plan, " click 1");
  ASSERT_TRUE(WaitFor([&] { return clicked == "&Plan"; }));
  EXPECT_FALSE(GetActiveBarControl() && GetActiveBarControl()->ParentBar());
  move(file, " click 1");
  ASSERT_TRUE(WaitFor([&] { return isOpen(file); }));
  desktop.ShowOtherProgram();
  EXPECT_TRUE(WaitFor([&] { return !isOpen(file); }));
}

// File (Open), Run, View (Zoom) as the form's own menu: the command in the middle lies on the way.
TEST_F(MenusOnX11Test, ACommandOnANativeMenuBarIsPassedOrRun) {
  auto* form = New<TForm>(Application());
  form->SetBounds(100, 100, 300, 200);
  auto* menu = New<TMainMenu>(form);
  static std::string clicked;
  const auto add = [&](TMenuItem* to, const char* caption) {
    auto* item = New<TMenuItem>(menu);
    item->SetCaption(caption);
    item->OnClick = TNotifyEvent(nullptr, [](TObject*, TObject* sender) {
      // What opens a menu tells it, too.
      if (auto* chosen = static_cast<TMenuItem*>(sender); chosen->Count() == 0)
        clicked += chosen->Caption();
    });
    to->Add(item);
    return item;
  };
  add(add(menu->Items(), "File"), "Open");
  add(menu->Items(), "Run");
  add(add(menu->Items(), "View"), "Zoom");
  form->SetMenu(menu);
  form->Show();
  ASSERT_TRUE(WaitFor([&] { return form->Active(); }));
  const TPoint client = form->ClientOrigin();
  const auto at = [&](int x, int y) { return To({client.X + x, client.Y + y}); };
  const auto work = [&](const std::string& steps) {
    clicked.clear();
    std::thread hand([&] { Hand(steps); });
    const bool isDone = WaitFor([&] { return !clicked.empty(); });
    hand.join();
    return isDone ? clicked : "nothing";
  };
  const std::string pause = " sleep 0.2 ";
  const std::string open = at(15, -10) + "click 1" + pause;
  EXPECT_EQ(work(open + at(55, -10) + pause + at(95, -10) + pause + at(95, 15) + "click 1"), "Zoom");
  EXPECT_EQ(work(open + at(55, -10) + pause + "click 1"), "Run");
  EXPECT_EQ(work(open + "key Right" + pause + "key Right" + pause + "key Return"), "Zoom");
  EXPECT_EQ(work(at(15, -10) + "mousedown 1" + pause + at(55, -10) + pause + "mouseup 1"), "Run");
}

}  // namespace
