#pragma once

#include <vector>

#include "RecordsAndRows.h"
#include "Variant.h"

class TcxCustomDataController;

// The focused record when it went. In a table that is filled anew within one update it is known
// again, and who fills it in goes on.
struct TcxFormerRecord {
  // -1: gone.
  TcxRecordIndex FindSame(TcxCustomDataController& data) const;
  // By its first value: the others may show how things are now.
  TcxRecordIndex FindByName(TcxCustomDataController& data) const;

  TcxRecordIndex record{};
  int count = 0;  // of all records
  int level = 0;
  std::vector<Variant> values{};
  std::vector<Variant> before{};  // somebody has entered some
  bool isSelected = false;
  bool isEdited = false;
  bool isNew = false;
  bool isChanging = false;
  bool isModified = false;
  bool areAllGone = false;

 private:
  bool AreNumbered(TcxCustomDataController& data) const;
};
