#include "BarLookups.h"
#include "BarSelection.h"
#include "Input.h"
#include "MenuAnimation.h"
#include "MenuDetaching.h"
#include "MenuExpansion.h"
#include "MenuScrolling.h"
#include "MessageLoop.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarSubMenuControl.h"
#include "WindowPainting.h"
#include "cxGeometry.h"

// What mouse and keys do in a menu.

void TdxBarSubMenuControl::SetIsActive(bool value) {
  const Alive alive(this);
  Inherited::SetIsActive(value);
  if (alive && value) expansion_->MenuActivated();
}

void TdxBarSubMenuControl::SetSelectedLink(TdxBarItemControl* control) {
  const Alive alive(this);
  const TdxBarItemLink* former = SelectedLink();
  animation_->Finish();
  Inherited::SetSelectedLink(control);
  if (alive && SelectedLink() != former) expansion_->SelectionChanged();
}

void TdxBarSubMenuControl::SelectAndExecute(TdxBarItemControl* control, bool noExecute) {
  const ObjectLink link(control->ItemLink());
  // A letter may have found what is hidden.
  if (link->VisibleIndex() < 0 && (noExecute || !control->ClosesMenusOnClick()))
    expansion_->Expand();
  if (link && link->Control()) Inherited::SelectAndExecute(link->Control(), noExecute);
}

// --- Keys ---

void TdxBarSubMenuControl::HandleKeyPress(char& key) {
  TCustomdxBarControl* parent = ParentBar();
  // Another entry than its opener may be selected by now.
  TdxBarItemControl* opener = OwnerItemControl();
  if (!opener && parent) opener = parent->GetSelectedControl();
  if (key != VK_ESCAPE) return Inherited::HandleKeyPress(key);
  PutClosedByEscape(true);
  if (!parent || !opener) return HideControl();
  const ObjectLink above(parent);
  // Who opened it by a click or its letter never was on the bar with the keyboard.
  const bool isFromForm = parent->GetKind() == bkToolbar && !parent->IsInPopupChain() &&
                          !GetBarNavigationController()->IsNavigating();
  opener->ControlInactivate(true);
  if (above) above->SetDowned(false);
  HideControl();
  if (above && isFromForm) above->DeselectAll();
}

// --- Mouse ---

void TdxBarSubMenuControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_MOUSEWHEEL: {
      constexpr int kRows = 3;
      constexpr int kNotch = 120;
      const int notches = static_cast<std::int16_t>(HiWord(message.WParam)) / kNotch;
      message.Result = 1;
      animation_->Finish();
      scrolling_->ScrollByWheel(-notches * kRows);
      return;
    }
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      mouse_.NextPress();
      return Inherited::Dispatch(message);
    case WM_LBUTTONUP:
      if (!mouse_.IsSlip(ClientToScreen(ParamToPoint(message.LParam))))
        Inherited::Dispatch(message);
      return;
    case WM_RBUTTONDOWN:
    case WM_RBUTTONUP:
      Inherited::Dispatch(message);
      // In a context menu both buttons do the same.
      if (!IsDying() && IsPlacedFreely() && !IsCustomizing())
        SendMessage(WindowHandle(), message.Msg - WM_RBUTTONDOWN + WM_LBUTTONDOWN, message.WParam,
                    message.LParam);
      return;
    default:
      Inherited::Dispatch(message);
  }
}

void TdxBarSubMenuControl::SelectOpener() {
  TdxBarItemControl* opener = OwnerItemControl();
  if (!ParentBar() || !opener) return;
  const ObjectLink shown(opener);
  // The way to this menu may have selected another entry of the one above.
  if (ParentBar()->GetSelectedControl() != opener) ParentBar()->SetSelectedControl(opener);
  if (shown) shown->ControlActivate(false, true);
}

void TdxBarSubMenuControl::DoMouseMove(TShiftState shift, TPoint point,
                                       TdxBarItemControl* control) {
  if (!IsMove(point)) return;
  animation_->Finish();
  SelectOpener();
  if (IsDying()) return;
  const bool isOnMark = HasMark() && PtInRect(GetMarkRect(), point);
  if (isOnMark != (MarkState() != msNormal)) SetMarkState(isOnMark ? msHot : msNormal);
  if (IsDying() || scrolling_->FollowMouse(point)) return;
  if (!detaching_->FollowMouse(point)) Inherited::DoMouseMove(shift, point, control);
}

void TdxBarSubMenuControl::DoMouseLeave() {
  detaching_->FollowMouse({-1, -1});
  Inherited::DoMouseLeave();
}

void TdxBarSubMenuControl::DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                                       TdxBarItemControl* control) {
  animation_->Finish();
  if (button == mbLeft) {
    if (scrolling_->FollowMouse(point)) return;
    if (detaching_->FollowMouse(point)) return detaching_->Detach();
    if (HasMark() && PtInRect(GetMarkRect(), point)) return SetMarkState(msDropped);
  }
  Inherited::DoMouseDown(button, shift, point, control);
}

BarHit TdxBarSubMenuControl::ItemAtPos(TPoint point) {
  const bool isOnMark = HasMark() && PtInRect(GetMarkRect(), point);
  if (isOnMark || scrolling_->ArrowAt(point) != 0) return {.isVertical = true};
  return Inherited::ItemAtPos(point);
}

// --- The button that shows all of the menu ---

bool TdxBarSubMenuControl::HasMark() {
  return expansion_->HidesEntries();
}

TRect TdxBarSubMenuControl::GetMarkRect() {
  TRect rect =
      RectInsideMargins(RectInsideMargins(ClientRect(), GetBorderSizes()), CalcItemsRectOffset());
  rect.Top = rect.Bottom - GetMarkSize();
  return rect;
}

void TdxBarSubMenuControl::SetMarkState(TdxBarMarkState value) {
  if (value == MarkState() || IsCustomizing() || !BarManager()->ShowRecentItemsFirst()) return;
  if (value == msDropped) {
    Inherited::SetMarkState(msNormal);
    return expansion_->Expand();
  }
  Inherited::SetMarkState(value);
  const TRect rect = GetMarkRect();
  if (HandleAllocated()) InvalidateRect(WindowHandle(), &rect, false);
  expansion_->MarkStateChanged();
}

// --- The caption by which it becomes a toolbar ---

bool TdxBarSubMenuControl::IsDetachable() {
  return detaching_->IsPossible();
}
TRect TdxBarSubMenuControl::DetachCaptionRect() {
  return detaching_->CaptionRect();
}
bool TdxBarSubMenuControl::IsDetachCaptionSelected() const {
  return detaching_->IsCaptionSelected();
}
