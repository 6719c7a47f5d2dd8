#include <algorithm>
#include <optional>

#include "Clipping.h"
#include "PainterDrawing.h"
#include "SharedCanvases.h"
#include "TcxBlobEditProperties.h"
#include "TcxCheckBoxProperties.h"
#include "TcxCustomLookAndFeelPainter.h"
#include "TcxDataSummary.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"
#include "TcxImageProperties.h"
#include "TcxTextEditProperties.h"
#include "TcxTextEditView.h"
#include "WindowRoutines.h"
#include "cxGeometry.h"

// Headers, rows and cells. A cell is painted by its column's editor, without one.

bool TcxGridTableViewInfo::IsMeasured() const {
  return !view_.IsLoading() && looks_.size() == static_cast<std::size_t>(view_.ColumnCount()) &&
         !client_.IsEmpty();
}

bool TcxGridTableViewInfo::IsActive() const {
  return view_.Grid()->IsFocused();
}

bool TcxGridTableViewInfo::IsSelected(TcxRowIndex row) const {
  const TcxGridDataController* data = view_.DataController();
  return data->IsSingleSelect() ? row == data->GetFocusedRowIndex() : data->IsRowSelected(row);
}

TcxGridTableViewInfo::Look TcxGridTableViewInfo::LookOf(TcxRowIndex row, int column) const {
  const Looks& looks = looks_[column];
  if (IsSelected(row)) return IsActive() ? looks.selection : looks.inactive;
  return row % 2 == 0 ? looks.even : looks.odd;
}

TcxGridCellViewInfo* TcxGridTableViewInfo::CellAt(TcxRowIndex row, int column) {
  const int columns = view_.ColumnCount();
  const int shown = (VisibleRowCount() + 1) * columns;
  if (row < topRow_ || column < 0 || column >= columns) return nullptr;
  const auto at = static_cast<std::size_t>((row - topRow_) * columns + column);
  if (cells_.size() != static_cast<std::size_t>(shown)) cells_.resize(shown);
  if (at >= cells_.size()) return nullptr;
  if (!cells_[at]) {
    cells_[at] = MakeOwned<TcxGridCellViewInfo>();
    cells_[at]->Layout = this;
    cells_[at]->Column = view_.Columns(column);
  }
  cells_[at]->Row = row;
  if (!cells_[at]->IsFilled) cells_[at]->Bounds = CellBounds(row, column);
  return cells_[at].get();
}

void TcxGridTableViewInfo::FillCell(TcxGridCellViewInfo& cell, TcxCanvas* canvas) {
  TcxGridDataController* data = view_.DataController();
  if (cell.IsFilled) return;
  const TcxRowInfo row = data->GetRowInfo(cell.Row);
  if (row.RecordIndex < 0) return;  // deleted in an update that is still under way
  const int column = cell.Column->Index();
  // Buttons show where they do something.
  const bool isFocused = cell.Row == data->GetFocusedRowIndex() &&
                         column == view_.Controller().FocusedColumn() && IsActive() &&
                         cell.Column->CanEdit();
  const Look look = LookOf(cell.Row, column);
  TcxCustomEditStyle* style = cell.Column->CellStyle();
  style->SetColor(look.color);
  style->SetTextColor(look.textColor);
  style->SetFont(look.font);
  TcxCustomEditViewData* viewData = cell.Column->ViewData();
  style->LookAndFeel()->SetMasterLookAndFeel(view_.Grid()->LookAndFeel());
  viewData->Enabled = view_.Grid()->Enabled();
  viewData->Focused = isFocused;
  viewData->Selected = IsSelected(cell.Row);
  viewData->Cell = {cell.Column, row.RecordIndex};
  if (!cell.EditInfo) cell.EditInfo.reset(cell.Column->GetProperties()->GetViewInfoClass().New());
  const TPoint mouse = isFocused && cell.State == cxbsHot
                           ? view_.Grid()->ScreenToClient(GetMouseCursorPosition())
                           : TPoint{-1, -1};
  TRect bounds = EditBounds(cell.Row, column);
  // While its buttons are hidden, a number stands below the others.
  if (!isFocused) bounds.Right = std::min(bounds.Right, cell.Bounds.Right - 2);
  viewData->Calculate(canvas, bounds, mouse, cmbNone, {}, cell.EditInfo.get(), false);
  // The row's ground is there already.
  cell.EditInfo->Transparent = true;
  cell.EditInfo->Font = look.font;
  viewData->EditValueToDrawValue(canvas, data->GetShownValue(row.RecordIndex, column),
                                 cell.EditInfo.get());
  cell.IsFilled = true;
}

