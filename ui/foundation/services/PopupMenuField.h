#pragma once

#include "WindowTypes.h"

class TComponent;
class TControl;

// The setter of a control's popup menu, which may be of either kind (PopupMenus.h); anything else
// counts as none. The owner hears of the menu's end.
void AssignPopupMenuField(TComponent* value, TComponent*& field, TComponent* owner);
// Where on the screen it opens. The keyboard's place (-1, -1) is the control's corner.
TPoint PopupMenuPlace(TControl* control, TPoint mousePos);
