#include <algorithm>

#include "BarLookups.h"
#include "BarSelection.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomdxBarControl.h"
#include "TSystemMenuSubItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "WindowRoutines.h"

// What the mouse does in a bar window.

void FindHotItemAnew(TCustomdxBarControl* bar) {
  if (!bar->HandleAllocated() || bar->IsMouseOutside()) return;
  // What has its menu open, or was chosen by keys, stays though the mouse rests on something else.
  const TdxBarItemControl* selected = bar->GetSelectedControl();
  if (bar->ChildBar() || (selected && !selected->IsSelectedByMouse())) return;
  // Released on what has come there, a press would click it.
  if (GetKeyState(VK_LBUTTON) < 0) return;
  bar->Selection().lastMouse = {-1, -1};
  const TPoint mouse = bar->ScreenToClient(GetMouseCursorPosition());
  PostMessage(bar->WindowHandle(), WM_MOUSEMOVE, 0, PointToParam(mouse));
}

namespace {

// People have to see which item of a toolbar the keys are for.
bool HasKeyboard(TCustomdxBarControl* bar) {
  return bar->IsActive() && bar->GetKind() != bkSubMenu && !bar->IsInPopupChain();
}

}  // namespace

TdxBarItemControl* TCustomdxBarControl::ItemControlAtPos(TPoint point) {
  if (IsCustomizing() && !AllowsCustomizing()) return nullptr;
  for (TdxBarItemControl* control : viewInfo_->ItemControls())
    if (PtInRect(GetItemRect(control), point))
      return IsCustomizing() && control->IsSkippedWhenCustomizing() ? nullptr : control;
  return nullptr;
}

BarHit TCustomdxBarControl::ItemAtPos(TPoint point) {
  BarHit hit{.isVertical = IsVerticalLayout()};
  const auto& controls = viewInfo_->ItemControls();
  const auto found = std::ranges::find_if(controls, [&](TdxBarItemControl* control) {
    return !control->IsSkippedWhenCustomizing() && GetControlRegion(control).Contains(point);
  });
  if (found == controls.end()) return hit;
  hit.link = (*found)->ItemLink();
  TRect rect = GetControlRect(*found);
  const auto* separator = viewInfo_->FindSeparator(*found);
  hit.isOnSeparator = separator && !PtInRect(rect, point);
  if (hit.isOnSeparator) rect = separator->rect;
  hit.isFirstPart = hit.isVertical ? point.Y < (rect.Top + rect.Bottom) / 2
                                   : point.X < (rect.Left + rect.Right) / 2;
  return hit;
}

void TCustomdxBarControl::WndProc(TMessage& message) {
  // Only who is on top of the open menus hears the mouse.
  const bool isMouse = message.Msg >= WM_MOUSEFIRST && message.Msg <= WM_MOUSELAST;
  if (isMouse && !IsInActiveChain()) return;
  Inherited::WndProc(message);
}

void TCustomdxBarControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  const TPoint point{x, y};
  TdxBarItemControl* control = ItemControlAtPos(point);
  if (!IsCustomizing()) {
    if (!selection_->isHot) BeginHotTracking(shift, point, control);
    FindItemUnder(shift, point, control);
  }
  const bool isSecond = shift.Has(ssDouble) && control && control == GetSelectedControl() &&
                        control->AcceptsDblClick();
  if (!isSecond || !SecondPress(control)) DoMouseDown(button, shift, point, control);
}

// On a menu's opener it shows all of the menu. False where that does already, or a choice has
// closed it meanwhile: then it is a press as any other.
bool TCustomdxBarControl::SecondPress(TdxBarItemControl* control) {
  if (BarManager()->IsDesigning()) return true;
  TCustomdxBarControl* menu = control->GetDropDownControl();
  if (!control->HasSubMenu() || Is<TSystemMenuSubItemControl>(control))
    control->DblClick();
  else if (!menu || !menu->HasMark())
    return false;
  else
    menu->SetMarkState(msDropped);
  return true;
}

void TCustomdxBarControl::MouseMove(TShiftState shift, int x, int y) {
  const TPoint point{x, y};
  TdxBarItemControl* control = ItemControlAtPos(point);
  if (IsCustomizing()) {
    const bool canSize = control && GetBarDesignController()->IsSelected(control->ItemLink()) &&
                         control->IsSizingPoint(point);
    return SetCursor(canSize ? crSizeWE : crDefault);
  }
  if (!selection_->isHot) BeginHotTracking(shift, point, control);
  DoMouseMove(shift, point, control);
  if (!IsDying()) TrackMousePos(shift, point);
}

void TCustomdxBarControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const TPoint point{x, y};
  TdxBarItemControl* control = ItemControlAtPos(point);
  if (!IsCustomizing()) FindItemUnder(shift, point, control);
  DoMouseUp(button, shift, point, control);
}

void TCustomdxBarControl::FindItemUnder(TShiftState shift, TPoint point,
                                        TdxBarItemControl* control) {
  TdxBarItemLink* link = control ? control->ItemLink() : nullptr;
  if (selection_->tracked == link) return control ? control->MouseMove(shift, point) : void();
  if (TdxBarItemLink* left = selection_->tracked.Get(); left && left->Control())
    left->Control()->MouseLeave();
  selection_->tracked = link;
  if (control) control->MouseEnter(shift, point);
}

void TCustomdxBarControl::BeginHotTracking(TShiftState shift, TPoint point,
                                           TdxBarItemControl* control) {
  selection_->isHot = true;
  StartMouseTracking(this, GetMouseTrackingRect(), this);
}