bool TcxGridTableViewInfo::IsButtonAt(TcxRowIndex row, int column, TPoint point) {
  TcxGridCellViewInfo* cell = CellAt(row, column);
  if (cell) FillCell(*cell, ScreenCanvasInstance());
  return cell && cell->IsFilled && cell->EditInfo->GetPartAt(point) >= 0;
}

bool TcxGridTableViewInfo::GetCutText(TcxRowIndex row, int column, TRect& bounds,
                                      std::string& text) {
  TcxGridCellViewInfo* cell = CellAt(row, column);
  auto* info =
      cell && cell->IsFilled ? Cast<TcxCustomTextEditViewInfo>(cell->EditInfo.get()) : nullptr;
  if (!info) return false;
  text = WholeText(*cell, info->Text);
  bounds = cell->Bounds;
  return text != info->Text || info->IsTextCut();
}

// Of a text of several lines a cell shows the first one.
std::string TcxGridTableViewInfo::WholeText(const TcxGridCellViewInfo& cell,
                                            const std::string& shown) const {
  constexpr std::size_t kMostInHint = 2000;
  auto* properties = Cast<TcxCustomTextEditProperties>(cell.Column->GetProperties());
  if (!properties || !properties->IsMultiLineText()) return shown;
  TcxGridDataController* data = view_.DataController();
  std::string whole =
      data->GetDisplayText(data->GetRowInfo(cell.Row).RecordIndex, cell.Column->Index());
  // The program may show something else.
  if (!whole.starts_with(shown)) return shown;
  if (whole.size() > kMostInHint) whole.replace(kMostInHint, std::string::npos, "...");
  return whole;
}

// --- Painting ---

void TcxGridTableViewInfo::Paint(TcxCanvas* canvas) {
  TRect asked;
  GetClipBox(canvas->CanvasHandle(), asked);
  if (asked.Top < rowsTop_) PaintHeaders(canvas);
  const TRect area = RowsArea();
  const TRect columns{area.Left + indicatorWidth_, area.Top, area.Right, area.Bottom};
  TRect inColumns;
  const bool needsClip = !IntersectRect(inColumns, asked, columns) || inColumns != asked;
  if (!IntersectRect(asked, asked, area)) return;
  std::optional<ScopedClip> clip;
  if (needsClip) {
    clip.emplace(canvas);
    canvas->IntersectClipWithRect(area);
  }
  const int count = view_.DataController()->GetRowCount();
  const int first = topRow_ + (asked.Top - rowsTop_) / rowHeight_;
  const int end = std::min(topRow_ + (asked.Bottom - 1 - rowsTop_) / rowHeight_ + 1, count);
  if (asked.Left < client_.Left + indicatorWidth_)
    for (TcxRowIndex row = first; row < end; ++row) PaintIndicator(canvas, row);
  const TRect below{area.Left, std::max(area.Top, RowBounds(count).Top), area.Right, area.Bottom};
  if (below.Top < asked.Bottom) canvas->FillRectWithColor(below, view_.Grid()->GroundColor());
  if (needsClip) canvas->IntersectClipWithRect(columns);
  for (TcxRowIndex row = first; row < end; ++row) PaintRow(canvas, row, asked);
}

