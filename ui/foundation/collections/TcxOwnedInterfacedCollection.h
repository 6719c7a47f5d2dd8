#pragma once

#include "Event.h"
#include "TCollection.h"

// An item whose class may answer interfaces.
class TcxInterfacedCollectionItem : public TCollectionItem {
  CLASS(TcxInterfacedCollectionItem, TCollectionItem)
};

using TcxCollectionCompareEvent =
    Event<void(TObject* Sender, TCollectionItem* Item1, TCollectionItem* Item2, int& Result)>;
using TcxCollectionChangeEvent = Event<void(TObject* Sender, TCollectionItem* Item)>;

// A collection that reports its changes and can keep itself sorted.
class TcxOwnedInterfacedCollection : public TOwnedCollection {
  CLASS(TcxOwnedInterfacedCollection, TOwnedCollection)
 public:
  TcxCollectionChangeEvent OnChange;  // nil: the whole collection
  TcxCollectionCompareEvent OnCompare;

  bool Sorted() const { return sorted_; }
  void SetSorted(bool value);
  void SortItems();
  bool InDestruction() const { return IsDying(); }

 protected:
  void Update(TCollectionItem* item) override;
  virtual int CompareItemOrder(TCollectionItem* item1, TCollectionItem* item2);

 private:
  bool sorted_ = false;
  bool inUpdate_ = false;
  bool sorting_ = false;
};
