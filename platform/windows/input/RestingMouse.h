#pragma once

#include <utility>

#include "MousePress.h"

// What opens below a mouse at rest has not been pointed at, though the mouse is told to be there.
class RestingMouse {
 public:
  void ListOpens() { place_ = GetCursorPos(); }
  // By the message that is handled now. Others may wait behind it.
  bool HasMoved() {
    const TPoint now = GetMessagePos();
    return std::exchange(place_, now) != now;
  }

 private:
  TPoint place_;
};