namespace {

bool IsCentered(TcxCustomEditProperties* properties) {
  if (const auto* check = Cast<TcxCustomCheckBoxProperties>(properties))
    return !check->UseAlignmentWhenInplace();
  if (const auto* blob = Cast<TcxCustomBlobEditProperties>(properties))
    return blob->BlobPaintStyle() == TcxBlobPaintStyle::bpsIcon;
  return Is<TcxCustomImageProperties>(properties);
}

TAlignment AlignmentOfHeader(TcxCustomEditProperties* properties) {
  if (IsCentered(properties)) return taCenter;
  const TAlignment alignment = properties->Alignment()->Horz();
  // What shows a number as a picture begins at the left.
  const bool isPicture =
      alignment == taRightJustify && !properties->GetCapabilities().Has(ecTyping);
  return isPicture ? taLeftJustify : alignment;
}

// The mark of a sorted column stands across from the caption, which stays in its place.
TRect CutSortMark(TRect& text, TAlignment alignment, int width) {
  const TRect whole = text;
  if (alignment != taLeftJustify) text.Left = std::min(text.Left + width, text.Right);
  if (alignment != taRightJustify) text.Right = std::max(text.Right - width, text.Left);
  return alignment == taRightJustify ? RectWithWidth(whole, width)
                                     : RectWithRightAndWidth(whole, whole.Right, width);
}

}  // namespace

void TcxGridTableViewInfo::PaintHeaders(TcxCanvas* canvas) {
  const TcxPainterClass painter = view_.Grid()->GetPainter();
  const ScopedClip clip(canvas);
  const auto header = [&](const TRect& bounds, std::string_view caption, TcxBorders neighbors,
                          bool isRightmost, TAlignment alignment = taLeftJustify,
                          TcxDataSortOrder order = soNone) {
    if (bounds.IsEmpty()) return;
    TRect text = painter->HeaderContentBounds(bounds, cxBordersAll);
    // In line with the contents below.
    text.Left = std::max(text.Left, bounds.Left + 3);
    text.Right = std::min(text.Right, bounds.Right - 4);
    TRect mark;
    if (order != soNone) {
      const int width = painter->SortArrowAreaSize().cx;
      canvas->SetCanvasFont(header_.font);
      const int room = text.Width() - canvas->WidthOfText(caption);
      if (room < 0 || room >= width)
        mark = CutSortMark(text, alignment, width);
      else
        order = soNone;  // the caption's last letters tell more
    }
    CellArgs args{.bounds = bounds,
                  .textBounds = text,
                  .text = caption,
                  .font = header_.font,
                  .textColor = header_.textColor,
                  .color = header_.color,
                  .alignHorz = alignment,
                  .endEllipsis = true,
                  .neighbors = neighbors,
                  .isRightmost = isRightmost};
    if (header_.bitmap) args.text = {};
    painter->PaintHeader(canvas, args);
    if (header_.bitmap) {
      // Within the frame that the look has.
      canvas->FillOrTileRect(painter->HeaderContentBounds(bounds, cxBordersAll), header_.bitmap);
      args.text = caption;
      DrawCellText(canvas, args);
    }
    if (order != soNone) painter->PaintSortArrow(canvas, mark, order == soAscending);
  };
  const int count = view_.ColumnCount();
  header({client_.Left, client_.Top, client_.Left + indicatorWidth_, rowsTop_}, {}, {bRight},
         false);
  canvas->IntersectClipWithRect(
      {client_.Left + indicatorWidth_, client_.Top, client_.Right, rowsTop_});
  int right = client_.Left + indicatorWidth_;
  for (int i = 0; i < count; ++i) {
    TRect bounds = ColumnBounds(i);
    bounds.Bottom = rowsTop_;
    right = bounds.Right;
    header(bounds, view_.Columns(i)->Caption(), {bLeft, bRight}, i == count - 1,
           AlignmentOfHeader(view_.Columns(i)->GetProperties()),
           view_.DataController()->GetItemSortOrder(i));
  }
  header({right, client_.Top, client_.Right, rowsTop_}, {}, {bLeft}, true);
}

