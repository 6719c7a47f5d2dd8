#pragma once

#include <optional>

#include "CairoOnDC.h"
#include "GpObjects.h"

// One drawing call on a graphics object: its target through Cairo.
class Drawing {
 public:
  // Nothing is drawn outside `bounds`.
  Drawing(GpGraphics& graphics, const Extent& bounds);

  operator cairo_t*() const { return *cairo_; }
  bool IsVisible() const { return cairo_ && cairo_->IsVisible(); }

 private:
  std::optional<CairoOnDC> cairo_;
};

// The rectangle around what can be seen, in the context's logical pixels.
TRect VisibleBounds(GpGraphics& graphics);
