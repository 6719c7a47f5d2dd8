#pragma once

#include <vector>

#include "BarTypes.h"
#include "Rect.h"

class TdxBarAccessibilityHelper;

// Which element lies next to another on the screen.

// With the smallest gap in a direction, then the one that lies straighter. Wrapping goes on at the
// far end of a row. Nil when there is none.
TdxBarAccessibilityHelper* FindNearestInDirection(
    const TRect& from, const std::vector<TdxBarAccessibilityHelper*>& candidates,
    TdxBarDirection direction, bool wraps);
// Only those in the same row for left and right, in the same column for up and down.
TdxBarAccessibilityHelper* FindNeighbourAmong(TdxBarAccessibilityHelper* element,
                                              std::vector<TdxBarAccessibilityHelper*> candidates,
                                              TdxBarDirection direction, bool wraps);
// Among what can be selected below `root`.
TdxBarAccessibilityHelper* FindNeighbour(TdxBarAccessibilityHelper* element,
                                         TdxBarAccessibilityHelper* root, TdxBarDirection direction,
                                         bool wraps);
