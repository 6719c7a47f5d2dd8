#include "ChartStrings.h"
#include "ChartTest.h"
#include "TCanvas.h"
#include "TSeriesMarks.h"

namespace {

// Counts the symbols that are drawn, and changes none.
class TSymbolCounter : public TObject {
  CLASS(TSymbolCounter, TObject)
 public:
  int drawn = 0;
  void Count(TChartSeries*, int, TSeriesPointerStyle&) { ++drawn; }
};

// Leaves out a part of its axis.
class TBroken : public TCustomSeries {
  CLASS(TBroken, TCustomSeries)
 public:
  void DrawPoints() override {
    for (int i = 1; i < PointCount(); ++i) {
      DrawSegmentTo(i, 0, GetVertAxis(), 0, 10);
      DrawSegmentTo(i, 0, GetVertAxis(), 30, 30);
      DrawSegmentTo(i, 0, GetVertAxis(), 40, 40);
    }
  }
};

// Lies higher than its values, and has a spot of its own on each second point.
class TRaised : public TCustomSeries {
  CLASS(TRaised, TCustomSeries)
 public:
  int ScreenYOfPoint(int index) override { return Inherited::ScreenYOfPoint(index) - 40; }
  void DrawPoint(int index) override {
    Inherited::DrawPoint(index);
    if (index % 2 == 0) return;
    TTeeCanvas3D* canvas = ParentChart()->DrawSurface();
    canvas->SolidBrush(clRed);
    canvas->ClearPen();
    const TPoint place = PointPosition(index);
    canvas->Rectangle({place.X - 4, place.Y - 4, place.X + 5, place.Y + 5});
  }
};

class LinesTest : public ChartTest {
 protected:
  void SetUp() override {
    ChartTest::SetUp();
    chart = MakeChart();
    chart->SetColor(clWhite);
  }
  TColor PixelAt(double x, double y) {
    const PixelImage picture = Picture(GetForm());
    const int column = chart->BottomAxis()->ValueToPixel(x);
    const int row = chart->LeftAxis()->ValueToPixel(y);
    const std::uint32_t pixel =
        picture.pixels[static_cast<std::size_t>(row * picture.width + column)];
    return static_cast<TColor>((pixel & 0xFF) << 16 | (pixel & 0xFF00) | (pixel >> 16 & 0xFF));
  }
  TForm* GetForm() { return static_cast<TForm*>(chart->Parent()); }
  TPoint PlaceOf(TCustomSeries* series, int index) {
    return {series->ScreenXOfPoint(index), series->ScreenYOfPoint(index)};
  }

  TChart* chart = nullptr;
};

}  // namespace

TEST_F(LinesTest, ANullPointLeavesAGapOrIsPassedOver) {
  auto* series = AddSeries(chart, {10, 10, 0, 10, 10});
  series->AreaLinesPen()->Hide();
  series->SetSeriesColor(clBlue);
  series->SetPointColor(2, clNone);
  series->SetUseYOrigin(true);
  Show(chart);
  EXPECT_EQ(PixelAt(0.5, 5.5), clBlue);
  EXPECT_NE(PixelAt(1.5, 5.5), clBlue);
  EXPECT_NE(PixelAt(2.5, 5.5), clBlue);
  series->SetTreatNulls(tnSkip);
  Application()->ProcessMessages();
  EXPECT_EQ(PixelAt(1.5, 5.5), clBlue);
  EXPECT_EQ(PixelAt(2.2, 5.5), clBlue);
  series->SetTreatNulls(tnIgnore);
  Application()->ProcessMessages();
  EXPECT_NE(PixelAt(2.1, 5.5), clBlue);
}

TEST_F(LinesTest, WhatASeriesOfOnesOwnDrawsIsSeenFlatToo) {
  auto* series = AddSeries<TRaised>(chart, {10, 10, 10, 10});
  series->SetConnectPoints(true);
  series->LinePen()->SetWidth(3);
  series->SetSeriesColor(clBlue);
  chart->LeftAxis()->SetMinMax(0, 20);
  Show(chart);
  const double raised = chart->LeftAxis()->PixelToValue(chart->LeftAxis()->ValueToPixel(10) - 40);
  EXPECT_EQ(PixelAt(1, raised), clRed);
  EXPECT_EQ(PixelAt(2, raised), clBlue);
  EXPECT_NE(PixelAt(2, 10), clBlue);
}

