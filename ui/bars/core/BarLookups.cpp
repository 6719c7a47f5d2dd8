#include "BarLookups.h"

#include <algorithm>

#include "BarHooks.h"
#include "ContainerWindows.h"
#include "Input.h"
#include "Surely.h"
#include "TApplication.h"
#include "TCustomForm.h"
#include "TMenuItem.h"
#include "TcxCustomPopupWindow.h"
#include "TdxBarControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarItemControl.h"
#include "TdxBarManager.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarSubMenuControl.h"
#include "TdxBarWindowItem.h"
#include "WindowRoutines.h"

namespace {

std::vector<TdxBarManager*> managers;
ObjectLink<TCustomdxBarControl> activeBar;
bool menusExpanded = false;

}  // namespace

// --- Managers ---

const std::vector<TdxBarManager*>& BarManagers() {
  return managers;
}

void RegisterBarManager(TdxBarManager* manager) {
  if (managers.empty()) InstallBarHooks();
  managers.push_back(manager);
}

void UnregisterBarManager(TdxBarManager* manager) {
  std::erase(managers, manager);
  if (managers.empty()) RemoveBarHooks();
}

TdxBarManager* CustomizingBarManager() {
  const auto found = std::ranges::find_if(managers, &TdxBarManager::IsCustomizing);
  return found == managers.end() ? nullptr : *found;
}

TdxBarManager* BarManagerOf(TComponent* component) {
  if (auto* manager = Cast<TdxBarManager>(component)) return manager;
  if (!component) return nullptr;
  const auto found = std::ranges::find(managers, component, &TdxBarManager::Owner);
  return found == managers.end() ? nullptr : *found;
}

TdxBarManager* GetBarManagerByWindow(HWND window) {
  return BarManagerOf(FindControl(window));
}

TdxBarManager* FindBarManagerForComponent(TComponent* component) {
  for (TWinControl* control = FindWinControlOwner(component); control;
       control = FindParentControlOfWindow(control->WindowHandle()))
    if (TdxBarManager* manager = BarManagerOf(control)) return manager;
  return nullptr;
}

TdxBarManager* NextBarManager(TdxBarManager* manager, TCustomForm* form, bool forward) {
  const auto count = managers.size();
  auto index = static_cast<std::size_t>(std::ranges::find(managers, manager) - managers.begin());
  for (std::size_t i = 1; i < count; ++i) {
    index = (index + (forward ? 1 : count - 1)) % count;
    TdxBarManager* next = managers[index];
    if (ControlContains(form, next->OwnerControl())) return next;
  }
  return manager;
}

// --- Forms ---

TCustomForm* GetControlFormOfKind(TWinControl* control, BarFormKind kind) {
  TCustomForm* form = nullptr;
  // What has not been shown yet has no window.
  const auto parentOf = [](TWinControl* at) {
    return at->Parent() ? at->Parent() : FindParentControlOfWindow(at->WindowHandle());
  };
  for (TWinControl* at = control; at; at = parentOf(at)) {
    auto* found = Cast<TCustomForm>(at);
    if (!found) continue;
    form = found;
    if (kind == fkNearest || (kind == fkMdiChild && form->FormStyle() == fsMDIChild)) break;
  }
  return form;
}

TWinControl* FindWinControlOwner(TComponent* component) {
  while (component && !Is<TWinControl>(component)) component = component->Owner();
  return static_cast<TWinControl*>(component);
}

TCustomForm* FormOfComponent(TComponent* component) {
  return GetControlFormOfKind(FindWinControlOwner(component), fkNearest);
}

TCustomForm* GetActiveFormOrMDIChild() {
  auto* form = Cast<TCustomForm>(FindControl(GetActiveWindow()));
  return form && IsWindowEnabled(form->WindowHandle()) ? form : nullptr;
}

TWinControl* FindControlOfWindow(HWND window) {
  TWinControl* control = FindControl(window);
  return control ? control : FindParentControlOfWindow(window);
}

TWinControl* FindParentControlOfWindow(HWND window) {
  while (window && HasChildWindowStyle(window)) {
    window = GetParent(window);
    if (TWinControl* control = FindControl(window)) return control;
  }
  return nullptr;
}

TCustomdxBarControl* BarOfWindow(HWND window) {
  for (; window; window = HasChildWindowStyle(window) ? GetParent(window) : HWND())
    if (auto* bar = Cast<TCustomdxBarControl>(FindControl(window))) return bar;
  return nullptr;
}

bool ControlContains(TWinControl* outer, TControl* inner) {
  if (!outer || !inner) return false;
  auto* window = Is<TWinControl>(inner) ? static_cast<TWinControl*>(inner) : inner->Parent();
  if (!window) return false;
  if (outer->HandleAllocated() && window->HandleAllocated())
    return IsSameOrChildWindow(outer->WindowHandle(), window->WindowHandle());
  while (window && window != outer) window = window->Parent();
  return window == outer;
}

