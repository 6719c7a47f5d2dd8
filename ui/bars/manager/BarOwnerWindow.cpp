#include "BarOwnerWindow.h"

#include "BarLookups.h"
#include "BarTypes.h"
#include "CustomizationForm.h"
#include "EventLoop.h"
#include "Guards.h"
#include "Input.h"
#include "Living.h"
#include "Messages.h"
#include "TCustomForm.h"
#include "TdxBar.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxDockControl.h"
#include "WindowApi.h"
#include "WindowRoutines.h"

namespace {

// Another window has it: tabs and key tips keep it no longer.
void LeaveKeyboard() {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  GetActiveBarControl() ? navigation->EndKeyTips() : navigation->StopNavigation();
}

// Not while an item is dragged.
void CloseMenus(const TdxBarManager* manager) {
  if (GetActiveBarManager() == manager && !GetBarDesignController()->IsDragging())
    CloseActiveBarControl();
}

// Who opens the form again begins in its own fields, as the first time.
void PutDocksLast(const TdxBarManager* manager) {
  for (TdxDockControl* dock : manager->DockControls())
    if (dock->IsStandardDock()) dock->SetTabOrder(manager->OwnerControl()->ControlCount());
}

}  // namespace

void BarOwnerWindow::Create(TdxBarManager* manager) {
  manager_ = manager;
  const HWND window = manager->MainWindow();
  manager->SetMainFormActive(window && GetActiveWindow() == window);
}

bool BarOwnerWindow::Follows(std::uint32_t message) {
  switch (message) {
    case WM_ACTIVATE:
    case WM_ACTIVATEAPP:
    case WM_ENABLE:
    case WM_WINDOWPOSCHANGED:
    case WM_DISPLAYCHANGE:
    case WM_SYSCOLORCHANGE:
    case WM_CHILDACTIVATE:
    case WM_MDIACTIVATE:
    case WM_CANCELMODE:
    case WM_SIZE:
      return true;
    default:
      return false;
  }
}

void BarOwnerWindow::HandleMessage(HWND window, std::uint32_t message, WPARAM wParam,
                                   LPARAM lParam) {
  if (!manager_->Bars() || manager_->IsDestroying() || manager_->OwnerControl()->IsDying()) return;
  switch (message) {
    case WM_ACTIVATE:
      return Activate((wParam & 0xFFFF) != WA_INACTIVE, HWND(static_cast<std::uintptr_t>(lParam)));
    case WM_ACTIVATEAPP:
      return ActivateApplication(wParam != 0);
    case WM_CHILDACTIVATE:
      return SetMainFormActive(true);
    case WM_MDIACTIVATE:
      return SetMainFormActive(HWND(static_cast<std::uintptr_t>(lParam)) == window);
    case WM_WINDOWPOSCHANGED: {
      const std::uint32_t flags = reinterpret_cast<const TWindowPos*>(lParam)->Flags;
      if (flags & (SWP_HIDEWINDOW | SWP_SHOWWINDOW))
        CustomizedFormShown(manager_, flags & SWP_SHOWWINDOW);
      if (flags & SWP_HIDEWINDOW) {
        PutDocksLast(manager_);
        SetMainFormActive(false, true);
        return CloseMenus(manager_);
      }
      if (flags & SWP_SHOWWINDOW) SetMainFormActive(true, true);
      // A press on the desktop's frame is none of the program's; it ends them like any other.
      if ((~flags & (SWP_NOMOVE | SWP_NOSIZE)) && GetBarNavigationController()->AreKeyTipsShown())
        GetBarNavigationController()->StopNavigation();
      return;
    }
    case WM_SIZE:
      // The form may have been activated before it was there again.
      if (std::exchange(isMinimized_, wParam == SIZE_MINIMIZED) && !isMinimized_ &&
          manager_->MainFormActive())
        ShowFloatingBars(true, false, {});
      return;
    case WM_ENABLE:
      // A dialog has opened or closed.
      if (wParam == 0) return LeaveKeyboard();
      return EventLoop::Instance().PostOnce(
          EventLoop::Callback::Of<&BarOwnerWindow::FinishWaitingFields>(this));
    case WM_CANCELMODE:
      GetBarNavigationController()->EndKeyTipsWaiting(false);
      // A dialog comes up, for instance.
      return CloseMenus(manager_);
    case WM_SYSCOLORCHANGE:
      return manager_->ChangeStyle();
    case WM_DISPLAYCHANGE:
      return KeepFloatingBarsInWorkArea();
    default:
      return;
  }
}

// Who typed in one has the keyboard there again by now, unless the program has put it elsewhere.
void BarOwnerWindow::FinishWaitingFields() {
  if (!manager_->Bars() || !IsWindowEnabled(manager_->MainWindow())) return;
  for (const TdxBar* bar : Living(manager_->Bars()))
    if (bar->Control()) bar->Control()->FinishEditing();
}

