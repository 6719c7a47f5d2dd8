
#include "ControlsTest.h"
#include "FoundationTest.h"
#include "Guards.h"
#include "RibbonUnits.h"
#include "Seeds.h"
#include "TCustomEdit.h"
#include "TPanel.h"
#include "TTestBar.h"
#include "TdxStatusBarPainter.h"
#include "TdxStatusBarViewInfo.h"
#include "dxStatusBar.h"

namespace {

const ClassRef<TdxStatusBarPanelStyle> kStyles[] = {
    nullptr, TdxStatusBarTextPanelStyle::Class(), TdxStatusBarContainerPanelStyle::Class(),
    TdxStatusBarStateIndicatorPanelStyle::Class(), TdxStatusBarKeyboardStatePanelStyle::Class()};

// A control that tells when it goes.
class TMortal : public TPanel {
  CLASS(TMortal, TPanel)
 public:
  TNotifyEvent OnEnd;

 protected:
  void Destroy() override { OnEnd(this); }
};

class StatusBarStepsTest : public FoundationTest<ControlsTest>,
                           public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    FoundationTest::SetUp();
    ribbon_.emplace(RibbonUnits());
    form = MakeForm(500, 200);
    MakeBar();
  }
  void TearDown() override {
    meddling = false;
    Application()->DestroyComponents();
    ribbon_.reset();
    FoundationTest::TearDown();
  }
  void MakeBar() {
    bar = New<TTestBar>(form);
    bar->SetParent(form);
  }
  TdxStatusBarPanel* AnyPanel() {
    const int count = bar->Panels()->Count();
    TdxStatusBarPanel* panel = count > 0 ? bar->Panels()->Panel(random(count)) : nullptr;
    return panel && !panel->IsDying() ? panel : nullptr;
  }

  void ChangePanel(TdxStatusBarPanel* panel) {
    switch (random(12)) {
      case 0:
        return panel->SetWidth(random(120) - 10);
      case 1:
        return panel->SetMinWidth(random(80) - 10);
      case 2:
        return panel->SetFixed(random(2) != 0);
      case 3:
        return panel->SetVisible(random(3) != 0);
      case 4:
        return panel->SetBevel(static_cast<TdxStatusBarPanelBevel>(random(3)));
      case 5:
      case 6:
        return panel->SetPanelStyleClass(kStyles[random(5)]);
      case 7:
        return panel->SetText(std::to_string(random(10'000)));
      case 8:
        return panel->SetIndex(random(bar->Panels()->Count()));
      case 9:
        if (TdxStatusBarPanel* other = AnyPanel()) panel->Assign(other);
        return;
      default:
        return Free(panel);
    }
  }
  void Step() {
    const MessageScope scope;  // a new panel may be gone already
    const int deed = random(10);
    TdxStatusBarPanel* panel = AnyPanel();
    if (deed < 3 && bar->Panels()->Count() < 9) return Fill(bar->Panels()->Add());
    if (deed == 3) return bar->SetPainterKind(static_cast<TdxStatusBarPainterKind>(random(5)));
    if (deed == 4) return form->SetClientWidth(100 + random(700));
    if (deed == 5) return bar->SetSizeGrip(random(2) != 0);
    if (panel) ChangePanel(panel);
  }
  virtual void Fill(TdxStatusBarPanel*) {}

  Dice random{GetParam()};
  std::optional<UnitRun> ribbon_;
  TForm* form = nullptr;
  TTestBar* bar = nullptr;
  bool meddling = false;
};

// Panels stand side by side in their order, those with a fixed width keep it, and no room is left.
TEST_P(StatusBarStepsTest, PanelsFillTheBar) {
  for (int step = 0; step < 1000; ++step) {
    Step();
    const auto& placed = bar->ViewInfo()->Panels();
    const ClassRef<TdxStatusBarPainter> painter = bar->Painter();
    const TRect borders = painter->GetBorderSizes(bar);
    std::size_t at = 0;
    int left = borders.Left;
    bool stretches = false;
    bool isTight = false;
    for (int i = 0; i < bar->Panels()->Count(); ++i) {
      TdxStatusBarPanel* panel = bar->Panels()->Panel(i);
      EXPECT_GE(panel->Width(), panel->MinWidth());
      if (!panel->Visible()) continue;
      ASSERT_LT(at, placed.size());
      const TdxStatusBarPanelViewInfo& place = placed[at++];
      ASSERT_EQ(place.panel.Get(), panel);
      ASSERT_EQ(place.bounds.Left, left);
      stretches |= !panel->Fixed();
      const bool isLast = at == placed.size();
      if (panel->Fixed() && (stretches || !isLast))
        ASSERT_EQ(place.bounds.Width(), panel->GetLayoutWidth()) << "step " << step;
      else
        isTight |= place.bounds.Width() <= panel->GetLayoutMinWidth();
      left = place.bounds.Right + (isLast ? 0 : painter->GetSeparatorSize(bar));
    }
    ASSERT_EQ(at, placed.size());
    if (at > 0 && !isTight) {
      ASSERT_EQ(left, bar->Width() + borders.Left) << "step " << step;
    }
  }
  Application()->ProcessMessages();
}

INSTANTIATE_TEST_SUITE_P(Seeds, StatusBarStepsTest, Seeds(6));

// Every event changes, ends or raises something.
class StatusBarMeddlingTest : public StatusBarStepsTest {
 protected:
  class TMeddler : public TObject {
    CLASS(TMeddler, TObject)
   public:
    void Hear(TObject*) { test->Meddle(); }
    void HearEnd(TObject*) {
      const ScopedValue quiet(test->mayRaise, false);
      test->Meddle();
    }
    void Draw(TdxStatusBarPanel*, TcxCanvas*, const TRect&, bool&) { test->Meddle(); }
    void GetText(TdxStatusBarTextPanelStyle*, const TRect&, std::string&) { test->Meddle(); }
    StatusBarMeddlingTest* test = nullptr;
  };

  void Fill(TdxStatusBarPanel* panel) override {
    if (panel->IsDying()) return;
    const auto hear = TNotifyEvent::Of<&TMeddler::Hear>(meddler.get());
    panel->OnClick = panel->OnDblClick = hear;
    panel->OnDrawPanel = TdxStatusBarDrawPanelEvent::Of<&TMeddler::Draw>(meddler.get());
    panel->SetPanelStyleClass(kStyles[random(5)]);
    if (!bar || panel->IsDying()) return;
    auto* holder = Cast<TdxStatusBarContainerPanelStyle>(panel->PanelStyle());
    if (!holder || !holder->Container()) return;
    const ObjectLink<TWinControl> container(holder->Container());
    auto* inner = New<TMortal>(form);
    inner->OnResize = hear;
    inner->OnEnd = TNotifyEvent::Of<&TMeddler::HearEnd>(meddler.get());
    inner->SetParent(container.Get());
    if (!container) return;
    const ObjectLink edit(New<TEdit>(form));
    edit->OnExit = edit->OnEnter = hear;
    edit->SetParent(container.Get());
    if (edit && edit->CanFocus()) edit->SetFocus();
  }
  void Meddle() {
    if (!meddling || depth > 3 || !bar || bar->IsDying() || random(4) != 0) return;
    const ScopedCount deeper(depth);
    const int deed = random(30);
    if (deed == 0) return Free(bar);
    if (deed == 1) return bar->Panels()->Clear();
    if (deed == 2 && mayRaise) throw EInvalidOperation("meddled");
    Step();
  }

  Owned<TMeddler> meddler = MakeOwned<TMeddler>();
  int depth = 0;
  bool mayRaise = true;
};

TEST_P(StatusBarMeddlingTest, OutlivesItsHandlers) {
  expectErrors = true;
  meddling = true;
  meddler->test = this;
  for (int step = 0; step < 600; ++step) {
    if (!bar) MakeBar();
    try {
      Step();
      if (bar && step % 3 == 0) ClickAt(bar, random(bar->Width()), 10);
      if (step % 10 == 0) Application()->ProcessMessages();
    } catch (const EInvalidOperation&) {
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Seeds, StatusBarMeddlingTest, Seeds(10));

class TEnder : public TObject {
  CLASS(TEnder, TObject)
 public:
  void End(TObject*) { Free(bar); }
  TTestBar* bar = nullptr;
};

// The controls of a panel hear that it goes, and may take the whole bar along.
TEST_P(StatusBarStepsTest, ThePanelsControlMayEndTheBar) {
  const auto ender = MakeOwned<TEnder>();
  ender->bar = bar;
  TdxStatusBarPanel* panel = ender->bar->Panels()->Add();
  panel->SetPanelStyleClass(TdxStatusBarContainerPanelStyle::Class());
  auto* inner = New<TMortal>(form);
  inner->SetParent(static_cast<TdxStatusBarContainerPanelStyle*>(panel->PanelStyle())->Container());
  inner->OnEnd = TNotifyEvent::Of<&TEnder::End>(ender.get());
  Free(panel);
  EXPECT_EQ(ender->bar, nullptr);
}

}  // namespace
