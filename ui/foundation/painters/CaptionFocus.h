#pragma once

#include "TcxCanvas.h"

// The focus of what has a mark and a caption. `frame` is the caption with one pixel around it;
// the theme's ring is wider, as far as the control goes.
void PaintCaptionFocus(TcxCanvas* canvas, const TRect& frame, const TRect& control, bool isNative);
