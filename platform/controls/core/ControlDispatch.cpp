#include "TControl.h"

#include "FinishTyping.h"
#include "Guards.h"
#include "MessageLoop.h"
#include "MousePress.h"
#include "TCustomForm.h"
#include "TFont.h"
#include "TPopupMenu.h"
#include "TScreen.h"

// Messages on their way through a control, and the mouse.

LRESULT TControl::Perform(std::uint32_t message, WPARAM wParam, LPARAM lParam) {
  if (!font_) return 0;      // it has ended
  const MessageScope scope;  // what it calls may free this control
  TMessage record{message, wParam, lParam, 0};
  windowProc_(record);
  return record.Result;
}

void TControl::WndProc(TMessage& message) {
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
      if (message.Msg == WM_LBUTTONDBLCLK && !controlStyle_.Has(csDoubleClicks))
        message.Msg = WM_LBUTTONDOWN;
      controlState_.Include(csLButtonDown);
      if (dragMode_ != dmAutomatic) break;
      {
        // The press is the control's first; a drag begins with the way.
        const LeftPress press;
        Dispatch(message);
        if (!IsDying() && dragMode_ == dmAutomatic && !press.IsOver()) BeginAutoDrag();
      }
      return;
    case WM_RBUTTONDBLCLK:
    case WM_MBUTTONDBLCLK:
      if (!controlStyle_.Has(csDoubleClicks)) message.Msg -= WM_LBUTTONDBLCLK - WM_LBUTTONDOWN;
      break;
    case WM_LBUTTONUP:
      controlState_.Exclude(csLButtonDown);
      break;
    default:
      break;
  }
  Dispatch(message);
}

template <class Take>
void TControl::TakeFromParent(bool follows, Take take) {
  if (!follows || !parent_) return;
  const ScopedValue taking(takingParentValue_, true);
  take();
}

void TControl::Dispatch(TMessage& message) {
  switch (message.Msg) {
    case WM_LBUTTONDOWN:
      return MouseDownMessage(message, mbLeft, {});
    case WM_RBUTTONDOWN:
      return MouseDownMessage(message, mbRight, {});
    case WM_MBUTTONDOWN:
      return MouseDownMessage(message, mbMiddle, {});
    case WM_LBUTTONDBLCLK:
      return MouseDownMessage(message, mbLeft, {ssDouble});
    case WM_RBUTTONDBLCLK:
      return MouseDownMessage(message, mbRight, {ssDouble});
    case WM_MBUTTONDBLCLK:
      return MouseDownMessage(message, mbMiddle, {ssDouble});
    case WM_LBUTTONUP:
      return MouseUpMessage(message, mbLeft);
    case WM_RBUTTONUP:
      return MouseUpMessage(message, mbRight);
    case WM_MBUTTONUP:
      return MouseUpMessage(message, mbMiddle);
    case WM_MOUSEMOVE: {
      DefaultHandler(message);
      const TPoint point = ParamToPoint(message.LParam);
      return MouseMove(KeysToShiftState(message.WParam), point.X, point.Y);
    }
    case WM_MOUSEWHEEL:
      return MouseWheelMessage(message);
    case WM_CONTEXTMENU:
      return ContextMenuMessage(message);
    case WM_CANCELMODE:
      if (MouseCapture()) {
        SetMouseCapture(false);
        if (controlState_.Has(csLButtonDown)) Perform(WM_LBUTTONUP, 0, PointToParam({-1, -1}));
      }
      controlState_ = controlState_ - TControlState{csLButtonDown, csClicked};
      return DefaultHandler(message);
    case WM_WINDOWPOSCHANGED:
      return;

    case CM_MOUSEENTER:
      return MouseCrossed(message, true);
    case CM_MOUSELEAVE:
      return MouseCrossed(message, false);
    case CM_VISIBLECHANGED:
      if (!IsIn(csDestroying)) InvalidateIn(parent_, true, visible_ && controlStyle_.Has(csOpaque));
      return;
    case CM_ENABLEDCHANGED:
    case CM_COLORCHANGED:
    case CM_FONTCHANGED:
    case CM_BIDIMODECHANGED:
    case CM_TEXTCHANGED:
      return Invalidate();
    case CM_CURSORCHANGED:
      return UpdateMouseCursor();
    case CM_INVALIDATE:
      return message.WParam == 0 ? Invalidate() : void();

    case CM_PARENTFONTCHANGED:
      return TakeFromParent(parentFont_, [this] { font_->Assign(parent_->Font()); });
    case CM_PARENTCOLORCHANGED:
      return TakeFromParent(parentColor_, [this] { SetColor(parent_->Color()); });
    case CM_PARENTSHOWHINTCHANGED:
      return TakeFromParent(parentShowHint_, [this] { SetShowHint(parent_->ShowHint()); });
    case CM_PARENTBIDIMODECHANGED:
      return TakeFromParent(parentBiDiMode_, [this] { SetBiDiMode(parent_->BiDiMode()); });
    case CM_ACTSONPRESS:
      message.Result = OnClick || OnDblClick || OnMouseDown || OnMouseUp || Action() ||
                       (dragMode_ == dmAutomatic && dragKind_ == dkDrag);
      return;
    case CM_HITTEST:
      message.Result = HTCLIENT;
      return;
    default:
      return DefaultHandler(message);
  }
}

