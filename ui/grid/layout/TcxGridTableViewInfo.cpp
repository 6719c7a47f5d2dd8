#include "TcxGridTableViewInfo.h"

#include <algorithm>
#include <cmath>

#include "TcxAutoWidthObject.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"
#include "TcxTextEditView.h"
#include "TextMeasuring.h"

// Places and scrolling. GridPainting.cpp paints.

namespace {

constexpr int kBorderReach = 4;  // of the mouse, to each side of a column's border

// White or black, whichever is easier to read.
TColor ReadableOn(TColor color) {
  const COLORREF rgb = ColorToRGB(color);
  const auto channel = [&](int shift) {
    const double c = (rgb >> shift & 0xFF) / 255.0;
    return c <= 0.03928 ? c / 12.92 : std::pow((c + 0.055) / 1.055, 2.4);
  };
  const double light = 0.2126 * channel(0) + 0.7152 * channel(8) + 0.0722 * channel(16);
  return light > 0.179 ? clWindowText : clWhite;
}

TcxGridTableViewInfo::Look LookFrom(TcxGridTableViewStyles* styles, int index) {
  const TcxViewParameters params = styles->GetViewParameters(index, nullptr);
  const TcxStyle* style = styles->GetIndexedStyle(index);
  const bool needsText =
      IsStyleValueAssigned(style, svColor) && !IsStyleValueAssigned(style, svTextColor);
  return {params.Color, needsText ? ReadableOn(params.Color) : params.TextColor, params.Font,
          params.Bitmap};
}

}  // namespace

// --- Measuring ---

void TcxGridTableViewInfo::CalculateLooks() {
  TcxGridTableViewStyles* styles = view_.Styles();
  header_ = LookFrom(styles, gsHeader);
  const Looks all{LookFrom(styles, gsContentEven), LookFrom(styles, gsContentOdd),
                  LookFrom(styles, gsSelection), LookFrom(styles, gsInactive)};
  looks_.assign(view_.ColumnCount(), all);
  int textHeight = 0;
  for (int i = 0; i < view_.ColumnCount(); ++i) {
    Looks& looks = looks_[i];
    if (const TcxStyle* own = view_.Columns(i)->Styles()->GetIndexedStyle(0)) {
      for (Look* look : {&looks.even, &looks.odd}) {
        if (IsStyleValueAssigned(own, svColor)) {
          look->color = own->Color();
          look->textColor = ReadableOn(own->Color());
        }
        if (IsStyleValueAssigned(own, svTextColor)) look->textColor = own->TextColor();
        if (IsStyleValueAssigned(own, svBitmap)) look->bitmap = own->Bitmap();
      }
      // The column's, unless the selection sets one.
      if (IsStyleValueAssigned(own, svFont)) {
        looks.even.font = looks.odd.font = own->Font();
        if (!IsStyleValueAssigned(styles->GetIndexedStyle(gsSelection), svFont))
          looks.selection.font = own->Font();
        if (!IsStyleValueAssigned(styles->GetIndexedStyle(gsInactive), svFont))
          looks.inactive.font = own->Font();
      }
    }
    for (const Look* look : {&looks.even, &looks.odd, &looks.selection})
      textHeight = std::max(textHeight, TextHeightWithFont(look->font, "Zg"));
  }
  if (!view_.Grid()->Enabled()) ShowDisabled();
  if (textHeight == 0) textHeight = TextHeightWithFont(view_.Grid()->Font(), "Zg");
  rowHeight_ = textHeight + 4;
}

// As all lists are then: grey letters on a grey ground.
void TcxGridTableViewInfo::ShowDisabled() {
  header_.textColor = clGrayText;
  for (Looks& looks : looks_)
    for (Look* look : {&looks.even, &looks.odd, &looks.selection, &looks.inactive}) {
      look->color = view_.Grid()->GroundColor();
      look->textColor = clGrayText;
      look->bitmap = nullptr;
    }
}

