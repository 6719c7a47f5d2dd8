#pragma once

#include "ListItems.h"
#include "Rect.h"

// Where the items of a list box stand in its client area: one below the other, or in columns.
class ListLayout {
 public:
  explicit ListLayout(const ListItems* of) : items(of) {}

  // --- Settings ---
  const ListItems* items;
  TSize client;
  int itemHeight = 1;
  bool ownHeights = false;
  int columnWidth = 0;  // of several columns
  int extent = 0;       // how far the texts reach to the right

  int HeightOf(int index) const { return ownHeights ? (*items)[index].height : itemHeight; }
  TRect ItemRect(int index) const;
  // -1 where there is none.
  int ItemAt(TPoint point) const;
  int NearestItem(TPoint point) const;

  // --- What is in view ---
  int Top() const { return top_; }
  int ScrolledX() const { return scrolledX_; }
  bool SetTop(int index);
  bool SetScrolledX(int value);
  bool Show(int index);  // with the least movement
  // Whole ones below `first`, at least one.
  int VisibleFrom(int first) const;
  int RowsInColumn() const { return std::max(client.cy / itemHeight, 1); }
  int Columns() const { return (items->Count() + RowsInColumn() - 1) / RowsInColumn(); }
  int VisibleColumns() const { return std::max(client.cx / columnWidth, 1); }

 private:
  int LastTop() const;

  int top_ = 0;
  int scrolledX_ = 0;
};
