#pragma once

#include "InOneUpdate.h"
#include "TCollection.h"

// A collection that keeps its items when it is assigned: they take the source's values, and only
// what is missing or too much is made or freed.
class TcxCollection : public TCollection {
  CLASS(TcxCollection, TCollection)
 public:
  void Assign(TPersistent* source) override {
    auto* other = Cast<TCollection>(source);
    if (!other) return Inherited::Assign(source);
    if (other == this || (Count() == 0 && other->Count() == 0)) return;
    InOneUpdate(this, [&] {
      for (int i = 0; i < other->Count(); ++i)
        (i < Count() ? Item(i) : Add())->Assign(other->Item(i));
      while (Count() > other->Count()) Delete(Count() - 1);
    });
  }
};
