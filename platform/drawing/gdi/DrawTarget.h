#pragma once

#include <cstdint>

#include "Handle.h"
#include "Rect.h"

// Pixels in memory, top row first; each is 0xAARRGGBB (bytes blue, green, red, alpha).
struct PixelBuffer {
  std::uint32_t* pixels = nullptr;
  int width = 0;
  int height = 0;
  int stride = 0;  // pixels from one row to the next
};

// Where a device context's drawing ends up: a bitmap, or the pixels of a top-level window.
class DrawTarget {
 public:
  virtual PixelBuffer Pixels() = 0;
  // Reported after drawing, in the target's pixels.
  virtual void Changed(const TRect& area) {}
  // Whether what is read from here has alpha; otherwise it reads as 0.
  virtual bool KeepsAlpha() const { return false; }

 protected:
  ~DrawTarget() = default;
};

struct DeviceContext;
struct GdiRegion;
using HDC = Handle<DeviceContext>;
using HRGN = Handle<GdiRegion>;

// A device context on a target. Its origin lies at `origin` in the target's pixels. It can never
// paint outside `area` (in the dc's own pixels; nil: the whole target), whatever clip calls set.
HDC CreateTargetDC(DrawTarget* target, TPoint origin, HRGN area);
