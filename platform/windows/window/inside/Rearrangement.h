#pragma once

#include "GuiWindow.h"

// Keeps the pixels right through a change of a window's place, size, order, shape or visibility:
// begun before it, ended after it. What stays visible is moved, what is uncovered asks for paint.
class Rearrangement {
 public:
  explicit Rearrangement(GuiWindow& window);
  // Without keepPixels the window paints itself anew.
  void End(bool keepPixels = true);

 private:
  // In the pixels of the top-level window.
  struct Picture {
    PixelRegion area;
    TRect rect;
    TRect client;
    bool shared = false;  // with windows that draw into the same pixels
  };
  Picture Look() const;
  void UncoverOthers(const PixelRegion& uncovered);
  void RepaintWindow(const Picture& now, bool keepPixels);

  GuiWindow& window_;
  GuiWindow* const parent_;
  Picture before_;
};