void TcxGridTableViewInfo::CalculateColumns() {
  const int count = view_.ColumnCount();
  const int room = std::max(client_.Width() - indicatorWidth_, 0);
  const bool isShared = view_.OptionsView()->ColumnAutoWidth() && room > 0;
  // Where columns fill the grid, its frame ends the last one.
  lastLine_ = isShared && count > 0 ? 1 : 0;
  TcxAutoWidthObject share(count);
  share.AvailableWidth = room + lastLine_;
  for (int i = 0; i < count; ++i) {
    TcxAutoWidthItem& item = share.NewItem();
    item.MinWidth = 20;
    item.Width = view_.Columns(i)->Width();
    item.Fixed = view_.Columns(i)->IsHidden();
  }
  if (isShared) share.DistributeWidths();
  for (int i = 0; i < count; ++i)
    view_.Columns(i)->ShownWidth =
        isShared ? share.ItemAt(i).ComputedWidth : view_.Columns(i)->Width();
}

void TcxGridTableViewInfo::Calculate() {
  TcxGrid* grid = view_.Grid();
  DropCells();
  CalculateLooks();
  client_ = grid->GetClientBounds();
  indicatorWidth_ = view_.OptionsView()->Indicator() ? 14 : 0;
  headerHeight_ = grid->GetPainter()->HeaderHeightForText(TextHeightWithFont(header_.font, "Zg"));
  rowsTop_ = std::min(client_.Top + headerHeight_, client_.Bottom);
  CalculateColumns();
  KeepInPlace();
  topRow_ = LimitTopRow(topRow_);
  rows_ = ShownRows();
  leftPixel_ = LimitLeftPixel(leftPixel_);
}

void TcxGridTableViewInfo::RecordsMoved(const std::function<int(int)>& newIndex) {
  for (int& record : rows_.visibleRecords)
    if (record >= 0) record = newIndex(record);
}

// Who reads on in a list does so when rows come or go above: most of what he sees stays there.
void TcxGridTableViewInfo::KeepInPlace() {
  TcxGridDataController* data = view_.DataController();
  if (topRow_ == 0) return;
  std::vector<int> tops;
  int place = 0;
  for (const int record : rows_.visibleRecords) {
    const int row = record < 0 ? -1 : int{data->GetRowIndexByRecordIndex(record, false)};
    if (row >= 0) tops.push_back(row - place);
    ++place;
  }
  std::ranges::sort(tops);
  const int top = tops.empty() ? -1 : tops[tops.size() / 2];
  if (2 * std::ranges::count(tops, top) > std::ssize(tops)) topRow_ = top;
}

TcxGridTableViewInfo::Rows TcxGridTableViewInfo::ShownRows() const {
  const TcxGridDataController* data = view_.DataController();
  Rows rows{data->GetRowCount(), {}, Orders()};
  const int last = std::min(topRow_ + VisibleRowCount(), rows.count - 1);
  for (TcxRowIndex row = topRow_; row <= last; ++row)
    rows.visibleRecords.push_back(data->GetRowInfo(row).RecordIndex);
  return rows;
}

std::vector<TcxDataSortOrder> TcxGridTableViewInfo::Orders() const {
  std::vector<TcxDataSortOrder> orders;
  for (int i = 0; i < view_.DataController()->GetItemCount(); ++i)
    orders.push_back(view_.DataController()->GetItemSortOrder(i));
  return orders;
}

bool TcxGridTableViewInfo::HaveRowsMoved() const {
  TcxGridDataController* data = view_.DataController();
  if (data->Groups().GetLevelCount() > 0) return true;  // a group shows values, too
  if (data->GetRowCount() != rows_.count || Orders() != rows_.orders) return true;
  int row = topRow_;
  return std::ranges::any_of(rows_.visibleRecords, [&](int record) {
    return data->GetRowInfo(row++).RecordIndex != record;
  });
}

int TcxGridTableViewInfo::VisibleRowCount() const {
  return std::max((client_.Bottom - rowsTop_) / rowHeight_, 1);
}

int TcxGridTableViewInfo::ContentWidth() const {
  int width = -lastLine_;
  for (int i = 0; i < view_.ColumnCount(); ++i) width += view_.Columns(i)->ShownWidth;
  return width;
}

// --- Places ---

TRect TcxGridTableViewInfo::ColumnBounds(int column) const {
  int left = client_.Left + indicatorWidth_ - leftPixel_;
  for (int i = 0; i < column; ++i) left += view_.Columns(i)->ShownWidth;
  return {left, client_.Top, left + view_.Columns(column)->ShownWidth, client_.Bottom};
}

