#include "BarLookups.h"
#include "BarSelection.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarItem.h"
#include "TdxBarItemLinks.h"
#include "TdxBarManager.h"
#include "WindowApi.h"

// How a toolbar takes mouse and keys, and gives them back.

void TdxBarControl::SelectItemControl(TdxBarItemControl* control) {
  const Alive alive(this);
  if (!control)
    if (TdxBarItemLink* first = ItemLinks()->FirstSelectableLink()) control = first->Control();
  Inherited::SelectItemControl(control);
  if (!alive || BarManager()->FocusedBarControl() == this) return;
  Selection().previousFocused = BarManager()->FocusedBarControl();
  BarManager()->SetFocusedBarControl(this);
}

void TdxBarControl::DeselectAll() {
  // A popup has the input for as long as it is open: a press elsewhere has to find it.
  if (IsPopupControl() && IsActive()) return SetSelectedControl(nullptr);
  const Alive alive(this);
  BarManager()->SetFocusedBarControl(Selection().previousFocused.Get());
  Inherited::DeselectAll();
  if (alive) FindHotItemAnew(this);
}

void TdxBarControl::SetIsActive(bool value) {
  const Alive alive(this);
  if (!value) SetDowned(false);
  Inherited::SetIsActive(value);
  if (alive && !value && BarManager()->FocusedBarControl() == this) DeselectAll();
}

void TdxBarControl::ControlActivateByMouse(TdxBarItemControl* control) {
  if (!control->IsEnabled() || !control->AcceptsMouse()) return DeselectAll();
  const ObjectLink pressed(control);
  // Who types in a field is not on the bar.
  if (control->IsWindowControl() && !IsPopupControl()) {
    if (IsActive() && !control->IsDroppedDown()) DeselectAll();
    if (pressed) pressed->ControlClick(true);
    return;
  }
  if (IsActive()) {
    if (control->ControlUnclick(control == GetSelectedControl())) return;
  } else {
    SelectItemControl(control);
  }
  if (IsDying() || !pressed) return;
  if (!pressed->IsWindowControl()) SetDowned(true);
  if (pressed->CapturesMouse()) {
    Selection().clicked = pressed.Get();
    SetCapture(WindowHandle());
  }
  Inherited::ControlActivateByMouse(pressed.Get());
}

void TdxBarControl::HandleKeyPress(char& key) {
  if (key == VK_ESCAPE) return CloseByEscape();
  Inherited::HandleKeyPress(key);
}

void TdxBarControl::DoMouseDown(TMouseButton button, TShiftState shift, TPoint point,
                                TdxBarItemControl* control) {
  // One that stays behind other programs brings its form along.
  const bool staysBehind = !BarManager()->HideFloatingBarsWhenInactive();
  if (button == mbLeft && staysBehind && !IsDocked() && !IsInPopupChain())
    SetActiveWindow(GetTopLevelWindow(BarManager()->OwnerControl()->WindowHandle()));
  if (IsDying()) return;
  // A press on the ground closes what is open, as one on a disabled item does.
  if (button == mbLeft && !control && !IsCustomizing()) return DeselectAll();
  Inherited::DoMouseDown(button, shift, point, control);
}
