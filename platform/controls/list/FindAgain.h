#pragma once

#include "TStrings.h"

// Where an item is in a list that was filled anew: the one with its text and its object or, where
// that has gone, with its text. Of several alike it is the one at the former place.
inline int FindAgain(const TStrings& items, const std::string& text, const TObject* object,
                     int index) {
  for (const bool withObject : {true, false}) {
    const auto isSame = [&](int i) {
      return (!withObject || items.GetObject(i) == object) && items.Get(i) == text;
    };
    if (index < items.Count() && isSame(index)) return index;
    for (int i = 0; i < items.Count(); ++i)
      if (isSame(i)) return i;
  }
  return -1;
}
