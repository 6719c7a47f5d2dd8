#include "MenuDetaching.h"

#include "BarLookups.h"
#include "BarStrings.h"
#include "FollowMouse.h"
#include "Input.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarPainter.h"
#include "TdxBarSubItem.h"
#include "TdxBarSubMenuControl.h"
#include "cxGeometry.h"

namespace {

void MoveWithMouse(TdxBarControl* control, TPoint mouse) {
  const TRect window = GetWindowRect(control->WindowHandle());
  SetWindowPos(control->WindowHandle(), {}, mouse.X - window.Width() / 2,
               mouse.Y - control->GetPainter()->GetFloatingBarCaptionHeight() / 2, 0, 0,
               SWP_NOACTIVATE | SWP_NOZORDER | SWP_NOSIZE);
}

void Float(TdxBar* bar, TPoint mouse) {
  bar->SetVisible(false);
  bar->SetDockingStyle(dsNone);
  bar->SetFloatLeft(mouse.X - 100);
  bar->SetFloatTop(mouse.Y);
  bar->SetVisible(true);
  if (bar->Control()) MoveWithMouse(bar->Control(), mouse);
}

}  // namespace

TCustomdxBarSubItem* MenuDetaching::SubItem() const {
  TdxBarItemControl* opener = menu_->OwnerItemControl();
  auto* item = opener ? Cast<TCustomdxBarSubItem>(opener->Item()) : nullptr;
  return item && item->Detachable() && menu_->HasOption(boDetachable) ? item : nullptr;
}

TRect MenuDetaching::CaptionRect() const {
  if (!IsPossible()) return {};
  TRect rect = menu_->ClientRect();
  rect.Bottom = menu_->GetBorderSizes().Top + 1;
  menu_->GetPainter()->DeflateDetachCaptionRect(rect);
  rect.Bottom = menu_->GetBorderSizes().Top - 1;
  return rect;
}

bool MenuDetaching::FollowMouse(TPoint client) {
  const bool isOnCaption =
      PtInRect(CaptionRect(), client) && !menu_->IsCustomizing() && !GetCapture();
  if (isOnCaption == isSelected_) return isOnCaption;
  isSelected_ = isOnCaption;
  menu_->SetCursor(isOnCaption ? crSizeAll : crDefault);
  menu_->Invalidate();
  if (isOnCaption) menu_->SetSelectedControl(nullptr);
  menu_->BarManager()->ShowItemHint(isOnCaption, ResourceStringText(dxSBAR_DRAGTOMAKEMENUFLOAT),
                                    menu_);
  return isOnCaption;
}

void MenuDetaching::Detach() {
  const ObjectLink menu(menu_);
  const ObjectLink item(SubItem());
  const ObjectLink opener(menu_->OwnerItemControl());
  item->OnDetaching(item.Get());
  if (!menu || !item || !opener || item->DetachingBar() < 0) return;
  const ObjectLink bar(menu->BarManager()->Bars()->Item(item->DetachingBar()));
  if (FindRootToolbar(menu.Get()) == bar->Control()) return;

  constexpr int kNear = 15;
  TRect home = CaptionRect();
  MapWindowPoints(menu->WindowHandle(), {}, home);
  home = RectInflatedBy(home, kNear, kNear);
  bool isOff = false;
  const auto follow = [&](TPoint mouse) {
    const bool isHome = PtInRect(home, mouse);
    if (isHome && isOff) return false;
    if (!isHome && !isOff) {
      isOff = true;
      opener->ControlInactivate(true);
      if (bar) Float(bar.Get(), mouse);
    } else if (isOff && bar->Control()) {
      MoveWithMouse(bar->Control(), mouse);
    }
    return bar && opener;
  };
  const bool isDropped = FollowMouseUntilReleased(opener->Parent()->WindowHandle(), follow);
  if (!isOff) return;
  if (isDropped) return CloseActiveBarControl();
  if (bar) bar->SetVisible(false);
  if (opener) opener->ControlActivate(true);
}
