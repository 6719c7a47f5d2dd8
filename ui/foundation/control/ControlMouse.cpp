#include "AnchorScrolling.h"
#include "Guards.h"
#include "Input.h"
#include "MessageLoop.h"
#include "TCustomForm.h"
#include "TDragManager.h"
#include "TScreen.h"
#include "TcxControl.h"
#include "TcxControlScrollBar.h"
#include "TcxDragAndDropObject.h"
#include "WindowRoutines.h"

// How mouse and focus come to a control. Any handler on the way may free it.

void TcxControl::WndProc(TMessage& message) {
  if (hasCaptureObject_ && !mouseCaptureObject_) SetMouseCaptureObject(nullptr);
  if (IsDying()) return;
  if (IsPressForAutoDrag(message)) {
    // The drag starts after the control has had its press.
    PutState(csLButtonDown, true);
    const ScopeExit dispatched([this] { PutState(csLButtonDown, false); });
    Dispatch(message);
  } else {
    const ScopedValue release(inRightButtonUp_, inRightButtonUp_ || message.Msg == WM_RBUTTONUP);
    Inherited::WndProc(message);
  }
  if (!IsDestroying()) AfterDispatch(message);
}

bool TcxControl::IsPressForAutoDrag(const TMessage& message) {
  if (message.Msg != WM_LBUTTONDOWN && message.Msg != WM_LBUTTONDBLCLK) return false;
  if (TDragManager::Control()) return false;
  const TPoint point = ParamToPoint(message.LParam);
  const bool direct =
      IsDesigning() ? GetDesignHitTest(point.X, point.Y, {ssLeft}) : DragMode() == dmAutomatic;
  return direct && !ControlAtPos(point, false);
}

void TcxControl::AfterDispatch(const TMessage& message) {
  switch (message.Msg) {
    case WM_SETFOCUS:
    case WM_KILLFOCUS:
      return FocusChanged();
    case WM_PAINT:
      if (ParentBackground() == parentBackgroundAtLastPaint_) return;
      parentBackgroundAtLastPaint_ = ParentBackground();
      return ParentBackgroundChanged();
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK:
    case WM_MBUTTONDOWN: {
      const TMouseButton button = message.Msg == WM_MBUTTONDOWN ? mbMiddle : mbLeft;
      const TPoint point = ParamToPoint(message.LParam);
      return AfterMouseDown(button, point.X, point.Y);
    }
    default:
      return;
  }
}

void TcxControl::AfterMouseDown(TMouseButton button, int x, int y) {
  if (button == mbMiddle) return ScrollFromAnchor(this, ClientToScreen({x, y}));
  if (button != mbLeft || DragMode() != dmAutomatic || !MouseCapture()) return;
  if ((IsDesigning() && !AllowAutoDragAt(x, y, {})) || !AllowAutoDrag(x, y)) return;
  if (DragDetectAt(WindowHandle(), ClientToScreen({x, y})) == ddDrag && !IsDying()) BeginDrag(true);
}

void TcxControl::MouseDown(TMouseButton button, TShiftState shift, int x, int y) {
  mouseDownPoint_ = {x, y};
  const ScopeExit pressed([&] {
    if (MouseCapture()) mousePressed_ = true;
  });
  const bool isDouble = shift.Has(ssDouble);
  if (!isDouble && NeedsFocusOnClickAt(x, y) && !FocusOnPress(x, y)) return;
  const bool drags = button == mbLeft && !isDouble && StartDragAndDrop({x, y});
  if (IsDying()) return;
  if (!drags)
    FinishDragAndDrop(false);
  else if (GetDragAndDropObject()->GetImmediateStart())
    BeginDragAndDrop();
  else
    dragAndDropState_ = dadsStarting;
  if (!IsDying()) BeforeMouseDown(button, shift, x, y);
  if (!IsDying()) Inherited::MouseDown(button, shift, x, y);
}

// False when the press ends there.
bool TcxControl::FocusOnPress(int& x, int& y) {
  const TRect former = BoundsRect();
  SetFocus();
  // The form may take the control for its active one while the window has no focus.
  const TCustomForm* form = GetParentForm(this);
  if (form && form->ActiveControl() == this && !IsFocused()) ::SetFocus(Handle());
  if (IsDying()) return false;
  if (!IsFocused() && !AllowUnfocusedMouseDown()) {
    SetMouseCapture(false);
    return false;
  }
  if (NeedsMousePosCorrection()) {
    x += former.Left - Left();
    y += former.Top - Top();
  }
  return true;
}