TEST_F(LinesTest, ALineHasItsPensColourUnlessEachPieceHasOne) {
  auto* series = AddSeries<TCustomSeries>(chart, {10, 10, 10});
  series->SetConnectPoints(true);
  series->LinePen()->SetWidth(3);
  series->SetSeriesColor(clBlue);
  series->SetPointColor(1, clLime);
  Show(chart);
  EXPECT_EQ(PixelAt(0.5, 10), clLime);
  EXPECT_EQ(PixelAt(1.5, 10), clBlue);
  series->SetColorEachLine(false);
  Show(chart);
  EXPECT_EQ(PixelAt(0.5, 10), clBlue);
  series->LinePen()->SetColor(clRed);
  Show(chart);
  EXPECT_EQ(PixelAt(0.5, 10), clRed);
}

TEST_F(LinesTest, FixedPlacesInDepthCountFromTheBackAsOthersDo) {
  TAreaSeries* series[] = {AddSeries(chart, {1, 2}), AddSeries(chart, {1, 2})};
  chart->SetView3D(true);
  Show(chart);
  const int back = series[0]->StartZ();
  EXPECT_GT(back, series[1]->StartZ());
  for (int i = 0; i < 2; ++i) series[i]->SetZOrder(i);
  Show(chart);
  EXPECT_EQ(series[0]->StartZ(), back);
  EXPECT_EQ(series[1]->StartZ(), 0);
}

TEST_F(LinesTest, ACursorThatTheProgramGivesAChartStays) {
  auto* series = AddSeries(chart, {10, 10});
  series->SetCursor(crHandPoint);
  Show(chart);
  const auto moveTo = [&](int value) {
    const TPoint place{chart->BottomAxis()->ValueToPixel(0.5),
                       chart->LeftAxis()->ValueToPixel(value)};
    display().MoveMouse(chart->ClientToScreen(place));
    Application()->ProcessMessages();
  };
  chart->LeftAxis()->SetMinMax(0, 20);
  chart->SetCursor(crCross);
  Show(chart);
  moveTo(15);
  EXPECT_EQ(chart->Cursor(), crCross);
  moveTo(5);
  EXPECT_EQ(chart->Cursor(), crHandPoint);
  moveTo(15);
  EXPECT_EQ(chart->Cursor(), crCross);
}

TEST_F(LinesTest, ASlopeIsRightHoweverDeepTheZoom) {
  auto* series = AddSeries(chart);
  series->AreaLinesPen()->Hide();
  series->SetSeriesColor(clBlue);
  series->AddXY(0, 0);
  series->AddXY(1e6, 1e6);
  chart->BottomAxis()->SetMinMax(500000, 500000.01);
  chart->LeftAxis()->SetMinMax(500000, 500000.01);
  Show(chart);
  for (double part : {0.2, 0.5, 0.8}) {
    const double x = 500000 + 0.01 * part;
    EXPECT_EQ(PixelAt(x, x - 0.0005), clBlue) << part;
    EXPECT_NE(PixelAt(x, x + 0.0005), clBlue) << part;
  }
}

// Who zooms in between two points, or looks at a state hour by hour.
TEST_F(LinesTest, ALineIsSeenWhereNoPointIs) {
  auto* series = AddSeries<TCustomSeries>(chart);
  series->SetConnectPoints(true);
  series->SetColorEachLine(false);
  series->LinePen()->SetColor(clBlue);
  series->Pointer()->SetVisible(false);
  for (const double x : {0, 10, 20}) series->AddXY(x, 5);
  chart->LeftAxis()->SetMinMax(0, 10);
  for (const bool stairs : {false, true}) {
    series->SetStairs(stairs);
    chart->BottomAxis()->SetMinMax(12, 14);
    Show(chart);
    EXPECT_EQ(PixelAt(13, 5), clBlue) << stairs;
  }
}

