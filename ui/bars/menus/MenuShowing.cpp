#include "MenuShowing.h"

#include <algorithm>

#include "Guards.h"
#include "TdxBarSubMenuControl.h"
#include "WindowRoutines.h"

void MenuShowing::Begin() {
  origin_ = {menu_->Left(), menu_->Top()};
}

void MenuShowing::PlaceMenu() {
  TRect area;
  if (menu_->ParentBar() && menu_->ParentBar()->GetChildMenuArea(area))
    return menu_->SetBoundsRect(area);
  menu_->SetBoundsRect(Place(menu_->GetClientSize()));
  TSize wanted;
  if (isResizing_ || !menu_->GetChildSizeRequest(wanted)) return;
  const ScopedValue resizing(isResizing_, true);
  menu_->SetBoundsRect(Place(wanted));
}

TRect MenuShowing::Place(TSize size) {
  if (const TWinControl* form = menu_->Parent()) {
    const int room = GetDesktopWorkArea({form->Left(), form->Top()}).Height();
    return Bounds(0, 0, size.cx, std::min(size.cy, room));
  }
  const TSize owner = menu_->OwnerExtent();
  const TRect work = GetDesktopWorkArea(origin_);
  const int width = menu_->IsScrollable() ? std::min(size.cx, work.Width()) : size.cx;
  int height = size.cy;
  auto [left, top] = origin_;
  isLeftward_ = isUpward_ = false;

  if (left + width > work.Right) {
    if (owner.cx > 0)
      isLeftward_ = work.Right - left < left - owner.cx - work.Left;
    else
      isLeftward_ = owner.cy == 0 && left - width >= work.Left;
    if (isLeftward_) left -= owner.cx + width;
  }
  left = std::max(std::min(left, work.Right - width), work.Left);

  if (top + height > work.Bottom) {
    const int above = top - owner.cy - work.Top;
    if (owner.cy > 0)
      isUpward_ = work.Bottom - top < above;
    else
      isUpward_ = owner.cx == 0 && height <= above;
    if (isUpward_)
      top = std::max(top - owner.cy - height, work.Top);
    else if (owner.cy == 0)
      top = work.Bottom - height;
    if (isUpward_) height = std::min(height, above);
  }
  top = std::max(top, work.Top);
  return Bounds(left, top, width, std::min(height, work.Bottom - top));
}
