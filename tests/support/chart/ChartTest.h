#pragma once

#include <optional>

#include "ChartUnits.h"
#include "ControlsTest.h"
#include "TAreaSeries.h"
#include "TChart.h"

// A test with charts on a form.
class ChartTest : public ControlsTest {
 protected:
  void SetUp() override {
    ControlsTest::SetUp();
    units_.emplace(ChartUnits());
  }
  void TearDown() override {
    units_.reset();
    ControlsTest::TearDown();
  }

  // A flat one without legend, on a form of its own or beside others.
  TChart* MakeChart(TForm* form = nullptr, int left = 0, int top = 0, int width = 400,
                    int height = 250) {
    if (!form) form = MakeForm(width, height);
    auto* chart = New<TChart>(form);
    chart->SetBounds(left, top, width, height);
    chart->SetView3D(false);
    chart->Legend()->Hide();
    chart->SetParent(form);
    return chart;
  }
  template <class T = TAreaSeries>
  T* AddSeries(TChart* chart, std::initializer_list<double> values = {}) {
    auto* series = New<T>(chart->Owner());
    series->SetParentChart(chart);
    for (double value : values) series->AddPoint(value);
    return series;
  }
  // Lets it be painted.
  void Show(TChart* chart) {
    chart->Invalidate();
    Application()->ProcessMessages();
  }

 private:
  std::optional<UnitRun> units_;
};
