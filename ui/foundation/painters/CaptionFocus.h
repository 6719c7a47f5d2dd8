#pragma once

#include "TcxCanvas.h"

// The focus of what has a mark and a caption. `text` is the caption with one pixel around it;
// the theme's ring needs more.
void PaintCaptionFocus(TcxCanvas* canvas, const TRect& text, bool isNative);
