#include <cmath>

#include "ChartStrings.h"
#include "ChartTest.h"
#include "TBSpline.h"
#include "TSeriesMarks.h"
#include "TSmoothingFunction.h"
#include "TTeeSeriesSource.h"

namespace {

using Values = std::vector<double>;

Values ValuesOf(const TChartValueList* list) {
  return {list->Data(), list->Data() + list->Count()};
}

class SeriesTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    chart = MakeChart();
    series = AddSeries(chart);
  }
  TChart* chart = nullptr;
  TAreaSeries* series = nullptr;
};

class TMeanFunction : public TTeeFunction {
  CLASS(TMeanFunction, TTeeFunction)
 protected:
  double CalculateValues(const std::vector<double>& values) override {
    double sum = 0;
    for (double value : values) sum += value;
    return values.empty() ? 0 : sum / static_cast<double>(values.size());
  }
};

class TSpan : public TMeanFunction {
  CLASS(TSpan, TMeanFunction)
 protected:
  void CalculatePeriod(const TChartSeries* source, int first, int last, double) override {
    AddResult(source, source->PointY(last) - source->PointY(first), source->PointX(first));
  }
};

// Has no use for axes.
class TRing : public TChartSeries {
  CLASS(TRing, TChartSeries)
 public:
  bool UsesAxes() const override { return false; }
  TPoint PointPosition(int index) override { return {100 + 10 * index, 60}; }
  std::vector<int> ValueDrawOrder(int first, int last) override { return {last, first}; }
  void DrawPoint(int index) override { drawn += std::to_string(index); }
  std::string drawn;
};

class TSquares : public TTeeFunction {
  CLASS(TSquares, TTeeFunction)
 public:
  bool NeedsSource() const override { return false; }
  void AddPointsFrom(TChartSeries*) override {
    for (double x : {1.0, 2.0, 3.0}) AddPoint(x, x * x);
    FillParentSeries();
  }
};

class TTwoPoints : public TTeeSeriesSource {
  CLASS(TTwoPoints, TTeeSeriesSource)
 public:
  void LoadPoints() override {
    Series()->Clear();
    for (double value : {7.0, 8.0}) Series()->AddPoint(value);
  }
};

class TRefuser : public TObject {
  CLASS(TRefuser, TObject)
 public:
  void Refuse(TChartSeries*, bool& allow) { allow = false; }
};

}  // namespace

TEST(ValueList, KeepsItsOrderAndTheOrderOfComing) {
  const auto list = MakeOwned<TChartValueList>();
  list->SetOrder(loAscending);
  for (double value : {1.0, 3.0, 5.0}) list->AddValue(value);
  EXPECT_EQ(list->AddValue(3), 2);
  EXPECT_EQ(ValuesOf(list.get()), (Values{1, 3, 3, 5}));
  list->RemoveAllValues();
  list->SetOrder(loDescending);
  for (double value : {5.0, 3.0, 1.0}) list->AddValue(value);
  EXPECT_EQ(list->AddValue(4), 1);
  for (double value : {6.0, 7.0, 8.0}) EXPECT_EQ(list->AddValue(value), 0);
  EXPECT_EQ(ValuesOf(list.get()), (Values{8, 7, 6, 5, 4, 3, 1}));
  list->DeleteRange(0, 3);
  list->DeleteRange(2, 50);
  EXPECT_EQ(ValuesOf(list.get()), (Values{5, 4}));
  list->RotateValues();
  EXPECT_EQ(list->Locate(5), 1);
  EXPECT_EQ(list->Locate(5.0000001), -1);
}

TEST(ValueList, FindsItsValuesAlsoInAnOrderThatComesLate) {
  const auto list = MakeOwned<TChartValueList>();
  for (double value : {5.0, 1.0, 3.0}) list->AddValue(value);
  EXPECT_EQ(list->LowestValue(), 1);
  const auto sorted = MakeOwned<TChartValueList>();
  sorted->SetOrder(loAscending);
  list->Assign(sorted.get());
  EXPECT_EQ(list->Order(), loAscending);
  EXPECT_EQ(list->Locate(5), 0);
}

