#pragma once

#include "TObject.h"

class TFiler;

// An object whose values can be assigned and stored.
class TPersistent : public TObject {
  CLASS(TPersistent, TObject)
 public:
  // Copies from a source of the class's own kind. Any other source goes to Inherited::Assign, which
  // lets the source fill this object.
  virtual void Assign(TPersistent* source);
  virtual TPersistent* GetOwner() { return nullptr; }
  // "Chart.Legend.Font", for messages.
  virtual std::string GetNamePath();

  // Entries of the stored form that are no published properties.
  virtual void DefineProperties(TFiler* filer) {}

 protected:
  virtual void AssignTo(TPersistent* target);
};

// A persistent object that also answers interfaces; its owner frees it.
class TInterfacedPersistent : public TPersistent {
  CLASS(TInterfacedPersistent, TPersistent)
};
