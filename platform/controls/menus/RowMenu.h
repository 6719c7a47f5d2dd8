#pragma once

#include "Rect.h"

class TPopupMenu;
class TWinControl;

// Asked for by the keyboard, a control's menu opens at the row that it is about. False when there
// is none that opens by itself, or the row is out of sight.
bool OpenRowMenu(TWinControl* control, TPopupMenu* menu, const TRect& row);
