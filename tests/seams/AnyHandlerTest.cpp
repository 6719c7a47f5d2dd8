#include "BarLayoutStorage.h"
#include "Input.h"
#include "Keys.h"
#include "Seeds.h"
#include "SweepTest.h"
#include "TcxLookAndFeel.h"
#include "TcxPageControl.h"
#include "TdxBarPopupMenu.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonTab.h"

namespace {

// Nothing that a handler does ends the program.
class AnyHandlerTest : public SweepTest {
 protected:
  void OpenWindow() override {
    window = New<TSeamsForm>(&TSeamsForm::CreateNew, Application());
    window->SetBounds(40, 40, 560, 420);
    window->Fill(kind, content);
    if (!isOpening) window->Show();
    Application()->ProcessMessages();
  }

  // On the screen: the parts that show, and their right ends, where many have a button.
  void AddPlaces(TWinControl* parent, std::vector<TPoint>& places) {
    for (int i = 0; i < parent->ControlCount(); ++i) {
      TControl* control = parent->Controls(i);
      if (!control->Visible()) continue;
      places.push_back(Middle(control));
      places.push_back(control->ClientToScreen({control->Width() - 8, control->Height() / 2}));
      if (auto* inside = Cast<TWinControl>(control)) AddPlaces(inside, places);
    }
  }
  std::vector<TPoint> Places() {
    std::vector<TPoint> places;
    AddPlaces(window.Get(), places);
    for (int i = 0; i < window->ComponentCount(); ++i) {
      auto* item = Cast<TdxBarItem>(window->Components(i));
      if (!item || item->LinkCount() == 0 || !ControlOf(item)) continue;
      places.push_back(Middle(item));
      places.push_back({ScreenRect(ControlOf(item)).Right - 5, Middle(item).Y});
    }
    for (int x = 10; x < 560; x += 50) places.push_back(window->ClientToScreen({x, -12}));
    return places;
  }
  void DoEverywhere(const std::function<void(TPoint)>& action) {
    for (const bool isLater : {false, true}) {
      Prepare([this, isLater] { ShowPage(isLater); });
      for (const TPoint place : Places()) {
        Do([&] { action(place); });
        Do([&] { Press("<esc>"); });
      }
    }
  }
  void ShowPage(int index) {
    if (auto* pages = window->Find<TcxPageControl>()) pages->SetActivePage(pages->Pages(index % 2));
    if (auto* ribbon = window ? window->Find<TdxCustomRibbon>() : nullptr)
      ribbon->SetActiveTab(ribbon->VisibleTab(index % 2));
  }

