#include <cmath>
#include <numbers>

#include "Bcd.h"
#include "ExtendedEditorsTest.h"
#include "FormText.h"
#include "ReferencePicture.h"
#include "TBitmap.h"
#include "TCanvas.h"
#include "TEditDiary.h"
#include "TcxInplaceEditList.h"
#include "TcxProgressBar.h"
#include "TcxSpinEdit.h"

namespace {

class ProgressBarTest : public ExtendedEditorsTest {
 protected:
  void SetUp() override {
    ExtendedEditorsTest::SetUp();
    form = MakeForm(400, 200);
    bar = Add(20, 20);
  }
  TcxProgressBar* Add(int x, int y, int width = 121) {
    auto* result = New<TcxProgressBar>(form);
    result->SetBounds(x, y, width, 21);
    result->SetParent(form);
    return result;
  }

  const Owned<TEditDiary> diary = MakeOwned<TEditDiary>();
  TForm* form = nullptr;
  TcxProgressBar* bar = nullptr;
};

TEST_F(ProgressBarTest, ItsValueStaysInItsRange) {
  TcxProgressBarProperties* properties = bar->Properties();
  bar->SetPosition(150);
  EXPECT_EQ(bar->Position(), 100);
  EXPECT_EQ(bar->EditValue().ToDouble(), 100);
  properties->SetMax(60);
  EXPECT_EQ(bar->EditValue().ToDouble(), 60);
  EXPECT_EQ(properties->OverloadValue(), 60);
  properties->SetMax(-5);
  EXPECT_EQ(properties->Min(), -5);
  properties->SetMin(20);
  EXPECT_EQ(properties->Max(), 20);
  EXPECT_EQ(properties->OverloadValue(), 20);
  EXPECT_EQ(properties->PeakValue(), 60);  // where the bar still stands
  // Without a range nothing is cut, and the bar stays inside.
  bar->SetPosition(3000);
  EXPECT_EQ(bar->Position(), 3000);
  EXPECT_EQ(bar->ViewInfo()->Places.done, bar->ViewInfo()->Places.track);
}

TEST_F(ProgressBarTest, MovesAlsoWhileAHandlerWorks) {
  Application()->ProcessMessages();
  const TPoint place = bar->ClientToScreen({20, 10});
  const std::uint32_t before = display().PixelAt(place);
  bar->SetPosition(90);
  EXPECT_NE(display().PixelAt(place), before);
}

TEST_F(ProgressBarTest, TakesAnyKindOfValue) {
  TBcd exact;
  TryStrToBcd("7.5", exact);
  const struct {
    Variant value;
    double position;
    const char* percent;
  } cases[] = {
      {"42.5", 42.5, "42 %"},
      {"some", 0, "0 %"},
      {Variant::Null(), 0, "0 %"},
      {50, 50, "50 %"},
      {Variant::Currency(125000), 12.5, "12 %"},
      {Variant::Date(33), 33, "33 %"},
      {exact, 7.5, "8 %"},
      {-7, 0, "0 %"},
      {"nan", 0, "0 %"},
  };
  for (const auto& c : cases) {
    bar->SetEditValue(c.value);
    EXPECT_EQ(bar->Position(), c.position);
    EXPECT_EQ(bar->GetDisplayText(), c.percent);
    EXPECT_EQ(bar->Properties()->GetDisplayText(c.value, false, true), c.percent);
  }
  bar->SetPosition(2.5);
  bar->Properties()->SetShowTextStyle(cxtsPosition);
  EXPECT_EQ(bar->GetDisplayText(), "2.5");
  bar->Properties()->SetText("Reading");
  EXPECT_EQ(bar->GetDisplayText(), "Reading");
  bar->Properties()->SetMarquee(true);
  bar->Properties()->SetShowTextStyle(cxtsPercent);
  EXPECT_EQ(bar->Properties()->ShowTextStyle(), cxtsText);
}

TEST_F(ProgressBarTest, ThePeakIsOfOneBar) {
  bar->SetPosition(50);
  bar->SetPosition(10);
  EXPECT_EQ(bar->Properties()->PeakValue(), 50);  // also before it is shown
  bar->Properties()->SetShowPeak(true);
  const auto place = [&] { return bar->ViewInfo()->Places.peak.Left; };
  bar->SetPosition(70);
  const int highest = place();
  bar->SetPosition(40);
  EXPECT_EQ(place(), highest);
  EXPECT_EQ(bar->Properties()->PeakValue(), 70);
  bar->Properties()->SetPeakValue(0);
  EXPECT_LT(place(), highest);

  // Cells share their settings.
  const auto column = MakeOwned<TcxProgressBarProperties>();
  column->SetShowPeak(true);
  const Owned<TcxCustomEditViewData> viewData(column->CreateViewData(bar->Style(), true));
  const auto info = MakeOwned<TcxCustomProgressBarViewInfo>();
  viewData->Calculate(bar->Canvas(), {0, 0, 100, 20}, {-1, -1}, cmbNone, {}, info.get(), false);
  viewData->EditValueToDrawValue(bar->Canvas(), 90, info.get());
  viewData->EditValueToDrawValue(bar->Canvas(), 10, info.get());
  EXPECT_LT(info->Places.peak.Right, 30);
  EXPECT_EQ(column->PeakValue(), 0);
}

TEST_F(ProgressBarTest, ATimerRunsOnlyWhileSomethingMoves) {
  TcxProgressBarProperties* properties = bar->Properties();
  const auto center = [&] {
    display().Advance(60);
    Application()->ProcessMessages();
    return bar->ViewInfo()->BlockCenter;
  };
  EXPECT_FALSE(bar->IsAnimated());
  bar->SetPosition(60);
  properties->SetBarStyle(cxbsAnimation);
  EXPECT_TRUE(bar->IsAnimated());
  const int first = center();
  EXPECT_GT(center(), first);
  form->Hide();
  center();
  EXPECT_FALSE(bar->IsAnimated());
  form->Show();
  center();
  EXPECT_TRUE(bar->IsAnimated());
  form->SetWindowState(wsMinimized);
  center();
  center();
  EXPECT_FALSE(bar->IsAnimated());
  form->SetWindowState(wsNormal);
  center();
  EXPECT_TRUE(bar->IsAnimated());
  properties->SetAnimationSpeed(50);
  EXPECT_EQ(properties->AnimationSpeed(), 20);
  properties->SetAnimationSpeed(0);
  EXPECT_FALSE(bar->IsAnimated());
  properties->SetAnimationSpeed(5);
  properties->SetBarStyle(cxbsSolid);
  EXPECT_FALSE(bar->IsAnimated());
  properties->SetMarquee(true);
  EXPECT_TRUE(bar->IsAnimated());

  // It stays within the bar when it goes to and fro, also in a small one.
  properties->SetAnimationPath(cxapPingPong);
  properties->SetAnimationRestartDelay(100);
  for (const int width : {121, 30}) {
    bar->SetWidth(width);
    for (int i = 0; i < 60; ++i) {
      center();
      EXPECT_GE(bar->ViewInfo()->BlockCenter, 0);
      EXPECT_LE(bar->ViewInfo()->BlockCenter, 121);
    }
  }
  Free(bar);
  display().Advance(1000);
  Application()->ProcessMessages();
}

TEST_F(ProgressBarTest, StoredFormsKeepIt) {
  TcxProgressBarProperties* properties = bar->Properties();
  form->SetName("Page");
  bar->SetName("Bar");
  properties->SetMax(500);
  properties->SetMin(0);
  properties->SetText("Ready");
  properties->SetShowTextStyle(cxtsPosition);
  properties->SetBarStyle(cxbsAnimation);
  properties->SetBeginColor(clNavy);
  properties->SetAnimationSpeed(3);
  bar->SetPosition(450);
  auto* copy = New<TForm>(nullptr);
  ReadForm(DescribeForm(form), copy);
  auto* stored = static_cast<TcxProgressBar*>(copy->FindComponent("Bar"));
  EXPECT_EQ(stored->Position(), 450);
  const auto other = MakeOwned<TcxProgressBarProperties>();
  other->Assign(stored->Properties());
  for (const TcxProgressBarProperties* each : {stored->Properties(), other.get()}) {
    EXPECT_EQ(each->Max(), 500);
    EXPECT_TRUE(each->AssignedValues()->Min());
    EXPECT_EQ(each->Text(), "Ready");
    EXPECT_EQ(each->ShowTextStyle(), cxtsPosition);
    EXPECT_EQ(each->BarStyle(), cxbsAnimation);
    EXPECT_EQ(each->BeginColor(), clNavy);
    EXPECT_EQ(each->AnimationSpeed(), 3);
  }

  const auto cells = MakeOwned<TcxInplaceEditList>(form);
  auto* cell = static_cast<TcxProgressBar*>(cells->GetEditFor(other.get()));
  cell->SetParent(form);
  cell->SetBounds(200, 20, 80, 18);
  cell->SetEditValue(9000);
  TcxCustomEditData* data = nullptr;
  cell->Activate(data);
  EXPECT_FALSE(cell->IsAnimated());
  EXPECT_TRUE(cell->Deactivate());
  EXPECT_TRUE(Variant::Same(cell->EditValue(), 9000));  // the data's own affair
}

TEST_F(ProgressBarTest, FiltersEnterANumberInItsRange) {
  bar->Properties()->SetMax(30);
  const auto helper = FilterEditsController()->GetHelperClass(TcxProgressBarProperties::Class());
  const auto edit = Owned<TcxCustomEdit>(CreateFilterValueEdit(helper, bar->Properties(), nullptr));
  EXPECT_TRUE(Is<TcxSpinEdit>(edit.get()));
  EXPECT_EQ(edit->OwnProperties()->MaxValue(), 30);
  EXPECT_EQ(edit->OwnProperties()->Buttons()->Count(), 2);
}

TEST_F(ProgressBarTest, HandlersMayDoAnything) {
  expectErrors = true;
  for (const std::string act : {"free", "form", "raise", "set"}) {
    for (const bool byRange : {false, true}) {
      SCOPED_TRACE(act + (byRange ? " range" : " value"));
      form = MakeForm(300, 100);
      bar = Add(20, 20);
      bar->Properties()->SetBarStyle(cxbsAnimation);
      bar->SetPosition(50);
      diary->Follow(bar);
      const auto program = [&] {
        try {
          const MessageScope scope;
          byRange ? bar->Properties()->SetMax(20) : bar->SetPosition(30);
        } catch (const Exception&) {
        }
      };
      diary->TryHandler(
          "", act, bar, [&] { bar->SetPosition(7); }, program);
      if (!bar) continue;
      bar->SetPosition(10);
      EXPECT_EQ(bar->Position(), 10);
    }
  }
}

// Eight styles: lying, with an overload and a peak, upright.
TEST_F(ProgressBarTest, IsPhotographed) {
  // Waves.
  const auto picture = MakeOwned<TBitmap>();
  picture->SetSize(12, 24);
  for (int y = 0; y < 24; ++y)
    for (int x = 0; x < 12; ++x)
      picture->Canvas()->SetPixels(
          x, y,
          RGB(70, 150 + static_cast<int>(30 * std::sin((x + y) * std::numbers::pi / 6)), 210));
  for (const bool isNative : {true, false}) {
    RootLookAndFeelInstance()->SetNativeStyle(isNative);
    RootLookAndFeelInstance()->SetKind(lfOffice11);
    form = MakeForm(560, 260);
    for (int style = 0; style < 8; ++style) {
      const int y = 10 + 30 * style;
      for (int column = 0; column < 3; ++column) {
        bar = column < 2 ? Add(10 + 160 * column, y, 150) : Add(340 + 26 * style, 10);
        TcxProgressBarProperties* properties = bar->Properties();
        properties->SetForegroundImage(picture.get());
        properties->SetBarStyle(static_cast<TcxProgressBarBarStyle>(style));
        if (!IsAnimationStyle(properties->BarStyle())) properties->SetBeginColor(0xC07030);
        properties->SetEndColor(0xF0D0B0);
        properties->SetAnimationSpeed(0);
        bar->SetPosition(60);
        if (column == 0) {
          bar->ViewInfo()->BlockCenter = 45;
          bar->Invalidate();
          continue;
        }
        if (column == 1) {
          properties->SetShowPeak(true);
          bar->SetPosition(95);
          properties->SetShowOverload(true);
          properties->SetBarBevelOuter(style % 4 < 2 ? cxbvRaised : cxbvLowered);
          bar->SetPosition(90);
          continue;
        }
        properties->SetOrientation(cxorVertical);
        bar->SetBounds(340 + 26 * style, 10, 20, 160);
        properties->SetTextOrientation(cxorVertical);
      }
    }
    // A marquee, a text in one colour, and a disabled bar.
    bar = Add(340, 190, 200);
    bar->Properties()->SetAnimationSpeed(0);
    bar->Properties()->SetMarquee(true);
    bar->Properties()->SetText("Reading...");
    bar->ViewInfo()->BlockCenter = 60;
    bar = Add(340, 220, 95);
    bar->SetPosition(70);
    bar->Properties()->SetSolidTextColor(true);
    bar = Add(445, 220, 95);
    bar->SetPosition(30);
    bar->SetEnabled(false);
    EXPECT_TRUE(MatchesPicture(Picture(form), std::string("ui/editors-extended/shown/bars-") +
                                                  (isNative ? "native" : "office") + ".png"));
  }
}

}  // namespace
