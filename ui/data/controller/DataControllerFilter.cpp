// TcxCustomDataController: which records are shown.

#include "DataRoutines.h"
#include "Store.h"
#include "TcxCustomDataController.h"
#include "TcxDataFilterCriteria.h"

void TcxCustomDataController::SetOnFilterRecord(const TcxDataFilterRecordEvent& value) {
  if (Store(onFilterRecord_, value)) filter_->MarkChanged();
}

bool TcxCustomDataController::DoFilterRecord(TcxRecordIndex record) {
  bool accept = true;
  onFilterRecord_(this, record, accept);
  return accept;
}

TcxDataFilterCriteria* TcxCustomDataController::AddFilter() {
  auto* filter = New<TcxDataFilterCriteria>(&TcxDataFilterCriteria::CreateForController, this);
  extraFilters_.push_back(filter);
  return filter;
}

void TcxCustomDataController::FilterChanged() {
  const Alive alive(this);
  try {
    PostUnlessNew();
  } catch (...) {
    // The edited record stays, the others follow the filter.
    if (alive) RefreshData();
    throw;
  }
  if (!alive) return;
  info_.RefocusAfterFilter();
  if (IsFilledIn()) provider_.KeepInSight(GetFocusedRecordIndex());
  RefreshData();
  if (alive) UpdatePrevSelectionInfo();
}

// --- By the beginning of a text

bool TcxCustomDataController::IsIncrementalFilterMatch(TcxRecordIndex record) const {
  return TextMatches(GetInternalDisplayText(record, incrementalFilterField_),
                     incrementalFilterText_, true, AnsiSimilarText);
}

int TcxCustomDataController::SetIncrementalFilter(int item, const std::string& text) {
  incrementalFilterField_ = ItemField(item);
  incrementalFilterText_ = text;
  const Alive alive(this);
  RefreshData();
  return alive && GetDataRowCount() > 0 ? GetDataRecordIndex(0) : -1;
}

void TcxCustomDataController::ResetIncrementalFilter() {
  const bool wasActive = IsIncrementalFilterActive();
  incrementalFilterField_ = nullptr;
  incrementalFilterText_.clear();
  if (wasActive && !IsOwnerDestroying()) RefreshData();
}

int TcxCustomDataController::FindRowByText(int start, int item, const std::string& text,
                                           bool partial, bool wrap, bool forward) {
  const TcxCustomDataField* field = ItemField(item);
  const int count = GetDataRowCount();
  if (start < 0 || start >= count) return -1;
  const int ahead = forward ? count - start : start + 1;  // rows up to the end
  return FindTyped([&](auto isSame) -> int {
    for (int i = 0; i < (wrap ? count : ahead); ++i) {
      const int place = (forward ? start + i : start - i + count) % count;
      const TcxRecordIndex record = GetDataRecordIndex(place);
      if (TextMatches(GetInternalDisplayText(record, field), text, partial, isSame)) return record;
    }
    return -1;
  });
}
