#include "TCanvas.h"
#include "TDoer.h"
#include "TSeriesMarks.h"

namespace {

constexpr int kSteps = 5;
constexpr int kDrawingEvents = 17 + kSteps;

class DrawingEventsTest : public ChartTest,
                          public testing::WithParamInterface<std::tuple<int, bool>> {
 protected:
  Owned<TDoer> doer = MakeOwned<TDoer>();

  void Assign(int event, TChart* chart, TAreaSeries* series) {
    const auto notify = TNotifyEvent::Of<&TDoer::Notify>(doer.get());
    TNotifyEvent* const plain[] = {&chart->OnBeforeDrawChart,  &chart->OnBeforeDrawAxes,
                                   &chart->OnBeforeDrawSeries, &chart->OnAfterDraw,
                                   &series->BeforeDrawValues,  &series->AfterDrawValues};
    if (event < 6) *plain[event] = notify;
    if (event == 6) chart->OnGetAxisLabel = TAxisOnGetLabel::Of<&TDoer::AxisLabel>(doer.get());
    if (event == 7)
      chart->OnGetNextAxisLabel = TAxisOnGetNextLabel::Of<&TDoer::NextLabel>(doer.get());
    if (event == 8)
      for (TChartAxis* axis : chart->Axes())
        axis->OnDrawLabel = TAxisDrawLabelEvent::Of<&TDoer::DrawLabel>(doer.get());
    // The first mark is asked for its size, too.
    doer->point = event == 14 ? 0 : 1;
    if (event == 9 || event == 14)
      series->OnGetMarkText = TSeriesOnGetMarkText::Of<&TDoer::MarkText>(doer.get());
    if (event == 10)
      series->OnGetPointerStyle = TOnGetPointerStyle::Of<&TDoer::PointerStyle>(doer.get());
    if (event == 11) chart->OnGetLegendPos = TOnGetLegendPos::Of<&TDoer::LegendPos>(doer.get());
    if (event == 12) chart->OnGetLegendRect = TOnGetLegendRect::Of<&TDoer::LegendRect>(doer.get());
    if (event == 13) chart->OnGetLegendText = TOnGetLegendText::Of<&TDoer::LegendText>(doer.get());
    if (event == 15)
      chart->Legend()->OnCalcSize = Event<void(TObject*, int&)>::Of<&TDoer::CalcSize>(doer.get());
    if (event == 16)
      chart->Legend()->Symbol()->OnDraw = TSymbolDrawEvent::Of<&TDoer::DrawSymbol>(doer.get());
    if (event > 16) {
      doer->step = static_cast<ChartStep>(event - 17);
      chart->Listeners().Add(doer.get());
    }
  }

  void Draw(int event, bool isDeep, Deed deed) {
    SCOPED_TRACE("deed " + std::to_string(static_cast<int>(deed)));
    TForm* form = MakeForm(400, 250);
    TChart* chart = MakeChart(form);
    chart->SetView3D(isDeep);
    chart->Legend()->SetVisible(true);
    chart->Legend()->Title()->Text()->SetText("Series");
    TAreaSeries* series = AddSeries(chart, {10, 30, 20});
    series->Marks()->SetVisible(true);
    series->Pointer()->SetVisible(true);
    for (int i = 0; i < 5; ++i) AddSeries(chart, {5, 6, 7});
    auto* axis = static_cast<TChartAxis*>(chart->CustomAxes()->Add());
    AddSeries(chart, {50, 60, 70})->SetCustomVertAxis(axis);
    Show(chart);
    Assign(event, chart, series);
    doer->form = form;
    doer->chart = chart;
    doer->series = series;
    doer->deed = deed;
    doer->isDone = false;
    expectErrors = deed == Deed::Raises;
    Show(chart);
    EXPECT_TRUE(doer->isDone);
    if (doer->chart) Show(chart);
    if (doer->form) Free(form);
  }
};

}  // namespace

TEST_P(DrawingEventsTest, MayDoAnything) {
  const auto [event, isDeep] = GetParam();
  for (int deed = 0; deed < static_cast<int>(Deed::Count); ++deed)
    Draw(event, isDeep, static_cast<Deed>(deed));
}
INSTANTIATE_TEST_SUITE_P(Events, DrawingEventsTest,
                         testing::Combine(testing::Range(0, kDrawingEvents), testing::Bool()));

