#include "FinishTyping.h"

#include "Input.h"
#include "KeysInOrder.h"
#include "Living.h"
#include "MousePress.h"
#include "ObjectLink.h"
#include "TCustomForm.h"
#include "TScreen.h"

namespace {

// Who would have the press if it weren't grey. A label or a panel would do nothing, either.
TControl* GreyAt(TWinControl* outer, TPoint point, bool isGrey = false) {
  TControl* const child = outer->ControlAtPos(point, true, true);
  if (!child) return nullptr;
  point = {point.X - child->Left(), point.Y - child->Top()};
  isGrey = isGrey || !child->Enabled();
  auto* const window = Cast<TWinControl>(child);
  const bool isField = window && window->TabStop();
  if (isGrey && (isField || child->Perform(CM_ACTSONPRESS, 0, PointToParam(point)))) return child;
  return window ? GreyAt(window, point, isGrey) : nullptr;
}

// The control that a press is for, and where in it.
struct Pressed {
  explicit Pressed(const TMsg& press) : point(ParamToPoint(press.LParam)) {
    HWND window = press.Window;
    while (window && !FindControl(window)) window = GetParent(window);
    TWinControl* const parent = FindControl(window);
    if (!parent) return;
    MapWindowPoints(press.Window, window, point);
    // A grey part of who is typed in changes nothing there.
    if (!parent->Focused()) grey = GreyAt(parent, point);
    control = parent->ControlAtPos(point, false);
    if (control)
      point = {point.X - control->Left(), point.Y - control->Top()};
    else
      control = parent;
  }

  // A drop-down belongs to the field below it.
  bool IsInActiveWindow() const {
    const TCustomForm* const form = GetParentForm(control);
    return !form || form->Active();
  }

  TPoint point;
  TControl* control = nullptr;
  ObjectLink<TControl> grey;
};

// While a window was grey its parent had the press.
void LeadToChild(TMsg& press) {
  const HWND window = WindowFromPoint(press.Point);
  if (!IsChild(press.Window, window)) return;
  TPoint point = ParamToPoint(press.LParam);
  MapWindowPoints(press.Window, window, point);
  press.Window = window;
  press.LParam = PointToParam(point);
}

// By itself a picture, or the ground of the form, takes no keyboard from a toolbar's field.
bool LeaveBarFor(const TMsg& press) {
  if (GetCapture()) return true;
  const Pressed pressed(press);
  const TCustomForm* const form = GetParentForm(pressed.control);
  // What stands on no form, as the list of that field, leaves it the keyboard, too.
  if (!form || !form->Active() || pressed.grey) return true;
  if (pressed.control->Perform(CM_ACTSONPRESS, true, PointToParam(pressed.point)) == kTakesKeyboard)
    return true;
  const LeftPress held;
  const WPARAM window = HandleToParam(press.Window);
  // One of the form may stand on a bar, too.
  TWinControl* field = FindControl(GetFocus());
  if (!field) field = form->ActiveControl();
  while (field && !field->Perform(CM_PRESSEDBESIDE, window)) field = field->Parent();
  if (!field) SendMessage(GetFocus(), CM_PRESSEDBESIDE, window);
  return !held.IsOver();
}

bool FinishBeforePress(TMsg& message) {
  if (GetCapture() || message.Window == GetFocus()) return true;
  const Pressed pressed(message);
  // What stands on no form, as the list of a toolbar's field, leaves it the keyboard.
  const bool isOnBar = !FindControl(GetFocus()) && GetParentForm(pressed.control);
  TCustomForm* const form = Screen()->ActiveForm();
  if (!form || !pressed.control || !pressed.IsInActiveWindow()) return true;
  const auto effectFrom = [&](bool isOnBar) {
    return pressed.control->Perform(CM_ACTSONPRESS, isOnBar, PointToParam(pressed.point));
  };
  // What is typed may be what enables it.
  const LRESULT effect = pressed.grey ? 1 : effectFrom(isOnBar);
  // Who leaves it is elsewhere after what its text sets off, as from a field of the form.
  const bool isLeft = effect == kTakesKeyboard && !SendMessage(GetFocus(), CM_FINISHTYPING, 1);
  if (!effect || isLeft) return true;
  const bool leadsToField = effectFrom(true) == kTakesKeyboard;
  const LeftPress press;
  FinishTypingIn(form);
  if (pressed.grey) {
    pressed.grey->InitiateAction();
    LeadToChild(message);
  }
  return !press.IsOver() || leadsToField;
}

// The field of a toolbar has the keyboard, but that of the form has not been left for it.
void FinishBeforeKey(const TMsg& message) {
  static HWND typedIn;
  if (message.Window == typedIn || message.WParam == VK_ESCAPE ||
      !IsTextKey(static_cast<int>(message.WParam), KeyboardShiftState()))
    return;
  const TCustomForm* const form = Screen()->ActiveForm();
  const ObjectLink field(form ? form->ActiveControl() : nullptr);
  const HWND window = field ? field->WindowHandle() : HWND();
  if (window && window != message.Window && !IsChild(window, message.Window)) {
    try {
      field->FinishTyping();
    } catch (...) {
      if (field) ::SetFocus(field->WindowHandle());
      throw;
    }
  }
  typedIn = message.Window;
}

// Its release does nothing either.
bool isPressRefused = false;

}  // namespace

bool FinishTypingBefore(TMsg& input) {
  switch (input.Message) {
    case WM_LBUTTONDOWN:
    case WM_LBUTTONDBLCLK: {
      isPressRefused = true;
      const bool goesOn = LeaveBarFor(input) && FinishBeforePress(input);
      isPressRefused = false;
      return goesOn;
    }
    case WM_RBUTTONDOWN:
      return LeaveBarFor(input);
    case WM_LBUTTONUP:
      return !std::exchange(isPressRefused, false);
    case WM_KEYDOWN:
      FinishBeforeKey(input);
      return true;
    default:
      return true;
  }
}

void FinishTypingIn(TCustomForm* form) {
  const auto typedOn = KeysWait();
  const Alive alive(form);
  const ObjectLink field(form->ActiveControl());
  const bool isLed = form->IsLedBy([form] { form->FinishActiveEditor(); });
  // The program has found it wrong, and leads back to it.
  if (alive && isLed && form->ActiveControl() == field.Get()) Abort();
}

TCustomForm* cancelledForm = nullptr;

bool IsTypedOnBar() {
  return GetFocus() && !FindControl(GetFocus());
}

void TakeKeyboardFrom(TWinControl* page, TWinControl* pages) {
  TCustomForm* const form = GetParentForm(pages);
  if (IsTypedOnBar())
    form->ReplaceActiveControl(page, pages);
  else
    form->SetActiveControl(pages->CanFocus() ? pages : nullptr);
}

void ForEachIn(TWinControl* parent, const std::function<void(TWinControl*)>& deed) {
  for (TControl* control : Living(parent)) {
    auto* const inner = Cast<TWinControl>(control);
    if (inner) deed(inner);
    if (inner && !inner->IsDying()) ForEachIn(inner, deed);
  }
}

void FinishEditorsIn(TWinControl* parent) {
  ForEachIn(parent, [](TWinControl* control) {
    const Alive alive(control);
    try {
      control->FinishEditing();
    } catch (...) {
      // Esc is then for a table's refused row, not for the dialog whose OK was clicked.
      if (alive && control->CanFocus()) control->SetFocus();
      throw;
    }
  });
}
