#include "ControlsTest.h"
#include "FoundationTest.h"
#include "Input.h"
#include "ReferencePicture.h"
#include "RibbonUnits.h"
#include "TImageList.h"
#include "TPanel.h"
#include "TProgressBar.h"
#include "TTestBar.h"
#include "TdxStatusBarKeyboardStateNotifier.h"
#include "TdxStatusBarViewInfo.h"
#include "dxStatusBar.h"

namespace {

class StatusBarTest : public FoundationTest<ControlsTest> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    ribbon_.emplace(RibbonUnits());
    form = MakeForm(400, 200);
    bar = New<TTestBar>(form);
    bar->SetParent(form);
  }
  void TearDown() override {
    Application()->DestroyComponents();
    ribbon_.reset();
    FoundationTest::TearDown();
  }

  TdxStatusBarPanel* Add(
      ClassRef<TdxStatusBarPanelStyle> style = TdxStatusBarTextPanelStyle::Class()) {
    TdxStatusBarPanel* panel = bar->Panels()->Add();
    panel->SetPanelStyleClass(style);
    return panel;
  }
  std::vector<int> Widths() {
    std::vector<int> widths;
    for (const auto& each : bar->ViewInfo()->Panels()) widths.push_back(each.bounds.Width());
    return widths;
  }
  PixelImage Drawn() {
    Application()->ProcessMessages();
    return Picture(form);
  }

  std::optional<UnitRun> ribbon_;
  TForm* form = nullptr;
  TTestBar* bar = nullptr;
};

TEST_F(StatusBarTest, PanelsShareTheWidth) {
  bar->SetSizeGrip(false);
  for (int i = 0; i < 3; ++i) Add();
  EXPECT_EQ(Widths(), (std::vector{52, 52, 400 - 2 * 54})) << "the last one stretches";
  bar->Panels()->Panel(1)->SetFixed(false);
  EXPECT_EQ(Widths(), (std::vector{52, 400 - 2 * 54, 52}));
  bar->Panels()->Panel(1)->SetVisible(false);
  EXPECT_EQ(Widths(), (std::vector{52, 400 - 54}));
  EXPECT_EQ(bar->GetPanelAt(60, 10), bar->Panels()->Panel(2));
  bar->Panels()->Clear();
  EXPECT_EQ(bar->GetPanelAt(60, 10), nullptr);
}

TEST_F(StatusBarTest, WidthsKeepTheirMinimum) {
  TdxStatusBarPanel* panel = Add();
  panel->SetMinWidth(30);
  panel->SetWidth(10);
  EXPECT_EQ(panel->Width(), 30);
  panel->SetMinWidth(70);
  EXPECT_EQ(panel->Width(), 70);
  panel->SetMinWidth(-5);
  EXPECT_EQ(panel->MinWidth(), 0);
  // Lamps take the room that they need.
  TdxStatusBarPanel* lamps = Add(TdxStatusBarStateIndicatorPanelStyle::Class());
  lamps->SetWidth(300);
  lamps->SetFixed(false);
  EXPECT_EQ(lamps->Width(), 20);
  EXPECT_TRUE(lamps->Fixed());
  auto* style = static_cast<TdxStatusBarStateIndicatorPanelStyle*>(lamps->PanelStyle());
  for (int i = 0; i < 3; ++i) style->Indicators()->Add();
  style->Indicators()->Indicator(1)->SetVisible(false);
  EXPECT_EQ(lamps->Width(), 4 + 2 * (17 + 4) + 2);
}

TEST_F(StatusBarTest, TheGripSizesTheForm) {
  Add();
  const auto corner = [&] { return bar->ClientToScreen({bar->Width() - 6, bar->Height() - 6}); };
  const int width = form->Width();
  const TPoint from = corner();
  // The form follows the mouse in a loop of its own.
  display().WhenIdle([&] { display().MoveMouse({from.X + 40, from.Y + 30}); });
  display().WhenIdle([&] { display().ReleaseButton(); });
  display().MoveMouse(from);
  display().PressButton();
  Application()->ProcessMessages();
  EXPECT_EQ(form->Width(), width + 40);
  EXPECT_EQ(bar->Width(), form->ClientWidth());
  EXPECT_TRUE(bar->IsSizeGripVisible());
  form->SetBorderStyle(bsSingle);
  EXPECT_FALSE(bar->IsSizeGripVisible());
}

