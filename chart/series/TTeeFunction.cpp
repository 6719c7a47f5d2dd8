#include "TTeeFunction.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "ChartStrings.h"
#include "Living.h"
#include "Published.h"
#include "TChartAxis.h"
#include "TChartSeries.h"
#include "TCustomAxisPanel.h"

namespace {

constexpr int kMostResults = 100000;

}  // namespace

std::span<const std::string_view> EnumNames(TFunctionPeriodAlign) {
  static constexpr std::string_view names[] = {"paFirst", "paCenter", "paLast"};
  return names;
}

std::span<const Published> TTeeFunction::PublishedItems() {
  static constexpr Published items[] = {
      PROPERTY(CalcByValue).Default(false),
      PROPERTY(IncludeNulls).Default(true),
      PROPERTY(Period),
      PROPERTY(PeriodAlign).Default(TFunctionPeriodAlign::paCenter),
      PROPERTY(PeriodStyle).Default(psNumPoints),
  };
  return items;
}

void TTeeFunction::Destroy() {
  if (parentSeries_) parentSeries_->ForgetFunction();
  parentSeries_ = nullptr;
}

void TTeeFunction::Assign(TPersistent* source) {
  auto* other = Cast<TTeeFunction>(source);
  if (!other) return Inherited::Assign(source);
  calcByValue_ = other->calcByValue_;
  includeNulls_ = other->includeNulls_;
  period_ = other->period_;
  periodStyle_ = other->periodStyle_;
  periodAlign_ = other->periodAlign_;
  Recalculate();
}

TComponent* TTeeFunction::GetParentComponent() {
  return parentSeries_;
}

void TTeeFunction::SetParentComponent(TComponent* value) {
  auto* series = Cast<TChartSeries>(value);
  if (!series || series == parentSeries_) return;
  if (parentSeries_) parentSeries_->ForgetFunction();
  series->AttachFunction(this);
}

void TTeeFunction::SetPeriod(double value) {
  if (value < 0) throw ChartException(kFunctionPeriodRange);
  if (std::isfinite(value)) Change(period_, value);
}

void TTeeFunction::Recalculate() {
  if (!Updating && parentSeries_) parentSeries_->CheckDataSource();
}

TChartValueList* TTeeFunction::ValueList(const TChartSeries* source) const {
  const std::string& name = parentSeries_->MandatoryList()->ValueSource();
  return name.empty() ? source->MandatoryList() : source->FindValueList(name);
}

std::vector<TChartSeries*> TTeeFunction::Sources() const {
  std::vector<TChartSeries*> sources;
  for (TComponent* source : parentSeries_->DataSources())
    if (auto* series = Cast<TChartSeries>(source)) sources.push_back(series);
  return sources;
}

void TTeeFunction::AddPointsFrom(TChartSeries* source) {
  if (Updating || !source) return;
  const std::vector<TChartSeries*> sources = Sources();
  if (sources.size() > 1) {
    if (calcByValue_)
      AddManyByValue(sources);
    else
      AddManyByIndex(source, sources);
  } else if (source->PointCount() > 0) {
    AddPoints(source, *source->NotMandatoryList());
  }
  FillParentSeries();
}

void TTeeFunction::FillParentSeries() {
  const ObjectLink series(parentSeries_);
  for (const Result& result : std::exchange(results_, {})) {
    if (!series) return;
    series->AddXY(result.x, result.y, result.label, result.color);
  }
}

// --- One source ---

void TTeeFunction::AddResult(const TChartSeries* source, double value, double position) {
  if (source->MainIsY())
    AddPoint(position, value);
  else
    AddPoint(value, position);
}

void TTeeFunction::AddPoints(TChartSeries* source, const TChartValueList& positions) {
  period_ != 0 ? AddByPeriod(source, positions) : AddAllPoints(source, positions);
}

void TTeeFunction::CalculatePeriod(const TChartSeries* source, int first, int last,
                                   double position) {
  AddResult(source, Calculate(source, first, last), position);
}

void TTeeFunction::Collect(std::vector<double>& values, double value) {
  values.emplace_back();
  SetValueInArray(values, static_cast<int>(values.size()) - 1, value);
}

double TTeeFunction::Calculate(const TChartSeries* source, int first, int last) {
  if (first == -1) {
    first = 0;
    last = source->PointCount() - 1;
  }
  const TChartValueList& list = *ValueList(source);
  std::vector<double> values;
  for (int i = first; i <= last; ++i)
    if (includeNulls_ || !source->IsNull(i)) Collect(values, list[i]);
  return CalculateValues(values);
}