TEST_F(LinesTest, ALineOverNullPointsIsSeenWhereverOneZoomsIn) {
  auto* series = AddSeries<TCustomSeries>(chart, {5, 5, 0, 0, 0, 5, 5});
  series->SetConnectPoints(true);
  series->SetTreatNulls(tnSkip);
  series->SetColorEachLine(false);
  series->SetSeriesColor(clBlue);
  series->LinePen()->SetWidth(3);
  series->Pointer()->SetVisible(false);
  for (const int null : {2, 3, 4}) series->SetPointColor(null, clNone);
  chart->LeftAxis()->SetMinMax(0, 10);
  for (const double x : {1.5, 2.5, 4.5}) {
    chart->BottomAxis()->SetMinMax(x - 0.2, x + 0.2);
    Show(chart);
    EXPECT_EQ(PixelAt(x, 5), clBlue) << x;
  }
}

TEST_F(LinesTest, PointsWithoutALineEndWhereTheAxisDoes) {
  auto* series = AddSeries<TCustomSeries>(chart, {5, 5, 0, 5});
  series->SetConnectPoints(false);
  series->SetTreatNulls(tnSkip);
  series->SetPointColor(2, clNone);
  chart->SetClipPoints(false);
  chart->BottomAxis()->SetMinMax(0, 2.2);
  Show(chart);
  EXPECT_EQ(series->LastVisible(), 2);
}

TEST_F(LinesTest, AreasStandOnEachOther) {
  auto* first = AddSeries(chart, {10, 20});
  auto* second = AddSeries(chart, {30, 0});
  first->SetMultiArea(TMultiArea::maStacked);
  EXPECT_EQ(second->MultiArea(), TMultiArea::maStacked);
  EXPECT_EQ(second->HighestY(), 40);
  EXPECT_EQ(second->LowestY(), 20);
  first->SetMultiArea(TMultiArea::maStacked100);
  EXPECT_EQ(second->HighestY(), 100);
  EXPECT_LE(second->LowestY(), 0);
  EXPECT_EQ(first->StackedValue(0, 10), 25);
  second->SetStackGroup(1);
  EXPECT_EQ(first->StackedValue(0, 10), 100);
}

TEST_F(LinesTest, AnAreaThatComesLaterStandsOnTheOthers) {
  auto* first = AddSeries(chart, {10, 20});
  first->SetMultiArea(TMultiArea::maStacked);
  EXPECT_EQ(AddSeries(chart, {30, 0})->HighestY(), 40);
}

TEST_F(LinesTest, AStackedAreaStacksThoseThatItJoins) {
  auto* first = AddSeries(chart, {10, 20});
  auto* second = New<TAreaSeries>(chart);
  second->SetMultiArea(TMultiArea::maStacked);
  second->SetParentChart(chart);
  EXPECT_EQ(first->MultiArea(), TMultiArea::maStacked);
  second->Assign(MakeOwned<TAreaSeries>(chart).get());
  EXPECT_EQ(second->MultiArea(), TMultiArea::maStacked);
}

TEST_F(LinesTest, TheOriginBelongsToTheRange) {
  auto* series = AddSeries(chart, {10, 20});
  series->SetYOrigin(50);
  series->SetUseYOrigin(true);
  Show(chart);
  EXPECT_EQ(chart->LeftAxis()->Maximum(), 50);
  EXPECT_EQ(chart->LeftAxis()->Minimum(), 10);
  EXPECT_EQ(series->BasePosition(0), chart->LeftAxis()->ValueToPixel(50));
}

