#include "ChartTest.h"
#include "TSeriesMarks.h"

namespace {

// What a handler may do in the middle of a pass.
enum class Deed {
  FreesSeries,
  FreesMostSeries,
  FreesChart,
  FreesForm,
  Clears,
  DeletesPoint,
  AddsPoints,
  AddsSeries,
  HidesSeries,
  DropsAxes,
  AddsAxes,
  Raises,
  Count
};

class TDoer : public TObject {
  CLASS(TDoer, TObject)
 public:
  ObjectLink<TForm> form;
  ObjectLink<TChart> chart;
  ObjectLink<TAreaSeries> series;
  Deed deed = Deed::Count;
  int point = 1;
  bool isDone = false;

  void Notify(TObject*) { Do(); }
  void AxisLabel(TChartAxis*, TChartSeries*, int, std::string&) { Do(); }
  void NextLabel(TChartAxis*, int index, double& value, bool& stop) {
    stop = index > 2;
    if (index == 1) Do();
  }
  void DrawLabel(TChartAxis*, int&, int&, int&, std::string&, bool&) { Do(); }
  void MarkText(TChartSeries*, int index, std::string&) {
    if (index == point) Do();
  }
  void PointerStyle(TChartSeries*, int index, TSeriesPointerStyle&) {
    if (index == 1) Do();
  }
  void LegendPos(TCustomChart*, int, int&, int&, int&) { Do(); }
  void LegendRect(TCustomChart*, TRect&) { Do(); }
  void LegendText(TCustomChart*, TLegendStyle, int, std::string&) { Do(); }

 private:
  template <class T>
  void FreeLinked(const ObjectLink<T>& link) {
    T* object = link.Get();
    Free(object);
  }
  void Do() {
    if (std::exchange(isDone, true)) return;
    switch (deed) {
      case Deed::FreesSeries:
        return FreeLinked(series);
      case Deed::FreesMostSeries:
        while (chart->SeriesCount() > 1) {
          TChartSeries* last = chart->GetSeries(chart->SeriesCount() - 1);
          Free(last);
        }
        return;
      case Deed::FreesChart:
        return FreeLinked(chart);
      case Deed::FreesForm:
        return FreeLinked(form);
      case Deed::Clears:
        return series->Clear();
      case Deed::DeletesPoint:
        return series->DeletePoint(series->PointCount() - 1);
      case Deed::AddsPoints:
        for (int i = 0; i < 100; ++i) series->AddXY(-i, i);
        return;
      case Deed::AddsSeries:
        for (int i = 0; i < 20; ++i) New<TAreaSeries>(form.Get())->SetParentChart(chart.Get());
        return;
      case Deed::HidesSeries:
        return series->SetActive(false);
      case Deed::DropsAxes:
        return chart->CustomAxes()->Clear();
      case Deed::AddsAxes:
        for (int i = 0; i < 20; ++i) chart->CustomAxes()->Add();
        return;
      default:
        throw Exception("raised");
    }
  }
};

constexpr int kEvents = 15;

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
  }

  void Draw(int event, bool isDeep, Deed deed) {
    SCOPED_TRACE("deed " + std::to_string(static_cast<int>(deed)));
    TForm* form = MakeForm(400, 250);
    TChart* chart = MakeChart(form);
    chart->SetView3D(isDeep);
    chart->Legend()->SetVisible(true);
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
                         testing::Combine(testing::Range(0, kEvents), testing::Bool()));
