
#include "Guards.h"
#include "Keys.h"
#include "RibbonTest.h"
#include "Seeds.h"
#include "TdxBarSkinManager.h"
#include "TdxRibbonQuickAccessToolbar.h"

namespace {

// Hears of everything that a ribbon tells.
struct TMeddler : TObject {
  void TabChanging(TdxCustomRibbon*, TdxRibbonTab*, bool&) { act(); }
  void TabChanged(TdxCustomRibbon*) { act(); }
  void GroupChanged(TdxCustomRibbon*, TdxRibbonTab*, TdxRibbonTabGroup*) { act(); }
  std::function<void()> act;
};

// Whatever is done in whatever order: the ribbon keeps an active tab with a header as long as there
// is one, and each toolbar is where its group is.
class AnythingTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  TdxRibbonTab* AnyTab() {
    return ribbon->TabCount() ? ribbon->Tabs()->Item(random(ribbon->TabCount())) : nullptr;
  }
  TdxBar* AnyBar() {
    return manager->Bars()->ItemCount()
               ? manager->Bars()->Item(random(manager->Bars()->ItemCount()))
               : nullptr;
  }
  void DoSomething(int what);
  // Each event does something, too.
  void Meddle();
  void Check();

  Dice random{GetParam()};
  Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  bool isMeddling = false;
  int count = 0;
};

void AnythingTest::DoSomething(int what) {
  TdxRibbonTab* tab = AnyTab();
  TdxBar* bar = AnyBar();
  const std::string name = "Name " + std::to_string(++count);
  switch (what) {
    case 0:
      AddTab(name);
      return;
    case 1:
      if (tab) AddGroup(tab, name, {"First button", "Second", "Third one"});
      return;
    case 2:
      if (ribbon->TabCount() > 4) Free(tab);
      return;
    case 3:
      if (manager->Bars()->ItemCount() > 6) Free(bar);
      return;
    case 4:
      if (tab) tab->SetVisible(random(3) > 0);
      return;
    case 5:
      if (tab && bar && bar->Visible() && tab->Groups()->FindByToolBar(bar) == nullptr &&
          ribbon->QuickAccessToolbar()->Toolbar() != bar)
        tab->Groups()->AddGroup()->SetToolBar(bar);
      return;
    case 6:
      ribbon->QuickAccessToolbar()->SetToolbar(random(2) ? bar : nullptr);
      return;
    case 7:
      ribbon->SetShowTabGroups(random(3) > 0);
      return;
    case 8:
      form->SetWidth(250 + random(700));
      return;
    case 9:
      ribbon->SetRibbonSkinName(
          BarSkinManager()->Skin(random(BarSkinManager()->SkinCount()))->Name());
      return;
    case 10:
      if (bar) bar->SetVisible(random(3) > 0);
      return;
    case 11: {
      TdxRibbonContext* context = ribbon->Contexts()->Item(random(3));
      if (!context) context = ribbon->Contexts()->AddContext();
      context->SetVisible(random(2));
      if (tab) tab->SetContext(random(2) ? context : nullptr);
      return;
    }
    case 12:
      if (ribbon->Contexts()->Count() > 0) ribbon->Contexts()->Delete(0);
      return;
    case 13:
      ribbon->SetSupportNonClientDrawing(random(3) > 0);
      return;
    case 14:
      ribbon->SetMDIChildCaption(random(2) ? name : "");
      return;
    case 15:
      display().Wheel(random(2) ? 120 : -120);
      return;
    case 16:
      ribbon->SetBarManager(nullptr);
      return ribbon->SetBarManager(manager);
    case 17:
      if (!tab) return;
      tab->MoveToCollection(nullptr);
      return tab->MoveToCollection(ribbon->Tabs());
    case 18: {
      constexpr std::string_view kKeys[] = {"<alt>",  "<esc>",   "<^f1>", "<tab>", "<right>",
                                            "<down>", "<enter>", "h",     "1",     "y"};
      for (int i = 0; i < 4; ++i) Press(kKeys[random(std::size(kKeys))]);
      return Press("<esc><esc><esc>");
    }
    case 19:
      return ribbon->QuickAccessToolbar()->SetPosition(random(2) ? qtpBelowRibbon : qtpAboveRibbon);
    case 20:
      return form->SetHeight(200 + random(400));
    case 21:
      return ribbon->SetVisible(random(4) > 0);
    case 22:
      display().Click(ribbon->ClientToScreen({random(ribbon->Width() + 1), random(160)}), 2);
      display().TypeKey(VK_ESCAPE);
      Application()->ProcessMessages();
      return Press("<esc><esc>");
    case 23:
      if (manager->ItemCount() > 0)
        manager->Item(random(manager->ItemCount()))->SetEnabled(random(2));
      return;
    default:
      display().Click(ribbon->ClientToScreen({random(ribbon->Width() + 1), random(160)}));
      // The click may open the form's menu, which waits until something closes it.
      if (ribbon->FormCaptionHelper()) display().TypeKey(VK_ESCAPE);
  }
}

void AnythingTest::Meddle() {
  meddler->act = [this] {
    constexpr int kWithoutHands = 15;
    if (isMeddling || random(3)) return;
    const ScopedValue meddling(isMeddling, true);
    DoSomething(random(kWithoutHands));
  };
  ribbon->OnTabChanging = TdxRibbonTabChangingEvent::Of<&TMeddler::TabChanging>(meddler.get());
  ribbon->OnTabChanged = TdxRibbonEvent::Of<&TMeddler::TabChanged>(meddler.get());
  ribbon->OnTabGroupCollapsed = ribbon->OnTabGroupExpanded =
      TdxRibbonTabGroupNotifyEvent::Of<&TMeddler::GroupChanged>(meddler.get());
}

void AnythingTest::Check() {
  bool hasHeader = false;
  for (int i = 0; i < ribbon->TabCount(); ++i) hasHeader |= ribbon->Tabs()->Item(i)->IsShown();
  const TdxRibbonTab* active = ribbon->ActiveTab();
  EXPECT_EQ(active != nullptr, hasHeader);
  if (active) EXPECT_TRUE(active->IsShown());
  if (!active) return;
  for (int i = 0; i < active->Groups()->Count(); ++i) {
    const TdxBar* bar = active->Groups()->Item(i)->ToolBar();
    if (bar && bar->Visible()) EXPECT_TRUE(bar->Control());
  }
}

TEST_P(AnythingTest, LeavesTheRibbonInOrder) {
  if (GetParam() % 2) UseCaptionForm();
  if (GetParam() % 4 > 1) Meddle();
  form->Show();
  for (int i = 0; i < 250 && !HasFailure(); ++i) {
    const int what = random(30);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    DoSomething(what);
    Application()->ProcessMessages();
    form->SetWindowState(wsNormal);  // a click may have been on a button in the caption
    form->Show();
    Check();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, AnythingTest, Seeds(8));

}  // namespace
