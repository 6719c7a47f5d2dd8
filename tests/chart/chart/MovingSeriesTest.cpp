#include "ChartTest.h"
#include "TSeriesMarks.h"

namespace {

class TRaiser : public TObject {
  CLASS(TRaiser, TObject)
 public:
  void Raise(TChartSeries*) { throw Exception("raised"); }
};

// A series that goes elsewhere takes nothing of its chart along.
class MovingSeriesTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    form = MakeForm(800, 250);
    left = MakeChart(form);
    right = MakeChart(form, 400);
    series = AddSeries(left, {1, 2, 3});
    series->Pointer()->SetVisible(true);
    series->Marks()->SetVisible(true);
  }
  TForm* form = nullptr;
  TChart* left = nullptr;
  TChart* right = nullptr;
  TAreaSeries* series = nullptr;
};

}  // namespace

TEST_F(MovingSeriesTest, ItsAxesStay) {
  series->SetCustomVertAxis(static_cast<TChartAxis*>(left->CustomAxes()->Add()));
  series->SetCustomHorizAxis(static_cast<TChartAxis*>(left->CustomAxes()->Add()));
  series->SetParentChart(right);
  Free(left);
  Show(right);
  EXPECT_EQ(series->GetVertAxis(), right->LeftAxis());
  EXPECT_EQ(series->HorizAxis(), aBottomAxis);
}

TEST_F(MovingSeriesTest, TheLegendForgetsIt) {
  for (TChartAxis* axis : {left->BottomAxis(), left->LeftAxis()}) axis->SetVisible(false);
  AddSeries(left, {4, 5})->SetShowInLegend(true);
  left->Legend()->Show();
  left->Legend()->SetLegendStyle(lsValues);
  left->Legend()->SetSeries(series);
  series->SetParentChart(nullptr);
  Show(left);
  EXPECT_EQ(left->Legend()->LegendSeries(), left->GetSeries(0));
}

TEST_F(MovingSeriesTest, GroupsForgetIt) {
  auto* group = static_cast<TSeriesGroup*>(left->SeriesGroups()->Add());
  group->Add(series);
  right->SetSeriesGroups(left->SeriesGroups());
  TSeriesGroup* copy = right->SeriesGroups()->Item(0);
  Free(series);
  EXPECT_TRUE(group->Series().empty());
  EXPECT_TRUE(copy->Series().empty());
  copy->SetActive(gaNo);
}

TEST_F(MovingSeriesTest, WhateverTheProgramRaises) {
  const auto raiser = MakeOwned<TRaiser>();
  left->OnRemoveSeries = TSeriesNotifyEvent::Of<&TRaiser::Raise>(raiser.get());
  EXPECT_THROW(series->SetParentChart(right), Exception);
  Free(left);
  series->Pointer()->SetHorizSize(7);
  series->Marks()->SetVisible(false);
  series->SetParentChart(right);
  Show(right);
}
