#pragma once

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "MousePress.h"
#include "SystemMetrics.h"

// A hand that trembles gets no further between a press and its release.
inline bool IsMouseSlip(TPoint press, TPoint release) {
  const int way = std::max(std::abs(release.X - press.X), std::abs(release.Y - press.Y));
  return way <= 2 * GetSystemMetrics(SM_CXDRAG);
}

// What opens below a mouse at rest has not been pointed at, though the mouse is told to be there.
// Nor has what lies below it when the press that opened it ends.
class RestingMouse {
 public:
  void ListOpens() {
    place_ = GetCursorPos();
    press_ = GetMessagePos();
    isPressedAnew_ = false;
  }
  // By the message that is handled now. Others may wait behind it.
  bool HasMoved() {
    const TPoint now = GetMessagePos();
    return std::exchange(place_, now) != now;
  }
  // A later press is meant for what the list shows.
  void NextPress() { isPressedAnew_ = true; }
  bool IsSlip(TPoint release) const { return !isPressedAnew_ && IsMouseSlip(press_, release); }

 private:
  TPoint place_;
  TPoint press_;
  bool isPressedAnew_ = false;
};
