
#include "ChartTest.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "Seeds.h"
#include "TSeriesMarks.h"
#include "TSmoothingFunction.h"
#include "TTeeSeriesSource.h"

namespace {

class TFourPoints : public TTeeSeriesSource {
  CLASS(TFourPoints, TTeeSeriesSource)
 public:
  void LoadPoints() override {
    TChartSeries* series = Series();
    series->Update([series] {
      series->Clear();
      for (double value : {7.0, 8.0, 9.0, 5.0}) series->AddPoint(value);
    });
  }
};

// Makes, frees, moves and changes all that charts are made of, also inside their events.
class TRandomHands : public TObject {
  CLASS(TRandomHands, TObject)
 public:
  Dice random;
  ObjectLink<TForm> form;
  int depth = 0;

  template <class T>
  T* Any() {
    std::vector<T*> all;
    for (int i = 0; i < form->ComponentCount(); ++i)
      if (auto* component = Cast<T>(form->Components(i)); component && !component->IsDying())
        all.push_back(component);
    return all.empty() ? nullptr
                       : all[static_cast<std::size_t>(random(static_cast<int>(all.size())))];
  }

  void Act() {
    const MessageScope scope;
    const ScopedCount inside(depth);
    try {
      Do();
    } catch (const Exception&) {  // refused, or raised by a handler further down
    }
  }

  void Happened() {
    if (depth > 3 || random(12) > 0) return;
    Act();
    if (random(20) == 0) throw Exception("raised");
  }
  // While a chart is painted, errors would be shown to the user.
  void Painting() {
    if (depth <= 3 && random(12) == 0) Act();
  }
  void OfSeries(TChartSeries*) { Happened(); }
  void Added(TChartSeries*, int) { Happened(); }
  void Asked(TChartSeries*, bool& allow) {
    Happened();
    allow = random(10) > 0;
  }
  void Painted(TObject*) { Painting(); }
  void MarkText(TChartSeries*, int, std::string&) { Painting(); }
  void AxisLabel(TChartAxis*, TChartSeries*, int, std::string&) { Painting(); }

  void MakeChart() {
    auto* chart = New<TChart>(form.Get());
    chart->SetBounds(random(3) * 200, 0, 200 + random(100), 200);
    chart->SetView3D(random(3) == 0);
    chart->OnAddSeries = TSeriesNotifyEvent::Of<&TRandomHands::OfSeries>(this);
    chart->OnRemoveSeries = TSeriesNotifyEvent::Of<&TRandomHands::OfSeries>(this);
    chart->OnBeforeDrawChart = TNotifyEvent::Of<&TRandomHands::Painted>(this);
    chart->OnBeforeDrawSeries = TNotifyEvent::Of<&TRandomHands::Painted>(this);
    chart->OnGetAxisLabel = TAxisOnGetLabel::Of<&TRandomHands::AxisLabel>(this);
    chart->SetParent(form.Get());
  }

 private:
  void MakeSeries() {
    auto* series = New<TAreaSeries>(form.Get());
    series->OnAfterAdd = TSeriesOnAfterAdd::Of<&TRandomHands::Added>(this);
    series->OnBeforeAdd = TSeriesOnBeforeAdd::Of<&TRandomHands::Asked>(this);
    series->OnClearValues = TSeriesOnClear::Of<&TRandomHands::OfSeries>(this);
    series->BeforeDrawValues = TNotifyEvent::Of<&TRandomHands::Painted>(this);
    series->OnGetMarkText = TSeriesOnGetMarkText::Of<&TRandomHands::MarkText>(this);
    series->SetStyle(Set<TFollowedChange>::FromBits(static_cast<std::uint64_t>(random(16))));
    if (random(4) == 0) series->XValues()->SetOrder(loNone);
    series->SetParentChart(Any<TChart>());
  }
  TChartAxis* AnyAxis(TChart* chart) {
    const auto& axes = chart->Axes();
    return axes[static_cast<std::size_t>(random(static_cast<int>(axes.size())))];
  }

