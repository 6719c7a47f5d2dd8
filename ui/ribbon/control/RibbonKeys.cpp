#include "RibbonKeys.h"

#include "BarLookups.h"
#include "Input.h"
#include "RibbonServices.h"
#include "TCustomdxBarControl.h"
#include "TdxBarNavigationController.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonGroupsDockControl.h"
#include "TdxRibbonGroupsDockControlSite.h"
#include "TdxRibbonTab.h"
#include "WindowRoutines.h"

namespace {

// Menus have the keys to themselves; a group that is walked by keys has Esc.
bool IsForBars(bool isToggle) {
  TCustomdxBarControl* active = GetActiveBarControl();
  return active && !(isToggle && !active->IsInPopupChain() &&
                     GetBarNavigationController()->IsKeyboardNavigatedBar(active));
}

bool IsArrowOrTab(int key) {
  return (key >= VK_LEFT && key <= VK_DOWN) || key == VK_TAB;
}

bool IsTypedInGroups(TdxCustomRibbon* ribbon) {
  return IsSameOrChildWindow(ribbon->GroupsSite()->WindowHandle(), GetFocus());
}

// From the tab that was clicked into the groups that it has opened. Who types in them stays there.
bool WalkIntoGroups() {
  TdxBarNavigationController* navigation = GetBarNavigationController();
  if (GetActiveBarControl() || navigation->SelectedObject() || GetKeyState(VK_CONTROL) < 0 ||
      GetKeyState(VK_MENU) < 0)
    return false;
  TdxCustomRibbon* ribbon = FindRibbonForWindow(GetActiveWindow(), true);
  if (!ribbon || !ribbon->IsTabGroupsPopupShown() || !ribbon->ActiveTab() ||
      IsTypedInGroups(ribbon))
    return false;
  navigation->StartNavigationAt(ribbon->ActiveTab()->DockControl()->AccessibilityHelper());
  return true;
}

}  // namespace

bool TakeRibbonKey(int key) {
  if (IsArrowOrTab(key)) return WalkIntoGroups();
  const bool isToggle = key == VK_F1 && GetKeyState(VK_CONTROL) < 0;
  const bool isMenuKey = key == VK_MENU || key == VK_F10;
  if ((!isToggle && !isMenuKey && key != VK_ESCAPE) || IsForBars(isToggle)) return false;
  // Alt ends key tips and what they have opened; Esc goes back one level.
  if (!isToggle && isMenuKey != GetBarNavigationController()->AreKeyTipsShown()) return false;
  TdxCustomRibbon* ribbon = FindRibbonForWindow(GetActiveWindow(), true);
  if (!ribbon || !ribbon->Visible()) return false;
  // The key has opened them for who types there, and takes that back.
  const bool isOpen = ribbon->IsTabGroupsPopupShown();
  if (isToggle ? isOpen && !IsTypedInGroups(ribbon) : !isOpen) return false;
  const ObjectLink shown(ribbon);
  // Who types takes the old text back first.
  if (key == VK_ESCAPE && IsTypedInGroups(ribbon)) {
    if (!FindControl(GetFocus())) return false;
    if (TakeEscapeInControl()) return true;
  }
  GetBarNavigationController()->StopNavigation();
  if (!shown) return true;
  isToggle ? ribbon->SetShowTabGroups(!ribbon->ShowTabGroups()) : ribbon->CloseTabGroupsPopup();
  return true;
}
