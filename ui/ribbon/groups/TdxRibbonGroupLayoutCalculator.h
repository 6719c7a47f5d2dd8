#pragma once

#include <vector>

#include "RibbonGroupItems.h"

// The group: what it shows, and where it hears how that was laid out.
class IdxRibbonGroupLayoutHost {
 public:
  struct SpacingInfo {
    int spacing = 0;  // beside buttons that share a frame
    int left = 0;     // at the group's sides
    int right = 0;
  };
  virtual int GetItemControlCount() = 0;
  virtual IdxBarItemControlViewInfo* GetItemViewInfo(int index) = 0;
  virtual int GetMinContentWidth() = 0;
  virtual SpacingInfo GetSpacingInfo() = 0;

  virtual void DeleteSeparators() = 0;
  // The line before an item.
  virtual void AddSeparator(int index, const TRect& rect) = 0;
  virtual void SetContentSize(TSize value) = 0;

 protected:
  ~IdxRibbonGroupLayoutHost() = default;
};

// Lays the items of a ribbon's group out: large ones fill its height, small ones stand in rows.
// Where the ribbon is too narrow it makes the group narrower, one step at a time. It writes places
// and view levels into the items' view infos, which must outlast it or the next PrepareLayout.
class TdxRibbonGroupLayoutCalculator {
 public:
  TdxRibbonGroupLayoutCalculator(IdxRibbonGroupLayoutHost& host, int rowHeight, int rowCount)
      : host_(host), rowHeight_(rowHeight), rowCount_(rowCount) {}

  // All items as large as they can be.
  void PrepareLayout();
  void ArrangeItems();
  int ContentWidth() const { return contentWidth_; }

  // The steps, after PrepareReduction. Each answers whether it changed and arranged something.
  void PrepareReduction();
  bool NarrowMultiColumnItem();
  bool CollapseMultiColumnItem();
  // Large icons (ivlSmallIconWithText), then texts (ivlSmallIcon, ivlControlOnly).
  bool ReduceToLevel(TdxBarItemViewLevel level);

 private:
  // A large item that could become small and join the small ones beside it.
  struct LargeItem {
    IdxBarItemControlViewInfo* item;
    int before;  // rows that small items fill on either side
    int after;
  };
  using Sequence = std::vector<LargeItem>;

  int FreeRows(int count) const { return (rowCount_ - count % rowCount_) % rowCount_; }
  bool SavesColumn(const LargeItem& large) const;
  int FindSequenceStart(int& index) const;
  Sequence BuildSequence(int& index) const;
  bool ReduceSequence(Sequence& sequence) const;
  bool ReduceWholeGroupHeight();
  bool ReduceOneRowHeight(TdxBarItemViewLevel level);
  bool ReduceColumn(int first, int last, TdxBarItemViewLevel level);

  IdxRibbonGroupLayoutHost& host_;
  const int rowHeight_;
  const int rowCount_;
  RibbonGroupItems items_;
  std::vector<int> columns_;  // of each item
  int contentWidth_ = 0;
  std::vector<Sequence> sequences_;
  int nextOneRowItem_ = -1;
};
