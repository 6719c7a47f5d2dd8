#include "ChartEngine.h"

#include "ClassRegistry.h"
#include "MessageBox.h"
#include "SeriesTypes.h"
#include "TAreaSeries.h"
#include "TChart.h"
#include "TSeriesMarks.h"
#include "TSmoothingFunction.h"

void ShowChartError(const std::string& text) {
  MessageBox(nullptr, text, "", MB_ICONSTOP | MB_TASKMODAL);
}

namespace {

const ClassRef<TPersistent> kStoredClasses[] = {TChart::Class(), TChartAxisTitle::Class(),
                                                TChartAxis::Class(), TChartDepthAxis::Class(),
                                                TSeriesMarks::Class(), TCustomSeries::Class()};

}  // namespace

void StartChartEngine() {
  for (const ClassRef<TPersistent> stored : kStoredClasses) RegisterClass(stored);
  RegisterSeriesType({TAreaSeries::Class(), nullptr, "Area", "Standard"});
  RegisterSeriesType({nullptr, TSmoothingFunction::Class(), "Smoothing", "Standard"});
}

void StopChartEngine() {
  UnregisterFunction(TSmoothingFunction::Class());
  UnregisterSeries(TAreaSeries::Class());
  for (const ClassRef<TPersistent> stored : kStoredClasses) UnRegisterClass(stored);
}
