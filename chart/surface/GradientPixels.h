#pragma once

#include "TBitmap.h"
#include "TTeeGradient.h"

// The gradient over `whole`, of which the bitmap shows the part at `at`. Premultiplied, ready to be
// blended.
void DrawGradientPixels(TBitmap* bitmap, TPoint at, const TCustomTeeGradient& gradient,
                        const TRect& whole);
