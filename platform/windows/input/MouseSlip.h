#pragma once

#include <algorithm>
#include <cstdlib>

#include "SystemMetrics.h"
#include "WindowTypes.h"

// A hand that trembles gets no further between a press and its release. What has opened at the
// press and lies below the mouse by then was not pointed at.
inline bool IsMouseSlip(TPoint press, TPoint release) {
  const int way = std::max(std::abs(release.X - press.X), std::abs(release.Y - press.Y));
  return way <= 2 * GetSystemMetrics(SM_CXDRAG);
}