TRect TcxGridTableViewInfo::RowBounds(TcxRowIndex row) const {
  const int top = rowsTop_ + (row - topRow_) * rowHeight_;
  return {client_.Left, top, client_.Right, top + rowHeight_};
}

TRect TcxGridTableViewInfo::CellBounds(TcxRowIndex row, int column) const {
  const TRect across = ColumnBounds(column);
  const TRect along = RowBounds(row);
  return {across.Left, along.Top, across.Right - 1, along.Bottom - 1};
}

TRect TcxGridTableViewInfo::EditBounds(TcxRowIndex row, int column) {
  TRect bounds = CellBounds(row, column);
  bounds.Left += 2;
  if (view_.Columns(column)->GetProperties()->Buttons()->VisibleCount() == 0) bounds.Right -= 2;
  return bounds;
}

TcxGridHit TcxGridTableViewInfo::HitTest(TPoint point) const {
  if (!PtInRect(client_, point)) return {};
  const bool isHeader = point.Y < rowsTop_;
  TcxGridHit hit;
  if (!isHeader) {
    hit.row = topRow_ + (point.Y - rowsTop_) / rowHeight_;
    if (hit.row >= view_.DataController()->GetRowCount()) return {};
  }
  if (point.X < client_.Left + indicatorWidth_) {
    if (isHeader) return {};  // a header is a column's
    hit.part = TcxGridPart::Indicator;
    return hit;
  }
  if (view_.DataController()->IsGroupRow(hit.row)) {
    hit.part = TcxGridPart::Group;
    return hit;
  }
  const int count = view_.ColumnCount();
  if (isHeader) {
    // With shared widths the last border in sight stays.
    int sized = count;
    if (view_.OptionsView()->ColumnAutoWidth())
      while (sized > 0 && view_.Columns(--sized)->IsHidden()) continue;
    for (int i = sized; i-- > 0;) {
      const TRect bounds = ColumnBounds(i);
      const bool isHidden = bounds.Width() == 0;
      if (!isHidden && std::abs(point.X - bounds.Right) <= kBorderReach)
        return {TcxGridPart::ColumnBorder, -1, i};
    }
  }
  for (int i = 0; i < count; ++i) {
    const TRect bounds = ColumnBounds(i);
    if (point.X < bounds.Left || point.X >= bounds.Right) continue;
    hit.column = i;
    hit.part = isHeader ? TcxGridPart::Header : TcxGridPart::Cell;
    return hit;
  }
  if (isHeader) return {};
  hit.part = TcxGridPart::Indicator;  // behind the last column: the row alone
  return hit;
}

// --- Scrolling ---

int TcxGridTableViewInfo::LimitTopRow(int value) const {
  return std::clamp(value, 0,
                    std::max(view_.DataController()->GetRowCount() - VisibleRowCount(), 0));
}

int TcxGridTableViewInfo::LimitLeftPixel(int value) const {
  return std::clamp(value, 0, std::max(ContentWidth() + indicatorWidth_ - client_.Width(), 0));
}

void TcxGridTableViewInfo::SetTopRow(int value) {
  value = LimitTopRow(value);
  if (value == topRow_) return;
  const int distance = value - topRow_;
  const int moved = -distance * rowHeight_;
  topRow_ = value;
  rows_ = ShownRows();
  // Cells that stay in view move along.
  const auto columns = static_cast<std::size_t>(std::max(view_.ColumnCount(), 1));
  const std::size_t shift = std::min(std::abs(distance) * columns, cells_.size());
  if (distance > 0)
    std::rotate(cells_.begin(), cells_.begin() + static_cast<std::ptrdiff_t>(shift), cells_.end());
  else
    std::rotate(cells_.begin(), cells_.end() - static_cast<std::ptrdiff_t>(shift), cells_.end());
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    const bool isNew = distance > 0 ? i >= cells_.size() - shift : i < shift;
    if (!cells_[i]) continue;
    if (isNew) {
      cells_[i]->Reuse();
      continue;
    }
    OffsetRect(cells_[i]->Bounds, 0, moved);
    if (cells_[i]->IsFilled) cells_[i]->EditInfo->ShiftBy(0, moved);
  }
  view_.Grid()->ScrollWindowArea(0, moved, RowsArea());
  view_.Grid()->UpdateScrollBars();
  view_.Controller().Editing().Place();
}

