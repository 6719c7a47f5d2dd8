#pragma once

#include <deque>
#include <unordered_map>
#include <utility>
#include <vector>

#include "ComparedValue.h"
#include "TcxFormerRecord.h"
#include "Variant.h"

// What stood in a table, and what stands there now: in which row the former record is found again.
// Of all ways to say who is who it takes the one by which the least has happened.
class TableComparison {
 public:
  using Row = std::vector<Variant>;

  TableComparison(const TcxFormerRecord& former, const std::vector<Row>& now);

  const std::vector<int>& Left() const { return story_.left; }  // rows that are none of the others
  int FindMostAlike() const { return story_.own; }              // -1: it has gone, or nobody knows
  bool IsSame(int record) const;                                // but for its number
  bool IsCertain(int record) const;                             // for what is being entered
  std::vector<int> FindAll() const;  // all that stood there; -1 also where it isn't certain

 private:
  using Values = std::vector<const ComparedValue*>;
  // Who is who, and how much has happened then, in bits.
  struct Story {
    std::vector<std::pair<int, int>> pairs;  // of the others and the rows that they are now
    std::vector<int> gone;                   // others that are no longer there
    std::vector<int> left;                   // rows now that are none of the others
    int own = -1;                            // the one of these that is the former record
    double doubt = 0;                        // the less, the surer it is the former record
    double length = 0;
  };

  struct Alike;

  void Read(const std::vector<Row>& now);
  void ReadColumn(int item, const std::vector<Row>& now);
  bool AreNumbered(const std::vector<Row>& now) const;
  Story Begin() const;
  std::unordered_map<std::size_t, Alike> FindAlike(const std::vector<int>& items,
                                                   const Story& story) const;
  Story PairBy(const std::vector<int>& items, const Story& story) const;
  Story PairInOrder(int shift) const;
  int FindShift() const;
  void GrowKey(const Story& same);
  bool KeepIfShorter(Story story);  // than all so far
  void PartStrangers(Story& story) const;
  double MeasureComing(Story& story) const;
  std::vector<double> MeasureChanges(Story& story) const;
  void FindOwn(Story& story, double replaced, const std::vector<double>& changed) const;
  double OwnChange(int record, bool isInPlace, const std::vector<double>& changed) const;
  bool IsOthersNumber(const ComparedValue& value, bool isInPlace) const;
  double Change(int item, const ComparedValue& was, const ComparedValue& is) const;
  double PlaceTells(int record) const;
  int PlaceIn(const Story& story) const;

  bool IsOwn(const ComparedValue& value, int item) const;
  std::size_t KeyOf(const Values& row, const std::vector<int>& items) const;
  const Values& FormerRow(int place) const {
    return place == former_.record ? before_ : others_[place - (place > former_.record)];
  }
  int PlaceOf(int other) const { return other + (other >= former_.record); }

  const TcxFormerRecord& former_;
  std::deque<ComparedColumn> columns_;
  std::vector<Values> others_;
  std::vector<Values> now_;
  Values entered_;  // the former record's
  Values before_;   // the same, before somebody entered some
  bool areNumbered_ = false;
  std::vector<int> items_;  // all but the rows' number
  int front_ = 0;           // the first one in which there is something
  Story story_;
};
