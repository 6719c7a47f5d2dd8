#pragma once

#include <functional>
#include <vector>

#include "RecordsAndRows.h"
#include "Variant.h"

class TcxCustomDataField;

// One group row. A lowest-level group covers a stretch of the record list, a higher one the groups
// that follow it in the list up to its last.
struct TcxDataGroupInfo {
  TcxRowIndex RowIndex = 0;  // of a hidden group: that of the collapsed one that hides it
  int Level = 0;
  int FirstIndex = 0;
  int LastIndex = 0;
  int Parent = -1;
  bool Expanded = false;
  Variant Value;  // by which its records belong together
  std::vector<Variant> SummaryValues = {};
};

// What a row shows: a group or a record.
struct TcxRowInfo {
  bool Expanded = false;
  int Level = 0;  // of a record: the number of grouping fields
  int RecordIndex = -1;
  int RecordListIndex = -1;
};

// All group rows in the order in which they are shown when everything is expanded: each before the
// groups inside it.
class TcxDataGroups {
 public:
  const std::vector<TcxCustomDataField*>& LevelFields() const { return levelFields_; }
  int LevelCount() const { return static_cast<int>(levelFields_.size()); }
  int Count() const { return static_cast<int>(groups_.size()); }
  TcxDataGroupInfo& Group(int index) { return groups_[index]; }
  const TcxDataGroupInfo& Group(int index) const { return groups_[index]; }
  bool IsLowest(int group) const { return Group(group).Level == LevelCount() - 1; }

  void Clear(std::vector<TcxCustomDataField*> levelFields);
  void Add(TcxDataGroupInfo group) { groups_.push_back(std::move(group)); }

  // The group that is shown at a row, -1 for a record's row.
  int FindByRow(TcxRowIndex row) const;
  // The group at a row, or of a record's row the one that contains it; then its ancestor of that
  // level (-1: itself). -1 when there is none.
  int FindGroupOfRow(TcxRowIndex row, int level) const;
  // The group of that level that covers a place in the record list.
  int FindGroupOfListIndex(int listIndex, int level) const;
  int Ancestor(int group, int level) const;
  // Its own value and those of the groups around it: what it is known by when all are built anew.
  std::vector<Variant> ValuesOf(int group) const;
  TcxRowIndex FindRowByValues(const std::vector<Variant>& values) const;  // -1: it has gone
  bool IsInside(int group, int ancestor) const;

  // -1 stands for the top: its children are the top-level groups. Those of a lowest-level group are
  // records, which are counted but have no group.
  int GetChildCount(int group) const;
  int GetChildGroup(int group, int n) const;
  int GetFirstListIndex(int group) const;
  bool IsVisibleGroup(int group) const { return FindByRow(Group(group).RowIndex) == group; }

  int GetRowCount() const;
  TcxRowInfo GetRowInfo(TcxRowIndex row) const;  // without the record's index
  TcxRowIndex RowOfRecord(int group, int listIndex) const {
    return Group(group).RowIndex + 1 + listIndex - Group(group).FirstIndex;
  }

  void SetRowExpanded(TcxRowIndex row, bool expanded, bool recursive);
  void SetAllExpanded(bool expanded);
  bool ExpandParents(int group, bool includingSelf);  // whether anything changed
  // Follows every change of what is expanded, and of the order of groups.
  void RenumberRows();

  // Puts the children of each group into an order (negative, 0, positive), with all that is inside
  // them.
  using Compare = std::function<int(const TcxDataGroupInfo& a, const TcxDataGroupInfo& b)>;
  void SortSiblings(const Compare& compare);

 private:
  int GroupAtOrBefore(TcxRowIndex row) const;
  int NextSibling(int group) const {
    return IsLowest(group) ? group + 1 : Group(group).LastIndex + 1;
  }
  void MoveSorted(std::vector<int> siblings, const Compare& compare,
                  std::vector<TcxDataGroupInfo>& target);
  std::vector<int> Children(int group) const;

  std::vector<TcxCustomDataField*> levelFields_;
  std::vector<TcxDataGroupInfo> groups_;
};
