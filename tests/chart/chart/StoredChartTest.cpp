#include "ChartTest.h"
#include "ClassRegistry.h"
#include "FormText.h"
#include "SpectrumForm.h"
#include "TSeriesMarks.h"
#include "TSmoothingFunction.h"
#include "TTeeSeriesSource.h"

namespace {

class TNoPoints : public TTeeSeriesSource {
  CLASS(TNoPoints, TTeeSeriesSource)
 public:
  void LoadPoints() override {}
};

class StoredChartTest : public ChartTest {
 protected:
  TForm* Read(const std::string& text) {
    auto* form = New<TForm>(Application());
    ReadForm(text, form);
    return form;
  }
  template <class T>
  T* Find(TForm* form, const char* name) {
    return Cast<T>(form->FindComponent(name));
  }
  int CountOf(const std::string& text, const std::string& part) {
    int count = 0;
    for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; at += part.size()) ++count;
    return count;
  }
};

}  // namespace

TEST_F(StoredChartTest, ComesBackAsItWas) {
  TForm* form = MakeForm(400, 250);
  form->SetName("Form");
  TChart* chart = MakeChart(form);
  chart->SetName("Chart");
  chart->LeftAxis()->SetMinMax(-5, 120);
  chart->RightAxis()->SetZPosition(0);
  chart->RightAxis()->Grid()->SetZPosition(0);
  chart->BottomAxis()->Title()->SetCaption("IF MHz");
  auto* axis = static_cast<TChartAxis*>(chart->CustomAxes()->Add());
  axis->SetStartPosition(50);
  auto* series = AddSeries(chart, {10, 30, 20});
  series->SetName("Levels");
  series->SetManualData(true);
  series->SetPointLabel(1, std::string(300, 'x'));
  series->SetPointColor(2, clRed);
  series->SetDrawArea(false);
  series->Pointer()->SetVisible(true);
  series->SetCustomVertAxis(axis);
  series->Marks()->Item(1)->Text()->Add("peak");
  TSeriesMarkPosition place;
  place.CustomPosition = true;
  place.TopLeft = {30, 40};
  series->Marks()->SetPosition(2, place);
  auto* curve = AddSeries(chart);
  curve->SetName("Curve");
  curve->SetDataSource(series);
  auto* smoothing = New<TSmoothingFunction>(form);
  smoothing->SetName("Smoothing");
  smoothing->SetFactor(2);
  curve->AttachFunction(smoothing);
  auto* group = static_cast<TSeriesGroup*>(chart->SeriesGroups()->Add());
  group->Add(curve);
  EXPECT_EQ(group->Name(), "Group1");

  const std::string text = DescribeForm(chart);
  const std::string whole = DescribeForm(form);
  form->SetName("Original");
  TForm* copy = Read(whole);
  auto* chart2 = Find<TChart>(copy, "Chart");
  auto* series2 = Find<TAreaSeries>(copy, "Levels");
  auto* curve2 = Find<TAreaSeries>(copy, "Curve");
  ASSERT_TRUE(chart2 && series2 && curve2) << text;
  EXPECT_EQ(chart2->LeftAxis()->Maximum(), 120);
  EXPECT_EQ(chart2->RightAxis()->Grid()->ZPosition(), 0);
  EXPECT_EQ(series2->PointCount(), 3);
  EXPECT_EQ(series2->PointLabel(1), std::string(255, 'x'));
  EXPECT_EQ(series2->PointColor(2), clRed);
  EXPECT_FALSE(series2->DrawArea());
  EXPECT_TRUE(series2->Pointer()->Visible());
  EXPECT_EQ(series2->GetVertAxis(), chart2->CustomAxes()->Item(0));
  EXPECT_EQ(series2->MarkText(1), "peak");
  ASSERT_TRUE(series2->Marks()->Position(2));
  EXPECT_EQ(series2->Marks()->Position(2)->TopLeft, (TPoint{30, 40}));
  EXPECT_EQ(curve2->DataSource(), series2);
  EXPECT_EQ(curve2->PointCount(), 7);
  ASSERT_EQ(chart2->SeriesGroups()->Item(0)->Series().size(), 1u);
  EXPECT_EQ(chart2->SeriesGroups()->Item(0)->Series()[0], curve2);
  EXPECT_EQ(DescribeForm(chart2), text);
}

TEST_F(StoredChartTest, AChartThatNobodyHasChangedIsShort) {
  TForm* form = MakeForm(400, 250);
  auto* chart = New<TChart>(form);
  chart->SetName("Chart");
  chart->SetParent(form);
  Show(chart);
  const std::string text = DescribeForm(form);
  EXPECT_LE(CountOf(text, "\n"), 30) << text;
}

TEST_F(StoredChartTest, TheSpectrumFormSaysNothingTwice) {
  auto* form = New<TSpectrumForm>(Application());
  const std::string text = DescribeForm(form);
  form->SetName("First");
  auto* copy = New<TSpectrumForm>(Application());
  EXPECT_EQ(DescribeForm(copy), text);
  EXPECT_EQ(text.find("DrawArea"), text.npos);
}

TEST_F(StoredChartTest, SeriesKeepTheColoursThatTheyWereGiven) {
  TForm* form = MakeForm(400, 250);
  TChart* chart = MakeChart(form);
  chart->SetName("Chart");
  for (const char* name : {"First", "Second"}) AddSeries(chart)->SetName(name);
  const TColor color = chart->GetSeries(1)->SeriesColor();
  chart->GetSeries(0)->SetSeriesColor(clRed);
  TForm* copy = Read(DescribeForm(form));
  EXPECT_EQ(Find<TChartSeries>(copy, "Second")->SeriesColor(), color);
  EXPECT_TRUE(Find<TChartSeries>(copy, "Second")->HasAutomaticColor());
}

TEST_F(StoredChartTest, AMarkOfAnySizeIsDrawn) {
  TForm* form = MakeForm(400, 250);
  TChart* chart = MakeChart(form);
  chart->SetDrawSurface(New<TTeeCanvas3D>());
  TAreaSeries* series = AddSeries(chart, {1, 2});
  series->SetManualData(true);
  series->Marks()->SetVisible(true);
  series->Marks()->SetPosition(
      0, {.CustomPosition = true, .Height = 2'000'000'000, .Width = 2'000'000'000});
  const std::string text = DescribeForm(form);
  Free(chart);
  Read(text)->Show();
  Application()->ProcessMessages();
}

TEST_F(StoredChartTest, ASeriesMayHaveASourceButNoChart) {
  RegisterClass(TNoPoints::Class());
  TForm* form =
      Read("Form: TForm { Levels: TAreaSeries { DataSource = Source }  Source: TNoPoints {} }");
  EXPECT_EQ(Find<TChartSeries>(form, "Levels")->DataSource(), form->FindComponent("Source"));
  Free(form);
  UnRegisterClass(TNoPoints::Class());
}
