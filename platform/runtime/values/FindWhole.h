#pragma once

#include "Text.h"

// FindTyped for a whole text: the very same one goes first. Capitals tell two apart, mW and MW.
template <class Find>
int FindWhole(Find find) {
  const int found = find(AnsiSameStr);
  return found >= 0 ? found : FindTyped(find);
}
