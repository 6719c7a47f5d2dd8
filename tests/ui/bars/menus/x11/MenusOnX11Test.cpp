#include "BarLookups.h"
#include "BarUnits.h"
#include "DesktopTest.h"
#include "TCustomForm.h"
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

}  // namespace