TEST_F(StatusBarTest, ATextOnTheRightEndsBeforeTheGrip) {
  static int end;
  Add();
  auto* style = static_cast<TdxStatusBarTextPanelStyle*>(Add()->PanelStyle());
  style->SetAlignment(taRightJustify);
  style->OnGetText = {
      form, [](TObject*, TObject*, const TRect& rect, std::string&) { end = rect.Right; }};
  Drawn();
  EXPECT_LE(end, 400 - bar->Painter()->GetSizeGripSize().cx);
}

TEST_F(StatusBarTest, ShowsTheHintsOfTheProgram) {
  TdxStatusBarPanel* first = Add();
  TdxStatusBarPanel* second = Add();
  static_cast<TdxStatusBarTextPanelStyle*>(first->PanelStyle())->SetAutoHint(true);
  static_cast<TdxStatusBarTextPanelStyle*>(second->PanelStyle())->SetAutoHint(true);
  auto* panel = New<TPanel>(form);
  panel->SetHint("Short|A long hint");
  panel->SetParent(form);
  display().MoveMouse(Middle(panel));
  Application()->ProcessMessages();
  EXPECT_EQ(first->Text(), "") << "one panel alone has the hints";
  EXPECT_EQ(second->Text(), "A long hint");
  display().MoveMouse(Middle(form));
  Application()->ProcessMessages();
  EXPECT_EQ(second->Text(), "");
}

// A key counts as on while it is held down, too; without a panel to be seen nobody looks.
TEST_F(StatusBarTest, FollowsTheKeyboard) {
  Add(TdxStatusBarKeyboardStatePanelStyle::Class());
  const PixelImage off = Drawn();
  display().ToggleKey(VK_CAPITAL);
  display().PressKey(VK_CAPITAL);
  Application()->ProcessMessages();
  display().Advance(150);
  const PixelImage held = Drawn();
  EXPECT_NE(held.pixels, off.pixels);
  display().ReleaseKey(VK_CAPITAL);
  display().Advance(150);
  EXPECT_EQ(Drawn().pixels, held.pixels);
}

TEST_F(StatusBarTest, SleepsWhileNoKeysCanBeSeen) {
  const auto notifier = MakeOwned<TdxStatusBarKeyboardStateNotifier>(bar);
  EXPECT_FALSE(notifier->IsWatching());
  notifier->Watch();
  display().Advance(150);
  Application()->ProcessMessages();
  EXPECT_TRUE(notifier->IsWatching());
  form->Hide();
  display().Advance(150);
  Application()->ProcessMessages();
  EXPECT_FALSE(notifier->IsWatching());
}

TEST_F(StatusBarTest, PanelsHoldControls) {
  TdxStatusBarPanel* panel = Add(TdxStatusBarContainerPanelStyle::Class());
  auto* style = static_cast<TdxStatusBarContainerPanelStyle*>(panel->PanelStyle());
  auto* progress = New<TProgressBar>(form);
  progress->SetParent(style->Container());
  Add();
  EXPECT_EQ(progress->Width(), 48);
  auto* later = New<TProgressBar>(form);
  later->SetParent(style->Container());
  EXPECT_EQ(later->BoundsRect(), progress->BoundsRect());
  panel->SetVisible(false);
  EXPECT_FALSE(style->Container()->Visible());
  Free(ObjectLink(style->Container()).Get());
  EXPECT_EQ(panel->PanelStyle(), nullptr);
  // The other way round the style takes its control along.
  panel->SetPanelStyleClass(TdxStatusBarContainerPanelStyle::Class());
  const ObjectLink control(
      static_cast<TdxStatusBarContainerPanelStyle*>(panel->PanelStyle())->Container());
  Free(panel);
  EXPECT_FALSE(control);
}

