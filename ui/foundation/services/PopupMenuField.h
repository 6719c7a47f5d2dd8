#pragma once

#include "WindowTypes.h"

class TComponent;
class TControl;

// A control's popup menu may be of either kind (PopupMenus.h); anything else counts as none. A
// plain one is the TControl's, too: code that knows the control only as such sets it there.
TComponent* SharePopupMenu(TControl* control, TComponent* value);
TComponent* SharedPopupMenu(const TControl* control, TComponent* own);
// Where on the screen it opens. The keyboard's place (-1, -1) is the control's corner.
TPoint PopupMenuPlace(TControl* control, TPoint mousePos);
