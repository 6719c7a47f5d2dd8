#include "ContainerWindows.h"

#include "Input.h"
#include "ShownPopups.h"
#include "TApplication.h"
#include "TcxContainer.h"
#include "WindowRoutines.h"

TcxContainer* GetContainerOfControl(TWinControl* control) {
  if (auto* container = Cast<TcxContainer>(control)) return container;
  auto* inner = Supports<IcxContainerInnerControl>(control);
  return inner ? inner->GetControlContainer() : nullptr;
}

bool IsWindowOfControl(const TWinControl* control, HWND window, bool withChildren) {
  if (!control || !control->HandleAllocated()) return false;
  return window == control->WindowHandle() ||
         (withChildren && IsWindowInControlTree(control, window));
}

bool IsWindowInControlTree(const TWinControl* control, HWND window) {
  if (!control || !window || window == control->WindowHandle()) return false;
  if (control->HandleAllocated() && IsChild(control->WindowHandle(), window)) return true;
  // By their windows: what stands on a floating bar, or in a bar's popup, has no parent there.
  const auto belongs = [&](const ShownPopup& popup) {
    const auto* owner = Cast<TWinControl>(popup.owner.Get());
    return popup.window != control && owner &&
           IsSameOrChildWindow(control->WindowHandle(), owner->WindowHandle()) &&
           IsWindowOfControl(popup.window, window, true);
  };
  return std::ranges::any_of(ShownPopups(), belongs);
}

bool IsFormActive(const TCustomForm* form) {
  const HWND top = form ? FindTopNonChildWindow(form->WindowHandle()) : HWND();
  return top && top == GetActiveWindow();
}

bool IsControlUnderMouseInActiveApp(const TWinControl* control) {
  if (!Application()->Active() || !IsControlWindowVisible(control)) return false;
  if (FindDragTarget(GetMouseCursorPosition(), true) != control) return false;
  const auto* form = Cast<TCustomForm>(FindControl(GetTopLevelWindow(control->WindowHandle())));
  if (!form || form->Active()) return true;
  return !ShownPopups().empty() && form->ContainsControl(ShownPopups().front().owner.Get());
}
