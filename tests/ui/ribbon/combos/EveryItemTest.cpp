#include "BarItemRegistry.h"
#include "BarsTest.h"
#include "RibbonUnits.h"
#include "TCustomEdit.h"
#include "TListBox.h"
#include "TScreen.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarMRUListItem.h"

namespace {

// Whatever kind of item there is: on bars that move and change their look, in menus, and gone.
class EveryItemTest : public BarsTest {
 protected:
  const UnitList& Units() override { return RibbonUnits(); }

  // The item on a bar and in a menu, with something in it.
  TdxBarItem* AddOf(ClassRef<TdxBarItem> itemClass) {
    bar = AddBar("Bar");
    file = Add<TdxBarSubItem>(bar, "File");
    TdxBarItem* item = itemClass.New(static_cast<TComponent*>(form));
    item->SetCaption("Item");
    if (auto* container = Cast<TdxBarControlContainerItem>(item)) {
      auto* edit = New<TEdit>(form);
      edit->SetBounds(0, 0, 60, 22);
      container->SetControl(edit);
    }
    if (auto* list = Cast<TdxBarMRUListItem>(item)) list->Items()->Add("One");
    if (auto* menu = Cast<TdxBarSubItem>(item)) {
      Add(menu, "Entry");
      Add<TdxBarSubItem>(menu, "More");
    }
    std::string refusal;
    if (item->CanBePlacedOn(bkToolbar, refusal)) bar->ItemLinks()->AddItem(item);
    if (item->CanBePlacedOn(bkSubMenu, refusal)) file->ItemLinks()->AddItem(item);
    Application()->ProcessMessages();
    return item;
  }
  // Closes the dialogs that a click opens.
  void ClickOn(TdxBarItem* item, int link) {
    if (link >= item->LinkCount()) return;
    TdxBarItemControl* control = ControlOf(item, link);
    if (!control || control->Bounds().IsEmpty()) return;
    display().WhenIdle([this] {
      if (Screen()->ActiveForm() && Screen()->ActiveForm()->IsModal()) Press("<esc>");
    });
    ClickAt(Middle(item, link));
    Application()->ProcessMessages();
  }

  TdxBar* bar = nullptr;
  TdxBarSubItem* file = nullptr;
};

TEST_F(EveryItemTest, MovesWithItsBar) {
  for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses()) {
    SCOPED_TRACE(itemClass.Name());
    TdxBarItem* item = AddOf(itemClass);
    for (const TdxBarDockingStyle place : {dsLeft, dsNone, dsBottom, dsTop}) {
      bar->SetDockingStyle(place);
      for (const TdxBarManagerStyle style : {bmsStandard, bmsFlat, bmsOffice11, bmsXP}) {
        manager->SetStyle(style);
        Application()->ProcessMessages();
      }
      ClickOn(item, 0);
      Press("<down><esc><esc>");
    }
    manager->Customizing(true);
    Application()->ProcessMessages();
    manager->Customizing(false);
    item->SetEnabled(false);
    item->SetVisible(ivNever);
    item->SetVisible(ivAlways);
    Application()->ProcessMessages();
    Free(item);
    Free(file);
    Free(bar);
  }
}

TEST_F(EveryItemTest, MayGoWhileItIsUsed) {
  for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses()) {
    for (int victim = 0; victim < 6; ++victim) {
      SCOPED_TRACE(std::string(itemClass.Name()) + " " + std::to_string(victim));
      TdxBarItem* item = AddOf(itemClass);
      const int link = victim % 2;
      if (link == 1) Click(file);
      ClickOn(item, link);
      Press("<%down>");
      TObject* const victims[] = {item, item, bar, manager, item->GetLink(0), form};
      Free(victims[victim]);
      Application()->ProcessMessages();
      if (victims[victim] != form) Free(form);
      form = MakeForm(400, 300);
      manager = New<TdxBarManager>(form);
      manager->SetStyle(bmsXP);
    }
  }
}

}  // namespace
