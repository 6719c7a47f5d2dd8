
#include "RibbonTest.h"
#include "Seeds.h"
#include "TBitmap.h"
#include "TFont.h"
#include "TdxBarCaptionButtons.h"
#include "TdxBarSkinManager.h"
#include "TdxRibbonApplicationButton.h"
#include "TdxRibbonFonts.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlViewInfo.h"
#include "TdxRibbonQuickAccessToolbar.h"
#include "WindowPainting.h"

namespace {

// After any change the ribbon looks as if it had been laid out and painted from the beginning.
class RefreshTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  std::string Text() {
    return std::string("A caption & more of many words").substr(0, 1 + random(30));
  }
  TdxRibbonTab* AnyTab() { return ribbon->Tabs()->Item(random(ribbon->TabCount())); }
  // Mostly one that can be seen.
  TdxBar* AnyBar() {
    const TdxRibbonTab* tab = ribbon->ActiveTab();
    if (tab && tab->Groups()->Count() > 0 && random(4))
      return tab->Groups()->Item(random(tab->Groups()->Count()))->ToolBar();
    return manager->Bars()->Item(random(manager->Bars()->ItemCount()));
  }
  TdxBarItem* AnyItem() { return manager->Item(random(manager->ItemCount())); }
  void MakePicture(TBitmap* bitmap) {
    bitmap->SetSize(8 + random(20), 8 + random(20));
    bitmap->Canvas()->Brush()->SetColor(static_cast<TColor>(random(0xFFFFFF)));
    bitmap->Canvas()->FillRect({0, 0, bitmap->Width(), bitmap->Height()});
  }
  void AddThings();
  void ChangeRibbon(int what);
  void ChangeGroup(int what);
  void LayOutAnew();

  Dice random{GetParam()};
};

void RefreshTest::AddThings() {
  for (int i = 0; i < 3; ++i) ribbon->Contexts()->AddContext()->SetCaption(Text());
  for (int i = 0; i < 6; ++i) {
    TdxRibbonTab* tab = AddTab("Tab " + std::to_string(i));
    for (int j = 0; j < 4; ++j)
      AddGroup(tab, "Group " + std::to_string(j), {"First button", "Second", "Third one"});
    if (i > 3) tab->SetContext(ribbon->Contexts()->Item(i - 4));
  }
  ribbon->QuickAccessToolbar()->SetToolbar(manager->Bars()->Add());
  Add(ribbon->QuickAccessToolbar()->Toolbar(), "Quick");
  ribbon->QuickAccessToolbar()->Toolbar()->SetVisible(true);
}

void RefreshTest::ChangeRibbon(int what) {
  TdxRibbonTab* tab = AnyTab();
  TdxRibbonContext* context = ribbon->Contexts()->Item(random(3));
  switch (what) {
    case 0:
      return tab->SetActive(true);
    case 1:
      return tab->SetCaption(Text());
    case 2:
      return tab->SetVisible(random(4) > 0);
    case 3:
      return tab->SetContext(random(2) ? context : nullptr);
    case 4:
      return context->SetColor(static_cast<TColor>(random(0xFFFFFF)));
    case 5:
      return context->SetVisible(random(3) > 0);
    case 6:
      return context->SetCaption(Text());
    case 7:
      return form->SetWidth(280 + random(700));
    case 8:
      return form->SetHeight(240 + random(300));
    case 9:
      return ribbon->SetShowTabGroups(random(4) > 0);
    case 10:
      return ribbon->SetRibbonSkinName(
          BarSkinManager()->Skin(random(BarSkinManager()->SkinCount()))->Name());
    case 11:
      return ribbon->Fonts()->Group()->SetHeight(-10 - random(8));
    case 12:
      return ribbon->Fonts()->TabHeader()->SetHeight(-10 - random(8));
    case 13:
      return ribbon->Fonts()->GroupHeader()->SetHeight(-10 - random(8));
    case 14:
      return ribbon->Fonts()->SetAssignedFonts({});
    case 15:
      return ribbon->QuickAccessToolbar()->SetPosition(random(2) ? qtpBelowRibbon : qtpAboveRibbon);
    case 16:
      return ribbon->ApplicationButton()->SetVisible(random(2));
    case 17:
      return MakePicture(ribbon->ApplicationButton()->Glyph());
    case 18:
      ribbon->SetBarManager(nullptr);
      return ribbon->SetBarManager(manager);
    case 19:
      return tab->MoveToIndex(random(ribbon->TabCount()));
    case 20:
      return ribbon->SetVisible(random(4) > 0);
    case 21:
      return ribbon->SetMDIChildCaption(random(2) ? Text() : std::string());
    case 22:
      return form->SetCaption(Text());
    case 23:
      ribbon->BeginUpdate();
      AnyTab()->SetActive(true);
      AnyTab()->SetCaption(Text());
      return ribbon->EndUpdate();
    default:
      return MoveTo(ribbon->ClientToScreen({random(ribbon->Width() + 1), random(170)}));
  }
}

