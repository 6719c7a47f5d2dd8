#include "TcxDataControllerSearch.h"

#include "DataRoutines.h"
#include "TcxCustomDataController.h"

int TcxDataControllerSearch::GetSearchItemIndex() const {
  return field_ ? field_->Index() : -1;
}

void TcxDataControllerSearch::SetSearchItemIndex(int item) {
  field_ = controller_.ItemField(item);
}

int TcxDataControllerSearch::FindRow(int from, int to, const std::string& text, SameText isSame) {
  const int step = from <= to ? 1 : -1;
  for (int i = from; i != to + step; i += step) {
    if (i >= controller_.GetDataRowCount()) return -1;  // who gave a text has changed the rows
    const TcxRecordIndex record = controller_.GetDataRecordIndex(i);
    const std::string shown = controller_.GetSearchDisplayText(record, GetSearchItemIndex());
    if (TextMatches(shown, text, true, isSame)) return i;
  }
  return -1;
}

void TcxDataControllerSearch::FocusDataRow(int recordListIndex) {
  const ScopedValue moving(movingFocus_, true);
  controller_.SetFocusedRecordIndex(controller_.GetDataRecordIndex(recordListIndex));
  if (!controller_.IsDying()) controller_.SyncSelectionWithFocus();
}

bool TcxDataControllerSearch::Locate(int item, const std::string& text) {
  const int last = controller_.GetDataRowCount() - 1;
  if (text.empty() || last < 0) return false;
  const MessageScope scope;
  SetSearchItemIndex(item);
  if (controller_.IsProviderNavigationMode())
    return FindInSource(text, true, false) && StartSearch(text);
  // From the focused row itself on, so that it keeps the focus while it still matches.
  const int start = std::max(controller_.GetFocusedRecordListIndex(), 0);
  const int found = FindTyped([&](SameText isSame) {
    const int behind = FindRow(start, last, text, isSame);
    return behind < 0 && start > 0 ? FindRow(0, start - 1, text, isSame) : behind;
  });
  if (found < 0) return false;
  FocusDataRow(found);
  return StartSearch(text);
}

bool TcxDataControllerSearch::FindInSource(const std::string& text, bool forward, bool next) {
  const ScopedValue moving(movingFocus_, true);
  return controller_.SourceRecords().FindText(field_, text, forward, next);
}

bool TcxDataControllerSearch::StartSearch(const std::string& text) {
  if (controller_.IsDying()) return true;
  searching_ = true;
  text_ = text;
  controller_.Change({ccSearch});
  if (!controller_.IsDying()) controller_.SelectFocusedRowOnly();
  return true;
}

bool TcxDataControllerSearch::LocateNext(bool forward) {
  if (!searching_ || !field_) return false;
  const Alive alive(&controller_);
  if (controller_.IsProviderNavigationMode()) {
    if (!FindInSource(text_, forward, true)) return false;
    if (alive) controller_.SelectFocusedRowOnly();
    return true;
  }
  const int last = controller_.GetDataRowCount() - 1;
  const int focused = controller_.GetFocusedRecordListIndex();
  if (focused < 0 || focused == (forward ? last : 0)) return false;
  const int found = FindTyped([&](SameText isSame) {
    return forward ? FindRow(focused + 1, last, text_, isSame)
                   : FindRow(focused - 1, 0, text_, isSame);
  });
  if (found < 0) return false;
  FocusDataRow(found);
  if (alive) controller_.SelectFocusedRowOnly();
  return true;
}

void TcxDataControllerSearch::CancelSearch() {
  if (movingFocus_ || !searching_) return;
  searching_ = false;
  text_.clear();
  controller_.Change({ccSearch});
}

void TcxDataControllerSearch::FieldRemoved(const TcxCustomDataField* field) {
  if (field_ != field) return;
  CancelSearch();
  field_ = nullptr;
}
