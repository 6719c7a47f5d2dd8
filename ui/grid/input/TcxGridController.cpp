#include "TcxGridController.h"

#include "Clipboard.h"
#include "InputRoutines.h"
#include "Keys.h"
#include "MessageBox.h"
#include "NavigatorStrings.h"
#include "TcxCustomDropDownEdit.h"
#include "TcxGrid.h"
#include "TcxGridColumn.h"
#include "TcxGridTableView.h"

void TcxGridController::Start() {
  editing_.reset(New<TcxGridEditing>(&TcxGridEditing::CreateForView, &view_));
}

int TcxGridController::FocusedRow() const {
  return view_.DataController()->GetFocusedRowIndex();
}

// --- The focused cell ---

int TcxGridController::NextColumn(int from, int direction) {
  for (int i = from + direction; i >= 0 && i < view_.ColumnCount(); i += direction)
    if (view_.Columns(i)->CanFocus()) return i;
  return -1;
}

int TcxGridController::FocusedColumn() {
  if (editing_ && editing_->IsOpen()) return editing_->Column()->Index();
  if (focusedColumn_ < 0 || focusedColumn_ >= view_.ColumnCount() ||
      !view_.Columns(focusedColumn_)->CanFocus())
    focusedColumn_ = NextColumn(-1, +1);
  return focusedColumn_;
}

void TcxGridController::ColumnRemoved(int index) {
  if (index < focusedColumn_) --focusedColumn_;
}

bool TcxGridController::MoveToRow(int row) {
  TcxGridDataController* data = view_.DataController();
  const int count = data->GetRowCount();
  if (count == 0) return false;
  data->SetFocusedRowIndex(std::clamp(row, 0, count - 1));
  return !view_.IsDying();
}

bool TcxGridController::FocusCell(int row, int column) {
  const Alive alive(&view_);
  editing_->Finish();
  if (!alive) return false;
  if (const int former = FocusedRow(); row != former) {
    const int count = view_.DataController()->GetRecordCount();
    if (!MoveToRow(row)) return false;
    // An empty new record goes when it is left, and the row may be called as that was.
    if (FocusedRow() == former && view_.DataController()->GetRecordCount() == count) return false;
  }
  if (!view_.Grid()) return false;  // freed by who heard of it
  if (column < 0 || column >= view_.ColumnCount()) return true;
  view_.ViewInfo().MakeColumnVisible(column);
  if (column == FocusedColumn()) return true;
  view_.ViewInfo().InvalidateCell(FocusedRow(), focusedColumn_);
  focusedColumn_ = column;
  view_.ViewInfo().InvalidateCell(FocusedRow(), column);
  return true;
}

void TcxGridController::MoveColumn(int direction) {
  if (const int next = NextColumn(FocusedColumn(), direction); next >= 0) FocusColumn(next);
}

bool TcxGridController::FindNextCell(bool forward, int& row, int& column) {
  const int direction = forward ? 1 : -1;
  row = FocusedRow();
  column = NextColumn(FocusedColumn(), direction);
  if (column >= 0) return true;
  row += direction;
  column = NextColumn(forward ? -1 : view_.ColumnCount(), direction);
  return row >= 0 && row < view_.DataController()->GetRowCount();
}

void TcxGridController::FocusNextCell(bool forward) {
  int row, column;
  if (FindNextCell(forward, row, column)) FocusCell(row, column);
}

// --- Keys ---

bool TcxGridController::WantsKey(std::uint16_t key) {
  if (key == VK_ESCAPE) return view_.DataController()->IsEditing();
  if (key == VK_TAB) return WalksByTab();
  if (key != VK_RETURN || FocusedRow() < 0) return false;
  const int column = FocusedColumn();
  return view_.OptionsBehavior()->GoToNextCellOnEnter() ||
         (column >= 0 && view_.Columns(column)->CanEdit());
}

// Through a record that is being filled in; else Tab leaves the list.
bool TcxGridController::WalksByTab() {
  if (!view_.DataController()->IsEditing() || FocusedRow() < 0 || GetKeyState(VK_CONTROL) < 0)
    return false;
  int row, column;
  return FindNextCell(GetKeyState(VK_SHIFT) >= 0, row, column);
}

void TcxGridController::KeyDown(std::uint16_t& key, TShiftState shift) {
  const MessageScope scope;
  const int page = std::max(view_.ViewInfo().VisibleRowCount() - 1, 1);
  const bool control = shift.Has(ssCtrl);
  const std::uint16_t pressed = std::exchange(key, std::uint16_t{0});
  const bool isForms = pressed == VK_RETURN || pressed == VK_ESCAPE || pressed == VK_TAB;
  if (isForms && !WantsKey(pressed)) {
    key = pressed;
    return;
  }
  if (IsDropDownKey(pressed, shift) && editing_->OpenDropDown()) return;
  switch (pressed) {
    case VK_UP:
      return void(MoveToRow(FocusedRow() - 1));
    case VK_DOWN:
      return void(MoveToRow(FocusedRow() + 1));
    case VK_PRIOR:
      return void(MoveToRow(FocusedRow() - page));
    case VK_NEXT:
      return void(MoveToRow(FocusedRow() + page));
    case VK_LEFT:
      return MoveColumn(-1);
    case VK_RIGHT:
      return MoveColumn(+1);
    case VK_HOME:
      if (control) return void(MoveToRow(0));
      return void(FocusColumn(NextColumn(-1, +1)));
    case VK_END:
      if (control) return void(MoveToRow(view_.DataController()->GetRowCount() - 1));
      return void(FocusColumn(NextColumn(view_.ColumnCount(), -1)));
    case VK_RETURN:
      if (view_.OptionsBehavior()->GoToNextCellOnEnter()) return FocusNextCell(!shift.Has(ssShift));
      return editing_->Open();
    case VK_TAB:
      return FocusNextCell(!shift.Has(ssShift));
    case VK_F2:
      return editing_->Open();
    case VK_ESCAPE:
      return CancelRecord();
    case VK_INSERT:
      if (control || shift.Has(ssShift) || !view_.OptionsData()->Inserting()) break;
      return view_.DataController()->Insert();
    case VK_DELETE:
      if (!control || !view_.OptionsData()->Deleting()) break;
      return DeleteRecord();
    default:
      break;
  }
  key = pressed;
}

