
#include "BarItemRegistry.h"
#include "BarsTest.h"
#include "Keys.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TScreen.h"
#include "TdxBarCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarMRUListItem.h"

namespace {

// All kinds of items on bars and in menus, under random hands, while every event changes, frees or
// raises something.
class AnyStepsTest : public BarsTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    BarsTest::SetUp();
    Build();
  }
  const UnitList& Units() override { return RibbonUnits(); }

  TdxBarItem* AnyItem() {
    const auto& items = manager->Items();
    return items.empty() ? nullptr : items[static_cast<std::size_t>(random(int(items.size())))];
  }
  void Build();
  template <class F>
  void Try(F act);
  void AddAnItem();
  void Hear(TdxBarItem* item);
  void Happen();
  void Change();
  void ShowMenu();
  void Act();

  Dice random{GetParam()};
  ObjectLink<TForm> presentForm;
  ObjectLink<TdxBarManager> presentManager;
  TNotifyEvent anything;
  int depth = 0;
  ObjectLink<TdxBarPopupMenu> menu;
  bool menuIsOpen = false;
  int menusShown = 0;
};

void AnyStepsTest::Build() {
  if (!form) form = MakeForm(400, 300);
  if (!manager) {
    manager = New<TdxBarManager>(form);
    manager->SetStyle(static_cast<TdxBarManagerStyle>(random(6)));
  }
  if (!anything) anything = Do([this](TObject*) { Happen(); });
  presentForm = form;
  presentManager = manager;
  // A field that a new item moves tells of it.
  while (presentManager && manager->Bars()->ItemCount() < 2) AddBar("Bar");
  while (presentManager && manager->Items().size() < 12) AddAnItem();
}

void AnyStepsTest::AddAnItem() {
  const auto classes = OfferedBarItemClasses();
  TdxBarItem* item = classes[static_cast<std::size_t>(random(int(classes.size())))].New(
      static_cast<TComponent*>(form));
  item->SetCaption("&Item");
  if (auto* container = Cast<TdxBarControlContainerItem>(item)) {
    auto* edit = New<TEdit>(form);
    edit->SetBounds(0, 0, 50, 22);
    edit->OnChange = anything;
    container->SetControl(edit);
  }
  if (auto* list = Cast<TdxBarListItem>(item))
    for (const char* text : {"One", "-", "Two"}) list->Items()->Add(text);
  if (auto* combo = Cast<TdxBarCombo>(item))
    for (const char* text : {"One", "Two", "Three"}) combo->Items()->Add(text);
  Hear(item);
  std::vector<ObjectLink<TdxBarItemLinks>> places;
  for (int i = 0; i < manager->Bars()->ItemCount(); ++i)
    places.emplace_back(manager->Bars()->Item(i)->ItemLinks());
  for (TdxBarItem* other : manager->Items())
    if (other != item && Is<TdxBarSubItem>(other)) places.emplace_back(other->GetItemLinks());
  std::string refusal;
  const ObjectLink added(item);
  for (int i = 0; i < 2 && !places.empty(); ++i) {
    const auto& links = places[static_cast<std::size_t>(random(int(places.size())))];
    if (added && links && links->CanContainItem(item, refusal)) links->AddItem(item);
  }
}

void AnyStepsTest::Hear(TdxBarItem* item) {
  item->OnClick = anything;
  if (auto* field = Cast<TdxBarWindowItem>(item)) {
    for (TNotifyEvent* event :
         {&field->OnChange, &field->OnCurChange, &field->OnEnter, &field->OnExit})
      if (random(2)) *event = anything;
    item->OnClick = {};  // so that its dialog opens
  }
  if (auto* combo = Cast<TCustomdxBarCombo>(item))
    for (TNotifyEvent* event : {&combo->OnDropDown, &combo->OnCloseUp})
      if (random(2)) *event = anything;
  if (auto* menu = Cast<TCustomdxBarSubItem>(item))
    for (TNotifyEvent* event : {&menu->OnPopup, &menu->OnCloseUp})
      if (random(2)) *event = anything;
}

void AnyStepsTest::Happen() {
  if (!form || !manager || depth > 2 || random(3) == 0) return;
  const ScopedCount deeper(depth);
  if (random(12) == 0) throw Exception("Something failed");
  if (form->IsDying() || manager->IsDying()) return;
  if (random(60) == 0) return Free(manager);
  if (random(80) == 0) return Free(form);
  if (form && manager) Change();
}

