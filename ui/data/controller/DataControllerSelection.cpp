// TcxCustomDataController: selected rows and the bookmark.

#include "TcxCustomDataController.h"
#include "TcxDataSummary.h"

int TcxCustomDataController::GetSelectedCount() const {
  if (multiSelect_) return info_.Selection().Count();
  return focusedSelected_ && GetFocusedRowIndex() >= 0 ? 1 : 0;
}

int TcxCustomDataController::GetSelectedRowIndex(int index) const {
  if (index < 0 || index >= GetSelectedCount()) return -1;
  return multiSelect_ ? info_.Selection().At(index).RowIndex : info_.FocusedRowIndex();
}

bool TcxCustomDataController::IsRowSelected(TcxRowIndex row) const {
  if (!multiSelect_) return focusedSelected_ && row >= 0 && row == GetFocusedRowIndex();
  info_.CheckRowIndex(row);
  return info_.Selection().ContainsRow(row);
}

void TcxCustomDataController::ChangeRowSelection(TcxRowIndex row, bool select) {
  if (multiSelect_) info_.ChangeRowSelection(row, select);
}

// The line of an open group that a range passes would take the records beyond the range along.
void TcxCustomDataController::SelectRows(int from, int to) {
  if (!multiSelect_) return;
  if (from > to) std::swap(from, to);
  Updating([&] {
    for (TcxRowIndex row = from; row <= to && !IsDying(); ++row)
      if (from == to || !GetRowInfo(row).Expanded) ChangeRowSelection(row, true);
  });
}

void TcxCustomDataController::SelectAll() {
  if (GetRowCount() > 0) SelectRows(0, GetRowCount() - 1);
}

void TcxCustomDataController::ClearSelection() {
  selectsFocusedIfNone_ = false;
  Updating([this] { info_.Selection().Clear(); });
}

void TcxCustomDataController::SelectFocusedIfNone() {
  selectsFocusedIfNone_ = UpdateCount() > 0;
  if (!selectsFocusedIfNone_ && GetSelectedCount() == 0) SelectFocusedRowOnly();
}

void TcxCustomDataController::SelectFocusedRowOnly() {
  if (!multiSelect_) return;
  Updating([this] {
    ClearSelection();
    if (GetFocusedRowIndex() >= 0) ChangeRowSelection(GetFocusedRowIndex(), true);
  });
}

bool TcxCustomDataController::FocusSelectedRow(int index) {
  const TcxRowIndex row = GetSelectedRowIndex(index);
  if (row < 0) return false;
  SetFocusedRowIndex(row);
  return GetFocusedRowIndex() == row;
}

void TcxCustomDataController::SetSelectionAnchor(TcxRowIndex row) {
  info_.CheckRowIndex(row);
  info_.Selection().SetAnchorRowIndex(row);
}

void TcxCustomDataController::SelectFromAnchor(TcxRowIndex row, bool keep) {
  if (!HasSelectionAnchor()) return;
  Updating([&] {
    if (!keep) ClearSelection();
    SelectRows(GetSelectionAnchorRowIndex(), row);
  });
}

void TcxCustomDataController::SyncSelectionWithFocus() {
  const TcxRowIndex row = GetFocusedRowIndex();
  if (row < 0) return ClearSelection();
  SetSelectionAnchor(row);
  SelectFromAnchor(row, false);
}

void TcxCustomDataController::SetMultiSelect(bool value) {
  if (multiSelect_ == value) return;
  Updating([&] {
    if (!value) ClearSelection();
    multiSelect_ = value;
    focusedSelected_ = true;
    if (GetFocusedRowIndex() >= 0) {
      if (value) ChangeRowSelection(GetFocusedRowIndex(), true);
      Change({ccSelection});
    }
    if (summary_->FollowsSelection()) summary_->NotifyChanged(false);
  });
}

void TcxCustomDataController::SetFocusedSelected(bool value) {
  if (multiSelect_ || focusedSelected_ == value) return;
  focusedSelected_ = value;
  if (GetFocusedRowIndex() < 0) return;
  previousSelection_ = {1, GetFocusedRowIndex()};
  Change({ccSelection});
}

// --- Bookmark

bool TcxCustomDataController::IsBookmarkRow(TcxRowIndex row) const {
  return IsBookmarkAvailable() && GetRowInfo(row).RecordIndex == bookmark_;
}

bool TcxCustomDataController::SetBookmark() {
  if (bookmark_ == GetFocusedRecordIndex()) return false;
  bookmark_ = GetFocusedRecordIndex();
  Change({ccBookmark});
  return true;
}

bool TcxCustomDataController::FocusBookmark() {
  return IsBookmarkAvailable() && SetFocusedRecordIndex(bookmark_);
}

void TcxCustomDataController::ResetBookmark() {
  if (std::exchange(bookmark_, -1) != -1) Change({ccBookmark});
}

void TcxCustomDataController::CheckBookmark() {
  if (IsBookmarkAvailable() && GetRecordListIndex(bookmark_) < 0) ResetBookmark();
}
