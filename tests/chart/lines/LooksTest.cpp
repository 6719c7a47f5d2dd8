#include <cmath>
#include <functional>

#include "ChartTest.h"
#include "ReferencePicture.h"
#include "TSeriesMarks.h"

namespace {

// Sheets of charts, to be looked at.
class LooksTest : public ChartTest {
 protected:
  struct Look {
    const char* name;
    std::function<void(TChart*, TAreaSeries*)> apply;
  };

  TForm* MakeSheet(const std::vector<Look>& looks, bool view3D, int columns = 5, int width = 230,
                   int height = 160) {
    const int rows = (static_cast<int>(looks.size()) + columns - 1) / columns;
    TForm* form = MakeForm(columns * width, rows * height);
    for (std::size_t i = 0; i < looks.size(); ++i) {
      const int column = static_cast<int>(i) % columns;
      const int row = static_cast<int>(i) / columns;
      TChart* chart = MakeChart(form, column * width, row * height, width, height);
      chart->SetColor(clWhite);
      chart->SetBevelOuter(bvNone);
      chart->Border()->Show();
      chart->SetView3D(view3D);
      chart->Title()->Text()->Add(looks[i].name);
      auto* series = AddSeries(chart, {20, 45, 30, 70, 55, 60, 25, 40});
      looks[i].apply(chart, series);
    }
    Application()->ProcessMessages();
    return form;
  }
  TAreaSeries* AddSecond(TChart* chart) {
    return AddSeries(chart, {30, 10, 25, 15, 40, 20, 35, 30});
  }

  // A line instead of an area.
  static void MakeLine(TAreaSeries* series) {
    series->SetDrawArea(false);
    series->SetConnectPoints(true);
    series->LinePen()->SetWidth(2);
  }

  static void AddMany(TAreaSeries* series) {
    series->Clear();
    for (int i = 0; i < 20000; ++i)
      series->AddXY(i, 40 + 20 * std::sin(i / 2500.0) + i * 7919 % 1000 / 100.0);
  }

