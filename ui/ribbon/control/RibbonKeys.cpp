#include "RibbonKeys.h"

#include "BarLookups.h"
#include "Input.h"
#include "MessageLoop.h"
#include "RibbonServices.h"
#include "RunMenu.h"
#include "TCustomdxBarControl.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonTab.h"
#include "WindowRoutines.h"

namespace {

HHOOK hook;
int ribbons = 0;

// Menus have the keys to themselves; a group that is walked by keys has Esc.
bool IsForBars(bool isToggle) {
  TCustomdxBarControl* active = GetActiveBarControl();
  return active && !(isToggle && !active->IsInPopupChain() &&
                     GetBarNavigationController()->IsKeyboardNavigatedBar(active));
}

bool IsArrowOrTab(int key) {
  return (key >= VK_LEFT && key <= VK_DOWN) || key == VK_TAB;
}

// From the tab that was clicked into the groups that it has opened. Who types in them stays there.
bool WalkIntoGroups() {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  if (GetActiveBarControl() || navigation->SelectedObject() || GetKeyState(VK_CONTROL) < 0 ||
      GetKeyState(VK_MENU) < 0)
    return false;
  TdxCustomRibbon* ribbon = FindRibbonForWindow(GetActiveWindow(), true);
  if (!ribbon || !ribbon->IsTabGroupsPopupShown() || !ribbon->ActiveTab() ||
      IsSameOrChildWindow(ribbon->GroupsSite()->WindowHandle(), GetFocus()))
    return false;
  navigation->StartNavigationAt(ribbon->ActiveTab()->DockControl()->AccessibilityHelper());
  return true;
}

void SeeKey(TObject*, HookCall& call) {
  const bool isDown = !(call.LParam >> 31 & 1);
  if (!call.Removing || !isDown || IsMenuOpen()) return;
  if (IsArrowOrTab(static_cast<int>(call.WParam))) {
    call.Result = WalkIntoGroups();
    return;
  }
  const bool isToggle = call.WParam == VK_F1 && GetKeyState(VK_CONTROL) < 0;
  const bool isMenuKey = call.WParam == VK_MENU || call.WParam == VK_F10;
  if ((!isToggle && !isMenuKey && call.WParam != VK_ESCAPE) || IsForBars(isToggle)) return;
  // Alt ends key tips and what they have opened; Esc goes back one level.
  if (!isToggle && isMenuKey != GetBarNavigationController()->AreKeyTipsShown()) return;
  TdxCustomRibbon* ribbon = FindRibbonForWindow(GetActiveWindow(), true);
  if (!ribbon || !ribbon->Visible() || isToggle == ribbon->IsTabGroupsPopupShown()) return;
  call.Result = 1;
  const ObjectLink shown(ribbon);
  GetBarNavigationController()->StopNavigation();
  if (!shown) return;
  isToggle ? ribbon->SetShowTabGroups(!ribbon->ShowTabGroups()) : ribbon->CloseTabGroupsPopup();
}

}  // namespace

void FollowRibbonKeys() {
  if (ribbons++ == 0) hook = SetWindowsHookEx(WH_KEYBOARD, {nullptr, &SeeKey});
}

void ForgetRibbonKeys() {
  if (--ribbons == 0) UnhookWindowsHookEx(std::exchange(hook, {}));
}
