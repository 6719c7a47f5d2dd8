#pragma once

#include "TcxFilterValueList.h"

class TcxDataFilterCriteria;

// The values of one of a controller's items.
class TcxDataFilterValueList : public TcxFilterValueList {
 public:
  explicit TcxDataFilterValueList(TcxDataFilterCriteria& criteria);

  // With filteredOnly, of the records that are shown, if there are any.
  void Load(int item, bool initSortByText = true, bool filteredOnly = false);

 private:
  TcxDataFilterCriteria& criteria_;
};
