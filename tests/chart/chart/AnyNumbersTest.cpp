#include <cmath>
#include <limits>
#include <random>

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
  std::mt19937 random{GetParam()};

  int Below(int n) { return std::uniform_int_distribution<int>(0, n - 1)(random); }
  bool Sometimes() { return Below(4) == 0; }
  double AnyNumber() {
    const int index = Below(30);
    if (index == 0) return std::nan("");
    if (index < static_cast<int>(std::size(kNumbers))) return kNumbers[index];
    return std::ldexp(Below(2000) - 1000, Below(40) - 20);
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
    for (int i = Below(40); i > 0; --i) {
      const double x = Sometimes() ? i : AnyNumber();
      const double y = isNarrow ? base : AnyNumber();
      series->AddXY(x, y, Below(20) ? "" : "label", Below(10) ? clDefault : clNone);
    }
  }
  void Change(TAreaSeries* series) {
    series->XValues()->SetDateTime(Sometimes());
    series->YValues()->SetDateTime(Below(8) == 0);
    series->SetStairs(Sometimes());
    series->SetInvertedStairs(Sometimes());
    series->SetDrawArea(!Sometimes());
    series->SetConnectPoints(true);
    series->SetSmoothCurve(Sometimes());
    series->SetUseYOrigin(Sometimes());
    series->SetYOrigin(AnyNumber());
    series->SetMultiArea(static_cast<TMultiArea>(Below(3)));
    series->SetTreatNulls(static_cast<TTreatNullsStyle>(Below(3)));
    series->Pointer()->SetVisible(Sometimes());
    series->Marks()->SetVisible(Sometimes());
    series->Marks()->SetStyle(static_cast<TSeriesMarksStyle>(Below(14)));
    series->SetColorEachPoint(Sometimes());
    series->SetHorizAxis(static_cast<THorizAxis>(Below(3)));
    series->SetVertAxis(static_cast<TVertAxis>(Below(3)));
  }
  void Change(TChartAxis* axis) {
    MayRefuse([&] { axis->SetLogarithmic(Sometimes()); });
    MayRefuse([&] { axis->SetLogarithmicBase(Below(2) ? 10 : std::abs(AnyNumber())); });
    MayRefuse([&] { axis->SetIncrement(Sometimes() ? std::abs(AnyNumber()) : 0); });
    MayRefuse([&] { axis->SetMaximum(AnyNumber()); });
    MayRefuse([&] { axis->SetMinimum(AnyNumber()); });
    if (Sometimes()) axis->SetMinMax(AnyNumber(), AnyNumber());
    if (Sometimes()) axis->SetAutomatic(true);
    axis->SetInverted(Sometimes());
    axis->SetExactDateTime(!Sometimes());
    axis->SetMaximumRound(Sometimes());
    axis->SetMinimumRound(Sometimes());
    axis->SetMinimumOffset(Sometimes() ? Below(500) : 0);
    axis->SetLabelsAlternate(Sometimes());
    axis->SetLabelsAngle(Below(4) * 45);
    axis->SetLabelStyle(static_cast<TAxisLabelStyle>(Below(6)));
    axis->SetLabelsSeparation(Below(3) * 10);
    axis->SetTickOnLabelsOnly(Sometimes());
    axis->MinorGrid()->SetVisible(Sometimes());
    axis->SetStartPosition(Sometimes() ? Below(120) : 0);
    axis->SetEndPosition(Sometimes() ? Below(120) : 100);
  }
  void Use(TChart* chart) {
    chart->PartAt({Below(400), Below(250)});
    switch (Below(6)) {
      case 0:
        chart->ZoomToRect({Below(400), Below(250), Below(400), Below(250)});
        break;
      case 1:
        chart->UndoZoom();
        break;
      case 2:
        chart->LeftAxis()->Scroll(AnyNumber(), Sometimes());
        break;
      case 3:
        chart->Pages()->SetMaxPointsPerPage(Below(9));
        break;
      case 4:
        chart->Pages()->SetCurrent(Below(9));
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
    chart->View3DOptions()->SetOrthoAngle(Below(180));
    chart->View3DOptions()->SetRotation(Below(360));
    chart->Legend()->SetVisible(Sometimes());
    Show(chart);
    Use(chart);
    Show(chart);
  }
}
INSTANTIATE_TEST_SUITE_P(Seeds, AnyNumbersTest, Seeds(20));
