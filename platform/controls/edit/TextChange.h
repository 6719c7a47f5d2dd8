#pragma once

#include <string_view>

#include "TextRange.h"

// What code has changed in a text: `by` stands in place of `replaced`.
struct TextChange {
  TextRange replaced;
  std::string_view by;
};
TextChange ChangeBetween(std::string_view text, std::string_view next);

// Where somebody who stands behind `typed` does so in `next`: a number may have been parted anew.
int PlaceBehind(std::string_view typed, std::string_view next);

// Whether somebody who is in `text` goes on in `next`, since it has what is his. Another record's
// value has nothing of it.
bool HasWhatIsTyped(std::string_view text, bool isSelected, std::string_view next);