TEST(ValueList, CountsOnlyNumbersInItsStatistics) {
  const auto list = MakeOwned<TChartValueList>();
  EXPECT_EQ(list->ValueRange(), 0);
  for (double value : {std::nan(""), -2.0, double{INFINITY}, 5.0}) list->AddValue(value);
  EXPECT_EQ(list->SumOfValues(), 3);
  EXPECT_EQ(list->TotalOfAbsolutes(), 7);
  EXPECT_EQ(list->ValueRange(), 7);
}

TEST_F(SeriesTest, PointsStandInTheOrderOfX) {
  std::vector<int> places;
  for (double x : {3.0, 1.0, 2.0, 2.0})
    places.push_back(series->AddXY(x, static_cast<double>(places.size())));
  EXPECT_EQ(places, (std::vector<int>{0, 0, 1, 2}));
  EXPECT_EQ(ValuesOf(series->YValues()), (Values{1, 2, 3, 0}));
}

TEST_F(SeriesTest, ValuesThatComeLiveStandSideBySide) {
  for (int i = 0; i < 9; ++i) {
    series->AddPoint(i);
    if (series->PointCount() > 3) series->DeletePoint(0);
  }
  for (int i = 0; i < 3; ++i) EXPECT_EQ(series->PointX(i), 6 + i);
}

TEST_F(SeriesTest, ColoursAndLabelsMoveWithTheirPoints) {
  for (int i = 0; i < 5; ++i) series->AddXY(i, i);
  EXPECT_FALSE(series->HasPointColors());
  EXPECT_EQ(series->AddXY(2.5, 9, "peak", clRed), 3);
  EXPECT_EQ(series->PointColor(3), clRed);
  EXPECT_EQ(series->PointColor(2), series->SeriesColor());
  series->DeletePoint(0);
  EXPECT_EQ(series->PointLabel(2), "peak");
  EXPECT_EQ(series->PointColor(2), clRed);
  series->XValues()->SetOrder(loNone);
  series->YValues()->SetOrder(loDescending);
  series->SortPoints();
  EXPECT_EQ(ValuesOf(series->YValues()), (Values{9, 4, 3, 2, 1}));
  EXPECT_EQ(series->PointLabel(0), "peak");
  EXPECT_THROW(series->DeletePoint(5), ChartException);
  EXPECT_THROW(series->DeletePoint(-1), ChartException);
}

TEST_F(SeriesTest, PointsWithoutANumberAreNullPoints) {
  series->AddXY(1, std::nan(""));
  series->AddXY(2, 7);
  series->AddXY(3, INFINITY);
  series->AddNullPointXY(4, 5);
  EXPECT_TRUE(series->IsNull(0));
  EXPECT_FALSE(series->IsNull(1));
  EXPECT_TRUE(series->IsNull(2));
  EXPECT_TRUE(series->IsNull(3));
  EXPECT_EQ(series->HighestY(), 7);
  EXPECT_EQ(series->LowestY(), 7);
}

TEST_F(SeriesTest, AnOrderThatCameLateHidesNoPoints) {
  series->XValues()->SetOrder(loNone);
  for (double x : {5.0, 1.0, 9.0, 3.0}) series->AddXY(x, x);
  series->XValues()->SetOrder(loAscending);
  chart->BottomAxis()->SetMinMax(2, 4);
  Show(chart);
  EXPECT_EQ(series->FirstVisible(), 0);
  EXPECT_EQ(series->LastVisible(), 3);
  EXPECT_EQ(series->XValues()->Locate(1), 1);
}

TEST_F(SeriesTest, AHandlerCanRefusePoints) {
  const auto refuser = MakeOwned<TRefuser>();
  series->OnBeforeAdd = TSeriesOnBeforeAdd::Of<&TRefuser::Refuse>(refuser.get());
  EXPECT_EQ(series->AddXY(1, 1), -1);
  EXPECT_EQ(series->PointCount(), 0);
}

