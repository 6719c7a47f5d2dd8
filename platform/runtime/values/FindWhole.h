#pragma once

#include "Text.h"

// FindTyped for a whole text: the very same one goes first. Capitals tell two apart, mW and MW.
template <class Find>
int FindWhole(Find find) {
  // All that fits is at least alike: where nothing is, one look tells.
  const int alike = find(AnsiSimilarText);
  if (alike < 0) return alike;
  for (const auto isSame : {AnsiSameStr, AnsiSameText})
    if (const int found = find(isSame); found >= 0) return found;
  return alike;
}