  void OpenIt() {
    isOpening = true;
    Do([&] { window->Show(); });
    isOpening = false;
    const std::string text = window->Describe();
    Free(window.Get());
    Do([&] { window = Read(text); });
  }
  void Click() {
    DoEverywhere([&](TPoint place) {
      display().Advance(1000);
      ClickAt(place);
    });
  }
  void DoubleClick() {
    DoEverywhere([&](TPoint place) { display().DoubleClick(place); });
  }
  void RightClick() {
    DoEverywhere([&](TPoint place) { display().Click(place, 2); });
  }
  void Hover() {
    DoEverywhere([&](TPoint place) {
      MoveTo(place);
      display().Advance(1000);
      Application()->ProcessMessages();
      display().Wheel(-120);
    });
  }
  void Type() {
    for (int page = 0; page < 2; ++page) {
      Prepare([this, page] { ShowPage(page); });
      for (int i = 0; i < 16; ++i)
        for (const char* keys : {"<tab>", "7", "<f4>", "<down>", "<enter>", "<esc>"})
          Do([&] { Press(keys); });
    }
  }
  void WalkBars() {
    for (const char* keys :
         {"<alt>",   "<right>", "<down>", "<down>",  "<right>", "<enter>", "<alt>",  "h",
          "<esc>",   "<esc>",   "<f10>",  "<down>",  "<enter>", "<%m>",    "<down>", "<left>",
          "<enter>", "<+f10>",  "<down>", "<enter>", "<%f>",    "<up>",    "<enter>"})
      Do([&] { Press(keys); });
    Do([&] {
      if (auto* menu = window->Find<TdxBarPopupMenu>()) menu->Popup(300, 300);
    });
  }
  void DragAll() {
    DoEverywhere([&](TPoint place) { Drag(place, {place.X + 60, place.Y + 90}); });
  }
  void Resize() {
    for (const int width : {300, 120, 40, 900, 560})
      for (const int height : {420, 60}) {
        Do([&] { window->SetBounds(40, 40, width, height); });
        Do([&] { display().DragWindow(display().FocusWindow(), Bounds(90, 90, width - 30, 300)); });
      }
  }
  void ChangeState() {
    for (const TWindowState state : {wsMaximized, wsMinimized, wsNormal, wsMinimized, wsMaximized})
      Do([&] { window->SetWindowState(state); });
    for (const bool value : {false, true}) {
      Do([&] { window->SetEnabled(value); });
      Do([&] { window->SetVisible(value); });
    }
    Do([&] { display().LeaveProgram(); });
    Do([&] { display().ClickFrame(1); });
  }
  void ChangePages() {
    for (int i = 0; i < 3; ++i) Do([&] { ShowPage(i); });
    const auto change = [&](auto&& deed) {
      Do([&] {
        if (auto* ribbon = window->Find<TdxCustomRibbon>()) deed(ribbon);
      });
    };
    for (const bool value : {false, true}) {
      change([&](auto* ribbon) { ribbon->SetShowTabGroups(value); });
      change([&](auto* ribbon) { ribbon->ShowTabGroupsPopup(); });
      change([&](auto* ribbon) { ribbon->Tabs()->Item(0)->SetVisible(value); });
    }
    for (int i = 0; i < 4; ++i)
      Do([&] {
        auto* pages = window->Find<TcxPageControl>();
        if (pages && pages->PageCount() > 0)
          pages->Pages(i % pages->PageCount())->SetTabVisible(i > 1);
      });
  }
  void ChangeLook() {
    for (int i = 0; i < 6; ++i) {
      Do([&] { RootLookAndFeelInstance()->SetNativeStyle(i > 3); });
      Do([&] { RootLookAndFeelInstance()->SetKind(static_cast<TcxLookAndFeelKind>(i % 4)); });
      Do([&] { window->Manager()->SetStyle(static_cast<TdxBarManagerStyle>(i)); });
    }
    for (const char* skin : {"Black", "Silver", "None"})
      Do([&] {
        if (auto* ribbon = window->Find<TdxCustomRibbon>()) ribbon->SetRibbonSkinName(skin);
      });
    Do([&] { window->Font()->SetHeight(-20); });
    for (const TBiDiMode mode : {bdRightToLeft, bdLeftToRight})
      Do([&] { window->SetBiDiMode(mode); });
    Do([&] { Translate(); });
    Do([&] { Translate(); });
  }
  void Store() {
    Do([&] { (void)window->Describe(); });
    Do([&] { window->Manager()->Storage().SaveToIniFile(LayoutFile()); });
    Do([&] { window->Manager()->Storage().LoadFromIniFile(LayoutFile()); });
    for (const bool value : {true, false}) Do([&] { window->Manager()->Customizing(value); });
    Do([&] { window = Reopen(window.Get()); });
  }
  // One of each class, while somebody types in it.
  void EndParts() {
    std::set<std::string_view> ended;
    for (int i = 0; i < window->ComponentCount(); ++i) {
      if (!ended.insert(window->Components(i)->ClassName()).second) continue;
      Do([&] {
        const ObjectLink part(window->Components(i));
        if (auto* control = Cast<TWinControl>(part.Get()); control && control->CanFocus()) {
          control->SetFocus();
          Press("7");
        }
        if (part) Free(part.Get());
      });
      Free(window.Get());
      OpenWindow();
    }
  }
  void CloseIt() {
    Do([&] { window->Close(); });
    Do([&] { Press("<alt><down>"); });
    Do([&] { Free(window.Get()); });
    Do([&] { window->Release(); });
  }
  TSeamsForm::Kind kind = TSeamsForm::WithMenu;
  TSeamsForm::Content content = TSeamsForm::Little;
  bool isOpening = false;

  // The commonest first.
  static constexpr void (AnyHandlerTest::*kSteps[])() = {
      &AnyHandlerTest::Click,       &AnyHandlerTest::Type,       &AnyHandlerTest::CloseIt,
      &AnyHandlerTest::Store,       &AnyHandlerTest::OpenIt,     &AnyHandlerTest::Resize,
      &AnyHandlerTest::Hover,       &AnyHandlerTest::WalkBars,   &AnyHandlerTest::ChangePages,
      &AnyHandlerTest::ChangeState, &AnyHandlerTest::ChangeLook, &AnyHandlerTest::DoubleClick,
      &AnyHandlerTest::RightClick,  &AnyHandlerTest::DragAll,    &AnyHandlerTest::EndParts};
};

constexpr std::pair<TSeamsForm::Kind, TSeamsForm::Content> kWindows[] = {
    {TSeamsForm::WithMenu, TSeamsForm::Little},       {TSeamsForm::WithRibbon, TSeamsForm::Little},
    {TSeamsForm::WithOwnCaption, TSeamsForm::Little}, {TSeamsForm::Plain, TSeamsForm::Grid},
    {TSeamsForm::Plain, TSeamsForm::Chart},           {TSeamsForm::Plain, TSeamsForm::Editors}};

TEST_P(AnyHandlerTest, HarmNothing) {
  const unsigned step = GetParam() % std::size(kSteps);
  const unsigned round = GetParam() / std::size(kSteps);
  std::tie(kind, content) = kWindows[(step + round) % std::size(kWindows)];
  Sweep([&] { (this->*kSteps[step])(); });
}

INSTANTIATE_TEST_SUITE_P(Steps, AnyHandlerTest, Seeds(15));

}  // namespace
