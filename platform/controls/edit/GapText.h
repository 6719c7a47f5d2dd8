#pragma once

#include <string>
#include <string_view>

#include "TextRange.h"

// A long text that changes in one place after another: free room stands where it changed last, so
// that a letter moves nothing.
class GapText {
 public:
  int Length() const { return static_cast<int>(buffer_.size()) - gap_.Length(); }
  char operator[](int index) const {
    return buffer_[static_cast<std::size_t>(index < gap_.start ? index : index + gap_.Length())];
  }
  // Holds until the next call.
  std::string_view Part(TextRange range) const;

  void Replace(TextRange range, std::string_view by);

 private:
  void MoveGap(int position) const;

  // Reading a part that the gap divides moves it to the part's end.
  mutable std::string buffer_;
  mutable TextRange gap_;
};