class TClicks : public TObject {
  CLASS(TClicks, TObject)
 public:
  void Clear(TObject* sender) { static_cast<TdxStatusBarPanel*>(sender)->Collection()->Clear(); }
  void FreeBar(TObject* sender) {
    TdxCustomStatusBar* bar = static_cast<TdxStatusBarPanel*>(sender)->StatusBar();
    Free(bar);
  }
  void ClearWhilePainting(TdxStatusBarPanel* panel, TcxCanvas*, const TRect&, bool&) {
    panel->Collection()->Clear();
  }
};

TEST_F(StatusBarTest, HandlersMayEndPanelsAndBar) {
  const auto clicks = MakeOwned<TClicks>();
  Add()->OnClick = TNotifyEvent::Of<&TClicks::Clear>(clicks.get());
  Add();
  ClickAt(bar, 10, 10);
  EXPECT_EQ(bar->Panels()->Count(), 0);
  Add()->OnDrawPanel = TdxStatusBarDrawPanelEvent::Of<&TClicks::ClearWhilePainting>(clicks.get());
  Add();
  Drawn();
  EXPECT_EQ(bar->Panels()->Count(), 0);
  Add()->OnDblClick = TNotifyEvent::Of<&TClicks::FreeBar>(clicks.get());
  display().Advance(1000);
  display().DoubleClick(bar->ClientToScreen({10, 10}));
  Application()->ProcessMessages();
  EXPECT_EQ(form->ControlCount(), 0);
}

TEST_F(StatusBarTest, PanelsAreCopiedWithTheirStyles) {
  TdxStatusBarPanel* source = Add(TdxStatusBarKeyboardStatePanelStyle::Class());
  auto* style = static_cast<TdxStatusBarKeyboardStatePanelStyle*>(source->PanelStyle());
  style->SetKeyboardStates({dxksInsert});
  style->KeyAppearance<dxksInsert>()->SetActiveCaption("Over");
  source->SetBevel(dxpbRaised);
  TdxStatusBarPanel* copy = Add();
  copy->Assign(source);
  auto* copied = Cast<TdxStatusBarKeyboardStatePanelStyle>(copy->PanelStyle());
  ASSERT_TRUE(copied);
  EXPECT_EQ(copied->KeyAppearance<dxksInsert>()->ActiveCaption(), "Over");
  EXPECT_EQ(copied->KeyboardStates(), TdxStatusBarKeyboardStates{dxksInsert});
  EXPECT_EQ(copy->Bevel(), dxpbRaised);
  copy->SetPanelStyleClassName("TNothing");
  EXPECT_EQ(copy->PanelStyle(), nullptr);
}

TEST_F(StatusBarTest, ForgetsImagesThatGo) {
  auto* images = New<TImageList>(nullptr);
  bar->SetImages(images);
  Free(images);
  EXPECT_EQ(bar->Images(), nullptr);
}

// Each look with panels of all bevels, in a form that can be sized; below, too little room.
TEST_F(StatusBarTest, IsPhotographed) {
  form->SetClientHeight(24);
  bar->SetHeight(24);
  bar->SetFont(form->Font());
  for (const auto bevel : {dxpbNone, dxpbLowered, dxpbRaised}) {
    TdxStatusBarPanel* panel = Add();
    panel->SetText("Text");
    panel->SetBevel(bevel);
  }
  auto* lamps = static_cast<TdxStatusBarStateIndicatorPanelStyle*>(
      Add(TdxStatusBarStateIndicatorPanelStyle::Class())->PanelStyle());
  for (const auto type : {sitGreen, sitRed}) lamps->Indicators()->Add()->SetIndicatorType(type);
  Add(TdxStatusBarKeyboardStatePanelStyle::Class());
  Add()->SetText("Last");
  PixelImage sheet(400, 8 * 28);
  int top = 0;
  for (const int width : {400, 300})
    for (int kind = 0; kind < 4; ++kind, top += 28) {
      form->SetClientWidth(width);
      bar->SetPainterKind(static_cast<TdxStatusBarPainterKind>(kind));
      const PixelImage shown = Drawn();
      for (int y = 0; y < std::min(shown.height, 24); ++y)
        std::copy_n(shown.Row(y), std::min(shown.width, 400), sheet.Row(top + y));
    }
  EXPECT_TRUE(MatchesPicture(sheet, "ui/ribbon/statusbar/statusbar.png"));
}

}  // namespace
