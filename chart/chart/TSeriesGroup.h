#pragma once

#include <string>
#include <vector>

#include "EnumNames.h"
#include "ObjectLink.h"
#include "TCollection.h"

class TChartSeries;
class TCustomAxisPanel;

NAMED_ENUM(TSeriesGroupActive, gaYes, gaNo, gaSome)

// Series that are shown and hidden together.
class TSeriesGroup : public TCollectionItem {
  PUBLISHED_CLASS(TSeriesGroup, TCollectionItem)
 public:
  void Create(TCollection* collection) override;
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  TSeriesGroupActive Active() const;
  void SetActive(TSeriesGroupActive value);
  const std::string& Name() const { return name_; }
  void SetName(const std::string& value);
  // Those that are in the chart.
  std::vector<TChartSeries*> Series() const;
  void Add(TChartSeries* series);
  void Remove(const TChartSeries* series);
  // Finds the series that the form has stored by their place in the chart.
  void ResolveSeries(const TCustomAxisPanel* panel);

 private:
  std::string name_;
  std::vector<ObjectLink<TChartSeries>> series_;
  std::vector<std::string> pendingIndexes_;
};

class TSeriesGroups : public TOwnedCollection {
  CLASS(TSeriesGroups, TOwnedCollection)
 public:
  TSeriesGroup* Item(int index) const { return static_cast<TSeriesGroup*>(Inherited::Item(index)); }
  // Hides the series that only other groups have.
  void ShowOnly(const TSeriesGroup* group);

 protected:
  // A legend may list them.
  void Update(TCollectionItem* item) override;
};
