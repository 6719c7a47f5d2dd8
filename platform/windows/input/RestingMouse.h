#pragma once

#include <utility>

#include "Input.h"

// What opens below a mouse at rest has not been pointed at, though the mouse is told to be there.
class RestingMouse {
 public:
  void ListOpens() { place_ = GetCursorPos(); }
  // Since the last question.
  bool HasMoved() {
    const TPoint now = GetCursorPos();
    return std::exchange(place_, now) != now;
  }

 private:
  TPoint place_;
};
