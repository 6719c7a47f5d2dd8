#pragma once

#include "ObjectLink.h"
#include "TObject.h"

class TcxCustomEdit;

// What an editor remembers of a cell from one time that it edits it to the next. The host keeps it.
class TcxCustomEditData : public TObject {
  CLASS(TcxCustomEditData, TObject)
 public:
  virtual void CreateForEdit(TcxCustomEdit* edit) { edit_ = edit; }
  TcxCustomEdit* Edit() const { return edit_.Get(); }
  // It is out of date: the editor fills it anew.
  void Clear();
  bool Cleared = true;

 private:
  ObjectLink<TcxCustomEdit> edit_;
};
