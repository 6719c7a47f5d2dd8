#pragma once

#include <functional>
#include <vector>

#include "TcxGridCellViewInfo.h"
#include "TcxSortingFieldList.h"

class TcxCanvas;
class TcxGridTableView;

enum class TcxGridPart : std::uint8_t { None, Header, ColumnBorder, Indicator, Group, Cell };

// What is at a point.
struct TcxGridHit {
  TcxGridPart part = TcxGridPart::None;
  TcxRowIndex row;
  int column = -1;  // of a column's border: the one to its left
};

// Where columns, rows and cells are. Painting reads nothing else. Rows are found by reckoning, and
// nothing exists for a record that cannot be seen.
class TcxGridTableViewInfo {
 public:
  explicit TcxGridTableViewInfo(TcxGridTableView& view) : view_(view) {}

  // Measures fonts and shares the width among the columns; all cells are filled anew.
  void Calculate();
  // While the view is locked the cells stay as they were.
  bool IsMeasured() const;
  void Paint(TcxCanvas* canvas);

  TRect Client() const { return client_; }
  TRect RowsArea() const { return {client_.Left, rowsTop_, client_.Right, client_.Bottom}; }
  int RowHeight() const { return rowHeight_; }  // with the line below
  int IndicatorWidth() const { return indicatorWidth_; }
  int VisibleRowCount() const;           // those that fit whole
  int ContentWidth() const;              // of all columns
  TRect ColumnBounds(int column) const;  // the whole height
  TRect RowBounds(TcxRowIndex row) const;
  TRect CellBounds(TcxRowIndex row, int column) const;  // without the lines
  // Where the cell's editor stands: its text is where the painted one was.
  TRect EditBounds(TcxRowIndex row, int column);
  TcxGridHit HitTest(TPoint point) const;

  // --- Scrolling ---
  TcxRowIndex TopRow() const { return topRow_; }
  int LimitTopRow(int value) const;
  void SetTopRow(int value);
  int LeftPixel() const { return leftPixel_; }
  int LimitLeftPixel(int value) const;
  void SetLeftPixel(int value);
  void MakeRowVisible(TcxRowIndex row);
  void RecordsMoved(const std::function<int(int)>& newIndex);
  void MakeColumnVisible(int column);
  void MakeCellVisible(TcxRowIndex row, int column);
  bool IsRowInView(TcxRowIndex row) const {
    return row >= topRow_ && row < topRow_ + VisibleRowCount();
  }
  bool IsCellInView(TcxRowIndex row,
                    int column) const;  // the whole row, and where the column begins

  // --- What has changed ---
  void InvalidateRow(TcxRowIndex row);
  // The selected rows and the focused one: they show whether the focus is here.
  void InvalidateSelection();
  // If it can be seen; without a column the whole record.
  void InvalidateRecord(TcxRecordIndex record, int column);
  void InvalidateCell(TcxRowIndex row, int column);
  void InvalidateAll();
  void DropCells();
  // Whether a changed value has moved, added or hidden rows. Then all is laid out anew.
  bool HaveRowsMoved() const;
  void InvalidateIndicator(TcxRowIndex row);

  // --- Cells ---
  // Nil when it cannot be seen.
  TcxGridCellViewInfo* CellAt(TcxRowIndex row, int column);
  // A button of its editor, if it is shown now.
  bool IsButtonAt(TcxRowIndex row, int column, TPoint point);
  std::string GroupText(TcxRowIndex row) const;  // "Band: Ku"
  // The whole text of a cell in which it has no room.
  bool GetCutText(TcxRowIndex row, int column, TRect& cell, std::string& text);
  struct Look {
    TColor color;
    TColor textColor;
    TFont* font;
    TBitmap* bitmap = nullptr;  // tiles the ground instead of the colour
  };
  Look LookOf(TcxRowIndex row, int column) const;
  bool IsActive() const;  // the grid or its editor has the focus
  bool IsSelected(TcxRowIndex row) const;

 private:
  struct Looks {
    Look even, odd, selection, inactive;
  };
  struct Rows {
    int count = 0;
    std::vector<int> visibleRecords;
    std::vector<TcxDataSortOrder> orders;  // of the columns
  };
  Rows ShownRows() const;
  void KeepInPlace();
  std::vector<TcxDataSortOrder> Orders() const;
  void CalculateLooks();
  void ShowDisabled();
  void CalculateColumns();
  void Refill(std::size_t first, std::size_t count);
  void FillCell(TcxGridCellViewInfo& cell, TcxCanvas* canvas);
  std::string WholeText(const TcxGridCellViewInfo& cell, const std::string& shown) const;
  void PaintHeaders(TcxCanvas* canvas);
  void PaintRow(TcxCanvas* canvas, TcxRowIndex row, const TRect& asked);
  void PaintGroup(TcxCanvas* canvas, TcxRowIndex row, const TRect& bounds);
  void PaintGround(TcxCanvas* canvas, TcxRowIndex row, const TRect& asked);
  void TileGround(TcxCanvas* canvas, TRect ground, TBitmap* bitmap) const;
  void PaintIndicator(TcxCanvas* canvas, TcxRowIndex row);
  void PaintCell(TcxCanvas* canvas, TcxRowIndex row, int column);
  void PaintFocus(TcxCanvas* canvas, const TRect& bounds, const Look& look);

  TcxGridTableView& view_;
  TRect client_;
  int headerHeight_ = 0;
  int rowsTop_ = 0;
  int rowHeight_ = 1;
  int indicatorWidth_ = 0;
  TcxRowIndex topRow_ = 0;
  int leftPixel_ = 0;
  int lastLine_ = 0;  // out of sight behind the columns
  Rows rows_;
  std::vector<Looks> looks_;  // one for each column
  Look header_{};
  // Cells of the rows from topRow_ on, row by row.
  std::vector<Owned<TcxGridCellViewInfo>> cells_;
};
