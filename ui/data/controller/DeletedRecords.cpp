#include "DeletedRecords.h"

#include "Guards.h"
#include "TcxCustomDataController.h"

void DeletedRecords::Tell(const std::function<void()>& handler) {
  const ScopedValue telling(isTelling_, true);
  named_ = 0;
  areAllGone_ = false;
  const int before = data_.GetRecordCount();
  handler();
  if (data_.IsDying()) return;
  // Who names all records, and has fewer than before, writes others over them.
  const int count = data_.GetRecordCount();
  // But who has deleted just the one that he hears of, and numbers the rest, does not.
  const bool isDeleted = !IsEmpty() && Last() < 0 && count == before - 1;
  areAllGone_ |= named_ >= count && count != before && !isDeleted;
  FindAgain();
}

void DeletedRecords::RecordsGo() {
  if (!isTelling_ || former_) return;
  std::vector<int> records{next_.RecordIndex};
  records.insert(records.end(), records_.begin(), records_.end());
  former_.emplace(data_, std::move(records));
}

void DeletedRecords::RecordNamed(int record) {
  if (record == 0) RecordsGo();
  if (record == named_) ++named_;
}

void DeletedRecords::RecordsMoved(const std::function<int(int)>& newIndex, bool keepsOrder) {
  areAllGone_ |= data_.GetRecordCount() == 0;
  if (int& next = next_.RecordIndex; next >= 0) next = newIndex(next);
  // In their order, those before one that comes or goes stay where they are.
  for (auto i = records_.rbegin(); i != records_.rend(); ++i) {
    const int record = *i;
    if (record >= 0) *i = newIndex(record);
    if (keepsOrder && isInOrder_ && record >= 0 && *i == record) break;
  }
}

void DeletedRecords::FindAgain() {
  if (!former_ || !areAllGone_) return;
  const std::vector<int> found = std::exchange(former_, std::nullopt)->Find(data_);
  next_.RecordIndex = found[0];
  std::copy_n(found.begin() + 1, records_.size(), records_.begin());
  isInOrder_ = false;
}
