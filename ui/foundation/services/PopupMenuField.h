#pragma once

#include "WindowTypes.h"

class TComponent;
class TControl;

// A control's popup menu may be of either kind (PopupMenus.h); anything else counts as none.
TComponent* AsPopupMenu(TComponent* value);
// Where on the screen it opens. The keyboard's place (-1, -1) is the control's corner.
TPoint PopupMenuPlace(TControl* control, TPoint mousePos);
