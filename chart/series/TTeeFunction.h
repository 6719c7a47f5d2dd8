#pragma once

#include <vector>

#include "EnumNames.h"
#include "Store.h"
#include "TColor.h"
#include "TComponent.h"

class TChartSeries;
class TCustomAxisPanel;
class TChartValueList;

NAMED_ENUM(TFunctionPeriodStyle, psNumPoints, psRange)

enum class TFunctionPeriodAlign : std::uint8_t { paFirst, paCenter, paLast };
std::span<const std::string_view> EnumNames(TFunctionPeriodAlign);

// Computes the points of a series from those of its sources. This class finds the values that
// belong together and makes points of the results; a descendant says in CalculateValues what the
// result of some values is.
class TTeeFunction : public TComponent {
  PUBLISHED_CLASS(TTeeFunction, TComponent)
 public:
  void Assign(TPersistent* source) override;
  TComponent* GetParentComponent() override;
  void SetParentComponent(TComponent* value) override;

  TChartSeries* ParentSeries() const { return parentSeries_; }
  void SetParentSeries(TChartSeries* value) { parentSeries_ = value; }
  // While set, nothing is calculated.
  bool Updating = false;

  // The sources' values at equal positions belong together, not those of equal indexes.
  bool CalcByValue() const { return calcByValue_; }
  void SetCalcByValue(bool value) { Change(calcByValue_, value); }
  bool IncludeNulls() const { return includeNulls_; }
  void SetIncludeNulls(bool value) { Change(includeNulls_, value); }
  // So many points, or so long a range, have one result; 0: all together.
  double Period() const { return period_; }
  void SetPeriod(double value);
  TFunctionPeriodStyle PeriodStyle() const { return periodStyle_; }
  void SetPeriodStyle(TFunctionPeriodStyle value) { Change(periodStyle_, value); }
  // Where in its period a result lies.
  TFunctionPeriodAlign PeriodAlign() const { return periodAlign_; }
  void SetPeriodAlign(TFunctionPeriodAlign value) { Change(periodAlign_, value); }

  void Recalculate();
  // Fills ParentSeries, which is empty.
  virtual void AddPointsFrom(TChartSeries* source);
  virtual bool AcceptsSource(const TChartSeries* source) const { return true; }
  // One that computes its points from nothing else is called with a nil source.
  virtual bool NeedsSource() const { return true; }
  // For an editor of charts, and its gallery; the library has neither.
  virtual std::string EditorClassName() const { return "TTeeFunctionEditor"; }
  // Makes a sample of a chart that shows what the function does.
  virtual void PrepareGallery(TCustomAxisPanel* panel);

 protected:
  void Destroy() override;
  virtual double CalculateValues(const std::vector<double>& values) { return 0; }

  void SetPeriodQuietly(double value) { period_ = value; }
  // Where the values are collected for CalculateValues.
  virtual void SetValueInArray(std::vector<double>& values, int index, double value) {
    values[static_cast<std::size_t>(index)] = value;
  }
  // The list of the source that ParentSeries names, else its main one.
  TChartValueList* ValueList(const TChartSeries* source) const;
  // Points first to last; -1 for first means all.
  virtual double Calculate(const TChartSeries* source, int first, int last);
  virtual double CalculateMany(const std::vector<TChartSeries*>& sources, int index);
  virtual double CalculateManyByValue(const std::vector<TChartSeries*>& sources, double position);
  // Of one source alone.
  virtual void AddPoints(TChartSeries* source, const TChartValueList& positions);
  virtual void AddAllPoints(TChartSeries* source, const TChartValueList& positions);
  virtual void AddByPeriod(TChartSeries* source, const TChartValueList& positions);
  // The result of these points, at this position.
  virtual void CalculatePeriod(const TChartSeries* source, int first, int last, double position);
  void AddResult(const TChartSeries* source, double value, double position);
  void AddPoint(double x, double y, const std::string& label = "", TColor color = clDefault) {
    results_.push_back({x, y, label, color});
  }
  // Its handlers may end the function and its sources: all is calculated before.
  void FillParentSeries();

  template <class T>
  void Change(T& field, T value) {
    if (Store(field, value)) Recalculate();
  }

 private:
  void Collect(std::vector<double>& values, double value);
  void AddByNumber(TChartSeries* source, const TChartValueList& positions);
  void AddByRange(TChartSeries* source, const TChartValueList& positions);
  double Align(double first, double last) const;
  void AddManyByIndex(TChartSeries* source, const std::vector<TChartSeries*>& sources);
  void AddManyByValue(const std::vector<TChartSeries*>& sources);
  std::vector<TChartSeries*> Sources() const;

  struct Result {
    double x;
    double y;
    std::string label;
    TColor color;
  };
  std::vector<Result> results_;
  TChartSeries* parentSeries_ = nullptr;
  double period_ = 0;
  bool includeNulls_ = true;
  bool calcByValue_ = false;
  TFunctionPeriodStyle periodStyle_ = psNumPoints;
  TFunctionPeriodAlign periodAlign_ = TFunctionPeriodAlign::paCenter;
};
