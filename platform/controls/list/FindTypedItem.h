#pragma once

#include <string>

class TStrings;

// The next text from `first` on, round the end, that is what somebody has typed or begins so; -1
// for none.
int FindTypedItem(const TStrings* items, const std::string& typed, int first);
