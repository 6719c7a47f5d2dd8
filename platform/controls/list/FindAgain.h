#pragma once

#include <climits>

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

// An item as it was pressed, before its program heard that a field was left.
struct PressedPlace {
  int index = -1;
  int count = 0;
  bool isCurrent = false;
  int namesakes = 0;  // with itself; nobody asks unless it is the current one

  // The first press of a double click has done it: it is the current one, whatever its text is now.
  void IsChosen() {
    isCurrent = true;
    namesakes = INT_MAX;
  }

  // `found`: by its text. Where that has gone, also from one of several, the item may have another
  // one: it is the current one as before or, of as many items as then, the one that `isNext`.
  template <class IsNext>
  int Now(int found, int namesakesNow, int countNow, int current, IsNext isNext) const {
    const bool isRenamed = isCurrent && current >= 0 && namesakesNow < namesakes;
    if (found >= 0 && !isRenamed) return found;
    if (isCurrent && current >= 0) return current;
    if (countNow != count) return -1;
    return FindAgain(count, index, [&](int i, bool) { return isNext(i); });
  }
};
