#pragma once

#include "TWinControl.h"
#include "TcxCanvas.h"

// Paints what its parent shows under a control, for controls that let it shine through. The
// rectangle is in the control's coordinates. With `siblings` the ones that lie below it are
// painted, too; `offset` moves everything.
void PaintParentUnderControl(TWinControl* control, TcxCanvas* canvas, const TRect& rect,
                             bool siblings = false, TPoint offset = {});

// The parent's background alone, by the theme when there is one.
void cxDrawThemeParentBackground(TWinControl* control, TcxCanvas* canvas, const TRect& rect);
