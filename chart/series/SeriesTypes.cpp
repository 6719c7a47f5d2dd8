#include "SeriesTypes.h"

#include <algorithm>

#include "ClassRegistry.h"

namespace {

std::vector<TTeeSeriesType>& Types() {
  static std::vector<TTeeSeriesType> types;
  return types;
}

}  // namespace

std::span<const TTeeSeriesType> SeriesTypes() {
  return Types();
}

void RegisterSeriesType(const TTeeSeriesType& type) {
  if (type.SeriesClass) RegisterClass(type.SeriesClass);
  if (type.FunctionClass) RegisterClass(type.FunctionClass);
  const bool isKnown =
      type.SubIndex == 0 &&
      std::any_of(Types().begin(), Types().end(), [&](const TTeeSeriesType& other) {
        return other.SeriesClass == type.SeriesClass && other.FunctionClass == type.FunctionClass;
      });
  if (!isKnown) Types().push_back(type);
}

void UnregisterSeries(ClassRef<TChartSeries> seriesClass) {
  std::erase_if(Types(),
                [&](const TTeeSeriesType& type) { return type.SeriesClass == seriesClass; });
  UnRegisterClass(seriesClass);
}

void UnregisterFunction(ClassRef<TTeeFunction> functionClass) {
  std::erase_if(Types(),
                [&](const TTeeSeriesType& type) { return type.FunctionClass == functionClass; });
  UnRegisterClass(functionClass);
}
