
#include "Guards.h"
#include "RibbonTest.h"
#include "Seeds.h"
#include "TdxBarSkinManager.h"
#include "TdxRibbonStatusBar.h"
#include "TdxStatusBarTextPanelStyle.h"
#include "TdxStatusBarToolbarPanelStyle.h"
#include "TdxStatusBarViewInfo.h"
#include "WindowPainting.h"
#include "WindowRoutines.h"

namespace {

// Toolbars that come and go in the panels, under a ribbon that does so, too.
class RibbonStatusBarStepsTest : public RibbonTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    RibbonTest::SetUp();
    if (GetParam() % 2) UseCaptionForm();
    FillRibbon();
    MakeStatusBar();
    for (int i = 0; i < 3; ++i) AddToolbar();
    form->Show();
  }
  void TearDown() override {
    isMeddling = true;
    RibbonTest::TearDown();
  }
  bool Chance(int one) { return random(one) == 0; }

  void FillRibbon() {
    ribbon->SetFading(false);
    AddGroup(AddTab("Home"), "Clipboard", {"Cut", "Copy"});
    AddTab("View");
  }
  void MakeStatusBar() {
    status = New<TdxRibbonStatusBar>(form);
    status->SetParent(form);
    status->SetRibbon(ribbon);
  }
  void AddToolbar() {
    TdxBar* bar = manager->Bars()->Add();
    bar->SetCaption("Tools");
    toolbars.emplace_back(bar);
    for (const char* caption : {"Zoom", "Fit to width"}) {
      TdxBarButton* button = Add(bar, caption);
      button->OnClick = Do([this](TObject*) { Meddle(); });
    }
    bar->SetVisible(true);
  }
  TdxBar* AnyToolbar() { return toolbars.at(static_cast<std::size_t>(random(3))).Get(); }
  TdxStatusBarPanel* AnyPanel() {
    const int count = status ? status->Panels()->Count() : 0;
    return count ? status->Panels()->Panel(random(count)) : nullptr;
  }

  void DoSomething(int what);
  void ChangePanel(TdxStatusBarPanel* panel, int what);
  void ChangeToolbar(TdxBar* bar, int what);
  void Meddle() {
    if (isMeddling || random(2)) return;
    const ScopedValue meddling(isMeddling, true);
    DoSomething(random(kWithoutHands));
  }
  void CheckToolbars();
  void CheckPicture();

  static constexpr int kWithoutHands = 26;
  Dice random{GetParam()};
  TdxRibbonStatusBar* status = nullptr;
  std::vector<ObjectLink<TdxBar>> toolbars;
  bool isMeddling = false;
};