// As much of it as is asked for.
void TcxGridTableViewInfo::PaintRow(TcxCanvas* canvas, TcxRowIndex row, const TRect& asked) {
  const TRect bounds = RowBounds(row);
  TColor line = view_.OptionsView()->GridLineColor();
  if (line == clDefault) line = cl3DLight;
  int right = client_.Left + indicatorWidth_;
  const bool isGroup = view_.DataController()->IsGroupRow(row);
  if (isGroup) {
    right = std::max(ColumnBounds(view_.ColumnCount() - 1).Right, right);
    PaintGroup(
        canvas, row,
        {client_.Left + indicatorWidth_ - leftPixel_, bounds.Top, right - 1, bounds.Bottom - 1});
    canvas->FillRectWithColor({right - 1, bounds.Top, right, bounds.Bottom}, line);
  } else {
    PaintGround(canvas, row, asked);
  }
  for (int i = 0; i < view_.ColumnCount() && !isGroup; ++i) {
    const TRect cell = CellBounds(row, i);
    right = cell.Right + 1;
    if (cell.Right < asked.Left || cell.Left >= asked.Right) continue;
    PaintCell(canvas, row, i);
    if (cell.Right < asked.Right)
      canvas->FillRectWithColor({cell.Right, bounds.Top, cell.Right + 1, bounds.Bottom}, line);
  }
  if (bounds.Bottom <= asked.Bottom)
    canvas->FillRectWithColor({client_.Left, bounds.Bottom - 1, right, bounds.Bottom}, line);
  if (right < asked.Right)
    canvas->FillRectWithColor({right, bounds.Top, client_.Right, bounds.Bottom},
                              view_.Grid()->GroundColor());
}

std::string TcxGridTableViewInfo::GroupText(TcxRowIndex row) const {
  TcxGridDataController* data = view_.DataController();
  TcxRowInfo group = data->GetRowInfo(row);
  // The first record may be on its way to another group.
  if (data->IsEditing() && data->GetEditingRecordIndex() == group.RecordIndex) {
    std::vector<int> records;
    data->Groups().CollectRecordIndexesOfRow(records, row);
    const auto other =
        std::ranges::find_if(records, [&](int record) { return record != group.RecordIndex; });
    if (other != records.end()) group.RecordIndex = *other;
  }
  int item = -1;
  const std::string value = data->GetRowDisplayText(group, item);
  const std::string sums = data->Summary().GetGroupSummaryText(row);
  return view_.Columns(item)->Caption() + ": " + value + (sums.empty() ? "" : " " + sums);
}

// One text over the whole width, behind the mark that opens and closes it, if that can be done.
void TcxGridTableViewInfo::PaintGroup(TcxCanvas* canvas, TcxRowIndex row, const TRect& bounds) {
  constexpr int kIndent = 14;
  const TcxPainterClass painter = view_.Grid()->GetPainter();
  TcxGridDataController* data = view_.DataController();
  const Look look = IsSelected(row) ? LookOf(row, 0)
                                    : Look{painter->DefaultGroupColor(),
                                           painter->DefaultGroupTextColor(), view_.Grid()->Font()};
  canvas->FillRectWithColor(bounds, look.color);
  TRect text = bounds;
  text.Left += 4 + kIndent * data->GetRowInfo(row).Level;
  if (!data->Options().Has(dcoGroupsAlwaysExpanded)) {
    const ScopedClip clip(canvas);
    const int side = painter->ExpandButtonSide();
    painter->PaintExpandButton(
        canvas, MakeRectFromBounds(text.Left, (text.Top + text.Bottom - side) / 2, side, side),
        data->IsGroupOpen(row));
    text.Left += side + 4;
  }
  canvas->SetCanvasFont(look.font);
  canvas->CanvasFont()->SetColor(look.textColor);
  canvas->CanvasBrush()->SetStyle(bsClear);
  canvas->DrawTextInRect(GroupText(row), text, ctLeft | ctVCenter | ctSingleLine | ctEndEllipsis);
  if (row == data->GetFocusedRowIndex() && IsActive()) PaintFocus(canvas, bounds, look);
}

