#pragma once

#include <string>

#include "TStrings.h"

// Where an item is in a list that was filled anew: the one with its text and its object or, where
// that has gone, with its text. Of several alike it is the one at the former place.
template <class IsSame>
int FindAgain(int count, int index, IsSame isSame) {
  for (const bool withObject : {true, false}) {
    if (index >= 0 && index < count && isSame(index, withObject)) return index;
    for (int i = 0; i < count; ++i)
      if (isSame(i, withObject)) return i;
  }
  return -1;
}

inline int FindAgain(const TStrings& items, const std::string& text, const TObject* object,
                     int index) {
  return FindAgain(items.Count(), index, [&](int i, bool withObject) {
    return (!withObject || items.GetObject(i) == object) && items.Get(i) == text;
  });
}