TEST_F(SeriesTest, NewSeriesTakeTheNextFreeColour) {
  EXPECT_EQ(series->SeriesColor(), 0xA36644);
  TAreaSeries* second = AddSeries(chart);
  EXPECT_EQ(second->SeriesColor(), 0x359CF3);
  series->SetSeriesColor(series->SeriesColor());
  EXPECT_TRUE(series->HasAutomaticColor());
  chart->SetColorPaletteIndex(14);
  EXPECT_EQ(series->SeriesColor(), 0x8DEAF3);
  second->SetSeriesColor(clRed);
  EXPECT_FALSE(second->HasAutomaticColor());
  second->ResetColor();
  EXPECT_EQ(second->SeriesColor(), 0x5DC0F2);
}

TEST_F(SeriesTest, DependentsFollowTheirSource) {
  for (double value : {1.0, 2.0, 3.0}) series->AddPoint(value);
  TAreaSeries* copy = AddSeries(chart);
  copy->SetDataSource(series);
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{1, 2, 3}));
  copy->SetStyle({fcAdditions, fcDeletions, fcClears});
  series->AddPoint(4);
  series->DeletePoint(0);
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{2, 3, 4}));
  EXPECT_THROW(series->SetDataSource(copy), ChartException);
  EXPECT_THROW(series->SetDataSource(series), ChartException);
  Free(series);
  EXPECT_EQ(copy->DataSource(), nullptr);
}

TEST_F(SeriesTest, DependentsInAnotherOrderFollowToo) {
  series->XValues()->SetOrder(loNone);
  for (double x : {3.0, 1.0, 2.0}) series->AddXY(x, 10 * x, std::to_string(static_cast<int>(x)));
  TAreaSeries* copy = AddSeries(chart);
  copy->SetDataSource(series);
  copy->SetStyle({fcAdditions, fcDeletions, fcModifications});
  series->DeletePoint(0);
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{10, 20}));
  copy->XValues()->SetOrder(loNone);
  series->SetPointColor(0, clRed);
  series->SwapPoints(0, 1);
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{20, 10}));
  EXPECT_EQ(copy->PointLabel(1), "1");
  EXPECT_EQ(copy->PointColor(1), clRed);
  copy->SetStyle({fcDeletions});
  series->AddXY(5, 50);
  series->DeletePoint(2);  // which the copy never had
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{20, 10}));
}

TEST_F(SeriesTest, TheTextOfAMarkStaysWithItsPoint) {
  for (double x : {1.0, 2.0, 3.0}) series->AddXY(x, x);
  series->Marks()->Item(1)->Text()->Add("peak");
  series->AddXY(0, 0);
  EXPECT_EQ(series->MarkText(2), "peak");
  series->AddXY(9, 0);
  series->SwapPoints(2, 0);
  EXPECT_EQ(series->MarkText(0), "peak");
  series->SwapPoints(0, 4);
  series->DeletePoint(0);
  EXPECT_EQ(series->MarkText(3), "peak");
}

TEST_F(SeriesTest, ChangesAreSeenWithoutARepaint) {
  for (double y : {1.0, 5.0, 3.0, 4.0}) series->AddPoint(y);
  chart->BottomAxis()->Zoom(0, 2);
  Show(chart);
  const std::function<void()> changes[] = {
      [&] { series->SwapPoints(0, 1); },
      [&] {
        series->YValues()->DeleteValue(1);
        series->YValues()->InsertValue(1, 2);
      },
      [&] { chart->BottomAxis()->UndoZoom(); },
  };
  for (const auto& change : changes) {
    const auto before = display().Screen().pixels;
    change();
    Application()->ProcessMessages();
    EXPECT_NE(display().Screen().pixels, before) << &change - changes;
  }
}

