#include "ChartTest.h"
#include "TSeriesMarks.h"

namespace {

// Writes down who hears of a click, and lets it pass when told.
class TListener : public TObject {
  CLASS(TListener, TObject)
 public:
  std::string heard;
  bool passes = false;
  TChart* freed = nullptr;
  TChart* tied = nullptr;

  void Background(TCustomChart* chart, TMouseButton, TShiftState, int, int) {
    Hear(chart, "background ");
  }
  void Series(TCustomChart* chart, TChartSeries*, int index, TMouseButton, TShiftState, int, int) {
    Hear(chart, "series " + std::to_string(index) + " ");
  }
  void Own(TChartSeries*, int index, TMouseButton, TShiftState, int, int) {
    heard += "own " + std::to_string(index) + " ";
  }
  void Axis(TCustomChart* chart, TChartAxis*, TMouseButton, TShiftState, int, int) {
    Hear(chart, "axis ");
  }
  void Title(TCustomChart* chart, TChartTitle*, TMouseButton, TShiftState, int, int) {
    Hear(chart, "title ");
  }
  void End(TObject*) { Free(freed); }
  void Undo(TObject*) {
    heard += "undo ";
    tied->UndoZoom();
  }
  void Enter(TObject*) { heard += "in "; }
  void Leave(TObject*) { heard += "out "; }

 private:
  void Hear(TCustomChart* chart, const std::string& what) {
    heard += what;
    if (passes) chart->MouseHandled = false;
  }
};

class ClickTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    chart = MakeChart(MakeForm(450, 250));
    series = AddSeries(chart, {0, 100, 0});
    chart->Title()->Text()->Add("Levels of the dish");
    Show(chart);
    listener = MakeOwned<TListener>();
    chart->OnClickBackground = TChartClick::Of<&TListener::Background>(listener.get());
    chart->OnClickSeries = TChartClickSeries::Of<&TListener::Series>(listener.get());
    chart->OnClickAxis = TChartClickAxis::Of<&TListener::Axis>(listener.get());
    chart->OnClickTitle = TChartClickTitle::Of<&TListener::Title>(listener.get());
  }
  std::string ClickAtPoint(int x, int y) {
    listener->heard.clear();
    ClickAt(chart, x, y);
    return listener->heard;
  }
  TChart* chart = nullptr;
  TAreaSeries* series = nullptr;
  Owned<TListener> listener;
};

}  // namespace

TEST_F(ClickTest, EachPartTellsOfItsClicks) {
  const TRect& plot = chart->PlotRect();
  const int middle = plot.Left + plot.Width() / 2;
  EXPECT_EQ(ClickAtPoint(middle - 20, plot.Bottom - 20), "series 0 ");
  EXPECT_EQ(ClickAtPoint(plot.Left + 10, plot.Top + 10), "background ");
  EXPECT_EQ(ClickAtPoint(middle, plot.Bottom + 8), "axis ");
  const TRect title = chart->Title()->ShapeBounds;
  EXPECT_EQ(ClickAtPoint((title.Left + title.Right) / 2, title.Top + 5), "title ");
}

TEST_F(ClickTest, AClickThatPassesComesToTheBackgroundOnce) {
  listener->passes = true;
  const TRect& plot = chart->PlotRect();
  EXPECT_EQ(ClickAtPoint(plot.Left + 10, plot.Top + 10), "background ");
  EXPECT_EQ(ClickAtPoint(plot.Left + plot.Width() / 3, plot.Bottom - 20), "series 0 background ");
}

TEST_F(ClickTest, ASeriesThatHearsOfItsPointsLeavesTheRestToTheBackground) {
  chart->OnClickSeries = {};
  series->OnClick = TSeriesClick::Of<&TListener::Own>(listener.get());
  const TRect& plot = chart->PlotRect();
  const TPoint point{plot.Left + plot.Width() / 3, plot.Bottom - 20};
  EXPECT_EQ(ClickAtPoint(point.X, point.Y), "own 0 ");
  EXPECT_EQ(ClickAtPoint(plot.Left + 10, plot.Top + 10), "background ");
  // A zoom may begin there all the same.
  Drag(chart->ClientToScreen(point), chart->ClientToScreen({point.X + 50, point.Y + 18}));
  EXPECT_TRUE(chart->Zoomed);
}

TEST_F(ClickTest, AHandlerMayFreeTheChart) {
  const TRect plot = chart->PlotRect();
  listener->freed = chart;
  listener->passes = true;
  chart->OnScroll = TNotifyEvent::Of<&TListener::End>(listener.get());
  display().MoveMouse(chart->ClientToScreen({plot.Left + 50, plot.Top + 50}));
  display().PressButton(2);
  Application()->ProcessMessages();
  display().MoveMouse({300, 200});
  Application()->ProcessMessages();
  display().ReleaseButton(2);
  Application()->ProcessMessages();
  EXPECT_EQ(listener->freed, nullptr);
}

TEST_F(ClickTest, TheWheelTellsOfItsScrolling) {
  listener->freed = chart;
  chart->OnScroll = TNotifyEvent::Of<&TListener::End>(listener.get());
  display().MoveMouse(chart->ClientToScreen({150, 100}));
  display().Wheel(120);
  Application()->ProcessMessages();
  EXPECT_EQ(listener->freed, nullptr);
}

// They show the same part.
TEST_F(ClickTest, TwoChartsUndoEachOthersZoom) {
  TChart* other = MakeChart();
  AddSeries(other, {1, 2, 3});
  Show(other);
  const auto answer = MakeOwned<TListener>();
  listener->tied = other;
  answer->tied = chart;
  chart->OnUndoZoom = TNotifyEvent::Of<&TListener::Undo>(listener.get());
  other->OnUndoZoom = TNotifyEvent::Of<&TListener::Undo>(answer.get());
  for (TChart* each : {chart, other}) each->ZoomToRect({100, 50, 200, 150});
  chart->UndoZoom();
  EXPECT_EQ(listener->heard + answer->heard, "undo undo ");
  EXPECT_FALSE(chart->BottomAxis()->IsZoomed());
  EXPECT_FALSE(other->BottomAxis()->IsZoomed());
}

TEST_F(ClickTest, ASeriesHearsOfTheMouseThatComesAndGoes) {
  series->OnMouseEnter = TNotifyEvent::Of<&TListener::Enter>(listener.get());
  series->OnMouseLeave = TNotifyEvent::Of<&TListener::Leave>(listener.get());
  const TRect& plot = chart->PlotRect();
  display().MoveMouse(chart->ClientToScreen({plot.Left + plot.Width() / 2, plot.Bottom - 20}));
  Application()->ProcessMessages();
  EXPECT_EQ(listener->heard, "in ");
  display().MoveMouse(chart->ClientToScreen({420, 100}));
  Application()->ProcessMessages();
  EXPECT_EQ(listener->heard, "in out ");
}

TEST_F(ClickTest, MarksThatAreNoLongerDrawnTakeNoClicks) {
  series->Marks()->SetVisible(true);
  Show(chart);
  const TSeriesMarkPosition* mark = series->Marks()->Position(1);
  ASSERT_TRUE(mark);
  const TPoint middle = {mark->TopLeft.X + mark->Width / 2, mark->TopLeft.Y + mark->Height / 2};
  EXPECT_EQ(chart->PartAt(middle).part, ChartPart::SeriesMark);
  chart->BottomAxis()->SetMinMax(1.2, 1.8);
  chart->LeftAxis()->SetMinMax(500, 600);
  Show(chart);
  EXPECT_EQ(chart->PartAt(middle).part, ChartPart::PlotRect);
}
