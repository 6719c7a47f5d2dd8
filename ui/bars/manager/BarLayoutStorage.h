#pragma once

#include "TObject.h"

class TdxBarManager;

// Keeps what the user has changed: in the registry, in an ini file, and as it was when the form was
// loaded.
class BarLayoutStorage : public TObject {
  CLASS(BarLayoutStorage, TObject)
 public:
  void Create() override {}
  virtual void Create(TdxBarManager* manager) { manager_ = manager; }
  // Once the form has been read.
  void Loaded() {}
  // Before anything of a dying form goes.
  void OwnerDestroying() {}

 private:
  TdxBarManager* manager_ = nullptr;
};
