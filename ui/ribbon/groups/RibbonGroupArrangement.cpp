#include "RibbonGroupArrangement.h"

#include <algorithm>
#include <limits>

RibbonGroupArrangement::RibbonGroupArrangement(const RibbonGroupItems& items,
                                               IdxRibbonGroupLayoutHost& host, int rowHeight,
                                               int rowCount)
    : items_(items),
      host_(host),
      spacing_(host.GetSpacingInfo()),
      rowHeight_(rowHeight),
      rowCount_(rowCount),
      columns_(static_cast<std::size_t>(items.Count()), -1),
      separators_(static_cast<std::size_t>(items.Count())) {}

int RibbonGroupArrangement::Run() {
  constexpr int kMinWidth = 30;
  const int count = items_.Count();
  for (int i = 0; i < count;) {
    if (items_.IsFullHeight(i)) {
      StartColumn(i - 1);
      ArrangeFullHeightItem(i++);
      continue;
    }
    const int first = i++;
    while (i < count && !items_.IsFullHeight(i) && !items_.BeginsColumn(i)) ++i;
    StartColumn(first - 1);
    ArrangeRowItems(first, i - 1);
  }
  FinishColumn(count - 1);

  const int width = x_ + spacing_.left + spacing_.right;
  const int room = std::max({width, host_.GetMinContentWidth(), kMinWidth});
  OffsetItems(0, spacing_.left + (room - width) / 2, count - 1);
  host_.DeleteSeparators();
  for (int i = 0; i < count; ++i)
    if (!separators_[i].IsEmpty()) host_.AddSeparator(i, separators_[i]);
  host_.SetContentSize({room, GroupHeight()});
  for (int i = 0; i < count; ++i) items_[i].UpdateViewState();
  return room;
}

// --- Columns ---

int RibbonGroupArrangement::FirstOfColumn(int index) const {
  while (index > 0 && columns_[index - 1] == columns_[index]) --index;
  return index;
}
int RibbonGroupArrangement::LastOfColumn(int index) const {
  while (index + 1 < items_.Count() && columns_[index + 1] == columns_[index]) ++index;
  return index;
}

void RibbonGroupArrangement::StartColumn(int previous) {
  FinishColumn(previous);
  ++column_;
}

// Buttons that share a frame keep away from the next column.
void RibbonGroupArrangement::FinishColumn(int last) {
  if (column_ <= 0) return;
  const int first = FirstOfColumn(last);
  if (items_[first].GetBeginGroup()) return;
  constexpr int kNone = std::numeric_limits<int>::min() / 2;
  int right = kNone;
  int framesRight = kNone;
  for (int i = FirstOfColumn(first - 1); i < first; ++i) {
    const int edge = items_[i].GetBounds().Right;
    right = std::max(right, edge);
    if (EndsButtonGroup(items_[i].GetButtonGroupPlace())) framesRight = std::max(framesRight, edge);
  }
  const int left = items_[first].GetBounds().Left;
  int framesLeft = -kNone;
  for (int i = first; i <= last; ++i)
    if (BeginsButtonGroup(items_[i].GetButtonGroupPlace()))
      framesLeft = std::min(framesLeft, items_[i].GetBounds().Left);
  const int missing = spacing_.spacing - std::min(left - framesRight, framesLeft - right);
  if (missing <= 0) return;
  OffsetItems(first, missing, last);
  x_ += missing;
}

void RibbonGroupArrangement::AddSeparatorBefore(int index) {
  constexpr int kWidth = 8;
  separators_[index] = {x_, 5, x_ + kWidth, GroupHeight() - 6};
  x_ += kWidth;
}

void RibbonGroupArrangement::ArrangeFullHeightItem(int index) {
  if (items_[index].GetBeginGroup()) AddSeparatorBefore(index);
  const int width = items_.Width(index);
  items_[index].SetBounds({x_, 0, x_ + width, GroupHeight()});
  items_[index].SetRow(0);
  items_[index].SetColumnRowCount(0);
  columns_[index] = column_;
  x_ += width;
}

// --- Rows ---

