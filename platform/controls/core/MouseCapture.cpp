#include "TWinControl.h"

#include "TCustomForm.h"
#include "TScreen.h"

// Which control has the mouse: one with a window, or one that its parent holds the capture for.

namespace {

// A control without a window that has the mouse; its parent's window holds the capture for it.
ObjectLink<TControl>& WindowlessCapture() {
  static ObjectLink<TControl> control;
  return control;
}

}  // namespace

TControl* GetCaptureControl() {
  TWinControl* window = FindControl(GetCapture());
  TControl* control = WindowlessCapture().Get();
  return control && control->Parent() == window ? control : window;
}

void SetCaptureControl(TControl* control) {
  ReleaseCapture();
  WindowlessCapture() = nullptr;
  if (!control) return;
  auto* window = Cast<TWinControl>(control);
  if (!window) {
    window = control->Parent();
    if (!window) return;
    WindowlessCapture() = control;
  }
  SetCapture(window->Handle());
}

bool TWinControl::ForwardMouseToChild(TMessage& message) {
  TControl* control = nullptr;
  const TPoint point = ParamToPoint(message.LParam);
  if (GetCapture() == handle_ && handle_) {
    control = WindowlessCapture().Get();
    if (control && control->Parent() != this) control = nullptr;
  } else {
    control = ControlAtPos(point, false);
  }
  if (!control) return false;
  const TPoint inner{point.X - control->Left(), point.Y - control->Top()};
  message.Result = control->Perform(message.Msg, message.WParam, PointToParam(inner));
  return true;
}
