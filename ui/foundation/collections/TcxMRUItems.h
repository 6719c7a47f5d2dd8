#pragma once

#include <vector>

#include "AbstractOperation.h"
#include "TObject.h"

class TcxMRUItem : public TObject {
  CLASS(TcxMRUItem, TObject)
 public:
  virtual bool SameItem(TcxMRUItem* item) { AbstractOperation(); }
};

// What was used last, newest first, each item once. It owns the items.
class TcxMRUItems : public TObject {
  CLASS(TcxMRUItems, TObject)
 public:
  // Takes the item over; an equal one that is listed moves up in its place.
  void AddToFront(TcxMRUItem* item);
  int IndexOfItem(TcxMRUItem* item) const;
  TcxMRUItem* ItemAt(int index) const { return items_.at(index).get(); }
  int ItemCount() const { return static_cast<int>(items_.size()); }
  void DeleteAt(int index);
  void ClearItems() { TrimTo(0); }

  int MaxCount() const { return maxCount_; }  // 0: no limit
  void SetMaxCount(int value);

 protected:
  void Destroy() override;

 private:
  void TrimTo(int count);
  void Trim() {
    if (maxCount_ > 0) TrimTo(maxCount_);
  }

  std::vector<Owned<TcxMRUItem>> items_;
  int maxCount_ = 0;
};
