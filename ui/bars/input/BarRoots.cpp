#include "BarRoots.h"

#include <algorithm>

#include "BarLookups.h"
#include "Input.h"
#include "TApplication.h"
#include "TcxCustomPopupWindow.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "WindowRoutines.h"

namespace {

WindowRootFinder rootFinder;

using ManagerFinder = TdxBarManager* (*)(HWND window);

TdxBarManager* ManagerOfRoot(HWND window) {
  TdxBarAccessibilityHelper* root = FindWindowRootHelper(window);
  return root ? root->OwnerBarManager() : nullptr;
}

// Its bars take no keys from outside now. A field on a bar or in a menu is like one of the form.
bool IsBusy(TdxBarManager* manager) {
  if (manager->IsCustomizingOrDesigning()) return true;
  TCustomdxBarControl* active = GetActiveBarControl();
  return active && active->BarManager()->GetMainForm() == manager->GetMainForm() &&
         !IsBarFieldFocused(active);
}

// A drop-down belongs to the field that has opened it.
HWND WindowAround(HWND window) {
  if (HasChildWindowStyle(window)) return GetParent(window);
  const auto* popup = Cast<TcxCustomPopupWindow>(FindControl(window));
  return popup ? popup->OwnerWindow() : HWND();
}

// This window or the next one around it that has a manager.
HWND FindAround(HWND window, ManagerFinder managerOf) {
  while (window && !managerOf(window)) window = WindowAround(window);
  return window;
}

HWND FindKeyWindow(ManagerFinder managerOf) {
  if (HWND window = FindAround(GetFocus(), managerOf)) return window;
  const TCustomForm* active = GetActiveFormOrMDIChild();
  if (HWND window = active ? FindAround(active->WindowHandle(), managerOf) : nullptr) return window;
  const TCustomForm* main = Application()->MainForm();
  if (!main || !main->Showing() || !IsWindowEnabled(main->WindowHandle())) return nullptr;
  HWND window = FindAround(main->WindowHandle(), managerOf);
  return window && managerOf(window)->AllowCallFromAnotherForm ? window : nullptr;
}

// One that belongs to a frame inside the form.
TdxBarManager* ManagerInActiveForm() {
  const TCustomForm* form = GetActiveFormOrMDIChild();
  const auto found = std::ranges::find_if(BarManagers(), [form](const TdxBarManager* manager) {
    return form && manager->GetMainForm() == form;
  });
  return found == BarManagers().end() ? nullptr : *found;
}

}  // namespace

void SetWindowRootFinder(WindowRootFinder finder) {
  rootFinder = finder;
}

TdxBarAccessibilityHelper* FindWindowRootHelper(HWND window) {
  if (TdxBarAccessibilityHelper* root = rootFinder ? rootFinder(window) : nullptr) return root;
  const TdxBarManager* manager = GetBarManagerByWindow(window);
  TdxBarControl* menu = manager ? manager->MainMenuControl() : nullptr;
  return menu && menu->IsShowing() ? menu->AccessibilityHelper() : nullptr;
}

TdxBarAccessibilityHelper* FindKeyboardRoot() {
  HWND window = FindKeyWindow(&ManagerOfRoot);
  return window && !IsBusy(ManagerOfRoot(window)) ? FindWindowRootHelper(window) : nullptr;
}

TdxBarManager* FindKeyboardBarManager() {
  HWND window = FindKeyWindow(&GetBarManagerByWindow);
  TdxBarManager* manager = window ? GetBarManagerByWindow(window) : ManagerInActiveForm();
  return manager && !IsBusy(manager) ? manager : nullptr;
}
