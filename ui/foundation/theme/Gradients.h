#pragma once

#include "GdiObjects.h"
#include "Rect.h"
#include "TColor.h"

void FillRectWithSolidColor(HDC dc, const TRect& rect, TColor color);
void FrameRectWithSolidColor(HDC dc, const TRect& rect, TColor color);

// From left to right, or from top to bottom.
void FillRectWithGradient(HDC dc, const TRect& rect, TColor color1, TColor color2, bool horizontal);
// The colour of such a gradient at an x, or y.
TColor GradientColorAt(const TRect& rect, int position, TColor color1, TColor color2,
                       bool horizontal);

// The middle has its own colour: `percent` of the way from the first to the second colour are at
// 200 its whole length.
void FillBandedGradientRect(HDC dc, const TRect& rect, TColor color1, TColor color2,
                            bool horizontal);
