#pragma once

#include <memory>

#include "Desktop.h"
#include "OffscreenDisplay.h"

// A desktop in memory until the scope ends.
struct Desk {
  Desk() { OpenDisplay(std::make_unique<OffscreenDisplay>()); }
  ~Desk() { CloseDisplay(); }
  Desk(const Desk&) = delete;
  Desk& operator=(const Desk&) = delete;
};