void TCustomdxBarControl::TrackedMouseLeave() {
  selection_->isHot = false;
  selection_->lastMouse = {-1, -1};
  if (!IgnoresMouseLeave()) DoMouseLeave();
}

void TCustomdxBarControl::TrackMousePos(TShiftState shift, TPoint point) {
  selection_->lastMouse = ClientToScreen(point);
}

// Nothing follows the mouse while items are moved.
bool TCustomdxBarControl::IsMouseOutside() {
  return IsCustomizing() || !HandleAllocated() ||
         !PtInRect(GetWindowRect(WindowHandle()), GetMouseCursorPosition());
}

// A new layout below a mouse that rests is none.
bool TCustomdxBarControl::IsMove(TPoint point) {
  const TPoint mouse = ClientToScreen(point);
  return !IsCustomizing() && mouse != selection_->lastMouse &&
         PtInRect(GetWindowRect(WindowHandle()), mouse);
}

void TCustomdxBarControl::DoMouseMove(TShiftState shift, TPoint point, TdxBarItemControl* control) {
  if (!IsMove(point)) return;
  FindItemUnder(shift, point, control);
  if (selection_->clicked) return;
  TdxBarItemControl* next = control && control->CanSelectByMouse() ? control : nullptr;
  // A menu that is open stays while the mouse is on its way to it.
  if (next || (!ChildBar() && !HasKeyboard(this))) HotSelectControl(next);
}

void TCustomdxBarControl::DoMouseLeave() {
  if (TdxBarItemLink* left = selection_->tracked.Get(); left && left->Control())
    left->Control()->MouseLeave();
  selection_->tracked = nullptr;
  if (MarkState() == msHot) SetMarkState(msNormal);
  TdxBarItemControl* selected = GetSelectedControl();
  if (selected && !selection_->clicked && !selected->IsDroppedDown() && !IsCustomizing() &&
      !HasKeyboard(this))
    HotSelectControl(nullptr);
}

void TCustomdxBarControl::DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                                      TdxBarItemControl* control) {
  if (control && IsCustomizing() && !control->IsInCustomizedManager()) return;
  const ObjectLink under(control);
  if (control && !IsCustomizing()) control->MouseDown(button, shift, point);
  if (IsDying() || (control && !under)) return;
  if (IsCustomizing()) {
    const TdxBarDesignController* designer = GetBarDesignController();
    const bool wasSelected = control && designer->IsSelected(control->ItemLink());
    DesignSelectControl(control, button, shift);
    const bool isSelected = under && designer->IsSelected(under->ItemLink());
    if (!IsDying() && button == mbLeft && isSelected) BeginDragItem(point, wasSelected);
  } else if (button == mbLeft && control) {
    const ObjectLink link(control->ItemLink());
    link->UpdateAction();
    // A new caption may have made it anew.
    if (!IsDying() && link && link->Control()) ControlActivateByMouse(link->Control());
  } else if (button == mbRight && control != GetSelectedControl() &&
             BarManager()->FocusedBarControl() == this) {
    DeselectAll();
  }
}

void TCustomdxBarControl::ControlActivateByMouse(TdxBarItemControl* control) {
  if (!control->IsEnabled() || !control->AcceptsMouse()) return;
  const ObjectLink pressed(control);
  SetSelectedControl(control);
  if (IsDying() || !pressed) return;
  BarManager()->HideHint();
  pressed->SetSelectedByMouse(true);
  pressed->ControlClick(true);
  if (pressed) pressed->Repaint();
}

void TCustomdxBarControl::DoMouseUp(TMouseButton button, TShiftState shift, TPoint point,
                                    TdxBarItemControl* control) {
  const ObjectLink under(control);
  // What was pressed may have been made anew since.
  const bool hadMouse = selection_->clicked || GetCapture() == WindowHandle();
  selection_->clicked = nullptr;
  if (GetCapture() == WindowHandle()) ReleaseCapture();
  if (control) control->MouseUp(button, shift, point);
  if (IsDying()) return;
  if (button == mbRight && CanShowCustomizingPopup(true))
    return ShowCustomizingPopupFor(under.Get());
  if (button != mbLeft || !IsActive() || IsCustomizing()) return;
  const bool isClick =
      under && under == GetSelectedControl() && under->IsEnabled() && under->AcceptsMouse();
  if (isClick) under->PerformClick(true);
  if (IsDying()) return;
  // Where nothing was done, the keys are the form's again.
  TdxBarItemControl* selected = GetSelectedControl();
  const bool isInUse = IsPopupControl() || ChildBar() || (selected && selected->IsDroppedDown()) ||
                       (isClick && IsBarFieldFocused(this));
  if ((hadMouse && !isClick) || (IsActive() && !isInUse)) CloseAll();
}

bool TCustomdxBarControl::TakesClickFor(TdxBarItemControl* control) {
  return itemLinks_ && itemLinks_->ContainsControl(control);
}

TPoint TCustomdxBarControl::CalcHintPosition(TPoint cursor, int hintHeight) {
  constexpr int kBelowCursor = 20;
  const TRect work = GetDesktopWorkArea(cursor);
  if (cursor.Y + kBelowCursor + hintHeight > work.Bottom)
    return {cursor.X, ClientToScreen({0, 0}).Y - hintHeight};
  return {cursor.X, cursor.Y + kBelowCursor};
}