TEST_F(LinesTest, ClicksFindPointsLinesAndAreas) {
  auto* series = AddSeries(chart, {0, 50, 100, 50});
  Show(chart);
  const TPoint point = PlaceOf(series, 2);
  EXPECT_EQ(series->PointAt(point.X, point.Y), 2);
  const TPoint start = PlaceOf(series, 1);
  EXPECT_EQ(series->PointAt((start.X + point.X) / 2, (start.Y + point.Y) / 2 + 20), 1);
  EXPECT_EQ(series->PointAt((start.X + point.X) / 2, (start.Y + point.Y) / 2 - 20), -1);
  series->SetClickableLine(false);
  EXPECT_EQ(series->PointAt(point.X, point.Y), 2);
  EXPECT_EQ(series->PointAt(point.X, point.Y + 3), -1);
  series->Pointer()->SetVisible(true);
  EXPECT_EQ(series->PointAt(point.X, point.Y + 3), 2);
  EXPECT_EQ(chart->PartAt({point.X, point.Y + 3}).part, ChartPart::SeriesPointer);
}

TEST_F(LinesTest, ClicksFindTheLineThatIsSeen) {
  auto* series = AddSeries<TCustomSeries>(chart, {0, 100});
  series->Pointer()->SetVisible(false);
  chart->SetView3D(true);
  for (const bool isDrawn : {false, true}) {
    series->SetConnectPoints(isDrawn);
    Show(chart);
    // In the middle of the band, and at its front edge.
    for (const int z : {(series->NearZ() + series->FarZ()) / 2, series->NearZ()}) {
      const TPoint place = chart->DrawSurface()->ProjectPoint(
          chart->BottomAxis()->ValueToPixel(0.5), chart->LeftAxis()->ValueToPixel(50), z);
      EXPECT_EQ(series->PointAt(place.X, place.Y), isDrawn ? 0 : -1) << z;
    }
  }
}

TEST_F(LinesTest, ASmoothCurveLeavesThePointsAsTheyAre) {
  auto* series = AddSeries(chart, {0, 10, 0, 0, 10, 0});
  series->AreaLinesPen()->Hide();
  series->SetSeriesColor(clBlue);
  Show(chart);
  EXPECT_NE(PixelAt(0.5, 5.5), clBlue);
  series->SetSmoothCurve(true);
  Show(chart);
  EXPECT_EQ(PixelAt(0.5, 5.5), clBlue);
  EXPECT_LT(chart->LeftAxis()->Minimum(), 0);  // it swings beyond its points
  EXPECT_EQ(series->PointCount(), 6);

  series->DeletePoint(2);
  series->AddPoint(3, "end");
  TAreaSeries* copy = AddSeries(chart);
  copy->Assign(series);
  Show(chart);
  EXPECT_EQ(copy->PointCount(), 6);
  EXPECT_EQ(copy->PointLabel(5), "end");
  EXPECT_EQ(series->PointY(2), 0);
  EXPECT_EQ(series->PointY(3), 10);
}

TEST_F(LinesTest, ASmoothCurveHasTheGapsOfItsPoints) {
  auto* series = AddSeries(chart, {8, 9, 8});
  series->AddNullPoint();
  for (double value : {8, 9, 8}) series->AddPoint(value);
  series->AreaLinesPen()->Hide();
  series->SetSeriesColor(clBlue);
  series->SetSmoothCurve(true);
  Show(chart);
  EXPECT_GT(chart->LeftAxis()->Minimum(), 7);
  EXPECT_EQ(PixelAt(1.5, 8.2), clBlue);
  EXPECT_NE(PixelAt(2.5, 8.2), clBlue);
  series->SetTreatNulls(tnSkip);
  Show(chart);
  EXPECT_EQ(PixelAt(2.5, 7.8), clBlue);
}

TEST_F(LinesTest, SymbolsLeaveRoomOnTheAxes) {
  auto* series = AddSeries(chart, {0, 10});
  series->Pointer()->SetVisible(true);
  series->Pointer()->SetHorizSize(9);
  Show(chart);
  EXPECT_NEAR(chart->BottomAxis()->ValueToPixel(0), chart->PlotRect().Left + 10, 1);
  EXPECT_THROW(series->Pointer()->SetHorizSize(0), ChartException);
  series->Pointer()->SetInflateMargins(false);
  Application()->ProcessMessages();
  EXPECT_EQ(chart->BottomAxis()->ValueToPixel(0), chart->PlotRect().Left);
}

