#pragma once

#include "DeviceContexts.h"

// Puts everything selected and set back when the scope ends.
class [[nodiscard]] SavedDC {
 public:
  explicit SavedDC(HDC dc) : dc_(dc), index_(SaveDC(dc)) {}
  ~SavedDC() { RestoreDC(dc_, index_); }
  SavedDC(const SavedDC&) = delete;
  SavedDC& operator=(const SavedDC&) = delete;

 private:
  HDC dc_;
  int index_;
};
