#pragma once

#include <vector>

#include "TdxBarItemControlViewInfo.h"

// The items of a ribbon's group in their order, and what their neighbours make of them.
class RibbonGroupItems {
 public:
  void Add(IdxBarItemControlViewInfo* item) { items_.push_back(item); }
  int Count() const { return static_cast<int>(items_.size()); }
  IdxBarItemControlViewInfo& operator[](int index) const {
    return *items_[static_cast<std::size_t>(index)];
  }

  // At its present level.
  int Width(int index) const;
  bool IsFullHeight(int index) const;
  // It has no smaller appearance.
  bool IsFixedFullHeight(int index) const;
  bool BeginsColumn(int index) const;
  // Shares a row with the item before it.
  bool ContinuesRow(int index) const;
  // The same, or the next one shares it.
  bool IsInSharedRow(int index) const;
  // Past the shared row that begins here, if one does. Tells whether a large item was in it.
  struct SkippedRow {
    bool skipped = false;
    bool hasFullHeight = false;
  };
  SkippedRow SkipRow(int& index) const;

  // Which buttons share a frame.
  void CalcButtonGroupPlaces();

 private:
  TdxBarButtonGroupPosition ButtonGroupPosition(int index) const;
  bool NextJoinsButtonGroup(int index) const;

  std::vector<IdxBarItemControlViewInfo*> items_;
};

// An item that stands there with all its columns; nil for every other one.
IdxBarMultiColumnItemControlViewInfo* ExpandedColumns(IdxBarItemControlViewInfo& item);
