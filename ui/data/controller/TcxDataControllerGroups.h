#pragma once

#include <vector>

#include "RecordsAndRows.h"

class TcxCustomDataController;
class TcxCustomDataControllerInfo;

// A controller's grouping, for its owner. Group indexes count all group rows, shown or not; -1
// stands for the top.
class TcxDataControllerGroups {
 public:
  explicit TcxDataControllerGroups(TcxCustomDataController& controller) : controller_(controller) {}

  int GetLevelCount() const;  // how many items are grouped
  int GetLevelItemIndex(int level) const;
  int GetItemGroupIndex(int item) const;  // the item's level, -1 when it is not grouped
  void ChangeItemGroupIndex(int item, int groupIndex);
  void ClearGrouping();

  void ChangeExpanding(TcxRowIndex row, bool expanded, bool recursive);
  void ExpandAllGroups();
  void CollapseAllGroups();

  int GetGroupIndexOfRow(TcxRowIndex row) const;
  int GetGroupLevel(int group) const;
  bool IsRowInsideGroup(TcxRowIndex row, TcxRowIndex groupRow) const;
  int GetChildCount(int group) const;  // groups, or records of a lowest one
  int GetChildGroupIndex(int group, int n) const;
  int GetGroupRecordIndex(int group, int n) const;
  void CollectRecordIndexes(std::vector<int>& records, int group) const;
  void CollectRecordIndexesOfRow(std::vector<int>& records, TcxRowIndex row) const;

 private:
  template <class F>
  void KeepingSelection(F change);
  TcxCustomDataControllerInfo& Info() const;
  TcxCustomDataController& controller_;
};
