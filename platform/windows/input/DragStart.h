#pragma once

#include <cstdlib>

#include "MousePress.h"
#include "SystemMetrics.h"

// As far as a hand trembles: a second press there makes a double click.
inline bool IsSamePlace(TPoint press, TPoint point) {
  return std::abs(point.X - press.X) <= GetSystemMetrics(SM_CXDOUBLECLK) / 2 &&
         std::abs(point.Y - press.Y) <= GetSystemMetrics(SM_CYDOUBLECLK) / 2;
}

// A press becomes a drag once the mouse itself has left its place on the screen: what is pressed
// may move below it. From then on every pixel counts.
class DragStart {
 public:
  void Press() {
    press_ = GetMessagePos();
    hasBegun_ = false;
  }
  bool HasBegun() {
    hasBegun_ = hasBegun_ || !IsSamePlace(press_, GetMessagePos());
    return hasBegun_;
  }

 private:
  TPoint press_;
  bool hasBegun_ = false;
};
