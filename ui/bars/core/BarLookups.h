#pragma once

#include <vector>

#include "ControlTypes.h"
#include "WindowTypes.h"

class TComponent;
class TControl;
class TCustomForm;
class TCustomdxBarControl;
class TWinControl;
class TcxCustomPopupWindow;
class TdxBarItemControl;
class TdxBarManager;

// Who belongs to whom: windows, controls, forms and bar managers. Nil is taken everywhere.

// --- Managers, in the order in which they were made ---
const std::vector<TdxBarManager*>& BarManagers();
// With the first one come the message hooks, with the last one they go.
void RegisterBarManager(TdxBarManager* manager);
void UnregisterBarManager(TdxBarManager* manager);
// The one that is being customized.
TdxBarManager* CustomizingBarManager();
// The component itself or the manager that it owns.
TdxBarManager* BarManagerOf(TComponent* component);
TdxBarManager* GetBarManagerByWindow(HWND window);
// Of the nearest control above the component that has one.
TdxBarManager* FindBarManagerForComponent(TComponent* component);
// Round and round from `manager` over those whose controls lie in the form; itself when alone.
TdxBarManager* NextBarManager(TdxBarManager* manager, TCustomForm* form, bool forward = true);

// --- Forms ---
enum BarFormKind : int { fkOutermost, fkMdiChild, fkNearest };
TCustomForm* GetControlFormOfKind(TWinControl* control, BarFormKind kind);
TWinControl* FindWinControlOwner(TComponent* component);
TCustomForm* FormOfComponent(TComponent* component);
// Of an MDI frame its active child.
TCustomForm* GetActiveFormOrMDIChild();
// The control of the window or of its nearest parent that has one; strictly above it for the other.
TWinControl* FindControlOfWindow(HWND window);
TWinControl* FindParentControlOfWindow(HWND window);
// The bar itself, or the one that it lies on.
TCustomdxBarControl* BarOfWindow(HWND window);
bool ControlContains(TWinControl* outer, TControl* inner);
bool IsFocusOnWindowOrAncestor(HWND window);
// The popup window of the library in which the control lies.
TcxCustomPopupWindow* FindOwnedPopupWindow(TWinControl* control);

// --- Open bars ---
// The one that has keyboard and mouse now: the menu that was opened last, or a toolbar.
TCustomdxBarControl* GetActiveBarControl();
void SetActiveBarControl(TCustomdxBarControl* control);
TdxBarManager* GetActiveBarManager();
bool IsActiveBarControlUsable();
// The user has asked for all of a menu; then, until all menus are closed, none hides entries.
bool AreMenusExpanded();
void ExpandMenus();
// The active bar, or one that it was opened from, that the window belongs to.
TCustomdxBarControl* FindActiveBarWith(HWND window);
void CloseActiveBarControl();
// Up to the toolbar or menu that stands alone; nil from the second when that is a menu.
TCustomdxBarControl* FindRootPopupBar(TCustomdxBarControl* control);
TCustomdxBarControl* FindRootToolbar(TCustomdxBarControl* control);
TRect ItemControlScreenRect(TdxBarItemControl* control);
// A menu is open that keeps others from reacting to the mouse.
bool IsBarMenuActive(TCustomdxBarControl* control, bool checkMouse);
bool IsAnyBarPopupMenuShown();
// The user types into a field on it.
bool IsBarFieldFocused(TCustomdxBarControl* control);
// Gives Esc to a control of the program that is typed in on a bar: it takes back what was typed, or
// closes its list. False where it has no use for it.
bool TakeEscapeInControl();
// Before a command, or what closes a field: the program hears of what is being typed. False where
// that is refused, and people see why.
bool IsTypingHeard(TShortCut command = {});
// Not while another program is in front.
bool IsBarApplicationActive();
