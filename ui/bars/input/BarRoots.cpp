#include "BarRoots.h"

#include <algorithm>

#include "BarLookups.h"
#include "Input.h"
#include "TApplication.h"
#include "TdxBarAccessibilityHelper.h"
#include "TdxBarControl.h"
#include "TdxBarManager.h"
#include "WindowRoutines.h"

namespace {

WindowRootFinder rootFinder;

TdxBarManager* ManagerOf(TdxBarManager* manager) {
  return manager;
}
TdxBarManager* ManagerOf(TdxBarAccessibilityHelper* root) {
  return root ? root->OwnerBarManager() : nullptr;
}

template <class F>
auto FindAbove(HWND window, F find) {
  auto found = find(window);
  while (!found && window && HasChildWindowStyle(window)) {
    window = GetParent(window);
    found = find(window);
  }
  return found;
}

// Its bars take no keys from outside now.
bool IsBusy(TdxBarManager* manager) {
  if (manager->IsCustomizingOrDesigning()) return true;
  const TCustomForm* form = manager->GetMainForm();
  return std::ranges::any_of(BarManagers(), [form](TdxBarManager* other) {
    return other->FocusedBarControl() && other->GetMainForm() == form;
  });
}

template <class F>
auto FindForKeyboard(F find) {
  auto found = FindAbove(GetFocus(), find);
  if (TCustomForm* form = found ? nullptr : GetActiveFormOrMDIChild())
    found = FindAbove(form->WindowHandle(), find);
  TCustomForm* main = Application()->MainForm();
  if (!found && main && main->Showing() && IsWindowEnabled(main->WindowHandle())) {
    found = FindAbove(main->WindowHandle(), find);
    if (found && !ManagerOf(found)->AllowCallFromAnotherForm) found = nullptr;
  }
  return found;
}

// One that belongs to a frame inside the form.
TdxBarManager* ManagerInActiveForm() {
  const TCustomForm* form = GetActiveFormOrMDIChild();
  const auto found = std::ranges::find_if(BarManagers(), [form](const TdxBarManager* manager) {
    return form && manager->GetMainForm() == form;
  });
  return found == BarManagers().end() ? nullptr : *found;
}

template <class T>
T* UnlessBusy(T* found) {
  return found && !IsBusy(ManagerOf(found)) ? found : nullptr;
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
  return UnlessBusy(FindForKeyboard(&FindWindowRootHelper));
}

TdxBarManager* FindKeyboardBarManager() {
  TdxBarManager* manager = FindForKeyboard(&GetBarManagerByWindow);
  return UnlessBusy(manager ? manager : ManagerInActiveForm());
}
