#include "TcxCustomEditData.h"

#include "TcxCustomEdit.h"

void TcxCustomEditData::Clear() {
  Cleared = true;
  if (!edit_ || edit_->EditData() != this) return;
  edit_->InitializeEditData();
  Cleared = false;
}