bool IsFocusOnWindowOrAncestor(HWND window) {
  const HWND focus = GetFocus();
  for (; window && window != focus; window = GetParent(window))
    if (!HasChildWindowStyle(window)) return false;
  return static_cast<bool>(window);
}

TcxCustomPopupWindow* FindOwnedPopupWindow(TWinControl* control) {
  if (!control || control->IsDying()) return nullptr;
  HWND window = control->WindowHandle();
  while (window) {
    HWND next = HasChildWindowStyle(window) ? GetParent(window) : HWND();
    if (!next)
      if (auto* bar = Cast<TCustomdxBarControl>(FindControl(window)))
        if (bar->ParentBar()) next = bar->ParentBar()->WindowHandle();
    if (!next) break;
    window = next;
  }
  auto* popup = Cast<TcxCustomPopupWindow>(FindControl(window));
  return popup == control ? nullptr : popup;
}

// --- Open bars ---

TCustomdxBarControl* GetActiveBarControl() {
  return activeBar.Get();
}

void SetActiveBarControl(TCustomdxBarControl* control) {
  if (!control) menusExpanded = false;
  activeBar = control;
}

bool AreMenusExpanded() {
  return menusExpanded;
}
void ExpandMenus() {
  menusExpanded = true;
}

TdxBarManager* GetActiveBarManager() {
  return activeBar ? activeBar->BarManager() : nullptr;
}

bool IsActiveBarControlUsable() {
  return activeBar && activeBar->HandleAllocated() && IsWindowEnabled(activeBar->WindowHandle());
}

TCustomdxBarControl* FindActiveBarWith(HWND window) {
  for (TCustomdxBarControl* bar = activeBar.Get(); bar; bar = bar->ParentBar()) {
    TdxBarItemControl* selected = bar->GetSelectedControl();
    if (IsWindowOfControl(bar, window, true) || IsOwnerWindow(bar->WindowHandle(), window) ||
        (selected && selected->IsChildWindow(window)))
      return bar;
  }
  return nullptr;
}

void CloseActiveBarControl() {
  if (activeBar) activeBar->CloseAll();
}

TCustomdxBarControl* FindRootPopupBar(TCustomdxBarControl* control) {
  while (control && control->ParentBar()) {
    if (control->IsInPopupChain() && !control->ParentBar()->IsInPopupChain()) break;
    control = control->ParentBar();
  }
  return control;
}

TCustomdxBarControl* FindRootToolbar(TCustomdxBarControl* control) {
  TCustomdxBarControl* root = FindRootPopupBar(control);
  return Is<TdxBarSubMenuControl>(root) ? nullptr : root;
}

TRect ItemControlScreenRect(TdxBarItemControl* control) {
  TRect rect = control->Bounds();
  if (control->Parent()->HandleAllocated())
    MapWindowPoints(control->Parent()->WindowHandle(), {}, rect);
  return rect;
}

bool IsBarMenuActive(TCustomdxBarControl* control, bool checkMouse) {
  TCustomdxBarControl* bar = activeBar.Get();
  if (!bar && GetBarDesignController()) bar = GetBarDesignController()->QuickControl();
  if (!bar) return false;
  TdxBarItemControl* selected = bar->GetSelectedControl();
  if (selected && selected->IsDroppedDown() &&
      (!checkMouse || !PtInRect(ItemControlScreenRect(selected), GetMouseCursorPosition())))
    return true;
  return control != bar && bar->ParentBar();
}

bool IsAnyBarPopupMenuShown() {
  return std::ranges::any_of(managers, [](TdxBarManager* manager) {
    return !manager->IsDestroying() &&
           std::ranges::any_of(manager->PopupMenus(), [](TdxBarComponent* menu) {
             return static_cast<TdxBarCustomPopupMenu*>(menu)->PopupVisible();
           });
  });
}

bool IsBarFieldFocused(TCustomdxBarControl* control) {
  if (!IsWindowInControlTree(control, GetFocus())) return false;
  // Without a selected item it is a control of the form that stands there.
  TdxBarItemControl* selected = control->GetSelectedControl();
  auto* field = Supports<IdxBarFieldControl>(selected);
  return !selected || (field && field->HasFieldFocus());
}

bool TakeEscapeInControl() {
  TWinControl* const control = FindControl(GetFocus());
  TMessage key{WM_KEYDOWN, VK_ESCAPE};
  if (control) control->WindowProc()(key);
  return key.WParam == 0;
}

bool IsTypingHeard(TShortCut command) {
  bool isHeard = false;
  Surely([&] {
    FinishTypingFor(command);
    isHeard = true;
  });
  return isHeard;
}

bool IsBarApplicationActive() {
  return static_cast<bool>(GetForegroundWindow());
}
