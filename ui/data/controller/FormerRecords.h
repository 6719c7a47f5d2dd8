#pragma once

#include <vector>

#include "Variant.h"

class TcxCustomDataController;

// Some records, by all that stands in their table: in one that is filled anew they are known again.
class FormerRecords {
 public:
  FormerRecords(TcxCustomDataController& data, std::vector<int> records);
  // Where each is now; -1: it has gone, or nobody knows for certain.
  std::vector<int> Find(TcxCustomDataController& data) const;

 private:
  using Rows = std::vector<std::vector<Variant>>;
  bool FindBesideChange(const Rows& now, std::vector<int>& found) const;
  std::vector<int> FindByNames(const Rows& now) const;
  std::vector<int> Compare(const Rows& now) const;

  Rows rows_;
  std::vector<int> places_;  // of those records; -1: none
};