void TTeeFunction::AddAllPoints(TChartSeries* source, const TChartValueList& positions) {
  const double value = Calculate(source, -1, -1);
  const double low = positions.LowestValue();
  const double high = positions.HighestValue();
  if (parentSeries_->WantsSingleResult()) return AddResult(source, value, low + (high - low) / 2);
  AddResult(source, value, low);
  AddResult(source, value, high);
}

double TTeeFunction::Align(double first, double last) const {
  switch (periodAlign_) {
    case TFunctionPeriodAlign::paFirst:
      return first;
    case TFunctionPeriodAlign::paLast:
      return last;
    default:
      return (first + last) / 2;
  }
}

void TTeeFunction::AddByPeriod(TChartSeries* source, const TChartValueList& positions) {
  if (periodStyle_ == psNumPoints)
    AddByNumber(source, positions);
  else
    AddByRange(source, positions);
}

void TTeeFunction::AddByNumber(TChartSeries* source, const TChartValueList& positions) {
  const int count = source->PointCount();
  const int perPeriod = std::max(1, static_cast<int>(std::min(std::nearbyint(period_), 1e9)));
  for (int first = 0; first + perPeriod <= count; first += perPeriod) {
    const int last = first + perPeriod - 1;
    CalculatePeriod(source, first, last, Align(positions[first], positions[last]));
  }
}

void TTeeFunction::AddByRange(TChartSeries* source, const TChartValueList& positions) {
  const int count = source->PointCount();
  const TChartAxis* axis = parentSeries_->GetHorizAxis();
  const int stepIndex = FindDateTimeStep(period_);
  double start = positions[0];
  int first = 0;
  for (int results = 0; first < count && results < kMostResults; ++results) {
    double end = start;
    const bool moves = axis ? axis->StepLabelValue(true, end, stepIndex, period_)
                            : (end = start + period_) != start;
    if (!moves) return;
    const double position = Align(start, end - period_ / 1000);
    int next = first;
    while (next < count && positions[next] < end) ++next;
    if (next > first)
      CalculatePeriod(source, first, next - 1, position);
    else
      AddResult(source, 0, position);  // a range without points has a result as well
    first = next;
    start = end;
  }
}

// --- Several sources ---

double TTeeFunction::CalculateMany(const std::vector<TChartSeries*>& sources, int index) {
  std::vector<double> values;
  for (const TChartSeries* source : sources) {
    const TChartValueList& list = *ValueList(source);
    if (index < list.Count() && (includeNulls_ || !source->IsNull(index)))
      Collect(values, list[index]);
  }
  return CalculateValues(values);
}

double TTeeFunction::CalculateManyByValue(const std::vector<TChartSeries*>& sources,
                                          double position) {
  std::vector<double> values;
  for (const TChartSeries* source : sources) {
    const int index = source->NotMandatoryList()->Locate(position);
    if (index >= 0 && (includeNulls_ || !source->IsNull(index)))
      Collect(values, (*ValueList(source))[index]);
  }
  return CalculateValues(values);
}

void TTeeFunction::AddManyByIndex(TChartSeries* source, const std::vector<TChartSeries*>& sources) {
  for (TChartSeries* other : sources)
    if (other->PointCount() > source->PointCount()) source = other;
  for (int i = 0; i < source->PointCount(); ++i) {
    double x = (*source->NotMandatoryList())[i];
    double y = CalculateMany(sources, i);
    if (!source->MainIsY()) std::swap(x, y);
    AddPoint(x, y, source->PointLabel(i));
  }
}

void TTeeFunction::AddManyByValue(const std::vector<TChartSeries*>& sources) {
  struct Found {
    std::size_t count = 0;
    std::string label;
  };
  std::map<double, Found> positions;
  for (const TChartSeries* source : sources) {
    double previous = std::nan("");
    for (int i = 0; i < source->PointCount(); ++i) {
      const double position = (*source->NotMandatoryList())[i];
      if (!std::isfinite(position) || position == previous) continue;
      previous = position;
      Found& found = positions[position];
      ++found.count;
      if (found.label.empty()) found.label = source->PointLabel(i);
    }
  }
  for (const auto& [position, found] : positions) {
    const double value = CalculateManyByValue(sources, position);
    if (found.count >= sources.size())
      AddPoint(position, value, found.label);
    else if (includeNulls_)
      AddPoint(position, value, found.label, clNone);
  }
}

void TTeeFunction::PrepareGallery(TCustomAxisPanel* panel) {
  for (TChartSeries* series : Living(panel->SeriesList())) series->PrepareForGallery(true);
}
