#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "TcxFormerRecord.h"
#include "Variant.h"

// What stood in a table, and what stands there now: in which row the former record is found again.
// The others leave it over, as each of them is one row at most.
class TableComparison {
 public:
  using Row = std::vector<Variant>;

  TableComparison(const TcxFormerRecord& former, std::vector<Row> now);

  const std::vector<int>& Left() const { return left_; }
  int FindMostAlike() const;         // -1: none, or nobody knows which
  bool IsSame(int record) const;     // but for its number
  bool IsCertain(int record) const;  // for what is being entered

 private:
  bool AreNumbered() const;
  int FindName() const;  // -1: there is none
  int FindNumber() const;
  int CountNames(int item, bool (*isName)(std::string_view)) const;
  void PairOthers();
  void PairBy(const std::function<std::string(const Row&)>& key);
  void PairNames();

  bool IsKnown(int record) const;
  int FindByKey() const;
  int FindByKey(int a, int b) const;  // items, which may be one
  bool HasLostNames(int item) const;
  bool IsInPlaceBy(int item, bool isUnique) const;
  bool IsKept(int item) const;
  int FindInPlace() const;
  bool IsInPlace(int record) const;
  bool HasStayed(int record, int item) const;
  int Likeness(int record) const;
  bool IsAnothers(int record, int likeness) const;
  int CountAlike(int record) const;
  bool HasName(int record) const { return Has(record, name_); }  // or neither has one
  bool HasNumber(int record) const;                              // of its row, or its own
  bool IsRenamed(int record) const;
  bool HasSameCount() const;
  bool KnowsAll() const;
  bool Has(int record, int item) const {
    return IsOwn(now_[static_cast<std::size_t>(record)][static_cast<std::size_t>(item)], item);
  }
  bool IsOwn(const Variant& value, int item) const;

  const Row& Other(int record) const {
    return former_.others[static_cast<std::size_t>(record - (record > former_.record))];
  }

  const TcxFormerRecord& former_;
  std::vector<Row> now_;
  bool isNumbered_ = false;
  bool isNamed_ = false;
  int first_ = 0;  // item, but for the rows' number
  int name_ = 0;   // item that says who stands there
  std::vector<int> left_;
  std::vector<int> gone_;  // of the others
  bool isSameTable_ = false;
};