void RefreshTest::ChangeGroup(int what) {
  TdxBar* bar = AnyBar();
  TdxBarItem* item = AnyItem();
  TdxBarItemLink* link = bar->ItemLinks()->Count()
                             ? bar->ItemLinks()->Item(random(bar->ItemLinks()->Count()))
                             : nullptr;
  switch (what) {
    case 0:
      return bar->SetCaption(Text());
    case 1:
      return bar->SetVisible(random(3) > 0);
    case 2:
      return MakePicture(bar->Glyph());
    case 3:
      bar->CaptionButtons()->Add();
      return;
    case 4:
      return bar->CaptionButtons()->Clear();
    case 5:
      if (bar->ItemLinks()->Count() < 12) bar->ItemLinks()->AddItem(item);
      return;
    case 6:
      if (link && bar->ItemLinks()->Count() > 1) Free(link);
      return;
    case 7:
      if (link) link->SetBeginGroup(random(2));
      return;
    case 8:
      if (link) link->SetPosition(static_cast<TdxBarItemPosition>(random(3)));
      return;
    case 9:
      if (link) link->SetUserCaption(Text());
      return;
    case 10:
      if (link) link->SetVisible(random(3) > 0);
      return;
    case 11:
      return item->SetCaption(Text());
    case 12:
      return item->SetEnabled(random(2));
    case 13:
      return item->SetVisible(random(4) ? ivAlways : ivNever);
    case 14:
      return MakePicture(item->LargeGlyph());
    case 15:
      return MakePicture(item->Glyph());
    case 16: {
      TdxRibbonTabGroups* groups = AnyTab()->Groups();
      if (groups->Count() == 0) return;
      TdxRibbonTabGroup* group = groups->Item(random(groups->Count()));
      return random(2) ? group->SetCanCollapse(random(2))
                       : group->SetIndex(random(groups->Count()));
    }
    default:
      if (link) link->SetButtonGroup(static_cast<TdxBarButtonGroupPosition>(random(3)));
  }
}

void RefreshTest::LayOutAnew() {
  for (int i = 0; i < ribbon->TabCount(); ++i)
    ribbon->Tabs()->Item(i)->DockControl()->ViewInfo().Reset();
  ribbon->Changed();
  RedrawWindow(form->WindowHandle(), nullptr, {},
               RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
  Application()->ProcessMessages();
}

TEST_P(RefreshTest, LeavesNothingAsItWas) {
  if (GetParam() % 2) UseCaptionForm();
  ribbon->SetFading(false);
  form->SetBounds(0, 0, 640, 400);
  AddThings();
  form->Show();
  for (int i = 0; i < 60 && !HasFailure(); ++i) {
    const int what = random(44);
    what < 26 ? ChangeRibbon(what) : ChangeGroup(what - 26);
    Application()->ProcessMessages();
    const PixelImage shown = display().Screen(form->BoundsRect());
    LayOutAnew();
    const PixelImage right = display().Screen(form->BoundsRect());
    if (shown.pixels == right.pixels) continue;
    const auto first = std::ranges::mismatch(shown.pixels, right.pixels).in1 - shown.pixels.begin();
    ADD_FAILURE() << "step " << i << ": " << what << ", at " << first % shown.width << ", "
                  << first / shown.width;
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RefreshTest, Seeds(4));

}  // namespace
