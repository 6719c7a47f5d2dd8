#pragma once

#include "DeviceContexts.h"

// A memory context on a bitmap until the scope ends.
class [[nodiscard]] BitmapDC {
 public:
  explicit BitmapDC(HBITMAP bitmap) : dc_(CreateCompatibleDC(nullptr)) {
    SelectObject(dc_, bitmap);
  }
  ~BitmapDC() { DeleteDC(dc_); }
  BitmapDC(const BitmapDC&) = delete;
  BitmapDC& operator=(const BitmapDC&) = delete;

  operator HDC() const { return dc_; }

 private:
  HDC dc_;
};