  std::vector<Look> SeriesLooks() {
    return {
        {"Area", [](TChart*, TAreaSeries*) {}},
        {"Stairs", [](TChart*, TAreaSeries* series) { series->SetStairs(true); }},
        {"Inverted stairs",
         [](TChart*, TAreaSeries* series) {
           series->SetStairs(true);
           series->SetInvertedStairs(true);
         }},
        {"Colours", [](TChart*, TAreaSeries* series) { series->SetColorEachPoint(true); }},
        {"Hollow", [](TChart*, TAreaSeries* series) { series->SetAreaBrush(bsClear); }},
        {"No lines",
         [](TChart*, TAreaSeries* series) {
           series->AreaLinesPen()->Hide();
           series->LinePen()->Hide();
         }},
        {"Gradient",
         [](TChart*, TAreaSeries* series) {
           series->ApplyGalleryStyle(9);
           series->Gradient()->SetEndColor(clSkyBlue);
           series->AreaLinesPen()->Hide();
         }},
        {"Hatched", [](TChart*, TAreaSeries* series) { series->SetAreaBrush(bsBDiagonal); }},
        {"Points",
         [](TChart*, TAreaSeries* series) {
           series->Pointer()->SetVisible(true);
           series->Pointer()->SetStyle(psCircle);
         }},
        {"Marks",
         [](TChart*, TAreaSeries* series) {
           series->Marks()->SetVisible(true);
           series->Marks()->SetDrawEvery(3);
           series->Marks()->Callout()->SetLength(10);
         }},
        {"Stacked",
         [this](TChart* chart, TAreaSeries* series) {
           AddSecond(chart);
           series->SetMultiArea(TMultiArea::maStacked);
         }},
        {"Stacked to 100 %",
         [this](TChart* chart, TAreaSeries* series) {
           AddSecond(chart);
           series->SetMultiArea(TMultiArea::maStacked100);
         }},
        {"Two, half transparent",
         [this](TChart* chart, TAreaSeries* series) { AddSecond(chart)->SetTransparency(50); }},
        {"Null points", [](TChart*, TAreaSeries* series) { series->SetPointColor(4, clNone); }},
        {"Origin 50",
         [](TChart*, TAreaSeries* series) {
           series->SetYOrigin(50);
           series->SetUseYOrigin(true);
         }},
        {"Smooth", [](TChart*, TAreaSeries* series) { series->SetSmoothCurve(true); }},
        {"Line", [](TChart*, TAreaSeries* series) { MakeLine(series); }},
        {"Line with points",
         [](TChart*, TAreaSeries* series) {
           MakeLine(series);
           series->Pointer()->SetVisible(true);
           series->Pointer()->SetStyle(psDiamond);
         }},
        {"Outline and shadow",
         [](TChart*, TAreaSeries* series) {
           MakeLine(series);
           series->OutlinePen()->Show();
           series->SeriesShadow()->SetVisible(true);
           series->SeriesShadow()->SetSize(4);
         }},
        {"Logarithmic, inverted",
         [](TChart* chart, TAreaSeries* series) {
           chart->LeftAxis()->SetLogarithmic(true);
           chart->BottomAxis()->SetInverted(true);
         }},
        {"Many points", [](TChart*, TAreaSeries* series) { AddMany(series); }},
        {"Line of many points",
         [](TChart*, TAreaSeries* series) {
           MakeLine(series);
           series->LinePen()->SetWidth(1);
           AddMany(series);
         }},
        {"Values to the right",
         [](TChart* chart, TAreaSeries* series) {
           series->Clear();
           series->SetMainIsY(false);
           series->XValues()->SetOrder(loNone);
           for (double value : {20, 45, 30, 70, 55}) series->AddPoint(value);
         }},
        {"Dates",
         [](TChart* chart, TAreaSeries* series) {
           series->Clear();
           series->XValues()->SetDateTime(true);
           for (int i = 0; i < 10; ++i) series->AddXY(45000 + i * 21, i % 4);
           chart->BottomAxis()->SetDateTimeFormat("mmm");
           chart->BottomAxis()->SetIncrement(DateTimeStep(kMonthStep));
         }},
        {"Pages of three points",
         [](TChart* chart, TAreaSeries*) {
           chart->Pages()->SetMaxPointsPerPage(3);
           chart->Pages()->SetCurrent(2);
         }},
    };
  }
};

}  // namespace

TEST_F(LooksTest, EverySeriesLookFlat) {
  EXPECT_TRUE(MatchesPicture(Picture(MakeSheet(SeriesLooks(), false)), "chart/lines/flat.png"));
}

TEST_F(LooksTest, EverySeriesLookInDepth) {
  EXPECT_TRUE(MatchesPicture(Picture(MakeSheet(SeriesLooks(), true)), "chart/lines/depth.png"));
}

TEST_F(LooksTest, EverySymbol) {
  std::vector<Look> looks;
  static constexpr const char* kNames[] = {
      "psRectangle", "psCircle",  "psTriangle", "psDownTriangle", "psCross",         "psDiagCross",
      "psStar",      "psDiamond", "psSmallDot", "psLeftTriangle", "psRightTriangle", "psHexagon"};
  static constexpr TSeriesPointerStyle kStyles[] = {
      psRectangle, psCircle,  psTriangle, psDownTriangle, psCross,         psDiagCross,
      psStar,      psDiamond, psSmallDot, psLeftTriangle, psRightTriangle, psHexagon};
  for (int i = 0; i < 12; ++i)
    looks.push_back({kNames[i], [i](TChart*, TAreaSeries* series) {
                       series->SetDrawArea(false);
                       series->Pointer()->SetVisible(true);
                       series->Pointer()->SetStyle(kStyles[i]);
                       series->Pointer()->SetHorizSize(6);
                       series->Pointer()->SetVertSize(6);
                     }});
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, false, 6, 170, 120)), "chart/lines/symbols.png"));
}