TEST_F(LinesTest, MarksStandAboveTheirPointsFromTheStart) {
  auto* series = AddSeries(chart, {10, 40, 20});
  series->Marks()->SetVisible(true);
  Show(chart);
  const auto bottom = [&] { return series->Marks()->Position(1)->Box().Bottom; };
  const int first = bottom();
  EXPECT_EQ(series->ScreenYOfPoint(1) - first, series->Marks()->ArrowLength() - 1);
  Show(chart);
  EXPECT_EQ(bottom(), first);
}

TEST_F(LinesTest, ALineCanBeDrawnInSegments) {
  auto* series = AddSeries<TBroken>(chart, {0, 40});
  series->SetSeriesColor(clRed);
  series->LinePen()->SetWidth(3);
  Show(chart);
  EXPECT_EQ(PixelAt(1, 35), clRed);
  EXPECT_NE(PixelAt(1, 5), clRed);
}

TEST_F(LinesTest, LabelsHaveLinesHoweverTheyEnd) {
  auto* series = AddSeries<TCustomSeries>(chart);
  series->Marks()->SetVisible(true);
  for (const char* label : {"one line", "two\rlines", "two\nlines", "two\r\nlines"})
    series->AddPoint(1, label);
  Show(chart);
  const auto height = [&](int point) { return series->Marks()->Position(point)->Box().Height(); };
  EXPECT_GT(height(1), height(0));
  EXPECT_EQ(height(2), height(1));
  EXPECT_EQ(height(3), height(1));
}

TEST_F(LinesTest, MarksAreFoundWhereTheyAreDrawn) {
  auto* series = AddSeries(chart, {10, 40, 20, 30});
  series->Marks()->SetVisible(true);
  series->Marks()->SetDrawEvery(2);
  series->Marks()->Callout()->SetLength(20);
  Show(chart);
  const TSeriesMarkPosition* mark = series->Marks()->Position(2);
  ASSERT_TRUE(mark);
  EXPECT_EQ(series->Marks()->Position(1), nullptr);
  const TPoint middle{mark->TopLeft.X + mark->Width / 2, mark->TopLeft.Y + mark->Height / 2};
  EXPECT_EQ(series->Marks()->MarkAt(middle), 2);
  EXPECT_EQ(mark->ArrowStart.Y - mark->ArrowEnd.Y, 20);

  TSeriesMarkPosition moved = *mark;
  moved.CustomPosition = true;
  moved.TopLeft = {5, 7};
  series->Marks()->SetPosition(2, moved);
  Application()->ProcessMessages();
  EXPECT_EQ(series->Marks()->MarkAt({6, 8}), 2);
  series->Marks()->SetDrawEvery(1);
  series->DeletePoint(0);
  EXPECT_EQ(series->Marks()->MarkAt({6, 8}), 1);
}

TEST_F(LinesTest, SymbolsThatOthersCoverAreNotMissed) {
  auto* series = AddSeries(chart);
  series->SetDrawArea(false);
  for (int i = 0; i < 20000; ++i) series->AddXY(i, i * 7919 % 400, "", i % 3 ? clRed : clBlue);
  const auto counter = MakeOwned<TSymbolCounter>();
  for (TSeriesPointerStyle style : {psRectangle, psCircle, psTriangle, psStar}) {
    series->Pointer()->SetVisible(true);
    series->Pointer()->SetStyle(style);
    series->OnGetPointerStyle = nullptr;
    Show(chart);
    const PixelImage thinned = Picture(GetForm());
    series->OnGetPointerStyle =
        TOnGetPointerStyle::Of<&TSymbolCounter::Count>(counter.get());  // all are asked for
    Show(chart);
    const PixelImage whole = Picture(GetForm());
    int differing = 0;
    for (std::size_t i = 0; i < whole.pixels.size(); ++i)
      differing += whole.pixels[i] != thinned.pixels[i];
    EXPECT_LT(differing, 400 * 250 / 100) << style;
  }
  EXPECT_GE(counter->drawn, 4 * 20000);
}

