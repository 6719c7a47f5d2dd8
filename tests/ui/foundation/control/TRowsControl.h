#pragma once

#include "Keys.h"
#include "TBrush.h"
#include "TFont.h"
#include "TcxControl.h"
#include "TcxControlScrollBar.h"
#include "TcxSizeGrip.h"

// A plain list of many rows that are wider than the control: all that a descendant of TcxControl
// needs to scroll.
class TRowsControl : public TcxControl {
  CLASS(TRowsControl, TcxControl)
 public:
  int rowCount = 100'000;
  int rowWidth = 600;
  int topRow = 0;
  int leftPixel = 0;
  int focusedRow = 0;
  int paintedRows = 0;
  bool keepsBars = false;

  void Create(TComponent* owner) override {
    Inherited::Create(owner);
    SetControlStyle(ControlStyle() + TControlStyle{csOpaque});
    SetBorderStyle(cxcbsDefault);
    SetKeys({wkArrows});
  }

  int RowHeight() { return GetActiveCanvas()->FontLineHeight(Font()) + 4; }
  int VisibleRows() { return std::max(GetClientBounds().Height() / RowHeight(), 1); }
  TRect RowBounds(int row) {
    const TRect client = GetClientBounds();
    return Bounds(client.Left - leftPixel, client.Top + (row - topRow) * RowHeight(),
                  std::max(rowWidth, client.Width() + leftPixel), RowHeight());
  }

  void SetTopRow(int value) {
    value = std::clamp(value, 0, std::max(rowCount - VisibleRows(), 0));
    if (value == topRow) return;
    const int moved = (topRow - value) * RowHeight();
    topRow = value;
    ScrollWindowArea(0, moved, GetClientBounds());
    UpdateScrollBars();
  }
  void SetLeftPixel(int value) {
    value = std::clamp(value, 0, std::max(rowWidth - GetClientBounds().Width(), 0));
    if (value == leftPixel) return;
    const int moved = leftPixel - value;
    leftPixel = value;
    ScrollWindowArea(moved, 0, GetClientBounds());
    UpdateScrollBars();
  }
  void SetFocusedRow(int value) {
    value = std::clamp(value, 0, rowCount - 1);
    if (value == focusedRow) return;
    InvalidateControlRect(RowBounds(focusedRow));
    focusedRow = value;
    if (value < topRow) SetTopRow(value);
    if (value >= topRow + VisibleRows()) SetTopRow(value - VisibleRows() + 1);
    InvalidateControlRect(RowBounds(focusedRow));
  }

 protected:
  void InitScrollBarsParameters() override {
    SetScrollBarInfo(
        sbVertical,
        {.Max = rowCount - 1, .Page = VisibleRows(), .Pos = topRow, .CanHide = !keepsBars});
    SetScrollBarInfo(
        sbHorizontal,
        {.Max = rowWidth - 1, .Step = 8, .Page = GetClientBounds().Width(), .Pos = leftPixel});
  }
  bool IsPixelScrollBar(TScrollBarKind kind) override { return kind == sbHorizontal; }

  void Scroll(TScrollBarKind kind, TScrollCode code, int& position) override {
    const bool vertical = kind == sbVertical;
    const int now = vertical ? topRow : leftPixel;
    const int line = vertical ? 1 : 8;
    const int page = vertical ? VisibleRows() : GetClientBounds().Width();
    int wanted = position;
    if (code == scLineUp) wanted = now - line;
    if (code == scLineDown) wanted = now + line;
    if (code == scPageUp) wanted = now - page;
    if (code == scPageDown) wanted = now + page;
    vertical ? SetTopRow(wanted) : SetLeftPixel(wanted);
    position = vertical ? topRow : leftPixel;
  }

  void KeyDown(std::uint16_t& key, TShiftState shift) override {
    Inherited::KeyDown(key, shift);
    if (key == VK_UP) SetFocusedRow(focusedRow - 1);
    if (key == VK_DOWN) SetFocusedRow(focusedRow + 1);
    if (key == VK_PRIOR) SetFocusedRow(focusedRow - VisibleRows());
    if (key == VK_NEXT) SetFocusedRow(focusedRow + VisibleRows());
    if (key == VK_HOME) SetFocusedRow(0);
    if (key == VK_END) SetFocusedRow(rowCount - 1);
    if (key == VK_LEFT) SetLeftPixel(leftPixel - 8);
    if (key == VK_RIGHT) SetLeftPixel(leftPixel + 8);
  }
  void MouseDown(TMouseButton button, TShiftState shift, int x, int y) override {
    Inherited::MouseDown(button, shift, x, y);
    if (button == mbLeft) SetFocusedRow(topRow + (y - GetClientBounds().Top) / RowHeight());
  }
  void FocusChanged() override {
    Inherited::FocusChanged();
    InvalidateControlRect(RowBounds(focusedRow));
  }
  void FontChanged() override {
    Inherited::FontChanged();
    UpdateScrollBars();
  }

  void Paint() override {
    Inherited::Paint();
    const TRect client = GetClientBounds();
    const int last = std::min(topRow + client.Height() / RowHeight() + 1, rowCount - 1);
    for (int row = topRow; row <= last; ++row)
      if (const TRect bounds = RowBounds(row); Canvas()->IsRectVisible(bounds))
        PaintRow(row, bounds);
    const TRect below{client.Left, RowBounds(last + 1).Top, client.Right, client.Bottom};
    if (!below.IsEmpty()) Canvas()->FillRectWithColor(below, clWindow);
  }
  void PaintRow(int row, TRect bounds) {
    ++paintedRows;
    const bool selected = row == focusedRow;
    Canvas()->FillRectWithColor(bounds, selected ? clHighlight : clWindow);
    Canvas()->CanvasFont()->SetColor(selected ? clHighlightText : clWindowText);
    Canvas()->CanvasBrush()->SetStyle(bsClear);
    for (int column = 0; column < rowWidth; column += 200)
      Canvas()->Canvas()->TextOut(bounds.Left + column + 4, bounds.Top + 2,
                                  "Row " + std::to_string(row + 1));
    if (selected && IsFocused()) Canvas()->DrawFocusFrame(bounds);
  }
};