// A measurement goes on while its series is switched off.
TEST_F(SeriesTest, ValuesOfAHiddenSeriesPaintNothing) {
  auto* ring = AddSeries<TRing>(chart, {1, 2});
  series->SetActive(false);
  Show(chart);
  ring->drawn.clear();
  series->AddPoint(3);
  Application()->ProcessMessages();
  EXPECT_EQ(ring->drawn, "");
  series->SetActive(true);
  Application()->ProcessMessages();
  EXPECT_NE(ring->drawn, "");
}

TEST_F(SeriesTest, FunctionsHaveAResultForEachPeriod) {
  for (int i = 0; i < 10; ++i) series->AddPoint(i);
  TAreaSeries* result = AddSeries(chart);
  auto* mean = New<TMeanFunction>(nullptr);
  result->SetDataSource(series);
  result->AttachFunction(mean);
  EXPECT_EQ(ValuesOf(result->YValues()), (Values{4.5, 4.5}));
  mean->SetPeriod(3);
  EXPECT_EQ(ValuesOf(result->XValues()), (Values{1, 4, 7}));
  EXPECT_EQ(ValuesOf(result->YValues()), (Values{1, 4, 7}));
  EXPECT_THROW(mean->SetPeriod(-1), ChartException);
  mean->SetPeriod(0.2);  // a point at least
  EXPECT_EQ(result->PointCount(), 10);
  mean->SetPeriodStyle(psRange);
  mean->SetPeriod(1e-9);
  EXPECT_LE(result->PointCount(), 100000);
}

TEST_F(SeriesTest, AFunctionOfOnesOwnDecidesWhatAPeriodIs) {
  for (double value : {1.0, 4.0, 9.0, 16.0}) series->AddPoint(value);
  TAreaSeries* result = AddSeries(chart);
  auto* span = New<TSpan>(nullptr);
  result->SetDataSource(series);
  result->AttachFunction(span);
  span->SetPeriod(2);
  EXPECT_EQ(ValuesOf(result->XValues()), (Values{0, 2}));
  EXPECT_EQ(ValuesOf(result->YValues()), (Values{3, 7}));
}

TEST_F(SeriesTest, ASeriesOfOnesOwnDecidesWhereItsPointsLie) {
  chart->BottomAxis()->SetMinMax(10, 20);
  auto* ring = AddSeries<TRing>(chart, {1, 2, 3});
  ring->Marks()->SetVisible(true);
  Show(chart);
  EXPECT_EQ(ring->drawn, "20");
  ASSERT_TRUE(ring->Marks()->Position(2));
  EXPECT_EQ(ring->Marks()->Position(2)->ArrowStart, (TPoint{120, 60}));
}

TEST_F(SeriesTest, AFunctionMayNeedNoSource) {
  series->AddPoint(7);
  auto* squares = New<TSquares>(chart->Owner());
  series->AttachFunction(squares);
  EXPECT_EQ(ValuesOf(series->YValues()), (Values{1, 4, 9}));
  squares->Recalculate();
  EXPECT_EQ(series->PointCount(), 3);
}

TEST_F(SeriesTest, SamplesAreNeverNegative) {
  series->FillSampleValues();
  EXPECT_EQ(series->PointCount(), 25);
  EXPECT_GE(series->LowestY(), 0);
  EXPECT_THROW(series->FillSampleValues(-1), ChartException);
}

TEST_F(SeriesTest, TextsOfMarksAndLegend) {
  for (double value : {10.0, 30.0}) series->AddPoint(value);
  series->SetPointLabel(1, "Astra");
  const std::pair<TSeriesMarksStyle, std::string> marks[] = {
      {smsValue, "30"},
      {smsPercent, "75 %"},
      {smsLabel, "Astra"},
      {smsLabelPercentTotal, "Astra 75 % of 40"},
      {smsXY, "1 30"},
      {smsPointIndex, "1"},
      {smsPercentRelative, "300 %"},
      {smsLabelPercentValue, "Astra 75 % 30"},
  };
  for (const auto& [style, text] : marks) {
    series->Marks()->SetStyle(style);
    EXPECT_EQ(series->MarkText(1), text);
  }
  EXPECT_EQ(series->LegendText(0, ltsRightValue), "10");
  EXPECT_EQ(series->LegendText(1, ltsLeftPercent),
            "75 %\x06"
            "Astra");
  EXPECT_EQ(series->TitleOrName(), "Series1");
}

