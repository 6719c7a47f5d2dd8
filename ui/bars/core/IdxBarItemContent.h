#pragma once

#include "Rect.h"

class TcxCanvas;

// An item that draws its value itself: the painter has drawn what is around it, and set its colours
// and clip.
class IdxBarItemContent {
 public:
  virtual void DrawContent(TcxCanvas* canvas, const TRect& rect) = 0;

 protected:
  ~IdxBarItemContent() = default;
};