void TControl::DefaultHandler(TMessage& message) {
  switch (message.Msg) {
    case WM_GETTEXTLENGTH:
    case WM_GETTEXT:
      return AnswerText(message, text_.Get());
    case WM_SETTEXT:
      text_ = message.LParam ? reinterpret_cast<const char*>(message.LParam) : "";
      message.Result = 1;
      return;
    // Without a window of its own, nobody else turns the one into the other or asks the parent.
    case WM_RBUTTONUP:
      if (parent_)
        Perform(WM_CONTEXTMENU, 0, PointToParam(ClientToScreen(ParamToPoint(message.LParam))));
      return;
    case WM_CONTEXTMENU:
      if (parent_)
        message.Result = parent_->Perform(WM_CONTEXTMENU, message.WParam, message.LParam);
      return;
    default:
      return;
  }
}

void TControl::MouseCrossed(const TMessage& message, bool entered) {
  const ObjectLink control(message.LParam ? reinterpret_cast<TControl*>(message.LParam) : this);
  if (parent_) parent_->Perform(message.Msg, 0, reinterpret_cast<LPARAM>(control.Get()));
  if (!IsDying() && control) entered ? MouseEnter(control.Get()) : MouseLeave(control.Get());
}

void TControl::MouseDownMessage(TMessage& message, TMouseButton button, TShiftState extra) {
  const LeftPress press;
  DefaultHandler(message);
  if (IsDying()) return;
  const TPoint point = ParamToPoint(message.LParam);
  const TShiftState shift = KeysToShiftState(message.WParam) + extra;
  if (button == mbLeft && !press.IsOver()) {
    if (controlStyle_.Has(csCaptureMouse)) SetMouseCapture(true);
    if (controlStyle_.Has(csClickEvents)) {
      controlState_.Include(csClicked);
      if (extra.Has(ssDouble)) DblClick();
    }
  }
  if (!IsDying()) MouseDown(button, shift, point.X, point.Y);
  // What it began needs a button that is held.
  if (press.IsOver()) Perform(WM_CANCELMODE);
}

void TControl::MouseUpMessage(TMessage& message, TMouseButton button) {
  DefaultHandler(message);
  const TPoint point = ParamToPoint(message.LParam);
  if (button == mbLeft) {
    if (controlStyle_.Has(csCaptureMouse)) SetMouseCapture(false);
    if (!IsDying() && controlState_.Has(csClicked)) {
      controlState_.Exclude(csClicked);
      if (PtInRect(ClientRect(), point)) Click();
    }
  }
  if (!IsDying()) MouseUp(button, KeysToShiftState(message.WParam), point.X, point.Y);
}

void TControl::MouseWheelMessage(TMessage& message) {
  const int delta = static_cast<std::int16_t>(HiWord(message.WParam));
  const TPoint screen = ParamToPoint(message.LParam);
  const TShiftState shift = KeysToShiftState(LoWord(message.WParam));
  auto* window = Cast<TWinControl>(this);
  const Alive alive(this);
  // An image on it hears of it first, but not on the scroll bar that covers it.
  const TPoint place = ScreenToClient(screen);
  TControl* child =
      window && PtInRect(ClientRect(), place) ? window->ControlAtPos(place, false) : nullptr;
  message.Result = (child && child->DoMouseWheel(shift, delta, screen)) || !alive ||
                   DoMouseWheel(shift, delta, screen);
  if (message.Result != 0) return;
  // A window's own procedure may use it, or hands it to the parent.
  if (window && window->HandleAllocated())
    DefaultHandler(message);
  else if (parent_)
    message.Result = parent_->Perform(WM_MOUSEWHEEL, message.WParam, message.LParam);
}

// What a handler has freed has used the wheel: who inherits this need not ask.
bool TControl::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  bool handled = false;
  OnMouseWheel(this, shift, wheelDelta, ScreenToClient(mousePos), handled);
  if (handled || IsDying()) return true;
  if (wheelDelta == 0) return false;
  return wheelDelta < 0 ? DoMouseWheelDown(shift, mousePos) : DoMouseWheelUp(shift, mousePos);
}

bool TControl::DoMouseWheelDown(TShiftState shift, TPoint mousePos) {
  bool handled = false;
  OnMouseWheelDown(this, shift, ScreenToClient(mousePos), handled);
  return handled || IsDying();
}

bool TControl::DoMouseWheelUp(TShiftState shift, TPoint mousePos) {
  bool handled = false;
  OnMouseWheelUp(this, shift, ScreenToClient(mousePos), handled);
  return handled || IsDying();
}

void TControl::ContextMenuMessage(TMessage& message) {
  if (message.Result != 0) return;
  const TPoint screen = ParamToPoint(message.LParam);
  const bool byKeyboard = screen == TPoint{-1, -1};
  const TPoint client = byKeyboard ? screen : ScreenToClient(screen);
  if (!byKeyboard && !PtInRect(ClientRect(), client)) return DefaultHandler(message);
  bool handled = false;
  DoContextPopup(client, handled);
  message.Result = handled;
  if (handled || IsDying()) return;
  TPopupMenu* menu = GetPopupMenu();
  if (!menu || !menu->AutoPopup()) return DefaultHandler(message);
  SendCancelMode(nullptr);
  const TPoint place = byKeyboard ? KeyMenuPlace(this) : screen;
  menu->SetPopupComponent(this);
  menu->Popup(place.X, place.Y);
  message.Result = 1;
}

void TControl::SendCancelMode(TControl* sender) {
  for (TControl* control = this; control; control = control->Parent())
    if (auto* form = Cast<TCustomForm>(control))
      form->Perform(CM_CANCELMODE, 0, reinterpret_cast<LPARAM>(sender));
}

void TControl::UpdateMouseCursor() {
  if (!IsIn(csDestroying)) Screen()->RefreshCursor();
}
