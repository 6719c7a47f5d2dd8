#pragma once

// Tells what of a pattern is literal: fed with its characters in order, it covers quote marks of
// both kinds and all between a pair.
class Quotes {
 public:
  constexpr bool Cover(char c) {
    if (open_) {
      if (c == open_) open_ = 0;
      return true;
    }
    if (c == '\'' || c == '"') open_ = c;
    return open_ != 0;
  }

 private:
  char open_ = 0;
};
