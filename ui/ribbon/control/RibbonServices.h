#pragma once

#include "TComponent.h"
#include "WindowTypes.h"

class TdxBar;
class TdxCustomRibbon;
class TdxDockControl;

// What a ribbon and its status bar stand on: a form that has no other of that class. Nil becomes
// the main form.
void CheckRibbonOwner(TComponent*& owner, TClass controlClass);

// The one that it owns, or nil.
TdxCustomRibbon* RibbonOfForm(const TComponent* form);

// The ribbon in which the window lies; or, for a form, the one that it owns. Nil when the ribbon
// shows neither tabs nor groups.
TdxCustomRibbon* FindRibbonForWindow(HWND window, bool searchForm);

// A bar that dies stays where it is.
void MoveBarToDockControl(TdxBar* bar, TdxDockControl* dock);
void UndockBar(TdxBar* bar);
