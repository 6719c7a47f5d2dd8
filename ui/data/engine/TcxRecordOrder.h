#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "TcxSortingFieldList.h"
#include "TcxValueType.h"

class TcxCustomDataController;

// How records follow each other, for one pass over all of them: what is to be compared is decided
// once, and stored values become numbers where that is possible, so that most comparisons are one
// of two integers.
class TcxRecordOrder {
 public:
  // Few are compared as they are: making numbers of all would take longer.
  enum Amount : bool { Few, All };
  TcxRecordOrder(TcxCustomDataController& controller,
                 const std::vector<TcxSortingFieldList::Entry>& fields, Amount amount = All);
  ~TcxRecordOrder();
  TcxRecordOrder(const TcxRecordOrder&) = delete;
  TcxRecordOrder& operator=(const TcxRecordOrder&) = delete;

  void Sort(std::vector<int>& records) const;
  // By all fields, then by index. A record being edited stays where the user sees it.
  int Compare(int record1, int record2) const;
  bool IsSameGroup(int record1, int record2, int level) const;
  // Whose values say in which group a record is: until it is posted an edited one stays in its own.
  int GroupingRecord(int record) const;

 private:
  struct Level {
    TcxCustomDataField* field;
    bool descending;
    StoredKind kind = StoredKind::Other;
    std::vector<std::uint64_t> keys = {};  // by record; none where the controller has to be asked
    std::vector<std::string> texts = {};   // that compare as the shown or converted ones do
  };
  struct Item {
    std::uint64_t key = 0;
    int record = 0;
  };
  // Records that are equal in all levels before this one, and in their texts up to this character.
  struct Run {
    std::span<Item> items;
    std::size_t level = 0;
    std::size_t textStart = 0;
  };
  void SortRun(const Run& run, std::vector<Run>& further) const;
  std::uint64_t KeyFrom(const Level& level, int record, std::size_t textStart) const;

  void MakeKeys(Level& level) const;
  void MakeTexts(Level& level) const;
  int CompareLevel(const Level& level, int record1, int record2) const;
  int CompareFrom(std::size_t level, int record1, int record2) const;

  TcxCustomDataController& controller_;
  std::vector<Level> levels_;
};
