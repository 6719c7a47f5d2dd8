
#include "BarLayoutStorage.h"
#include "BarsTest.h"
#include "CustomizationForm.h"
#include "Guards.h"
#include "Input.h"
#include "Seeds.h"
#include "TBitmap.h"
#include "TMemIniFile.h"
#include "TStrings.h"
#include "TTestSkin.h"
#include "TdxBarCombo.h"
#include "TdxBarContainerItem.h"
#include "TdxBarCustomCustomizationForm.h"
#include "TdxBarEdit.h"
#include "TdxBarGroup.h"
#include "TdxBarLargeButton.h"
#include "TdxBarListItem.h"
#include "TdxBarMergeData.h"
#include "TdxBarSkinnedPainter.h"
#include "TdxDockControl.h"

namespace {

// Hands that do anything while the program's handlers free, change and raise whatever they like:
// each bar that is seen stands in one place, and no menu, capture or lock is left behind.
class BarStepsTest : public BarsTest, public testing::WithParamInterface<unsigned> {
 protected:
  struct TMeddler : TObject {
    BarStepsTest* test = nullptr;
    void Bar(TdxBarManager*, TdxBar*) { test->Meddle(); }
    void Link(TdxBarManager*, TdxBarItemLink*) { test->Meddle(); }
    void Item(TdxBarManager*, TdxBarItem*) { test->Meddle(); }
    void Docking(TdxBar*, TdxBarDockingStyle, TdxDockControl*, bool&) { test->Meddle(); }
    void Notify(TObject*) { test->Meddle(); }
    void Key(TObject*, std::uint16_t&, TShiftState) { test->Meddle(); }
    void Letter(TObject*, char&) { test->Meddle(); }
  };

  void SetUp() override {
    BarsTest::SetUp();
    expectErrors = true;
    meddler.reset(New<TMeddler>());
    meddler->test = this;
    Fill();
  }
  void TearDown() override {
    calm = true;
    BarsTest::TearDown();
    meddler.reset();
    skin_.reset();
  }

  void Fill();
  TdxBarItem* MakeItem(int kind);
  template <class Item>
  Item* Listen(Item* item) {
    item->OnClick = Told();
    return item;
  }
  TNotifyEvent Told() { return TNotifyEvent::Of<&TMeddler::Notify>(meddler.get()); }

  bool Chance(int one) { return random(one) == 0; }
  TdxBar* AnyBar() {
    const int count = manager->Bars()->ItemCount();
    return count ? Living(manager->Bars()->Item(random(count))) : nullptr;
  }
  TdxBarItem* AnyItem() { return Living(manager->Item(random(std::max(1, manager->ItemCount())))); }
  // What is about to go is nobody's to change.
  template <class T>
  T* Living(T* object) {
    return object && object->IsDying() ? nullptr : object;
  }
  TdxBarItemLinks* AnyLinks() {
    if (TdxBarItem* item = AnyItem(); item && Chance(2) && Living(item->GetItemLinks()))
      return item->GetItemLinks();
    TdxBar* bar = AnyBar();
    return bar ? Living(bar->ItemLinks()) : nullptr;
  }
  TPoint AnyPoint() {
    TdxBar* bar = AnyBar();
    if (!bar || !bar->Control() || Chance(5)) return {90 + random(460), 90 + random(360)};
    const TRect place = GetWindowRect(bar->Control()->WindowHandle());
    return {place.Left + random(place.Width() + 2), place.Top + random(place.Height() + 2)};
  }

  void Meddle();
  static constexpr int kChanges = 19;
  void Change(int what);
  void Dress(TdxBarItem* item);
  void Arrange(TdxBar* bar);
  void Hand(int what);
  void Rest();
  void Check();

  Dice random{GetParam()};
  Owned<TMeddler> meddler;
  int count = 0;
  int depth = 0;
  bool calm = false;