TEST_F(LooksTest, AxesLegendsAndMarksOnEverySide) {
  const auto withLegend = [](TLegendAlignment alignment) {
    return [alignment](TChart* chart, TAreaSeries* series) {
      chart->Legend()->Show();
      chart->Legend()->SetAlignment(alignment);
    };
  };
  const auto withAxes = [](int angle) {
    return [angle](TChart* chart, TAreaSeries* series) {
      series->SetHorizAxis(aBothHorizAxis);
      series->SetVertAxis(aBothVertAxis);
      const char* names[] = {"bottom", "top", "left", "right"};
      for (std::size_t i = 0; i < 4; ++i) {
        chart->Axes()[i]->Title()->SetCaption(names[i]);
        chart->Axes()[i]->SetLabelsAngle(angle);
      }
    };
  };
  const auto withMarks = [](TSeriesMarksStyle style, int angle) {
    return [style, angle](TChart*, TAreaSeries* series) {
      series->SetPointLabel(3, "Astra");
      series->Marks()->SetVisible(true);
      series->Marks()->SetStyle(style);
      series->Marks()->SetAngle(angle);
      series->Marks()->SetDrawEvery(3);
      series->Marks()->SetMultiLine(true);
      series->Marks()->Callout()->SetLength(12);
      series->Marks()->Callout()->Arrow()->SetColor(clGray);
    };
  };
  const std::vector<Look> looks = {
      {"Legend right", withLegend(laRight)},
      {"Legend left", withLegend(laLeft)},
      {"Legend at the top", withLegend(laTop)},
      {"Legend at the bottom", withLegend(laBottom)},
      {"Four axes", withAxes(0)},
      {"Labels at 45", withAxes(45)},
      {"Labels at 90", withAxes(90)},
      {"Labels at 270", withAxes(270)},
      {"Marks: values", withMarks(smsValue, 0)},
      {"Marks: label and share", withMarks(smsLabelPercent, 0)},
      {"Marks turned", withMarks(smsValue, 45)},
      {"Marks: X and Y", withMarks(smsXY, 0)},
      {"Alternating labels",
       [](TChart* chart, TAreaSeries*) { chart->BottomAxis()->SetLabelsAlternate(true); }},
      {"Ticks inside, minor grid",
       [](TChart* chart, TAreaSeries* series) {
         series->SetAreaBrush(bsClear);
         for (TChartAxis* axis : {chart->LeftAxis(), chart->BottomAxis()}) {
           axis->SetTickInnerLength(5);
           axis->MinorGrid()->Show();
           axis->MinorGrid()->SetColor(0xE8E8E8);
         }
       }},
      {"Axis in the middle",
       [](TChart* chart, TAreaSeries*) {
         chart->LeftAxis()->SetPositionPercent(50);
         chart->SetAxisBehind(false);
       }},
      {"A third axis",
       [this](TChart* chart, TAreaSeries* series) {
         auto* axis = static_cast<TChartAxis*>(chart->CustomAxes()->Add());
         axis->SetStartPosition(50);
         axis->SetPositionPercent(30);
         chart->LeftAxis()->SetEndPosition(50);
         AddSecond(chart)->SetCustomVertAxis(axis);
       }},
  };
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, false, 4, 280, 195)), "chart/lines/sides.png"));
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, true, 4, 280, 195)), "chart/lines/sides-depth.png"));
}

TEST_F(LooksTest, LongLabelsAtAnyAngle) {
  const auto turned = [](int angle) {
    return [angle](TChart* chart, TAreaSeries* series) {
      series->SetHorizAxis(aBothHorizAxis);
      series->SetVertAxis(aBothVertAxis);
      for (std::size_t i = 0; i < 4; ++i) {
        chart->Axes()[i]->SetAxisValuesFormat("#,##0.0 MHz");
        chart->Axes()[i]->Title()->SetCaption("axis");
        chart->Axes()[i]->SetLabelsAngle(angle);
      }
    };
  };
  const std::vector<Look> looks = {
      {"At 0", turned(0)},
      {"At 30", turned(30)},
      {"At 60", turned(60)},
      {"At 90", turned(90)},
      {"At 180", turned(180)},
      {"At 300", turned(300)},
      {"In two lines",
       [](TChart* chart, TAreaSeries*) {
         chart->BottomAxis()->SetAxisValuesFormat("0.0 MHz");
         chart->BottomAxis()->SetLabelsMultiLine(true);
         chart->BottomAxis()->Title()->SetCaption("axis");
       }},
      {"Alternating",
       [](TChart* chart, TAreaSeries*) {
         for (TChartAxis* axis : {chart->BottomAxis(), chart->LeftAxis()}) {
           axis->SetAxisValuesFormat("#,##0.0 MHz");
           axis->SetLabelsAlternate(true);
         }
       }},
  };
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, false, 4, 290, 230)), "chart/lines/labels.png"));
}

