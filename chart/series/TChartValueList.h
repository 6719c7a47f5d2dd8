#pragma once

#include <string>
#include <vector>

#include "EnumNames.h"
#include "TPersistent.h"
#include "ValueRow.h"

class TChartSeries;

NAMED_ENUM(TChartListOrder, loNone, loAscending, loDescending)

// One coordinate of a series' points. New values go where the order puts them. Values that are
// infinite or no numbers are kept, but count in no statistics.
class TChartValueList : public TPersistent {
  PUBLISHED_CLASS(TChartValueList, TPersistent)
 public:
  void Create() override { CreateForSeries(nullptr, ""); }
  virtual void CreateForSeries(TChartSeries* owner, const std::string& name);
  void Assign(TPersistent* source) override;
  void DefineProperties(TFiler* filer) override;

  TChartSeries* OwnerSeries() const { return owner_; }
  const std::string& Name() const { return name_; }
  void SetName(const std::string& value) { name_ = value; }
  TChartListOrder Order() const { return order_; }
  void SetOrder(TChartListOrder value) {
    order_ = value;
    Modified();
  }
  bool DateTime() const { return dateTime_; }
  void SetDateTime(bool value);
  void SetDefaultDateTime(bool value) { dateTime_ = defaultDateTime_ = value; }
  // The name of a list of the source series that this one is filled from.
  const std::string& ValueSource() const { return valueSource_; }
  void SetValueSource(const std::string& value);

  int Count() const { return static_cast<int>(values_.size()); }
  double ValueAt(int index) const { return values_[static_cast<std::size_t>(index)]; }
  double operator[](int index) const { return ValueAt(index); }
  double FirstValue() const { return values_[0]; }
  double LastValue() const { return values_[values_.size() - 1]; }
  const double* Data() const { return values_.data(); }

  // The value of the point that is being added.
  double PendingValue = 0;

  // Answers where the order has put it.
  virtual int AddValue(double value);
  virtual void InsertValue(int index, double value);
  virtual void DeleteValue(int index) { DeleteRange(index, 1); }
  virtual void RemoveAllValues();
  void DeleteRange(int start, int quantity);
  void Exchange(int a, int b);
  // The first value moves to the end.
  void RotateValues();
  // 0, 1, 2 …
  void FillSequence();
  // By the order; whole points of the owner move.
  void Sort();
  int CompareIndexes(int a, int b) const;

  // The first index of exactly this value, or -1.
  int Locate(double value) const { return LocateIn(value, 0, Count() - 1); }
  int LocateIn(double value, int first, int last) const;

  double LowestValue() const { return Statistics().lowest; }
  double HighestValue() const { return Statistics().highest; }
  double SumOfValues() const { return Statistics().sum; }
  double TotalOfAbsolutes() const { return Statistics().absolutes; }
  // Its order, and really so: values that were there before stay where they are until they are
  // sorted.
  bool IsAscending() const { return order_ == loAscending && Statistics().isInOrder; }
  bool HasOnlyFinite() const { return !Statistics().hasOthers; }
  double ValueRange() const { return HighestValue() - LowestValue(); }
  void Modified();

 private:
  struct Summary {
    double lowest = 0;
    double highest = 0;
    double sum = 0;
    double absolutes = 0;
    bool hasOthers = false;
    bool isInOrder = true;
  };
  const Summary& Statistics() const;
  // In the list's order; what is no number comes last.
  bool IsBefore(double a, double b) const;
  bool IsDateTimeStored() const { return dateTime_ != defaultDateTime_; }

  TChartSeries* owner_ = nullptr;
  std::string name_;
  std::string valueSource_;
  ValueRow values_;
  mutable Summary statistics_;
  mutable bool isStale_ = true;
  bool dateTime_ = false;
  bool defaultDateTime_ = false;
  TChartListOrder order_ = loNone;
};