// Columns with the same ground in one piece.
void TcxGridTableViewInfo::PaintGround(TcxCanvas* canvas, TcxRowIndex row, const TRect& asked) {
  for (int i = 0; i < view_.ColumnCount();) {
    TRect ground = CellBounds(row, i);
    if (ground.Left >= asked.Right) return;
    const Look look = LookOf(row, i);
    const auto isSame = [&look](const Look& other) {
      return other.color == look.color && other.bitmap == look.bitmap;
    };
    while (++i < view_.ColumnCount() && isSame(LookOf(row, i)))
      ground.Right = CellBounds(row, i).Right;
    if (ground.Right <= asked.Left) continue;
    look.bitmap ? TileGround(canvas, ground, look.bitmap)
                : canvas->FillRectWithColor(ground, look.color);
  }
}

// The pattern scrolls with the rows.
void TcxGridTableViewInfo::TileGround(TcxCanvas* canvas, TRect ground, TBitmap* bitmap) const {
  const TPoint corner{ColumnBounds(0).Left, RowBounds(0).Top};
  const TPoint origin = canvas->DCWindowOrigin();
  const ScopeExit back([&] { canvas->SetDCWindowOrigin(origin); });
  canvas->SetDCWindowOrigin(origin - corner);
  OffsetRect(ground, -corner);
  canvas->FillOrTileRect(ground, bitmap);
}

void TcxGridTableViewInfo::PaintIndicator(TcxCanvas* canvas, TcxRowIndex row) {
  if (indicatorWidth_ == 0) return;
  const TcxGridDataController* data = view_.DataController();
  TcxIndicatorKind kind = ikNone;
  if (row == data->GetFocusedRowIndex()) {
    const auto state = data->GetEditState();
    kind = state.Has(desInserting) ? ikInsert : state.Has(desEditing) ? ikEdit : ikArrow;
  }
  TRect bounds = RowBounds(row);
  bounds.Right = bounds.Left + indicatorWidth_;
  view_.Grid()->GetPainter()->PaintIndicatorCell(canvas, bounds, kind, header_.color);
}

void TcxGridTableViewInfo::PaintCell(TcxCanvas* canvas, TcxRowIndex row, int column) {
  TcxGridCellViewInfo* cell = CellAt(row, column);
  if (!cell) return;
  TcxGridEditing& editing = view_.Controller().Editing();
  const bool isFocusedCell = row == view_.DataController()->GetFocusedRowIndex() &&
                             column == view_.Controller().FocusedColumn();
  if (editing.IsOpen() && isFocusedCell) {
    // The editor stands a little inside.
    return canvas->FillRectWithColor(cell->Bounds, clWindow);
  }
  FillCell(*cell, canvas);
  if (cell->IsFilled) cell->EditInfo->PaintOn(canvas);
  if (isFocusedCell && IsActive()) PaintFocus(canvas, cell->Bounds, LookOf(row, column));
}

// The usual frame has the colour of the usual selection.
void TcxGridTableViewInfo::PaintFocus(TcxCanvas* canvas, const TRect& bounds, const Look& look) {
  if (ColorToRGB(look.color) == ColorToRGB(clHighlight))
    canvas->FillBorderStrips(RectInflatedBy(bounds, -1, -1), look.textColor);
  else
    view_.Grid()->GetPainter()->PaintButtonFocus(canvas, bounds, cxbsNormal);
}
