#pragma once

#include <optional>

#include "CairoOnDC.h"
#include "GpObjects.h"

// One drawing call on a graphics object: its target through Cairo, with transformation, clip and
// modes set.
class Drawing {
 public:
  // Nothing is drawn outside `bounds`, in world coordinates.
  Drawing(GpGraphics& graphics, const Extent& bounds);

  operator cairo_t*() const { return *cairo_; }
  bool IsVisible() const { return cairo_ && cairo_->IsVisible(); }

 private:
  std::optional<CairoOnDC> cairo_;
};

// The rectangle around what can be seen, in the context's logical pixels.
TRect VisibleBounds(GpGraphics& graphics);
// The box around a transformed one.
Extent Transformed(const cairo_matrix_t& matrix, const Extent& box);
// The pixels that a world rectangle touches.
TRect ToPixels(const GpGraphics& graphics, const Extent& bounds);