void RibbonStatusBarStepsTest::ChangePanel(TdxStatusBarPanel* panel, int what) {
  switch (what) {
    case 0:
      return panel->SetPanelStyleClass(TdxStatusBarTextPanelStyle::Class());
    case 1:
    case 2:
    case 3:
      panel->SetPanelStyleClass(TdxStatusBarToolbarPanelStyle::Class());
      return static_cast<TdxStatusBarToolbarPanelStyle*>(panel->PanelStyle())
          ->SetToolbar(Chance(4) ? nullptr : AnyToolbar());
    case 4:
      return panel->SetVisible(random(3) > 0);
    case 5:
      return panel->SetFixed(random(2));
    case 6:
      return panel->SetWidth(random(300));
    case 7:
      return panel->SetIndex(random(status->Panels()->Count()));
    case 8:
      return panel->SetBevel(static_cast<TdxStatusBarPanelBevel>(random(3)));
    case 9:
      return panel->SetText("Text " + std::to_string(random(10'000)));
    default:
      return Free(panel);
  }
}

void RibbonStatusBarStepsTest::ChangeToolbar(TdxBar* bar, int what) {
  switch (what) {
    case 0:
      return bar->SetVisible(random(4) > 0);
    case 1:
      return Button(bar, 0)->SetCaption(std::string("A longer caption").substr(random(12)));
    case 2:
      return bar->ItemLinks()->Item(random(2))->SetVisible(random(3) > 0);
    case 3:
      return Button(bar, 1)->SetEnabled(random(2));
    default:
      Free(bar);
  }
}

void RibbonStatusBarStepsTest::DoSomething(int what) {
  if (what < 11) {
    if (TdxStatusBarPanel* panel = AnyPanel()) ChangePanel(panel, what);
    return;
  }
  if (what < 16) {
    if (TdxBar* bar = AnyToolbar()) ChangeToolbar(bar, what - 11);
    return;
  }
  switch (what) {
    case 16:
    case 17:
      if (status && status->Panels()->Count() < 6) status->Panels()->Add();
      return;
    case 18:
      return form->SetBounds(0, 0, 300 + random(600), 300 + random(200));
    case 19:
      if (ribbon)
        ribbon->SetRibbonSkinName(
            BarSkinManager()->Skin(random(BarSkinManager()->SkinCount()))->Name());
      return;
    case 20:
      if (status) status->SetRibbon(Chance(3) ? nullptr : ribbon);
      return;
    case 21:
      if (ribbon) ribbon->SetSupportNonClientDrawing(random(3) > 0);
      return;
    case 22:
      if (status) status->SetVisible(random(4) > 0);
      return;
    case 23:
      if (status) status->SetSizeGrip(random(2));
      return;
    case 24:
      if (Chance(3)) Free(status);
      return;
    case 25: {
      // Another one may get its place in memory.
      if (!ribbon || random(3)) return;
      Free(ribbon);
      ribbon = New<TdxCustomRibbon>(form);
      ribbon->SetBarManager(manager);
      ribbon->SetParent(form);
      FillRibbon();
      return;
    }
    default: {
      if (!status || !status->Visible()) return;
      const TPoint at = status->ClientToScreen({random(status->Width()), random(status->Height())});
      display().Advance(1000);
      Chance(4) ? display().Click(at, 2) : display().Click(at);
      Application()->ProcessMessages();
      Press("<esc><esc>");
      MoveTo({2000, 2000});
    }
  }
}

// Each is in the panel that took it last, inside the bar.
void RibbonStatusBarStepsTest::CheckToolbars() {
  for (int i = 0; status && i < status->Panels()->Count(); ++i) {
    TdxStatusBarPanel* panel = status->Panels()->Panel(i);
    const auto* style = Cast<TdxStatusBarToolbarPanelStyle>(panel->PanelStyle());
    TdxBar* bar = style ? style->Toolbar() : nullptr;
    if (!bar || !bar->Visible() || !panel->Visible() || !status->Visible()) continue;
    ASSERT_TRUE(bar->Control());
    // A hidden panel may have taken it since.
    if (bar->DockControl() && !bar->DockControl()->Visible()) continue;
    EXPECT_TRUE(bar->Control()->IsShowing());
    EXPECT_TRUE(IsSameOrChildWindow(status->WindowHandle(), bar->Control()->WindowHandle()));
  }
}

void RibbonStatusBarStepsTest::CheckPicture() {
  const PixelImage shown = display().Screen(form->BoundsRect());
  if (status) status->Recalculate();
  if (ribbon) ribbon->Changed();
  RedrawWindow(form->WindowHandle(), nullptr, {},
               RDW_INVALIDATE | RDW_ERASE | RDW_FRAME | RDW_ALLCHILDREN);
  Application()->ProcessMessages();
  const PixelImage right = display().Screen(form->BoundsRect());
  if (shown.pixels == right.pixels) return;
  const auto first = std::ranges::mismatch(shown.pixels, right.pixels).in1 - shown.pixels.begin();
  ADD_FAILURE() << "at " << first % shown.width << ", " << first / shown.width;
}

TEST_P(RibbonStatusBarStepsTest, KeepsItsToolbarsInTheirPanels) {
  for (int i = 0; i < 100 && !HasFailure(); ++i) {
    const int what = random(kWithoutHands + 5);
    SCOPED_TRACE("step " + std::to_string(i) + ": " + std::to_string(what));
    DoSomething(what);
    if (!status) MakeStatusBar();
    std::erase_if(toolbars, [](const auto& bar) { return !bar; });
    while (toolbars.size() < 3) AddToolbar();
    Application()->ProcessMessages();
    CheckToolbars();
    CheckPicture();
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, RibbonStatusBarStepsTest, Seeds(4));

}  // namespace
