#pragma once

#include <vector>

// The new order of `count` rows when those in `selected` (ascending) move one up or down. They
// become one block, beside the row that the first one passes, or the last one on its way down.
std::vector<int> MoveRows(int count, const std::vector<int>& selected, bool up);
// Not when they are the first rows already, or the last ones.
bool CanMoveRows(int count, const std::vector<int>& selected, bool up);
