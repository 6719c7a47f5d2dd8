#pragma once

#include <functional>
#include <vector>

#include "EnumNames.h"

class TcxCustomDataField;

NAMED_ENUM(TcxDataSortOrder, soNone, soAscending, soDescending)

// The fields by which records are sorted, first the one that matters most.
class TcxSortingFieldList {
 public:
  struct Entry {
    TcxCustomDataField* field;
    TcxDataSortOrder order;
  };
  // Called after every change.
  explicit TcxSortingFieldList(std::function<void()> changed) : changed_(std::move(changed)) {}
  virtual ~TcxSortingFieldList() = default;

  int Count() const { return static_cast<int>(entries_.size()); }
  const Entry& At(int index) const { return entries_[index]; }
  const std::vector<Entry>& Entries() const { return entries_; }
  int IndexOfField(const TcxCustomDataField* field) const;
  TcxDataSortOrder GetSortOrder(const TcxCustomDataField* field) const;  // soNone when not listed

  // soNone takes the field out, another order lists it.
  virtual void SetFieldSortOrder(TcxCustomDataField* field, TcxDataSortOrder order);
  // A negative index takes the field out; one too high is the last place.
  void PlaceField(TcxCustomDataField* field, int index);
  void RemoveField(const TcxCustomDataField* field);
  void RemoveAll();
  void NotifyIfListed(const TcxCustomDataField* field) const;

 protected:
  void Changed() const { changed_(); }
  std::vector<Entry> entries_;

 private:
  std::function<void()> changed_;
};

// The fields by which records are grouped; the place in the list is the group's level. A grouped
// field always has an order.
class TcxGroupingFieldList : public TcxSortingFieldList {
 public:
  using TcxSortingFieldList::TcxSortingFieldList;
  void SetFieldSortOrder(TcxCustomDataField* field, TcxDataSortOrder order) override;
  // Fields that are sorted too follow that order, the others ascend.
  void CopySortOrders(const TcxSortingFieldList& sorting);
};