  void Do() {
    auto* chart = Any<TChart>();
    auto* series = Any<TAreaSeries>();
    auto* other = Any<TAreaSeries>();
    if (!chart) return MakeChart();
    if (!series) return MakeSeries();
    const int count = series->PointCount();
    switch (random(42)) {
      case 0:
        return MakeSeries();
      case 1:
        return Free(series);
      case 2:
        if (random(4) == 0) Free(chart);
        return;
      case 3:
      case 4:
        return series->SetParentChart(random(4) ? chart : nullptr);
      case 5:
        chart->CustomAxes()->Add();
        return;
      case 6:
        if (chart->CustomAxes()->Count() > 0) chart->CustomAxes()->Delete(0);
        return;
      case 7:
        return series->SetCustomVertAxis(AnyAxis(chart));
      case 8:
        return series->SetCustomHorizAxis(AnyAxis(chart));
      case 9: {
        auto* group = static_cast<TSeriesGroup*>(chart->SeriesGroups()->Add());
        group->Add(series);
        return group->Add(other);
      }
      case 10:
        if (chart->SeriesGroups()->Count() > 0)
          chart->SeriesGroups()->Item(0)->SetActive(random(2) ? gaYes : gaNo);
        return;
      case 11:
        return Any<TChart>()->SetSeriesGroups(chart->SeriesGroups());
      case 12:
        return series->SetDataSource(random(3) ? other : nullptr);
      case 13:
        return series->AttachFunction(random(2) ? New<TSmoothingFunction>(form.Get())
                                                : Any<TSmoothingFunction>());
      case 14: {
        auto* source = random(2) ? New<TFourPoints>(form.Get()) : Any<TFourPoints>();
        if (!source) return;
        const ObjectLink link(source);
        source->SetSeries(series);
        if (link) source->SetActive(random(3) > 0);
        return;
      }
      case 15:
        if (auto* source = Any<TFourPoints>()) Free(source);
        return;
      case 16:
        if (auto* function = Any<TSmoothingFunction>()) Free(function);
        return;
      case 17:
        return series->DeletePoint(random(count + 1));
      case 18:
        if (count > 1) series->SwapPoints(random(count), random(count));
        return;
      case 19:
        return random(4) ? series->SortPoints() : series->Clear();
      case 20:
        series->SetSmoothCurve(random(2));
        return series->SetStairs(random(4) == 0);
      case 21:
        series->Marks()->SetVisible(random(2));
        series->Marks()->Item(random(count + 2))->Text()->Add("text");
        return;
      case 22:
        return series->Assign(other);
      case 23:
        return chart->Legend()->SetSeries(series);
      case 24:
        chart->Pages()->SetMaxPointsPerPage(random(4));
        return chart->Pages()->SetCurrent(random(5));
      case 25:
        return series->SetMultiArea(static_cast<TMultiArea>(random(3)));
      case 26:
        chart->ZoomToRect({random(200), random(200), random(200), random(200)});
        return;
      case 27:
        chart->CreateBitmap(clWhite, {0, 0, 50 + random(100), 80});
        return;
      case 28:
        chart->View3DOptions()->SetOrthogonal(random(2));
        chart->View3DOptions()->SetRotation(random(360));
        return chart->SetView3D(random(2));
      case 29:
        series->Pointer()->SetVisible(random(2));
        series->SetDrawArea(random(2));
        return series->SetConnectPoints(random(2));
      case 30:
        chart->Legend()->SetLegendStyle(static_cast<TLegendStyle>(random(5)));
        chart->Legend()->SetCheckBoxes(random(2));
        chart->Legend()->CheckBoxClick(random(4));
        return;
      case 31:
        chart->Zoom()->Animated = random(2);
        return random(2) ? chart->UndoZoom() : chart->Repaint();
      case 32:
        if (chart->SeriesCount() > 1) chart->ExchangeSeries(0, chart->SeriesCount() - 1);
        return;
      case 33:
        return series->SetActive(random(3));
      case 34:
        chart->PartAt({random(250), random(200)});
        return;
      default:
        series->AddXY(random(20), random(100), random(3) ? "" : "label",
                      random(9) ? clDefault : clNone);
    }
  }
};

class RandomChartsTest : public ChartTest, public testing::WithParamInterface<unsigned> {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    RegisterClass(TFourPoints::Class());
  }
  void TearDown() override {
    UnRegisterClass(TFourPoints::Class());
    ChartTest::TearDown();
  }

  // What is stored is read as it was.
  void ExpectStored(TForm* form) {
    int number = 0;
    form->SetName("Form");
    for (int i = 0; i < form->ComponentCount(); ++i)
      form->Components(i)->SetName("C" + std::to_string(++number));
    // A function puts its series in order when it is reckoned, as it is after reading.
    for (int i = 0; i < form->ComponentCount(); ++i)
      if (auto* series = Cast<TChartSeries>(form->Components(i))) series->CheckDataSource();
    std::vector<std::string> texts;
    for (int i = 0; i < form->ComponentCount(); ++i)
      if (auto* chart = Cast<TChart>(form->Components(i))) texts.push_back(DescribeForm(chart));
    const std::string whole = DescribeForm(form);
    form->SetName("Original");
    auto* copy = New<TForm>(Application());
    ReadForm(whole, copy);
    for (const std::string& text : texts)
      EXPECT_EQ(DescribeForm(copy->FindComponent(text.substr(0, text.find(':')))), text);
    Free(copy);
  }
};

}  // namespace

TEST_P(RandomChartsTest, HoldTogether) {
  expectErrors = true;  // what is raised while something ends
  const auto hands = MakeOwned<TRandomHands>();
  hands->random.seed(GetParam());
  TForm* form = MakeForm(700, 220);
  hands->form = form;
  hands->MakeChart();
  hands->MakeChart();
  for (int i = 0; i < 300; ++i) {
    hands->Act();
    if (hands->random(5) == 0) Application()->ProcessMessages();
    for (int c = 0; c < form->ComponentCount(); ++c) {
      const auto* series = Cast<TChartSeries>(form->Components(c));
      ASSERT_TRUE(!series || (series->ParentChart() != nullptr) == (series->SeriesIndex() >= 0));
    }
  }
  hands->depth = 10;  // nothing more happens inside
  Application()->ProcessMessages();
  ExpectStored(form);
  Free(form);  // its handlers are the hands'
}
INSTANTIATE_TEST_SUITE_P(Seeds, RandomChartsTest, Seeds(60));
INSTANTIATE_TEST_SUITE_P(Found, RandomChartsTest, testing::Values(441u, 729u, 10057u, 534761538u, 1158483034u));
