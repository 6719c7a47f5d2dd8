#include "BarDragging.h"

#include "TdxBarControl.h"

TdxBarControl* BarDragging::MovingControl() const {
  return static_cast<TdxBarControl*>(moving_.Get());
}

void BarDragging::Drag(TdxBarControl*, TPoint) {}
