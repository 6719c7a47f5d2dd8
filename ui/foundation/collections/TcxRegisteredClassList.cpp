#include "TcxRegisteredClassList.h"

bool TcxRegisteredClassList::LocateClass(TClass itemClass, int& index) {
  index = -1;
  for (int i = PairCount() - 1; i >= 0; --i) {
    const TClass listed = pairs_[i].itemClass;
    if (itemClass.InheritsFrom(listed)) {
      index = i;
      return true;
    }
    if (listed.InheritsFrom(itemClass)) index = i;
  }
  return false;
}

void TcxRegisteredClassList::AddPair(TClass itemClass, TClass registeredClass) {
  int index;
  if (LocateClass(itemClass, index))
    ++index;
  else if (index < 0)
    index = PairCount();
  pairs_.insert(pairs_.begin() + index, {itemClass, registeredClass});
}

void TcxRegisteredClassList::RemovePair(TClass itemClass, TClass registeredClass) {
  std::erase(pairs_, Pair{itemClass, registeredClass});
}

TClass TcxRegisteredClassList::ClassFor(TClass itemClass) {
  int index;
  return LocateClass(itemClass, index) ? pairs_[index].registeredClass : TClass();
}
