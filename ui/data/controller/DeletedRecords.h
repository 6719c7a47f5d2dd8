#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "FormerRecords.h"
#include "TcxDataGroups.h"

// Records that are being deleted, from the last one on. Handlers hear of each, and may delete
// others or read the table again.
class DeletedRecords {
 public:
  DeletedRecords(TcxCustomDataController& data, std::vector<int> records, const TcxRowInfo& next)
      : data_(data), records_(std::move(records)), next_(next) {}

  bool IsEmpty() const { return records_.empty(); }
  TcxRecordIndex Last() const { return records_.back(); }  // -1: it has gone already
  void RemoveLast() { records_.pop_back(); }
  const TcxRowInfo& Next() const { return next_; }  // gets the focus

  void Tell(const std::function<void()>& handler);
  void RecordsGo();  // those of a handler, in a moment
  void RecordNamed(int record);
  void RecordsMoved(const std::function<int(int)>& newIndex, bool keepsOrder);

 private:
  void FindAgain();

  TcxCustomDataController& data_;
  std::vector<int> records_;
  TcxRowInfo next_;
  bool isInOrder_ = true;
  bool isTelling_ = false;
  std::optional<FormerRecords> former_;  // the next one and these, since a handler has changed some
  int named_ = 0;                        // records that have got a name since, from the first on
  bool areAllGone_ = false;
};
