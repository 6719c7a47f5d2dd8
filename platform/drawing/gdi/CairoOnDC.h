#pragma once

#include <cairo.h>

#include "DrawTarget.h"

// Draws on a device context with Cairo: logical coordinates, its clip, one unit a pixel. What was
// drawn is reported when the scope ends. Inside the drawing and window layers only.
class CairoOnDC {
 public:
  explicit CairoOnDC(HDC dc);
  // Nothing outside `area` (logical) is touched; the smaller it is, the less goes to the screen.
  CairoOnDC(HDC dc, const TRect& area);
  ~CairoOnDC();
  CairoOnDC(const CairoOnDC&) = delete;
  CairoOnDC& operator=(const CairoOnDC&) = delete;

  // Never nil: on a context that is gone, or where nothing is visible, drawing has no effect.
  operator cairo_t*() const { return cairo_; }
  bool IsVisible() const { return !changed_.IsEmpty(); }

 private:
  // The area is in the target's pixels.
  void Open(DeviceContext* dc, const TRect* area);
  void MoveToOrigin(const DeviceContext* dc);

  cairo_t* cairo_ = nullptr;
  DrawTarget* target_ = nullptr;
  TRect changed_;  // in the target's pixels
};
