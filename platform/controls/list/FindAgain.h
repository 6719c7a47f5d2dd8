#pragma once

#include <array>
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

// An item as it was pressed, before its program heard that a field was left. Where as many look
// like it as then, it is the one with as many before it. The current one may be getting another
// name and place: the others are then counted without it.
struct PressedPlace {
  int index = -1;
  int count = 0;
  bool isCurrent = false;

  PressedPlace() = default;
  template <class IsSame>
  PressedPlace(int index, int count, int current, IsSame isSame)
      : index(index), count(count), isCurrent(index == current) {
    for (const Way way : {ByData, ByText, BesideCurrent})
      for (const int place : Alike(way, count, current, isSame)) {
        ++alike_[way].count;
        alike_[way].before += place < index;
      }
  }

  // The first press of a double click has done it: it is the current one, whatever its text is now.
  void IsChosen() {
    isCurrent = true;
    alike_ = {};
  }

  // `found`: by its text. Where that has gone, too, it is, of as many items, the one that `isNext`.
  template <class IsSame, class IsNext>
  int Now(int found, int countNow, int current, IsSame isSame, IsNext isNext) const {
    for (const Way way : {ByData, ByText, BesideCurrent}) {
      if (way == BesideCurrent && isCurrent) break;
      const std::vector<int> places = Alike(way, countNow, current, isSame);
      if (!places.empty() && std::ssize(places) == alike_[way].count)
        return places[alike_[way].before];
    }
    if (isCurrent && current >= 0) return current;
    if (found >= 0) return found;
    if (countNow != count) return -1;
    return FindAgain(count, index, [&](int i, bool) { return isNext(i); });
  }

 private:
  enum Way { ByData, ByText, BesideCurrent };
  struct AlikeItems {
    int count = 0;
    std::size_t before = 0;
  };

  template <class IsSame>
  static std::vector<int> Alike(Way way, int count, int current, IsSame isSame) {
    const bool isBeside = way == BesideCurrent;
    std::vector<int> places;
    for (int i = 0; i < count; ++i)
      if (!(isBeside && i == current) && isSame(i, way == ByData, isBeside)) places.push_back(i);
    return places;
  }

  std::array<AlikeItems, 3> alike_;
};