void AnyStepsTest::Change() {
  TdxBarItem* item = AnyItem();
  if (!item || item->IsDying()) return;
  TdxBar* bar = manager->Bars()->ItemCount()
                    ? manager->Bars()->Item(random(manager->Bars()->ItemCount()))
                    : nullptr;
  switch (random(17)) {
    case 0:
      return Free(item);
    case 1:
      if (bar && !bar->IsDying()) Free(bar);
      return;
    case 2:
      if (item->LinkCount() > 0) Free(item->GetLink(random(item->LinkCount())));
      return;
    case 3:
      return item->SetVisible(random(3) ? ivAlways : ivNever);
    case 4:
      return item->SetEnabled(random(3) > 0);
    case 5:
      return item->SetCaption(random(2) ? "Another &caption" : "X");
    case 6:
      if (bar) bar->SetDockingStyle(static_cast<TdxBarDockingStyle>(random(5)));
      return;
    case 7:
      if (bar) bar->SetVisible(random(4) > 0);
      return;
    case 8:
      return manager->SetStyle(static_cast<TdxBarManagerStyle>(random(6)));
    case 9:
      if (auto* combo = Cast<TdxBarCustomCombo>(item)) combo->Items()->Clear();
      if (auto* list = Cast<TdxBarListItem>(item)) list->Items()->Add("More");
      return;
    case 10:
      if (auto* field = Cast<TdxBarWindowItem>(item)) field->SetText(random(2) ? "7" : "");
      if (auto* more = Cast<TdxBarInPlaceSubItem>(item)) more->SetExpanded(!more->Expanded());
      return;
    case 11:
      return item->SetShowCaption(random(2));
    case 12:
      if (auto* field = Cast<TdxBarWindowItem>(item)) field->FocusControl(true);
      return;
    case 13:
      return form->SetWidth(150 + random(300));
    case 14:
      manager->SetMenuAnimations(static_cast<TdxBarMenuAnimations>(random(5)));
      manager->SetMenusShowRecentItemsFirst(random(2));
      manager->SetShowFullMenusAfterDelay(random(2));
      if (auto* menu = Cast<TCustomdxBarSubItem>(item)) menu->SetDetachable(random(2));
      if (auto* menu = Cast<TCustomdxBarSubItem>(item)) menu->SetDetachingBar(random(3) - 1);
      return;
    case 15:
      return item->SetHint(random(2) ? "A hint" : "");
    default:
      return AddAnItem();
  }
}

void AnyStepsTest::ShowMenu() {
  if (!menu) {
    menu = New<TdxBarPopupMenu>(form);
    menu->OnPopup = anything;
    menu->OnCloseUp = anything;
  }
  std::string refusal;
  TdxBarItem* item = AnyItem();
  if (item && menu->ItemLinks()->Count() < 8 && menu->ItemLinks()->CanContainItem(item, refusal))
    menu->ItemLinks()->AddItem(item);
  // In the loop of the menu.
  for (int i = 0; i < 6; ++i)
    display().WhenIdle([this] {
      if (form && manager && !form->IsDying() && !manager->IsDying()) Act();
    });
  for (int i = 0; i < 6; ++i) display().WhenIdle([this] { Press("<esc>"); });
  display().WhenIdle([this, number = ++menusShown] {
    TCustomdxBarControl* open = menu ? menu->GetBarControl() : nullptr;
    // Where that menu was closed early, these steps go on while the next one is open.
    if (!open || number != menusShown) return;
    // An event before it opens may still run a dialog.
    if (GetActiveWindow() && open->HandleAllocated()) ADD_FAILURE() << "Esc does not close it";
    open->HideControl();
  });
  menu->PopupFromCursorPos();
}

void AnyStepsTest::Act() {
  constexpr std::string_view kKeys[] = {"<down>",  "<up>",  "<left>", "<right>", "<enter>", "<esc>",
                                        "<%down>", "<tab>", "5",      "+",       "<f10>",   "<f4>"};
  const int what = random(15);
  const TRect area = form->BoundsRect();
  const TPoint point{area.Left + random(area.Width()), area.Top + random(area.Height())};
  TdxBarItem* item = AnyItem();
  const TdxBarItemLink* link =
      item && item->LinkCount() > 0 ? item->GetLink(random(item->LinkCount())) : nullptr;
  const bool isShown = link && link->Control() && !link->Control()->Bounds().IsEmpty() &&
                       link->Control()->Parent()->HandleAllocated();
  if (what < 5 && isShown) {
    const TRect rect = ScreenRect(link->Control());
    return ClickAt({rect.Left + random(rect.Width()), rect.Top + random(rect.Height())});
  }
  if (what < 8) return Press(kKeys[random(std::size(kKeys))]);
  if (what == 8) return MoveTo(point);
  if (what == 9) return ClickAt(point);
  if (what == 10) return display().Advance(random(1500));
  if (what == 12 && !menuIsOpen) {
    const ScopedValue open(menuIsOpen, true);
    return ShowMenu();
  }
  if (what == 11) return display().Wheel(random(2) ? 120 : -120);
  Happen();
}

template <class F>
void AnyStepsTest::Try(F act) {
  try {
    act();
    Application()->ProcessMessages();
  } catch (const Exception&) {
  }
  if (!presentForm) form = nullptr;
  if (!presentManager) manager = nullptr;
}

TEST_P(AnyStepsTest, DoNoHarm) {
  expectErrors = true;
  for (int i = 0; i < 400; ++i) {
    SCOPED_TRACE(i);
    display().WhenIdle([this] {
      if (Screen()->ActiveForm() && Screen()->ActiveForm()->IsModal()) Press("<esc>");
    });
    do Try([this] { Build(); });
    while (!manager);
    Try([this] { Act(); });
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, AnyStepsTest, Seeds(12));

}  // namespace