void TcxGridTableViewInfo::SetLeftPixel(int value) {
  value = LimitLeftPixel(value);
  if (value == leftPixel_) return;
  const int moved = leftPixel_ - value;
  leftPixel_ = value;
  DropCells();
  TRect area = client_;
  area.Left += indicatorWidth_;
  view_.Grid()->ScrollWindowArea(moved, 0, area);
  view_.Grid()->UpdateScrollBars();
  view_.Controller().Editing().Place();
}

void TcxGridTableViewInfo::MakeRowVisible(TcxRowIndex row) {
  if (row < 0) return;
  if (row < topRow_) SetTopRow(row);
  if (row >= topRow_ + VisibleRowCount()) SetTopRow(row - VisibleRowCount() + 1);
}

void TcxGridTableViewInfo::MakeColumnVisible(int column) {
  const TRect bounds = ColumnBounds(column);
  const int left = client_.Left + indicatorWidth_;
  if (bounds.Right > client_.Right)
    SetLeftPixel(leftPixel_ + std::min(bounds.Right - client_.Right, bounds.Left - left));
  if (ColumnBounds(column).Left < left)
    SetLeftPixel(leftPixel_ - (left - ColumnBounds(column).Left));
}

void TcxGridTableViewInfo::MakeCellVisible(TcxRowIndex row, int column) {
  MakeRowVisible(row);
  MakeColumnVisible(column);
}

bool TcxGridTableViewInfo::IsCellInView(TcxRowIndex row, int column) const {
  const int left = ColumnBounds(column).Left;
  return IsRowInView(row) && left >= client_.Left + indicatorWidth_ && left < client_.Right;
}

// --- What has changed ---

void TcxGridTableViewInfo::DropCells() {
  cells_.clear();
}

void TcxGridTableViewInfo::Refill(std::size_t first, std::size_t count) {
  for (std::size_t i = first; i < std::min(first + count, cells_.size()); ++i)
    if (cells_[i]) cells_[i]->IsFilled = false;
}

void TcxGridTableViewInfo::InvalidateRow(TcxRowIndex row) {
  if (row < topRow_ || !view_.Grid()) return;
  const auto columns = static_cast<std::size_t>(view_.ColumnCount());
  Refill((row - topRow_) * columns, columns);
  view_.Grid()->InvalidateControlRect(RowBounds(row));
}

void TcxGridTableViewInfo::InvalidateSelection() {
  const TcxGridDataController* data = view_.DataController();
  InvalidateRow(data->GetFocusedRowIndex());
  const int end = std::min(topRow_ + VisibleRowCount() + 1, data->GetRowCount());
  for (TcxRowIndex row = topRow_; row < end && !data->IsSingleSelect(); ++row)
    if (IsSelected(row)) InvalidateRow(row);
}

void TcxGridTableViewInfo::InvalidateRecord(TcxRecordIndex record, int column) {
  const auto& visible = rows_.visibleRecords;
  const auto found = std::ranges::find(visible, int{record});
  if (found == visible.end()) return;
  const TcxRowIndex row = topRow_ + static_cast<int>(found - visible.begin());
  column < 0 ? InvalidateRow(row) : InvalidateCell(row, column);
}

void TcxGridTableViewInfo::InvalidateCell(TcxRowIndex row, int column) {
  if (row < topRow_ || column < 0 || column >= view_.ColumnCount() || !view_.Grid()) return;
  Refill((row - topRow_) * view_.ColumnCount() + column, 1);
  view_.Grid()->InvalidateControlRect(CellBounds(row, column));
}

void TcxGridTableViewInfo::InvalidateIndicator(TcxRowIndex row) {
  if (row < topRow_ || !view_.Grid()) return;
  TRect bounds = RowBounds(row);
  bounds.Right = bounds.Left + indicatorWidth_;
  view_.Grid()->InvalidateControlRect(bounds);
}

void TcxGridTableViewInfo::InvalidateAll() {
  DropCells();
  if (view_.Grid()) view_.Grid()->InvalidateControlRect(client_);
}
