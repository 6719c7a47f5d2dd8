#pragma once

#include "BitmapDC.h"
#include "TurnPixels.h"

// A part of a context's picture, turned so that what is to be drawn turned can be drawn level. It
// goes back when the scope ends.
class [[nodiscard]] TurnedArea {
 public:
  TurnedArea(HDC dc, const TRect& area, TcxRotation rotation);
  ~TurnedArea();
  TurnedArea(const TurnedArea&) = delete;
  TurnedArea& operator=(const TurnedArea&) = delete;

  HDC DC() const { return turnedDC_; }
  // From the turned picture's own top left corner.
  TRect Rect() const { return RectOf(area_, rotation_); }
  static TRect RectOf(const TRect& area, TcxRotation rotation);

 private:
  HDC dc_;
  TRect area_;
  TcxRotation rotation_;
  HBITMAP bitmap_;
  HBITMAP turned_;
  HDC turnedDC_;
};
