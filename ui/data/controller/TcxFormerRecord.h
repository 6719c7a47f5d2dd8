#pragma once

#include <vector>

#include "RecordsAndRows.h"
#include "Variant.h"

class TcxCustomDataController;

// The focused record when it went. In a table that is filled anew within one update it is known
// again by its values, and an edit of it goes on.
struct TcxFormerRecord {
  // Somebody may have entered some of the values: it is the same with those of before.
  TcxRecordIndex Find(TcxCustomDataController& data) const;  // -1: gone

  TcxRecordIndex record;
  int level = 0;
  std::vector<Variant> values;
  std::vector<Variant> before;
  bool isEdited = false;
  bool isNew = false;
  bool isChanging = false;
  bool isModified = false;
  bool areAllGone = false;

 private:
  TcxRecordIndex FindBy(TcxCustomDataController& data, std::size_t items) const;
};
