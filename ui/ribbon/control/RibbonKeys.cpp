#include "RibbonKeys.h"

#include "BarLookups.h"
#include "Input.h"
#include "MenuWindow.h"
#include "MessageLoop.h"
#include "RibbonServices.h"
#include "TCustomdxBarControl.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"

namespace {

HHOOK hook;
int ribbons = 0;

// Menus have the keys to themselves; a group that is walked by keys has Esc.
bool IsForBars(bool isToggle) {
  TCustomdxBarControl* active = GetActiveBarControl();
  return active && !(isToggle && !active->IsInPopupChain() &&
                     GetBarNavigationController()->IsKeyboardNavigatedBar(active));
}

void SeeKey(TObject*, HookCall& call) {
  const bool isDown = !(call.LParam >> 31 & 1);
  if (!call.Removing || !isDown || IsMenuOpen()) return;
  const bool isToggle = call.WParam == VK_F1 && GetKeyState(VK_CONTROL) < 0;
  if ((!isToggle && call.WParam != VK_ESCAPE) || IsForBars(isToggle)) return;
  TdxCustomRibbon* ribbon = FindRibbonForWindow(GetActiveWindow(), true);
  // With key tips, Esc goes back one level.
  if (!isToggle && GetBarNavigationController()->AreKeyTipsShown()) return;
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
