#pragma once

#include <functional>
#include <vector>
#include "BarUnits.h"
#include "ControlsTest.h"
#include "FoundationTest.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuControl.h"

// A test with a form of 400 × 300 whose bars have the native look.
class BarsTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override;
  void TearDown() override;
  // Those that run.
  virtual const UnitList& Units() { return BarUnits(); }

  // Where a program of this test may keep its bars; there is none at first.
  static const std::string& LayoutFile();
  // A form's text with that file in the place of "%s".
  static std::string WithLayoutFile(std::string form);

  // Docked at the top, in a row of its own.
  TdxBar* AddBar(const std::string& caption, TdxBarDockingStyle place = dsTop);
  // An item with a caption, and a link to it on a bar, in a menu or in a sub-item.
  template <class Item = TdxBarButton>
  Item* Add(TdxBarItemLinks* links, const std::string& caption) {
    Item* item = New<Item>(form);
    item->SetCaption(caption);
    links->AddItem(item);
    return item;
  }
  template <class Item = TdxBarButton>
  Item* Add(auto* owner, const std::string& caption) {
    return Add<Item>(owner->ItemLinks(), caption);
  }

  // An OnClick that adds the item's caption to `clicked`.
  TNotifyEvent NoteClick() {
    return Do([this](TObject* sender) { clicked += static_cast<TdxBarItem*>(sender)->Caption(); });
  }
  TdxBarButton* AddCommand(auto* to, const char* caption) {
    TdxBarButton* button = Add(to, caption);
    button->OnClick = NoteClick();
    return button;
  }
  static bool IsOpen(TdxBarSubItem* item) { return item->ItemLinks()->BarControl() != nullptr; }

  // Where a link's control shows; the n-th link of the item.
  TdxBarItemControl* ControlOf(TdxBarItem* item, int link = 0);
  TRect ScreenRect(TdxBarItemControl* control);
  TPoint Middle(TdxBarItem* item, int link = 0);
  using ControlsTest::Middle;

  // The user's hands.
  using ControlsTest::Click;
  void Click(TdxBarItem* item) { ClickAt(Middle(item)); }
  void PressOn(TdxBarItem* item);  // and holds
  void Release();
  void MoveTo(TdxBarItem* item) { MoveTo(Middle(item)); }
  void MoveTo(TPoint screen);

  // button->OnClick = Do([&](TObject* sender) { … });
  TNotifyEvent Do(std::function<void(TObject*)> action);

  TForm* form = nullptr;
  TdxBarManager* manager = nullptr;
  std::string clicked;

 private:
  struct TDeed : TObject {
    void Run(TObject* sender) { action(sender); }
    std::function<void(TObject*)> action;
  };
  std::optional<UnitRun> barUnits_;
  std::vector<Owned<TDeed>> deeds_;
};
