#include "TDoer.h"

namespace {

constexpr int kEvents = 24;

class ChangeEventsTest : public ChartTest, public testing::WithParamInterface<int> {
 protected:
  Owned<TDoer> doer = MakeOwned<TDoer>();

  void Assign(int event, TChart* chart, TAreaSeries* series) {
    TDoer* d = doer.get();
    const auto notify = TNotifyEvent::Of<&TDoer::Notify>(d);
    const auto ofSeries = TSeriesNotifyEvent::Of<&TDoer::OfSeries>(d);
    if (event == 0) series->OnBeforeAdd = TSeriesOnBeforeAdd::Of<&TDoer::BeforeAdd>(d);
    if (event == 1) series->OnAfterAdd = TSeriesOnAfterAdd::Of<&TDoer::AfterAdd>(d);
    if (event == 2) series->OnClearValues = ofSeries;
    if (event == 3) chart->OnAddSeries = ofSeries;
    if (event == 4) chart->OnRemoveSeries = ofSeries;
    if (event == 5) chart->OnPageChange = notify;
    if (event == 6) chart->OnZoom = notify;
    if (event == 7) chart->OnUndoZoom = notify;
    if (event == 8) chart->OnScroll = notify;
    if (event == 9) chart->OnAllowScroll = TChartAllowScrollEvent::Of<&TDoer::AllowScroll>(d);
    if (event == 10) series->OnClick = TSeriesClick::Of<&TDoer::ClickSeries>(d);
    if (event == 11) series->OnClickPointer = TSeriesClickPointerEvent::Of<&TDoer::ClickPointer>(d);
    if (event == 12) chart->OnClickSeries = TChartClickSeries::Of<&TDoer::ChartClickSeries>(d);
    if (event == 13) chart->OnClickBackground = TChartClick::Of<&TDoer::ClickChart>(d);
    if (event == 14) series->OnMouseEnter = notify;
    if (event == 15) series->OnMouseLeave = notify;
    if (event == 16) chart->OnClickLegend = TChartClick::Of<&TDoer::ClickChart>(d);
    if (event == 17) series->OnDblClick = TSeriesClick::Of<&TDoer::ClickSeries>(d);
    if (event == 18) chart->OnResize = notify;
    if (event == 20) chart->OnClickAxis = TChartClickAxis::Of<&TDoer::ClickAxis>(d);
    if (event == 21) chart->OnClickTitle = TChartClickTitle::Of<&TDoer::ClickTitle>(d);
    if (event == 22) chart->OnCanResize = TCanResizeEvent::Of<&TDoer::CanResize>(d);
    if (event == 23) chart->OnConstrainedResize = TConstrainedResizeEvent::Of<&TDoer::Limits>(d);
    if (event == 19) {
      series->OnMouseEnter = notify;
      series->OnGetPointerStyle = TOnGetPointerStyle::Of<&TDoer::PointerStyle>(d);
    }
  }

  template <class Body>
  void Step(Body body) {
    if (!doer->chart || !doer->series) return;
    try {
      body();
    } catch (const Exception& error) {
      EXPECT_TRUE(expectErrors) << error.Message();
    }
    Application()->ProcessMessages();
  }
  void Move(TPoint at, int button, TPoint to) {
    Step([&] {
      display().Advance(2000);
      display().MoveMouse(at);
      display().PressButton(button);
      Application()->ProcessMessages();
      display().MoveMouse(to);
      Application()->ProcessMessages();
      display().ReleaseButton(button);
    });
  }

  // All that people and the program do with a chart.
  void Use() {
    TChart* chart = doer->chart.Get();
    TAreaSeries* series = doer->series.Get();
    const TRect plot = chart->PlotRect();
    const TPoint onPoint =
        chart->ClientToScreen({series->ScreenXOfPoint(1), series->ScreenYOfPoint(1)});
    const TPoint free = chart->ClientToScreen({plot.Left + 3, plot.Top + 20});
    const TPoint corner = chart->ClientToScreen({plot.Right - 20, plot.Bottom - 20});
    const TPoint legend = chart->ClientToScreen(
        {chart->Legend()->ShapeBounds.Left + 20, chart->Legend()->ShapeBounds.Top + 15});
    const TPoint axis = chart->ClientToScreen({plot.Left + 40, plot.Bottom + 8});
    const TPoint title = chart->ClientToScreen(
        {chart->Title()->ShapeBounds.Left + 5, chart->Title()->ShapeBounds.Top + 5});
    Step([&] { display().MoveMouse(free); });
    Step([&] { display().MoveMouse(onPoint); });
    Step([&] { display().MoveMouse(free); });
    Move(onPoint, 1, onPoint);
    Step([&] {
      display().Click(onPoint);
      display().Click(onPoint);
    });
    Move(legend, 1, legend);
    Move(axis, 1, axis);
    Move(title, 1, title);
    Move(free, 1, free);
    Move(free, 1, corner);
    Move(corner, 1, free);
    Move(free, 2, corner);
    Step([&] { display().Wheel(120); });
    Step([&] { chart->UndoZoom(); });
    Step([&] { series->AddPoint(4); });
    Step([&] { chart->Pages()->SetMaxPointsPerPage(2); });
    Step([&] { chart->Pages()->SetCurrent(2); });
    Step([&] { AddSeries(chart); });
    Step([&] {
      TChartSeries* last = chart->GetSeries(chart->SeriesCount() - 1);
      if (last != series) Free(last);
    });
    Step([&] { chart->SetWidth(300); });
    Step([&] { series->Clear(); });
    Step([&] { series->SetParentChart(nullptr); });
  }

  void Try(int event, Deed deed) {
    SCOPED_TRACE("deed " + std::to_string(static_cast<int>(deed)));
    TForm* form = MakeForm(400, 250);
    TChart* chart = MakeChart(form);
    AddSeries(chart, {5, 6, 7})->SetActive(false);
    TAreaSeries* series = AddSeries(chart, {10, 30, 20});
    series->Pointer()->SetVisible(true);
    chart->Legend()->SetVisible(true);
    chart->Title()->Text()->Add("Spectrum");
    Show(chart);
    doer->form = form;
    doer->chart = chart;
    doer->series = series;
    doer->deed = deed;
    doer->isDone = false;
    expectErrors = deed == Deed::Raises;
    Assign(event, chart, series);
    Use();
    EXPECT_TRUE(doer->isDone);
    if (doer->chart) Show(chart);
    if (doer->form) Free(form);
  }
};

}  // namespace

TEST_P(ChangeEventsTest, MayDoAnything) {
  for (int deed = 0; deed < static_cast<int>(Deed::Count); ++deed)
    Try(GetParam(), static_cast<Deed>(deed));
}
INSTANTIATE_TEST_SUITE_P(Events, ChangeEventsTest, testing::Range(0, kEvents));
