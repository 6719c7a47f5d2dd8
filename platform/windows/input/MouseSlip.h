#pragma once

#include <algorithm>
#include <cstdlib>

#include "MousePress.h"
#include "SystemMetrics.h"

// A hand that trembles gets no further between a press and its release. What has opened at the
// press and lies below the mouse by then was not pointed at.
inline bool IsMouseSlip(TPoint press, TPoint release) {
  const int way = std::max(std::abs(release.X - press.X), std::abs(release.Y - press.Y));
  return way <= 2 * GetSystemMetrics(SM_CXDRAG);
}

// The press that opens a list or menu. Every later one is meant for what it shows.
class OpeningPress {
 public:
  void ListOpens() {
    place_ = GetMessagePos();
    isOver_ = false;
  }
  void NextPress() { isOver_ = true; }
  bool IsSlip(TPoint release) const { return !isOver_ && IsMouseSlip(place_, release); }

 private:
  TPoint place_;
  bool isOver_ = false;
};