TEST_F(LooksTest, LittleRoom) {
  const auto withMany = [this](const char* name, TLegendAlignment alignment) {
    return [=, this](TChart* chart, TAreaSeries*) {
      for (int i = 1; i <= 30; ++i) AddSecond(chart)->SetTitle(name + std::to_string(i));
      chart->Legend()->Show();
      chart->Legend()->SetAlignment(alignment);
    };
  };
  const std::vector<Look> looks = {
      {"A long title that has no room at all in this chart", [](TChart*, TAreaSeries*) {}},
      {"Many in the legend", withMany("A series with a long name ", laRight)},
      {"Many at the bottom", withMany("Series ", laBottom)},
      {"Check boxes",
       [this](TChart* chart, TAreaSeries*) {
         AddSecond(chart)->SetActive(false);
         chart->Legend()->Show();
         chart->Legend()->SetCheckBoxes(true);
         chart->Legend()->Title()->Text()->Add("Satellites");
       }},
      {"Powers",
       [](TChart* chart, TAreaSeries* series) {
         series->Clear();
         for (double x : {1.0, 100.0, 1e4}) series->AddXY(x, 1e5 / x);
         for (TChartAxis* axis : {chart->LeftAxis(), chart->BottomAxis()}) {
           axis->SetLogarithmic(true);
           axis->MinorGrid()->Show();
           axis->MinorGrid()->SetColor(0xE8E8E8);
         }
       }},
  };
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, false, 5, 210, 180)), "chart/lines/narrow.png"));
}

TEST_F(LooksTest, FromEverySide) {
  const auto turned = [this](int rotation, int elevation) {
    return [=, this](TChart* chart, TAreaSeries*) {
      AddSecond(chart);
      chart->SetChart3DPercent(50);
      chart->View3DOptions()->SetOrthogonal(false);
      chart->View3DOptions()->SetRotation(rotation);
      chart->View3DOptions()->SetElevation(elevation);
      chart->View3DOptions()->SetZoom(70);
    };
  };
  const auto leaning = [this](int angle, bool inverted) {
    return [=, this](TChart* chart, TAreaSeries* series) {
      series->SetTitle("first");
      AddSecond(chart)->SetTitle("second");
      chart->SetChart3DPercent(60);
      chart->View3DOptions()->SetOrthoAngle(angle);
      chart->DepthAxis()->SetVisible(true);
      chart->DepthAxis()->SetInverted(inverted);
    };
  };
  const std::vector<Look> looks = {
      {"Depth to the right", leaning(45, false)},
      {"Depth inverted", leaning(45, true)},
      {"Depth to the left", leaning(135, false)},
      {"Steep depth", leaning(70, false)},
      {"From the right", turned(330, 345)},
      {"From the left", turned(30, 345)},
      {"From below", turned(330, 20)},
      {"From behind", turned(200, 345)},
      {"From behind, the other side", turned(160, 345)},
      {"Shadow and outline",
       [turned](TChart* chart, TAreaSeries* series) {
         turned(330, 345)(chart, series);
         series->SeriesShadow()->SetSize(6);
         series->SeriesShadow()->Show();
         series->OutlinePen()->SetColor(clRed);
         series->OutlinePen()->Show();
       }},
      {"Stairs from the left",
       [turned](TChart* chart, TAreaSeries* series) {
         turned(30, 345)(chart, series);
         series->SetStairs(true);
       }},
      {"Points and marks from behind",
       [turned](TChart* chart, TAreaSeries* series) {
         turned(200, 345)(chart, series);
         series->Pointer()->SetVisible(true);
         series->Marks()->SetVisible(true);
         series->Marks()->SetDrawEvery(3);
       }},
  };
  EXPECT_TRUE(
      MatchesPicture(Picture(MakeSheet(looks, true, 4, 280, 210)), "chart/lines/views.png"));
}
