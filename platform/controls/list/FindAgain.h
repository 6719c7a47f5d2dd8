#pragma once

#include "TStrings.h"

// Where a text is in a list that was filled anew: of several alike the one at its former place.
inline int FindAgain(const TStrings& items, const std::string& text, int index) {
  return index < items.Count() && items.Get(index) == text ? index : items.IndexOf(text);
}
