#pragma once

#include "TdxRibbonGroupLayoutCalculator.h"

// Gives the items of a group their places, column by column.
class RibbonGroupArrangement {
 public:
  RibbonGroupArrangement(const RibbonGroupItems& items, IdxRibbonGroupLayoutHost& host,
                         int rowHeight, int rowCount);
  // Answers the width.
  int Run();
  const std::vector<int>& Columns() const { return columns_; }

 private:
  int GroupHeight() const { return rowHeight_ * rowCount_; }
  int FirstOfColumn(int index) const;
  int LastOfColumn(int index) const;
  // After the item before its first one.
  void StartColumn(int previous);
  void FinishColumn(int last);
  void AddSeparatorBefore(int index);
  void ArrangeFullHeightItem(int index);
  void ArrangeRowItems(int first, int last);
  int SpacingBefore(int index, int first) const;
  void AlignColumnItems(int first, int width);
  void Distribute(int first, int last);
  void DistributeColumn(int first, int last);
  void OffsetItems(int first, int dx, int last);

  const RibbonGroupItems& items_;
  IdxRibbonGroupLayoutHost& host_;
  const IdxRibbonGroupLayoutHost::SpacingInfo spacing_;
  const int rowHeight_;
  const int rowCount_;
  std::vector<int> columns_;
  std::vector<TRect> separators_;  // before each item
  int column_ = -1;
  int x_ = 0;
};