void TcxGridController::KeyPress(char& key) {
  constexpr char kCopy = 3, kPaste = 22, kUndo = 26;
  const int column = FocusedColumn();
  if (column < 0 || FocusedRow() < 0) return;
  if (key == kUndo) return editing_->UndoLast();
  if (key == kCopy) return CopyCell(column);
  if (!IsTextChar(key) && key != kPaste) return;
  TcxCustomEditProperties* properties = view_.Columns(column)->GetProperties();
  if (!properties->GetCapabilities().Has(ecTyping) && !properties->IsActivationKey(key)) return;
  editing_->OpenByKey(std::exchange(key, '\0'));
}

void TcxGridController::CopyCell(int column) {
  TcxGridDataController* data = view_.DataController();
  const std::string text = data->GetDisplayText(data->GetFocusedRecordIndex(), column);
  if (!text.empty()) SetClipboardText(text);
}

namespace {

bool ConfirmDeletingRecord() {
  return MessageDlg(ResourceStringText(cxNavigator_DeleteRecordQuestion), mtConfirmation,
                    mbOKCancel, 0) == mrOk;
}

}  // namespace

void TcxGridController::DeleteRecord() {
  if (FocusedRow() < 0) return;
  if (view_.OptionsData()->DeletingConfirmation() && !ConfirmDeletingRecord()) return;
  if (!view_.IsDying()) view_.DataController()->DeleteFocused();
}

// Takes back what is not posted of the record.
void TcxGridController::CancelRecord() {
  if (view_.DataController()->IsEditing()) view_.DataController()->Cancel();
}

void TcxGridController::CancelEdit() {
  editing_->Cancel();
  // A value that was refused may be stored already.
  if (!view_.IsDying() && view_.DataController()->IsImmediatePost()) CancelRecord();
}

// --- Mouse ---

void TcxGridController::PressComes(TPoint point) {
  press_ = {};
  press_.hit = view_.ViewInfo().HitTest(point);
  const TcxGridHit& hit = press_.hit;
  if (hit.row < 0) return;
  press_.record = view_.DataController()->GetRowInfo(hit.row).RecordIndex;
  if (hit.part != TcxGridPart::Cell) return;
  press_.cell = view_.ViewInfo().CellBounds(hit.row, hit.column);
  press_.isOnFocusedCell =
      view_.Grid()->IsFocused() && hit.row == FocusedRow() && hit.column == FocusedColumn();
}

void TcxGridController::MouseDown(TMouseButton button, TShiftState shift, TPoint point) {
  const Press press = std::exchange(press_, {});
  // The middle button scrolls.
  if (button == mbMiddle || press.record < 0 ||
      press.record >= view_.DataController()->GetRecordCount())
    return editing_->Finish();
  int row = view_.DataController()->GetRowIndexByRecordIndex(press.record, false);
  const int column = press.hit.part == TcxGridPart::Cell ? press.hit.column : -1;
  const bool isCell =
      column >= 0 && column < view_.ColumnCount() && view_.Columns(column)->CanFocus();
  if (row < 0 || !FocusCell(row, isCell ? column : -1) || view_.IsDying()) return;
  if (!isCell || button != mbLeft || FocusedColumn() != column) return;
  if (!press.isOnFocusedCell && !view_.OptionsBehavior()->ImmediateEditor()) return;
  // It has moved if it was half in view.
  row = FocusedRow();
  const TRect cell = view_.ViewInfo().CellBounds(row, column);
  editing_->OpenByMouse(
      shift, {point.X + cell.Left - press.cell.Left, point.Y + cell.Top - press.cell.Top});
}

void TcxGridController::MouseMove(TPoint point) {
  const TcxGridHit hit = view_.ViewInfo().HitTest(point);
  // Only the focused cell shows its buttons, so it alone lights up.
  const bool isFocused =
      hit.part == TcxGridPart::Cell && hit.row == FocusedRow() && hit.column == FocusedColumn();
  TcxGridCellViewInfo* cell = isFocused ? view_.ViewInfo().CellAt(hit.row, hit.column) : nullptr;
  TrackCell(cell);
  if (cell) cell->MouseMoved(point);
}

void TcxGridController::MouseLeave() {
  TrackCell(nullptr);
}

void TcxGridController::TrackCell(TcxGridCellViewInfo* cell) {
  if (hotCell_ == cell) return;
  if (hotCell_) hotCell_->SetState(cxbsNormal);
  hotCell_ = cell;
  if (cell) cell->SetState(cxbsHot);
}
