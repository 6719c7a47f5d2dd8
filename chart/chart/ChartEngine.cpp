#include "ChartEngine.h"

#include "ClassRegistry.h"
#include "MessageBox.h"
#include "SeriesTypes.h"
#include "TAreaSeries.h"
#include "TChart.h"
#include "TSmoothingFunction.h"

void ShowChartError(const std::string& text) {
  MessageBox(nullptr, text, "", MB_ICONSTOP | MB_TASKMODAL);
}

void StartChartEngine() {
  RegisterClass(TChart::Class());
  RegisterSeriesType({TAreaSeries::Class(), nullptr, "Area", "Standard"});
  RegisterSeriesType({nullptr, TSmoothingFunction::Class(), "Smoothing", "Standard"});
}

void StopChartEngine() {
  UnregisterFunction(TSmoothingFunction::Class());
  UnregisterSeries(TAreaSeries::Class());
  UnRegisterClass(TChart::Class());
}
