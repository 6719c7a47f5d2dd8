#include <cmath>
#include <limits>

#include "ChartStrings.h"
#include "ChartTest.h"
#include "Seeds.h"
#include "TSeriesMarks.h"

namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNumbers[] = {0,         1,          -1,          0.5,     1e-12, -1e-300,
                               5e-324,    1e15,       1e15 + 1,    -1e300,  1e308, -1.7e308,
                               kInfinity, -kInfinity, 45000.25,    -700000, 3e6,   0.1,
                               1000.001,  999999999,  2147483648.0};

// Charts that nobody would make by hand: whatever is in them, they are drawn and answer the mouse.
class AnyNumbersTest : public ChartTest, public testing::WithParamInterface<unsigned> {
 protected:
  Dice random{GetParam()};

  bool Sometimes() { return random(4) == 0; }
  double AnyNumber() {
    const int index = random(30);
    if (index == 0) return std::nan("");
    if (index < static_cast<int>(std::size(kNumbers))) return kNumbers[index];
    return std::ldexp(random(2000) - 1000, random(40) - 20);
  }
  template <class Body>
  void MayRefuse(Body body) {
    try {
      body();
    } catch (const Exception&) {
    }
  }

  void Fill(TAreaSeries* series) {
    const bool isNarrow = Sometimes();
    const double base = AnyNumber();
    for (int i = random(40); i > 0; --i) {
      const double x = Sometimes() ? i : AnyNumber();
      const double y = isNarrow ? base : AnyNumber();
      series->AddXY(x, y, random(20) ? "" : "label", random(10) ? clDefault : clNone);
    }
  }
  void Change(TAreaSeries* series) {
    series->XValues()->SetDateTime(Sometimes());
    series->YValues()->SetDateTime(random(8) == 0);
    series->SetStairs(Sometimes());
    series->SetInvertedStairs(Sometimes());
    series->SetDrawArea(!Sometimes());
    series->SetConnectPoints(true);
    series->SetSmoothCurve(Sometimes());
    series->SetUseYOrigin(Sometimes());
    series->SetYOrigin(AnyNumber());
    series->SetMultiArea(static_cast<TMultiArea>(random(3)));
    series->SetTreatNulls(static_cast<TTreatNullsStyle>(random(3)));
    series->Pointer()->SetVisible(Sometimes());
    series->Marks()->SetVisible(Sometimes());
    series->Marks()->SetStyle(static_cast<TSeriesMarksStyle>(random(14)));
    series->SetColorEachPoint(Sometimes());
    series->SetHorizAxis(static_cast<THorizAxis>(random(3)));
    series->SetVertAxis(static_cast<TVertAxis>(random(3)));
  }
  void Change(TChartAxis* axis) {
    MayRefuse([&] { axis->SetLogarithmic(Sometimes()); });
    MayRefuse([&] { axis->SetLogarithmicBase(random(2) ? 10 : std::abs(AnyNumber())); });
    MayRefuse([&] { axis->SetIncrement(Sometimes() ? std::abs(AnyNumber()) : 0); });
    MayRefuse([&] { axis->SetMaximum(AnyNumber()); });
    MayRefuse([&] { axis->SetMinimum(AnyNumber()); });
    if (Sometimes()) axis->SetMinMax(AnyNumber(), AnyNumber());
    if (Sometimes()) axis->SetAutomatic(true);
    axis->SetInverted(Sometimes());
    axis->SetExactDateTime(!Sometimes());
    axis->SetMaximumRound(Sometimes());
    axis->SetMinimumRound(Sometimes());
    axis->SetMinimumOffset(Sometimes() ? random(500) : 0);
    axis->SetLabelsAlternate(Sometimes());
    axis->SetLabelsAngle(random(4) * 45);
    axis->SetLabelStyle(static_cast<TAxisLabelStyle>(random(6)));
    axis->SetLabelsSeparation(random(3) * 10);
    axis->SetTickOnLabelsOnly(Sometimes());
    axis->MinorGrid()->SetVisible(Sometimes());
    axis->SetStartPosition(Sometimes() ? random(120) : 0);
    axis->SetEndPosition(Sometimes() ? random(120) : 100);
  }
  void Use(TChart* chart) {
    chart->PartAt({random(400), random(250)});
    switch (random(6)) {
      case 0:
        chart->ZoomToRect({random(400), random(250), random(400), random(250)});
        break;
      case 1:
        chart->UndoZoom();
        break;
      case 2:
        chart->LeftAxis()->Scroll(AnyNumber(), Sometimes());
        break;
      case 3:
        chart->Pages()->SetMaxPointsPerPage(random(9));
        break;
      case 4:
        chart->Pages()->SetCurrent(random(9));
        break;
      default:
        break;
    }
  }
};

}  // namespace

TEST_P(AnyNumbersTest, AreDrawn) {
  TChart* chart = MakeChart();
  TAreaSeries* all[] = {AddSeries(chart), AddSeries(chart), AddSeries(chart)};
  for (int round = 0; round < 25; ++round) {
    for (TAreaSeries* series : all) {
      if (Sometimes()) series->Clear();
      if (Sometimes()) Fill(series);
      if (Sometimes()) Change(series);
      series->SetActive(!Sometimes());
    }
    for (TChartAxis* axis : chart->Axes())
      if (Sometimes()) Change(axis);
    chart->SetView3D(Sometimes());
    chart->View3DOptions()->SetOrthogonal(!Sometimes());
    chart->View3DOptions()->SetOrthoAngle(random(180));
    chart->View3DOptions()->SetRotation(random(360));
    chart->Legend()->SetVisible(Sometimes());
    Show(chart);
    Use(chart);
    Show(chart);
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, AnyNumbersTest, Seeds(20));
