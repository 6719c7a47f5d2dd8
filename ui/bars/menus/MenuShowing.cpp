#include "MenuShowing.h"

#include <algorithm>

#include "TdxBarSubMenuControl.h"
#include "WindowRoutines.h"

TRect MenuShowing::Place(TSize size) const {
  int left = menu_->Left();
  int top = menu_->Top();
  const TSize owner = menu_->OwnerExtent();
  const TRect work = GetDesktopWorkArea({left, top});
  if (left + size.cx > work.Right) {
    const int flipped = left - owner.cx - size.cx;
    left = owner.cx > 0 && flipped >= work.Left ? flipped : work.Right - size.cx;
  }
  if (top + size.cy > work.Bottom) {
    const int roomBelow = work.Bottom - top;
    const int roomAbove = top - owner.cy - work.Top;
    top = owner.cy > 0 && roomAbove > roomBelow ? top - owner.cy - size.cy : work.Bottom - size.cy;
  }
  left = std::max(left, work.Left);
  top = std::max(top, work.Top);
  return Bounds(left, top, size.cx, std::min(size.cy, work.Bottom - top));
}
