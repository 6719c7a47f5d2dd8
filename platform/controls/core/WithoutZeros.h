#pragma once

#include <algorithm>
#include <string>

// A message's text ends at a zero. Those at the end fill a buffer; within a file they are damage,
// and become blanks: whoever saves the text would lose the rest.
inline std::string WithoutZeros(std::string text) {
  text.resize(text.find_last_not_of('\0') + 1);
  std::ranges::replace(text, '\0', ' ');
  return text;
}