// Covers the plot area.
struct Cover : ITeeEventListener {
  ChartStep step = ChartStep::BeforeSeries;
  void TeeEvent(TTeeEvent& event) override {
    const auto* drawn = dynamic_cast<TChartStepEvent*>(&event);
    if (!drawn || drawn->Step != step) return;
    TTeeCanvas3D* surface = event.Sender->DrawSurface();
    surface->Brush()->SetStyle(bsSolid);
    surface->Brush()->SetColor(clRed);
    surface->FillRect(event.Sender->PlotRect());
  }
};

class ListenerTest : public ChartTest {};

TEST_F(ListenerTest, DrawsBehindTheSeriesOrOverThem) {
  TChart* chart = MakeChart();
  AddSeries(chart, {10, 10, 10})->SetUseYOrigin(true);
  Cover cover;
  chart->Listeners().Add(&cover);
  const auto pixelAt = [&](double value) {
    Show(chart);
    const PixelImage picture = Picture(static_cast<TForm*>(chart->Parent()));
    const int place = chart->LeftAxis()->ValueToPixel(value) * picture.width +
                      chart->BottomAxis()->ValueToPixel(1.5);
    return picture.pixels[static_cast<std::size_t>(place)] & 0xFFFFFF;
  };
  constexpr std::uint32_t kRed = 0xFF0000;
  chart->LeftAxis()->SetMinMax(0, 20);
  EXPECT_EQ(pixelAt(15.5), kRed);
  EXPECT_NE(pixelAt(5.5), kRed);
  cover.step = ChartStep::AfterSeries;
  EXPECT_EQ(pixelAt(5.5), kRed);
  chart->Listeners().Remove(&cover);
  EXPECT_NE(pixelAt(5.5), kRed);
}

// Writes over the chart, with the tools that it finds.
class TScribbler : public TObject {
  CLASS(TScribbler, TObject)
 public:
  TChart* chart = nullptr;
  int times = 0;
  int grounds = 0;
  void Write(TObject*) {
    TCanvas* canvas = chart->DrawSurface()->Canvas();
    const TColor before = canvas->Pixels(60, 60);
    canvas->TextOut(60, 60, " ");
    ++times;
    grounds += canvas->Pixels(60, 60) != before;
  }
};

TEST_F(ListenerTest, ATextOverTheChartHasNoGroundInTheColourOfTheLastPoint) {
  const auto writer = MakeOwned<TScribbler>();
  TChart* chart = writer->chart = MakeChart();
  auto* series = AddSeries<TCustomSeries>(chart, {10, 30, 20});
  chart->OnAfterDraw = series->AfterDrawValues =
      TNotifyEvent::Of<&TScribbler::Write>(writer.get());
  Show(chart);
  EXPECT_EQ(writer->times, 2);
  EXPECT_EQ(writer->grounds, 0);
}

class OwnLabelsTest : public ChartTest {};

TEST_F(OwnLabelsTest, MayBeClearedWhileTheirTextsAreAskedFor) {
  const auto doer = MakeOwned<TDoer>();
  TChart* chart = MakeChart(MakeForm(400, 250));
  AddSeries(chart, {10, 30, 20});
  for (const double value : {10, 20, 30}) chart->LeftAxis()->Items()->Add(value);
  chart->OnGetAxisLabel = TAxisOnGetLabel::Of<&TDoer::AxisLabel>(doer.get());
  doer->chart = chart;
  doer->deed = Deed::DropsLabels;
  Show(chart);
  EXPECT_TRUE(doer->isDone);
  EXPECT_TRUE(chart->LeftAxis()->Items()->IsAutomatic());
}

class SharedDepthTest : public ChartTest {};

TEST_F(SharedDepthTest, ASeriesMayEmptyTheOneBeforeIt) {
  const auto doer = MakeOwned<TDoer>();
  TChart* chart = MakeChart();
  TAreaSeries* first = AddSeries(chart, {10, 30, 20});
  TAreaSeries* second = AddSeries(chart, {5, 6, 7});
  for (TAreaSeries* series : {first, second}) {
    series->SetZOrder(0);
    series->Pointer()->Show();
  }
  chart->SetView3D(true);
  Show(chart);
  doer->series = first;
  doer->deed = Deed::Clears;
  second->BeforeDrawValues = TNotifyEvent::Of<&TDoer::Notify>(doer.get());
  Show(chart);
  EXPECT_TRUE(doer->isDone);
}
