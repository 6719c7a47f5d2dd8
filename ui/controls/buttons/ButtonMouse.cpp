#include "Guards.h"
#include "Input.h"
#include "LibraryMessages.h"
#include "PopupMenus.h"
#include "TcxButton.h"
#include "WindowRoutines.h"

// Mouse, keys and other messages of a button. Who can be focused is pressed by the native part;
// the others hold the mouse and click by themselves.

void TcxCustomButton::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
      if (CanBeFocused()) break;
      return MouseDown(mbLeft, KeysToShiftState(message.WParam), ParamToPoint(message.LParam).X,
                       ParamToPoint(message.LParam).Y);
    case WM_LBUTTONDBLCLK:
      if (!CanBeFocused()) return DblClick();
      message.Msg = WM_LBUTTONDOWN;
      break;
    case CN_COMMAND:
      // The arrow has opened the menu.
      if (kind_ == cxbkDropDownButton && pressedPart_ == Part::Arrow) return;
      break;
    case CN_KEYDOWN:
    case CN_SYSKEYDOWN:
      if (!CheckPopupMenuShortCut(this, PopupMenu(), message)) break;
      message.Result = 1;
      return;
    case CM_WANTSPECIALKEY:
      if (!WantsDropDownKey(static_cast<int>(message.WParam))) break;
      message.Result = 1;
      return;
    case CM_DIALOGCHAR: {
      const ScopedValue byAccelerator(acceleratorClick_, true);
      return Inherited::Dispatch(message);
    }
    case CM_GROUPBUTTONS:
      if (const auto* sender = Cast<TcxCustomButton>(reinterpret_cast<TObject*>(message.LParam)))
        speedButtonOptions_->FollowGroup(*sender->speedButtonOptions_);
      return;
    case CM_SHOWDROPDOWNMENU:
      return ShowDropDownMenu();
    case CM_DROPDOWNMENUCLOSED:
      return DropDownMenuClosed();
    default:
      break;
  }
  Inherited::Dispatch(message);
  if (IsDying()) return;
  switch (message.Msg) {
    case WM_CAPTURECHANGED:
      return CaptureLost();
    case WM_WINDOWPOSCHANGED:
      // The parent shows another part of itself.
      if (speedButtonOptions_->Transparent() && !CanBeFocused()) Invalidate();
      return;
    case CM_ENABLEDCHANGED:
      if (Enabled()) return;
      SetHot(false);
      return EndPress();
    case CM_MOUSEENTER:
    case CM_MOUSELEAVE:
      return SetHot(message.Msg == CM_MOUSEENTER);
    default:
      return;
  }
}

// --- Mouse ---

void TcxCustomButton::SetHot(bool value) {
  if (value)
    StartMouseTracking(this, ClientRect(), this);
  else
    StopMouseTracking(this);
  Put(hot_, value);
}

void TcxCustomButton::HoldMouse() {
  if (CanBeFocused()) return;
  holdsMouse_ = true;
  SetMouseCapture(true);
}

void TcxCustomButton::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  HoldMouse();
  Inherited::MouseDown(button, shift, x, y);
  if (!IsDying() && button == mbLeft && Enabled()) PressAt({x, y});
}

void TcxCustomButton::DblClick() {
  HoldMouse();
  if (GroupIndex() != 0) Inherited::DblClick();
  if (!IsDying() && Enabled()) PressAt(ScreenToClient(GetMouseCursorPosition()));
}

void TcxCustomButton::PressAt(TPoint point) {
  const bool onArrow = kind_ != cxbkStandard && PtInRect(DropDownPart(), point);
  pressedPart_ = onArrow ? Part::Arrow : Part::Main;
  Invalidate();
  if (onArrow && kind_ == cxbkDropDownButton) RequestDropDownMenu();
}

void TcxCustomButton::MouseMove(TShiftState shift, int x, int y) {
  Inherited::MouseMove(shift, x, y);
  if (!IsDying()) SetHot(PtInRect(ClientRect(), {x, y}));
}

void TcxCustomButton::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  const bool clicks =
      !CanBeFocused() && button == mbLeft && PtInRect(ClientRect(), {x, y}) &&
      (pressedPart_ == Part::Main || (pressedPart_ == Part::Arrow && kind_ == cxbkDropDown));
  // Before any handler, which may fail.
  EndPress();
  if (clicks) SetDown(!Down());
  if (!IsDying()) Inherited::MouseUp(button, shift, x, y);
  if (!IsDying() && clicks) ClickUnfocused();
  if (!menuShowing_) menuJustClosed_ = false;
}

void TcxCustomButton::EndPress() {
  Put(pressedPart_, Part::None);
  // It may have become one that can be focused meanwhile.
  if (std::exchange(holdsMouse_, false) && MouseCapture()) SetMouseCapture(false);
}

// Also at the end of every press, where the click is still to come.
void TcxCustomButton::CaptureLost() {
  holdsMouse_ = false;
  const bool isOutside = GetDeepestWindowAt(GetMouseCursorPosition()) != WindowHandle();
  if (isOutside) SetHot(false);
  if (isOutside || GetKeyState(VK_LBUTTON) < 0) Put(pressedPart_, Part::None);
}

void TcxCustomButton::DoContextPopup(TPoint mousePos, bool& handled) {
  Inherited::DoContextPopup(mousePos, handled);
  if (handled || IsDying()) return;
  const TPoint place = PopupMenuPlace(this, mousePos);
  handled = DoShowPopupMenu(PopupMenu(), place.X, place.Y);
}

bool TcxCustomButton::DoShowPopupMenu(TComponent* menu, int x, int y) {
  return ShowPopupMenu(this, menu, x, y);
}
