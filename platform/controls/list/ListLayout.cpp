#include "ListLayout.h"

#include <algorithm>
#include <utility>

TRect ListLayout::ItemRect(int index) const {
  if (columnWidth > 0) {
    const int rows = RowsInColumn();
    return Bounds((index / rows - top_ / rows) * columnWidth, index % rows * itemHeight,
                  columnWidth, itemHeight);
  }
  int y = 0;
  if (ownHeights) {
    const int top = std::min(top_, items->Count());
    for (int i = top; i < index; ++i) y += (*items)[i].height;
    for (int i = index; i < top; ++i) y -= (*items)[i].height;
  } else {
    y = (index - top_) * itemHeight;
  }
  return {-scrolledX_, y, std::max(client.cx, extent - scrolledX_), y + HeightOf(index)};
}

int ListLayout::ItemAt(TPoint point) const {
  if (!PtInRect({0, 0, client.cx, client.cy}, point)) return -1;
  const int index = NearestItem(point);
  return items->Has(index) && PtInRect(ItemRect(index), point) ? index : -1;
}

int ListLayout::NearestItem(TPoint point) const {
  const int last = items->Count() - 1;
  int index = top_;
  if (columnWidth > 0) {
    const int rows = RowsInColumn();
    const int column = point.X < 0 ? -1 : point.X / columnWidth;
    index = (top_ / rows + column) * rows + std::clamp(point.Y / itemHeight, 0, rows - 1);
  } else if (!ownHeights) {
    index = top_ + (point.Y < 0 ? -1 : point.Y / itemHeight);
  } else if (point.Y < 0) {
    --index;
  } else {
    for (int y = 0; index < last && y + (*items)[index].height <= point.Y; ++index)
      y += (*items)[index].height;
  }
  return std::clamp(index, 0, std::max(last, 0));
}

int ListLayout::VisibleFrom(int first) const {
  if (columnWidth > 0) return RowsInColumn() * VisibleColumns();
  if (!ownHeights) return std::max(client.cy / itemHeight, 1);
  int count = 0;
  for (int y = 0; first + count < items->Count(); ++count) {
    y += (*items)[first + count].height;
    if (y > client.cy) break;
  }
  return std::max(count, 1);
}

// The last page is a full one.
int ListLayout::LastTop() const {
  const int count = items->Count();
  if (columnWidth > 0) return std::max(Columns() - VisibleColumns(), 0) * RowsInColumn();
  if (!ownHeights) return std::max(count - VisibleFrom(0), 0);
  int top = count;
  for (int y = 0; top > 0; --top) {
    y += (*items)[top - 1].height;
    if (y > client.cy) break;
  }
  return std::min(top, std::max(count - 1, 0));
}

bool ListLayout::SetTop(int index) {
  if (columnWidth > 0) index -= index % RowsInColumn();
  index = std::clamp(index, 0, LastTop());
  return std::exchange(top_, index) != index;
}

bool ListLayout::SetScrolledX(int value) {
  value = std::clamp(value, 0, std::max(extent - client.cx, 0));
  return std::exchange(scrolledX_, value) != value;
}

bool ListLayout::Show(int index) {
  if (index < top_) return SetTop(index);
  if (columnWidth > 0) {
    const int rows = RowsInColumn();
    const int behind = index / rows - top_ / rows - VisibleColumns() + 1;
    return behind > 0 && SetTop(top_ + behind * rows);
  }
  if (!ownHeights) return index >= top_ + VisibleFrom(0) && SetTop(index - VisibleFrom(0) + 1);
  int top = index;
  for (int y = (*items)[index].height; top > top_; --top) {
    y += (*items)[top - 1].height;
    if (y > client.cy) break;
  }
  return SetTop(top);
}
