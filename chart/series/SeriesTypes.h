#pragma once

#include <span>
#include <string>
#include <vector>

#include "TChartSeries.h"
#include "TTeeFunction.h"

// What can be chosen for a chart: kinds of series, functions, or both together.
struct TTeeSeriesType {
  ClassRef<TChartSeries> SeriesClass;
  ClassRef<TTeeFunction> FunctionClass;
  std::string Description;
  std::string GalleryPage;
  int NumGallerySeries = 1;
  int SubIndex = 0;  // of further entries for the same classes
};
std::span<const TTeeSeriesType> SeriesTypes();

// Stored forms can name the classes from then on. The main entry of two classes is made once.
void RegisterSeriesType(const TTeeSeriesType& type);
void UnregisterSeries(ClassRef<TChartSeries> seriesClass);
void UnregisterFunction(ClassRef<TTeeFunction> functionClass);
