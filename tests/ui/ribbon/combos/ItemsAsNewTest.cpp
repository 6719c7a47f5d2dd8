
#include "BarItemRegistry.h"
#include "BarLookups.h"
#include "BarsTest.h"
#include "Input.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TBitmap.h"
#include "TCustomEdit.h"
#include "TMenuItem.h"
#include "TdxBarColorCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarMRUListItem.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarStatic.h"
#include "WindowPainting.h"

namespace {

// After any change a bar and the menu that is open look as if they had been laid out and painted
// from the beginning.
class ItemsAsNewTest : public BarsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    form->SetWidth(700);
    manager->SetStyle(static_cast<TdxBarManagerStyle>(GetParam() % 5));
    manager->SetShowHint(false);
    bar = AddBar("Tools");
    menu = Add<TdxBarSubItem>(bar, "&Menu");
    for (const ClassRef<TdxBarItem> itemClass : OfferedBarItemClasses()) AddOf(itemClass);
    Application()->ProcessMessages();
  }
  const UnitList& Units() override { return RibbonUnits(); }

  std::string Text() { return std::string("&A caption of many words").substr(0, 1 + random(24)); }
  TdxBarItem* AnyItem() { return manager->Item(random(manager->ItemCount())); }
  void AddOf(ClassRef<TdxBarItem> itemClass);
  void Change(int what);
  void ChangeExtra(TdxBarItem* item);
  void Rest();
  void PaintAnew();

  Dice random{GetParam()};
  TdxBar* bar = nullptr;
  TdxBarSubItem* menu = nullptr;
};

void ItemsAsNewTest::AddOf(ClassRef<TdxBarItem> itemClass) {
  TdxBarItem* item = itemClass.New(static_cast<TComponent*>(form));
  item->SetCaption("&Item");
  if (auto* container = Cast<TdxBarControlContainerItem>(item)) {
    auto* edit = New<TEdit>(form);
    edit->SetBounds(0, 0, 50, 22);
    container->SetControl(edit);
  }
  if (auto* list = Cast<TdxBarListItem>(item)) list->Items()->Add("One");
  if (auto* more = Cast<TdxBarInPlaceSubItem>(item)) Add(more, "Inside");
  std::string refusal;
  if (item->CanBePlacedOn(bkToolbar, refusal)) bar->ItemLinks()->AddItem(item);
  if (item->CanBePlacedOn(bkSubMenu, refusal)) menu->ItemLinks()->AddItem(item);
}

void ItemsAsNewTest::ChangeExtra(TdxBarItem* item) {
  if (auto* progress = Cast<TdxBarProgressItem>(item)) {
    progress->SetPosition(random(120));
    if (random(4) == 0) progress->SetMax(20 + random(100));
    if (random(4) == 0) progress->SetSmooth(random(2));
  }
  if (auto* text = Cast<TdxBarStatic>(item)) {
    text->SetBorderStyle(static_cast<TdxBarStaticBorderStyle>(random(5)));
    text->SetLeftIndent(random(9));
    text->SetAlignment(static_cast<TAlignment>(random(3)));
    if (random(3) == 0) text->SetWidth(random(2) * (60 + random(80)));
  }
  if (auto* color = Cast<TdxBarColorCombo>(item)) {
    color->SetColor(static_cast<TColor>(random(0xFFFFFF)));
    color->SetShowCustomColorButton(random(2));
  }
  if (auto* spin = Cast<TdxBarSpinEdit>(item)) spin->SetValue(random(1000));
  if (auto* more = Cast<TdxBarInPlaceSubItem>(item)) more->SetExpanded(random(2));
  if (auto* list = Cast<TdxBarListItem>(item)) list->Items()->Add(Text());
  if (auto* edit = Cast<TdxBarEdit>(item); edit && !Is<TCustomdxBarCombo>(item))
    edit->SetText(std::to_string(random(1000)));
}

void ItemsAsNewTest::Change(int what) {
  TdxBarItem* item = AnyItem();
  switch (what) {
    case 0:
      return item->SetCaption(Text());
    case 1:
      return item->SetEnabled(random(3) > 0);
    case 2:
      return item->SetVisible(random(4) > 0 ? ivAlways : ivNever);
    case 3:
      return item->SetShowCaption(random(2));
    case 4:
      item->Glyph()->SetSize(8 + random(16), 8 + random(16));
      return;
    case 5:
      if (item->LinkCount() > 0) item->GetLink(random(item->LinkCount()))->SetBeginGroup(random(2));
      return;
    case 6:
      return item->SetWidth(40 + random(100));
    case 7:
      return manager->SetStyle(static_cast<TdxBarManagerStyle>(random(5)));
    case 8:
      return form->SetWidth(250 + random(600));
    case 9:
      if (GetActiveBarControl()) return CloseActiveBarControl();
      if (ControlOf(menu) && !ControlOf(menu)->Bounds().IsEmpty()) Click(menu);
      return;
    case 10:
      return item->SetHint(Text());
    case 11:
      return item->SetShortCut(random(2) ? ShortCut('F', {ssCtrl}) : 0);
    case 12:
    case 13:
    case 14: {
      const TdxBarItemLink* link =
          item->LinkCount() ? item->GetLink(item->LinkCount() - 1) : nullptr;
      if (link && link->Control() && !link->Control()->Bounds().IsEmpty())
        MoveTo(Middle(item, item->LinkCount() - 1));
      return;
    }
    default:
      return ChangeExtra(item);
  }
}

// Fades and waiting menus; what has come below the still mouse hears of it when that moves on.
void ItemsAsNewTest::Rest() {
  display().Advance(700);
  const TPoint mouse = GetCursorPos();
  MoveTo({mouse.X + 1, mouse.Y});
  MoveTo(mouse);
  display().Advance(700);
  Application()->ProcessMessages();
}

void ItemsAsNewTest::PaintAnew() {
  constexpr unsigned kAll = RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN;
  if (bar->Control() && !menu->ItemLinks()->BarControl()) bar->Control()->RecalcAll();
  RedrawWindow(form->WindowHandle(), nullptr, {}, kAll);
  for (TCustomdxBarControl* open = menu->ItemLinks()->BarControl(); open; open = open->ChildBar()) {
    open->RecalcAll();
    RedrawWindow(open->WindowHandle(), nullptr, {}, kAll);
  }
  Application()->ProcessMessages();
}

TEST_P(ItemsAsNewTest, Look) {
  for (int i = 0; i < 40; ++i) {
    const int what = random(22);
    Change(what);
    Application()->ProcessMessages();
    Rest();
    const PixelImage before = display().Screen();
    PaintAnew();
    const PixelImage after = display().Screen();
    int different = 0;
    TRect where{9999, 9999, 0, 0};
    for (int y = 0; y < before.height; ++y)
      for (int x = 0; x < before.width; ++x)
        if (before.Row(y)[x] != after.Row(y)[x]) {
          ++different;
          where = {std::min(where.Left, x), std::min(where.Top, y), std::max(where.Right, x + 1),
                   std::max(where.Bottom, y + 1)};
        }
    if (different == 0) continue;
    ADD_FAILURE() << "step " << i << " (" << what << "): " << different << " pixels, "
                  << where.Left - form->Left() << "," << where.Top - form->Top() << " to "
                  << where.Right - form->Left() << "," << where.Bottom - form->Top() << " style "
                  << static_cast<int>(manager->Style());
    return;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, ItemsAsNewTest, Seeds(4));

}  // namespace
