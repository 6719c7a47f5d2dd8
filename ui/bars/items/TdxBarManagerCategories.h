#pragma once

#include "TStrings.h"

class TdxBarManager;

// Sorts the items of a manager for those who customize its bars.
class TdxBarManagerCategories : public TStringList {
  CLASS(TdxBarManagerCategories, TStringList)
 public:
  using TStringList::Create;
  virtual void Create(TdxBarManager* manager) {
    manager_ = manager;
    Create();
  }

 private:
  TdxBarManager* manager_ = nullptr;
};
