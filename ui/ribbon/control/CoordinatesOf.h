#pragma once

#include "DeviceContexts.h"
#include "TWinControl.h"

// Moves the origin of a device context until the scope ends.
class [[nodiscard]] MovedOrigin {
 public:
  MovedOrigin(HDC dc, TPoint by) : dc_(dc), former_(GetWindowOrgEx(dc)) {
    SetWindowOrgEx(dc, former_ + by);
  }
  ~MovedOrigin() { SetWindowOrgEx(dc_, former_); }
  MovedOrigin(const MovedOrigin&) = delete;
  MovedOrigin& operator=(const MovedOrigin&) = delete;

 private:
  HDC dc_;
  TPoint former_;
};

// Draws into a control in the coordinates of another one.
class [[nodiscard]] CoordinatesOf : public MovedOrigin {
 public:
  CoordinatesOf(HDC dc, TWinControl* drawn, TWinControl* other)
      : MovedOrigin(dc, CornerIn(other, drawn)) {}

 private:
  static TPoint CornerIn(TWinControl* other, TWinControl* drawn) {
    TPoint corner;
    MapWindowPoints(drawn->WindowHandle(), other->WindowHandle(), corner);
    return corner;
  }
};