void RibbonGroupArrangement::ArrangeRowItems(int first, int last) {
  if (items_[first].GetBeginGroup()) AddSeparatorBefore(first);
  int start = first;  // of the column
  int left = x_;
  int x = x_;
  int right = x_;
  int row = 0;
  for (int i = first; i <= last; ++i) {
    const TdxButtonGroupPlace place = items_[i].GetButtonGroupPlace();
    const bool canBreak = place == bgplNone || BeginsButtonGroup(place);
    if (i > first && canBreak && items_[i].GetPosition() == ipBeginsNewRow) {
      if (++row == rowCount_) {
        AlignColumnItems(start, right - left);
        row = 0;
        start = i;
        x_ = right;
        StartColumn(i - 1);
        left = right = x_;
      }
      x = left;
    }
    columns_[i] = column_;
    items_[i].SetRow(row);
    items_[i].SetColumnRowCount(0);
    x += SpacingBefore(i, first);
    const int width = items_.Width(i);
    items_[i].SetBounds(Bounds(x, rowHeight_ * row, width, rowHeight_));
    x += width;
    right = std::max(right, x);
  }
  AlignColumnItems(start, right - left);
  x_ = right;
  Distribute(first, last);
}

int RibbonGroupArrangement::SpacingBefore(int index, int first) const {
  const int previous = index - 1;
  if (index == first || columns_[previous] != columns_[index] ||
      items_[previous].GetRow() != items_[index].GetRow())
    return 0;
  const TdxButtonGroupPlace place = items_[index].GetButtonGroupPlace();
  const bool isBesideFrame =
      BeginsButtonGroup(place) ||
      (place == bgplNone && EndsButtonGroup(items_[previous].GetButtonGroupPlace()));
  return isBesideFrame ? spacing_.spacing : 0;
}

// Items that have a row to themselves.
void RibbonGroupArrangement::AlignColumnItems(int first, int width) {
  const int last = LastOfColumn(first);
  for (int i = first; i <= last; ++i) {
    const int row = items_[i].GetRow();
    if (i < last && items_[i + 1].GetRow() == row) {
      while (i < last && items_[i + 1].GetRow() == row) ++i;
      continue;
    }
    TRect bounds = items_[i].GetBounds();
    const int excess = width - bounds.Width();
    switch (items_[i].GetAlign()) {
      case TdxBarItemAlign::iaLeft:
        break;
      case TdxBarItemAlign::iaCenter:
        OffsetRect(bounds, excess / 2, 0);
        break;
      case TdxBarItemAlign::iaRight:
        OffsetRect(bounds, excess, 0);
        break;
      case TdxBarItemAlign::iaClient:
        bounds.Right += excess;
        break;
    }
    items_[i].SetBounds(bounds);
  }
}

// The item that was told last whether to share the height speaks for all.
void RibbonGroupArrangement::Distribute(int first, int last) {
  int speaker = first;
  while (speaker < last && !items_[speaker].IsDistributedAssigned()) ++speaker;
  if (!items_[speaker].IsDistributedAssigned()) speaker = first;
  const bool distributed = items_[speaker].GetDistributed();
  for (int i = first; i <= last; ++i) items_[i].SetDistributed(distributed);
  if (!distributed) return;
  for (int i = first; i <= last;) {
    const int end = std::min(LastOfColumn(i), last);
    DistributeColumn(i, end);
    i = end + 1;
  }
}

void RibbonGroupArrangement::DistributeColumn(int first, int last) {
  const int rows = items_[last].GetRow() + 1;
  const int gap = (GroupHeight() - rowHeight_ * rows) / (rows + 1);
  for (int i = first; i <= last; ++i) {
    items_[i].SetColumnRowCount(rows);
    if (rows == rowCount_) continue;
    TRect bounds = items_[i].GetBounds();
    bounds.Top = GroupHeight() - (rows - items_[i].GetRow()) * (gap + rowHeight_);
    bounds.Bottom = bounds.Top + rowHeight_;
    items_[i].SetBounds(bounds);
  }
}

void RibbonGroupArrangement::OffsetItems(int first, int dx, int last) {
  for (int i = first; i <= last; ++i) {
    TRect bounds = items_[i].GetBounds();
    OffsetRect(bounds, dx, 0);
    items_[i].SetBounds(bounds);
    OffsetRect(separators_[i], dx, 0);
  }
}
