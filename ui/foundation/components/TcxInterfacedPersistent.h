#pragma once

#include "TPersistent.h"

// Base of plain objects that answer interfaces.
class TcxIUnknownObject : public TObject {
  CLASS(TcxIUnknownObject, TObject)
};

// A persistent object that answers interfaces and belongs to another one.
class TcxInterfacedPersistent : public TInterfacedPersistent {
  CLASS(TcxInterfacedPersistent, TInterfacedPersistent)
 public:
  void Create() override { CreateOwned(nullptr); }
  virtual void CreateOwned(TPersistent* owner) { owner_ = owner; }
  TPersistent* GetOwner() override { return owner_; }

 private:
  TPersistent* owner_ = nullptr;
};