TEST_F(LinesTest, TrianglesAreSolidWhicheverWayTheyPoint) {
  chart->SetView3D(true);
  chart->SetChart3DPercent(50);
  TAreaSeries* series = AddSeries(chart, {10, 30, 20});
  series->SetDrawArea(false);
  series->Pointer()->SetVisible(true);
  series->Pointer()->SetHorizSize(12);
  series->Pointer()->SetVertSize(12);
  for (const TSeriesPointerStyle style : {psTriangle, psDownTriangle}) {
    series->Pointer()->SetStyle(style);
    series->Pointer()->SetDark3D(true);
    const auto shaded = chart->CreateBitmap();
    series->Pointer()->SetDark3D(false);
    const auto plain = chart->CreateBitmap();
    int differences = 0;
    for (int y = 0; y < plain->Height(); ++y)
      for (int x = 0; x < plain->Width(); ++x)
        if (plain->ScanLine(y)[x] != shaded->ScanLine(y)[x]) ++differences;
    EXPECT_GT(differences, 50) << style;
  }
}

TEST_F(LinesTest, SymbolsStayInTheLegendWhereverAChartIsTurned) {
  TAreaSeries* series = AddSeries(chart, {1, 2, 3});
  series->Pointer()->SetVisible(true);
  series->Pointer()->Brush()->SetColor(clLime);
  chart->Legend()->Show();
  chart->SetView3D(true);
  chart->View3DOptions()->SetOrthogonal(false);
  chart->View3DOptions()->SetRotation(300);
  Show(chart);
  const TRect symbol = chart->Legend()->Items()[0]->SymbolRect;
  EXPECT_EQ(
      chart->Canvas()->Pixels((symbol.Left + symbol.Right) / 2, (symbol.Top + symbol.Bottom) / 2),
      clLime);
}

TEST_F(LinesTest, AnAreaThatTurnsBackHasNoHoles) {
  auto* series = AddSeries(chart);
  series->XValues()->SetOrder(loNone);
  series->AreaLinesPen()->Hide();
  series->SetSeriesColor(clBlue);
  series->SetUseYOrigin(true);
  for (double x : {0, 6, 2, 8}) series->AddXY(x, 10);
  Show(chart);
  for (double x : {1, 4, 7}) EXPECT_EQ(PixelAt(x, 5), clBlue) << x;
}

TEST_F(LinesTest, NoMarkIsDrawnForAPointThatIsOutOfSight) {
  auto* series = AddSeries(chart, {10, 90, 20});
  series->Marks()->SetVisible(true);
  chart->LeftAxis()->SetMinMax(0, 50);
  Show(chart);
  EXPECT_TRUE(series->Marks()->Position(0));
  EXPECT_FALSE(series->Marks()->Position(1));
}

TEST_F(LinesTest, AMillionPointsAreFoundAtOnce) {
  auto* series = AddSeries(chart);
  series->Update([&] {
    for (int i = 0; i < 1000000; ++i) series->AddXY(i, i % 2 ? 100 : 0);
  });
  series->SetTreatNulls(tnSkip);
  Show(chart);
  chart->BottomAxis()->SetMinMax(500000, 500010);
  Show(chart);
  const TPoint place = PlaceOf(series, 500005);
  EXPECT_EQ(series->PointAt(place.X, place.Y), 500005);
  series->SetPointColor(500005, clNone);
  EXPECT_EQ(series->PointAt(place.X, place.Y + 30), -1);
  EXPECT_EQ(series->PointAt(place.X, PlaceOf(series, 500004).Y), 500004);
}

TEST_F(LinesTest, AShadowIsSeenOnceItIsVisible) {
  TAreaSeries* series = AddSeries(MakeChart(), {1, 2});
  series->Pointer()->Shadow()->Show();
  series->Marks()->Symbol()->Shadow()->Show();
  series->Marks()->Item(1)->Shadow()->Show();
  EXPECT_EQ(series->Pointer()->Shadow()->Size(), 3);
  EXPECT_EQ(series->Marks()->Symbol()->Shadow()->Size(), 1);
  EXPECT_EQ(series->Marks()->Item(1)->Shadow()->Color(), clGray);
}
