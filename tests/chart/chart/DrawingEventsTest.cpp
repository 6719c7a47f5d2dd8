#include "ChartTest.h"
#include "TSeriesMarks.h"

namespace {

// Frees something in the middle of a pass.
class TEnder : public TObject {
  CLASS(TEnder, TObject)
 public:
  TComponent* victim = nullptr;
  void End(TObject*) { Free(victim); }
  void EndByLabel(TChartAxis*, TChartSeries*, int, std::string&) { Free(victim); }
  void EndByMark(TChartSeries*, int, std::string&) { Free(victim); }
};

// Each event of a drawing pass, by its number.
class DrawingEventsTest : public ChartTest, public testing::WithParamInterface<int> {
 protected:
  void Assign(int event) {
    const auto end = TNotifyEvent::Of<&TEnder::End>(ender.get());
    switch (event) {
      case 0:
        chart->OnBeforeDrawChart = end;
        break;
      case 1:
        chart->OnBeforeDrawAxes = end;
        break;
      case 2:
        chart->OnBeforeDrawSeries = end;
        break;
      case 3:
        chart->OnAfterDraw = end;
        break;
      case 4:
        series->BeforeDrawValues = end;
        break;
      case 5:
        series->AfterDrawValues = end;
        break;
      case 6:
        chart->OnGetAxisLabel = TAxisOnGetLabel::Of<&TEnder::EndByLabel>(ender.get());
        break;
      default:
        series->OnGetMarkText = TSeriesOnGetMarkText::Of<&TEnder::EndByMark>(ender.get());
        break;
    }
  }
  void Draw(TComponent* victim) {
    ender->victim = victim;
    chart->Invalidate();
    Application()->ProcessMessages();
    EXPECT_EQ(ender->victim, nullptr);
  }

  TChart* chart = nullptr;
  TAreaSeries* series = nullptr;
  Owned<TEnder> ender = MakeOwned<TEnder>();

  void SetUp() override {
    ChartTest::SetUp();
    chart = MakeChart();
    series = AddSeries(chart, {10, 30, 20});
    series->Marks()->SetVisible(true);
    AddSeries(chart, {5, 6, 7});
    Show(chart);
    Assign(GetParam());
  }
};

}  // namespace

TEST_P(DrawingEventsTest, MayFreeASeries) {
  Draw(series);
  EXPECT_EQ(chart->SeriesCount(), 1);
}

TEST_P(DrawingEventsTest, MayFreeTheChart) {
  Draw(chart);
}
INSTANTIATE_TEST_SUITE_P(Events, DrawingEventsTest, testing::Range(0, 8));
