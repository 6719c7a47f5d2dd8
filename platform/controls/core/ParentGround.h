#pragma once

#include "GdiObjects.h"
#include "Rect.h"

class TWinControl;

// Lets the parent paint what shows through a control. Handlers that hear of it may end the control,
// which ends its painting, too: then this raises EAbort.
void PaintParentGround(TWinControl* control, HDC dc, const TRect& rect);
