#pragma once

#include <climits>
#include <vector>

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
  // Beside the current one, which may get another name and place: those of the same name, and how
  // many of them stand before it.
  int alike = 0;
  int before = 0;

  PressedPlace() = default;
  template <class IsSame>
  PressedPlace(int index, int count, int current, IsSame isSame)
      : index(index), count(count), isCurrent(index == current) {
    for (const int place : Alike(count, current, isSame, false)) {
      ++alike;
      before += place < index;
    }
  }

  // The first press of a double click has done it: it is the current one, whatever its text is now.
  void IsChosen() {
    isCurrent = true;
    alike = INT_MAX;
  }

  // `found`: by its text. Where that has gone, the item may have another one: it is the current one
  // as before or, of as many items as then, the one that `isNext`.
  template <class IsSame, class IsNext>
  int Now(int found, int countNow, int current, IsSame isSame, IsNext isNext) const {
    const std::vector<int> places = Alike(countNow, current, isSame, false);
    const int alikeNow = static_cast<int>(places.size());
    if (isCurrent && current >= 0 && (found < 0 || alikeNow <= alike)) return current;
    const std::vector<int> withItsData = Alike(countNow, current, isSame, true);
    if (!isCurrent && withItsData.size() == 1) return withItsData[0];
    if (!isCurrent && alikeNow == alike) return places[static_cast<std::size_t>(before)];
    if (found >= 0) return found;
    if (countNow != count) return -1;
    return FindAgain(count, index, [&](int i, bool) { return isNext(i); });
  }

 private:
  template <class IsSame>
  static std::vector<int> Alike(int count, int current, IsSame isSame, bool withData) {
    std::vector<int> places;
    for (int i = 0; i < count; ++i)
      if (i != current && isSame(i, withData)) places.push_back(i);
    return places;
  }
};