bool BarOwnerWindow::IsOwnerShowing() const {
  const TWinControl* owner = manager_->OwnerControl();
  if (!owner->HandleAllocated() || !IsWindowVisible(owner->WindowHandle())) return false;
  for (HWND at = owner->WindowHandle(); at; at = GetParent(at))
    if (IsIconic(at)) return false;
  return true;
}

bool BarOwnerWindow::ShowsFloatingBars() {
  // An owner that came to its form later has missed the activation.
  const TCustomForm* form = manager_->GetMainForm();
  if (form && form->Active() && !manager_->MainFormActive()) manager_->SetMainFormActive(true);
  return IsOwnerShowing() && (!manager_->HideFloatingBarsWhenInactive() ||
                              manager_->IsCustomizing() || manager_->MainFormActive());
}

// --- Activation ---

template <class F>
void BarOwnerWindow::ForFloatingBars(F action) {
  for (const TdxBar* bar : Living(manager_->Bars()))
    if (bar->Control() && !bar->IsDocked() && bar->Control()->HandleAllocated())
      action(bar->Control());
}

void BarOwnerWindow::Activate(bool activated, HWND other) {
  const HWND window = manager_->MainWindow();
  if (!window) return;
  // Behind a dialog of its own the form counts as active.
  const bool isBehindDialog = manager_->MainFormActive() && !IsWindowEnabled(window);
  if (activated) FormWithBarsActivated();
  SetMainFormActive(isBehindDialog || activated || other == window, false, other);
  if (!activated) LeaveKeyboard();
}

void BarOwnerWindow::ActivateApplication(bool active) {
  const HWND window = manager_->MainWindow();
  const bool isDisabled = window && !IsWindowEnabled(window);
  if (active) {
    if (std::exchange(wasDisabled_, false)) SetMainFormActive(true);
    return;
  }
  wasDisabled_ = manager_->MainFormActive() && isDisabled;
  manager_->HideHint();
  SetMainFormActive(false);
  if (GetActiveBarManager() == manager_) CloseActiveBarControl();
}

void BarOwnerWindow::SetMainFormActive(bool active, bool force, HWND other) {
  if (!force && active == manager_->MainFormActive()) return;
  manager_->SetMainFormActive(active);
  if (!isShowing_) ShowFloatingBars(active, force, other);
  // Their captions show it.
  ForFloatingBars([](TdxBarControl* control) { control->RepaintNonClient(); });
}

void BarOwnerWindow::ShowFloatingBars(bool show, bool force, HWND other) {
  const ScopedValue showing(isShowing_, true);
  const HWND window = manager_->MainWindow();
  if (show) {
    if (!IsOwnerShowing()) return;
    return ForFloatingBars([window](const TdxBarControl* control) {
      // One that was there before the form's window would stay behind it.
      if (!GetOwner(control->WindowHandle())) SetOwner(control->WindowHandle(), window);
      ShowWindow(control->WindowHandle(), SW_SHOWNA);
    });
  }
  if (window && IsOwnerWindow(window, other)) return;
  if (!manager_->HideFloatingBarsWhenInactive() && !force) return;
  // Who types on one goes on there afterwards.
  ForFloatingBars([](const TdxBarControl* control) {
    if (!IsChild(control->WindowHandle(), GetFocus())) ShowWindow(control->WindowHandle(), SW_HIDE);
  });
}

void BarOwnerWindow::UpdateFloatingBars() {
  if (!isShowing_) ShowFloatingBars(ShowsFloatingBars(), !IsOwnerShowing(), {});
}

void BarOwnerWindow::WindowShownOrHidden(HWND window) {
  const TWinControl* owner = manager_->OwnerControl();
  if (manager_->Bars() && !manager_->IsDestroying() && owner->HandleAllocated() &&
      IsSameOrChildWindow(window, owner->WindowHandle()))
    UpdateFloatingBars();
}

// --- The screen ---

void BarOwnerWindow::KeepFloatingBarsInWorkArea() {
  TWinControl* owner = manager_->OwnerControl();
  const TPoint middle = owner->ClientToScreen({owner->Width() / 2, owner->Height() / 2});
  for (TdxBar* bar : manager_->Bars()->All()) {
    if (bar->IsDocked()) continue;
    const TdxBarControl* control = bar->Control();
    const TSize size = control ? TSize{control->Width(), control->Height()}
                               : TSize{bar->FloatClientWidth(), bar->FloatClientHeight()};
    TRect place = Bounds(bar->FloatLeft(), bar->FloatTop(), size.cx, size.cy);
    MakeRectVisibleOnDesktop(place, middle);
    bar->SetFloatLeft(place.Left);
    bar->SetFloatTop(place.Top);
  }
}