void TcxControl::MouseMove(TShiftState shift, int x, int y) {
  {
    const ScopedValue remembered(rememberedCursor_, TCursor(rememberedCursor_));
    SetCursor(GetCurrentCursor(x, y));
  }
  Inherited::MouseMove(shift, x, y);
  if (IsDying()) return;
  if (dragAndDropState_ == dadsStarting && !IsWithinDragThreshold(x, y)) BeginDragAndDrop();
  // Also where it begins: after a quick move of the hand the release may be next.
  if (!IsDying() && dragAndDropState_ == dadsInProcess) {
    bool accepted = false;
    DragAndDrop({x, y}, accepted);
  }
}

void TcxControl::MouseUp(TMouseButton button, TShiftState shift, int x, int y) {
  mousePressed_ = false;
  BeforeMouseUp();
  if (!IsDying()) Inherited::MouseUp(button, shift, x, y);
}

void TcxControl::BeforeMouseUp() {
  FinishDragAndDrop(true);
  SetMouseCaptureObject(nullptr);
}

void TcxControl::CancelMouseOperations() {
  mousePressed_ = false;
  SetMouseCaptureObject(nullptr);
}

void TcxControl::SetMouseCaptureObject(TObject* value) {
  // One that has died still holds the mouse.
  if (mouseCaptureObject_ == value && hasCaptureObject_ == (value != nullptr)) return;
  const Alive alive(this);
  TObject* const former = mouseCaptureObject_.Get();
  mouseCaptureObject_ = value;
  hasCaptureObject_ = value != nullptr;
  if (auto* holder = Supports<IcxMouseCaptureHolder>(former)) {
    holder->CaptureLost();
    // It may have given the mouse to another one, or ended the new one.
    if (!alive || mouseCaptureObject_ != value) return;
  }
  const bool had = MouseCapture();
  SetMouseCapture(value != nullptr);
  if (had && !MouseCapture() && dragAndDropState_ == dadsStarting)
    SendMessage(WindowHandle(), WM_CANCELMODE);
}

bool TcxControl::IsWithinDragThreshold(int x, int y) const {
  return IsPointWithinDragThreshold(mouseDownPoint_, x, y);
}

bool TcxControl::CanClickAt(int x, int y) {
  return DragMode() == dmManual || IsWithinDragThreshold(x, y);
}

void TcxControl::PostMouseMove(TPoint point) {
  if (HandleAllocated() && !GetCapture())
    PostMessage(WindowHandle(), WM_MOUSEMOVE, 0, PointToParam(point));
}

void TcxControl::PostMouseMoveAtCursor() {
  if (HandleAllocated()) PostMouseMove(ScreenToClient(GetMouseCursorPosition()));
}

// --- Focus ---

bool TcxControl::NeedsFocusOnClick() {
  return !IsDesigning() && focusByClick_ && CanFocusOnClick() && CanFocus();
}

bool TcxControl::CanFocusEx() {
  TCustomForm* form = GetParentForm(this);
  return CanFocus() && (!form || (form->CanFocus() && form->Enabled() && form->Visible()));
}

// --- Wheel ---

TcxWheelScrollKind TcxControl::GetMouseWheelScrollingKind() {
  return vScrollBar_ && vScrollBar_->Visible() ? wskVertical : wskNone;
}

bool TcxControl::DoMouseWheel(TShiftState shift, int wheelDelta, TPoint mousePos) {
  if (Inherited::DoMouseWheel(shift, wheelDelta, mousePos)) return true;
  const TcxWheelScrollKind kind = GetMouseWheelScrollingKind();
  if (kind == wskNone) return false;
  const bool back = wheelDelta > 0;
  ScrollByWheel(kind == wskHorizontal ? (back ? dirLeft : dirRight) : (back ? dirUp : dirDown));
  return true;
}

void TcxControl::ScrollByWheel(TcxDirection direction) {
  for (int i = 0; !IsDying() && i < Mouse.WheelScrollLines(); ++i) ScrollByWheelStep(direction);
  if (!IsDying()) Update();
}
