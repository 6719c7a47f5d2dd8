#pragma once

#include "TObject.h"

// A record as handlers see it. The view owns it; it changes with the next focus.
class TcxCustomGridRecord : public TObject {
  CLASS(TcxCustomGridRecord, TObject)
 public:
  int RecordIndex = -1;  // in the data controller
  int RowPosition = -1;  // among the rows that are shown
};