 private:
  Owned<TTestSkin> skin_ = MakeOwned<TTestSkin>();
};

TdxBarItem* BarStepsTest::MakeItem(int kind) {
  TdxBarItem* item = nullptr;
  switch (kind) {
    case 0:
    case 1:
      item = New<TdxBarButton>(form);
      break;
    case 2:
    case 3: {
      auto* menu = New<TdxBarSubItem>(form);
      menu->OnPopup = menu->OnCloseUp = Told();
      item = menu;
      break;
    }
    case 4: {
      auto* edit = New<TdxBarEdit>(form);
      edit->OnEnter = edit->OnExit = edit->OnChange = edit->OnCurChange = Told();
      edit->OnKeyDown = TKeyEvent::Of<&TMeddler::Key>(meddler.get());
      edit->OnKeyPress = TKeyPressEvent::Of<&TMeddler::Letter>(meddler.get());
      item = edit;
      break;
    }
    case 5: {
      auto* combo = New<TdxBarCombo>(form);
      combo->Items()->Add("First");
      combo->Items()->Add("Second");
      combo->OnEnter = combo->OnExit = combo->OnChange = combo->OnCurChange = Told();
      combo->OnDropDown = combo->OnCloseUp = Told();
      item = combo;
      break;
    }
    case 6: {
      auto* list = New<TdxBarListItem>(form);
      list->Items()->Add("Entry 1");
      list->Items()->Add("Entry 2");
      item = list;
      break;
    }
    case 7:
      item = New<TdxBarContainerItem>(form);
      break;
    case 8:
      item = New<TdxBarLargeButton>(form);
      break;
    case 9: {
      auto* button = New<TdxBarButton>(form);
      button->SetButtonStyle(bsDropDown);
      button->SetDropDownMenu(New<TdxBarPopupMenu>(form));
      item = button;
      break;
    }
    default:
      item = New<TdxBarSeparator>(form);
  }
  ++count;
  item->SetName("Item" + std::to_string(count));
  item->SetCaption("&" + std::string(1, static_cast<char>('A' + count % 26)) + " item " +
                   std::to_string(count));
  return Listen(item);
}

void BarStepsTest::Fill() {
  manager->SetName("Manager");
  const auto onBar = TdxBarEvent::Of<&TMeddler::Bar>(meddler.get());
  manager->OnBarAdd = manager->OnBarDelete = manager->OnBarVisibleChange = onBar;
  manager->OnBarDockingStyleChange = manager->OnBarClose = onBar;
  manager->OnBarBeforeReset = manager->OnBarAfterReset = onBar;
  manager->OnShowCustomizingForm = manager->OnHideCustomizingForm = Told();
  const auto onLink = TdxBarItemLinkEvent::Of<&TMeddler::Link>(meddler.get());
  manager->OnItemLinkAdd = manager->OnItemLinkChange = manager->OnItemLinkDelete = onLink;
  manager->OnClickItem = TdxBarClickItemEvent::Of<&TMeddler::Item>(meddler.get());
  manager->OnDocking = TdxBarCanDockingEvent::Of<&TMeddler::Docking>(meddler.get());
  calm = true;
  for (int i = 0; i < 3; ++i) AddBar("Bar " + std::to_string(++count));
  for (int i = 0; i < 16; ++i) {
    TdxBarItem* item = MakeItem(i % 11);
    if (TdxBarItemLinks* links = AnyLinks();
        links && (!item->GetItemLinks() || !links->IsMenuLinks()))
      try {
        links->AddItem(item);
      } catch (const Exception&) {
      }
  }
  manager->Storage().Save(manager->Storage().SavedState());
  calm = false;
}

void BarStepsTest::Meddle() {
  if (calm || depth > 2 || random(12) > 0) return;
  ++depth;
  try {
    if (Chance(5)) throw Exception("From a handler");
    Change(random(kChanges));
  } catch (...) {
    --depth;
    throw;
  }
  --depth;
}

void BarStepsTest::Change(int what) {
  TdxBar* bar = AnyBar();
  TdxBarItem* item = AnyItem();
  constexpr TdxBarDockingStyle kStyles[] = {dsNone, dsLeft, dsTop, dsRight, dsBottom};
  switch (what) {
    case 0:
      if (manager->ItemCount() > 8) Free(item);
      return;
    case 1:
      if (manager->Bars()->ItemCount() > 2) Free(bar);
      return;
    case 2: {
      const ScopedValue whole(calm, true);
      AddBar("Bar " + std::to_string(++count), kStyles[random(5)]);
      return;
    }
    case 3:
      manager->AddToolBar();
      return;
    case 4:
      if (TdxBarItemLinks* links = AnyLinks()) {
        TdxBarItem* fresh =
            Chance(2) && item && !item->GetItemLinks() ? item : MakeItem(random(11));
        links->AddItem(fresh);
      }
      return;
    case 5:
      if (bar) bar->SetVisible(random(3) > 0);
      return;
    case 6:
      if (bar) bar->SetDockingStyle(kStyles[random(5)]);
      return;
    case 7:
      if (bar) Chance(2) ? bar->SetRow(random(4)) : bar->SetWholeRow(Chance(2));
      return;
    case 8:
      if (item) item->SetVisible(random(3) > 0 ? ivAlways : ivNever);
      return;
    case 9:
      if (item) item->SetCaption("&Renamed " + std::to_string(++count));
      return;
    case 10:
      if (TdxBarItemLinks* links = AnyLinks(); links && links->Count() > 0) {
        if (Chance(2))
          links->MoveLink(random(links->Count()), random(links->Count()));
        else
          ObjectLife::End(Living(links->Item(random(links->Count()))));
      }
      return;
    case 11:
      manager->SetStyle(static_cast<TdxBarManagerStyle>(random(5)));
      return;
    case 12:
      if (TdxBar* other = AnyBar(); bar && other) Chance(2) ? bar->Merge(other) : bar->Unmerge();
      return;
    case 13:
      if (item) item->SetEnabled(random(3) > 0);
      return;
    case 14:
      if (bar && bar->Control() && skin_) {
        auto* painter = New<TdxBarSkinnedPainter>(static_cast<TObject*>(skin_.get()));
        bar->Control()->SetPainter(Chance(3) ? (Free(painter), nullptr) : painter);
        bar->Control()->PainterChanged();
      }
      return;
    case 15:
    case 16:
      return Arrange(bar);
    default:
      if (item) Dress(item);
  }
}

// As the Customize window and the program do.
void BarStepsTest::Arrange(TdxBar* bar) {
  switch (random(6)) {
    case 0:
      manager->Customizing(Chance(2));
      if (ActiveCustomizationForm()) ActiveCustomizationForm()->SetBounds(800, 100, 410, 400);
      return;
    case 1:
      if (bar) bar->Reset();
      return;
    case 2:
      return manager->Storage().ResetUsageData();
    case 3:
      if (TdxBarItem* item = AnyItem()) item->SetCategory(0);
      return manager->SetCategoryItemsVisible(0, Chance(3) ? ivNever : ivAlways);
    case 4:
      return manager->SetAutoHideEmptyBars(Chance(2));
    default:
      if (bar) bar->SetIsMainMenu(Chance(2));
  }
}

// What only its look depends on.
void BarStepsTest::Dress(TdxBarItem* item) {
  auto* button = Cast<TdxBarButton>(item);
  switch (random(6)) {
    case 0: {
      const auto picture = MakeOwned<TBitmap>();
      if (!Chance(3)) picture->SetSize(8 + 8 * random(3), 16);
      return Chance(2) ? item->SetGlyph(picture.get()) : item->SetLargeGlyph(picture.get());
    }
    case 1:
      return item->SetPaintStyle(static_cast<TdxBarPaintStyle>(random(4)));
    case 2:
      if (button) button->SetButtonStyle(static_cast<TdxBarButtonStyle>(random(4)));
      return;
    case 3:
      return item->SetAlign(static_cast<TdxBarItemAlign>(random(4)));
    case 4:
      return item->SetWidth(random(200));
    default:
      if (button) button->SetDown(Chance(2));
  }
}

void BarStepsTest::Hand(int what) {
  switch (what) {
    case 0:
    case 1:
    case 2:
      return ClickAt(AnyPoint());
    case 3: {
      const TPoint to = Chance(2) ? AnyPoint() : TPoint{random(700), random(600)};
      const auto pull = [this, to] {
        display().MoveMouse(to);
        display().ReleaseButton();
      };
      display().Advance(1000);
      display().MoveMouse(AnyPoint());
      display().PressButton();
      display().WhenIdle(pull);
      Application()->ProcessMessages();
      return pull();
    }
    case 4:
      display().DoubleClick(AnyPoint());
      return;
    case 5: {
      constexpr const char* kKeys[] = {
          "<%a>",  "<%d>",   "<f10>",  "<down>", "<right>", "<up>",  "<left>", "<esc>", "<enter>",
          "<tab>", "<^tab>", "<home>", "x",      "<%down>", "<del>", "<back>", "<end>", "<+tab>"};
      for (int i = 0; i < 4; ++i) Press(kKeys[random(18)]);
      return;
    }
    case 6:
      return MoveTo(AnyPoint());
    case 7:
      display().Advance(Chance(2) ? 600 : 30);  // while something fades, too
      return;
    case 8:
      if (TdxBarItemLinks* links = AnyLinks(); links && links->Count() > 0 && links->BarControl()) {
        if (TdxBarItemControl* control = links->Item(random(links->Count()))->Control())
          ClickAt({(ScreenRect(control).Left + ScreenRect(control).Right) / 2,
                   (ScreenRect(control).Top + ScreenRect(control).Bottom) / 2});
      }
      return;
    case 9: {
      const auto file = MakeOwned<TMemIniFile>(TFileName("/nowhere/BarStepsTest.ini"));
      const BarIniPlace place{file.get(), "Form.Manager.", skIniFile};
      manager->Storage().Save(place);
      for (int i = random(4); i > 0; --i) Change(random(kChanges));
      manager->Storage().Load(place);
      return;
    }
    case 10:
      display().Click(AnyPoint(), 2);
      return;
    default:
      return Change(random(kChanges));
  }
}

void BarStepsTest::Rest() {
  const bool was = std::exchange(calm, true);
  for (int i = 0; i < 6; ++i) Press("<esc>");
  display().Advance(2000);
  Application()->ProcessMessages();
  calm = was;
}

void BarStepsTest::Check() {
  EXPECT_FALSE(manager->IsUpdateLocked());
  EXPECT_FALSE(GetCapture());
  std::map<const TdxBarControl*, int> places;
  for (TdxDockControl* dock : manager->DockControls())
    for (int row = 0; row < dock->RowCount(); ++row)
      for (const TdxDockCol& column : dock->RowAt(row)->Columns()) ++places[column.barControl];
  for (int i = 0; i < manager->Bars()->ItemCount(); ++i) {
    TdxBar* bar = manager->Bars()->Item(i);
    SCOPED_TRACE(bar->Caption());
    EXPECT_EQ(bar->Visible(), bar->Control() != nullptr);
    if (!bar->Control()) continue;
    EXPECT_EQ(places[bar->Control()], bar->EffectiveDockControl() ? 1 : 0);
    places.erase(bar->Control());
    for (int l = 0; l < bar->ItemLinks()->Count(); ++l) {
      ASSERT_TRUE(bar->ItemLinks()->Item(l)->Item());
    }
  }
  EXPECT_TRUE(places.empty());
}

TEST_P(BarStepsTest, NothingIsLeftBehind) {
  for (int i = 0; i < 300 && !HasFailure(); ++i) {
    const int what = random(16);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    try {
      Hand(what);
    } catch (const Exception&) {
    }
    Application()->ProcessMessages();
    if (i % 3 == 0) {
      Rest();
      Check();
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, BarStepsTest, Seeds(3));
INSTANTIATE_TEST_SUITE_P(Found, BarStepsTest,
                         testing::Values(12U, 14U, 21U, 74U, 245U, 634U, 546189487U));

}  // namespace
