#pragma once

#include <vector>

#include "TObject.h"

// Finds the class that is registered for an item class or, failing that, for its nearest ancestor.
class TcxRegisteredClassList : public TObject {
  CLASS(TcxRegisteredClassList, TObject)
 public:
  struct Pair {
    TClass itemClass;
    TClass registeredClass;
    bool operator==(const Pair&) const = default;
  };

  TClass ClassFor(TClass itemClass);
  int PairCount() const { return static_cast<int>(pairs_.size()); }
  const Pair& PairAt(int index) const { return pairs_.at(index); }

  virtual void AddPair(TClass itemClass, TClass registeredClass);
  virtual void RemovePair(TClass itemClass, TClass registeredClass);

 protected:
  // True with the entry of the class or its nearest ancestor; else the first entry of a descendant,
  // or -1.
  virtual bool LocateClass(TClass itemClass, int& index);

 private:
  std::vector<Pair> pairs_;  // ancestors before their descendants
};