TEST_F(SeriesTest, TimesAreWrittenAsTimes) {
  series->YValues()->SetDateTime(true);
  series->AddPoint(0.25);
  EXPECT_EQ(series->MarkText(0), "6:00:00 AM");
  EXPECT_EQ(series->LegendText(0, ltsValue), "6:00:00 AM");
  series->Marks()->SetStyle(smsPercentTotal);
  EXPECT_EQ(series->MarkText(0), "100 % of 0.25");
}

TEST(Spline, PassesThroughItsPoints) {
  TBSpline spline;
  const double ys[] = {0, 5, -3, 8, 8, 1};
  for (int i = 0; i < 6; ++i) spline.Append({i * 1.0, ys[i]}, i == 3);
  spline.SetPassThrough(true);
  // The corner stands three times in the curve's parameter.
  const double places[] = {0, 1, 2, 4, 6, 7};
  for (int i = 0; i < 6; ++i) {
    EXPECT_NEAR(spline.At(places[i] / 7).x, i, 1e-9);
    EXPECT_NEAR(spline.At(places[i] / 7).y, ys[i], 1e-9);
  }
}

TEST_F(SeriesTest, ACopyHasAllThatItsSourceHas) {
  auto* smoothing = New<TSmoothingFunction>(nullptr);
  smoothing->SetFactor(9);
  smoothing->SetInterpolate(false);
  series->AttachFunction(smoothing);
  TAreaSeries* copy = AddSeries(chart);
  copy->Assign(series);
  const auto* copied = Cast<TSmoothingFunction>(copy->Function());
  ASSERT_TRUE(copied);
  EXPECT_EQ(copied->Factor(), 9);
  EXPECT_FALSE(copied->Interpolate());

  TAreaSeries* filled = AddSeries(chart);
  auto* component = New<TTwoPoints>(chart->Owner());
  filled->SetDataSource(component);
  component->SetActive(true);
  copy = AddSeries(chart);
  copy->Assign(filled);
  EXPECT_EQ(ValuesOf(copy->YValues()), (Values{7, 8}));
  EXPECT_EQ(ValuesOf(filled->YValues()), (Values{7, 8}));
}

TEST_F(SeriesTest, ASmoothedCopyFollowsEachPoint) {
  TAreaSeries* curve = AddSeries(chart);
  curve->SetDataSource(series);
  curve->AttachFunction(New<TSmoothingFunction>(nullptr));
  curve->SetStyle({fcAdditions, fcDeletions});
  const auto highest = [&] {
    Application()->ProcessMessages();
    return curve->YValues()->HighestValue();
  };
  for (const double value : {1, 5, 2}) series->AddPoint(value);
  EXPECT_NEAR(highest(), 5, 0.5);
  series->AddPoint(20);
  EXPECT_EQ(highest(), 20);
  series->DeletePoint(3);
  EXPECT_NEAR(highest(), 5, 0.5);
}

TEST_F(SeriesTest, ALongSeriesIsSmoothedAtOnce) {
  for (int i = 0; i < 10000; ++i) series->AddPoint(i % 7);
  TAreaSeries* curve = AddSeries(chart);
  curve->SetDataSource(series);
  curve->AttachFunction(New<TSmoothingFunction>(nullptr));
  EXPECT_EQ(curve->PointCount(), 601);
  series->DeletePoints(1, 10000);
  curve->CheckDataSource();
  EXPECT_EQ(ValuesOf(curve->XValues()), Values{0});
}
