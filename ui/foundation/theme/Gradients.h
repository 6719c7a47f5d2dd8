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

// In two halves: the middle has a colour of its own, which the Office11 scheme tells
// (Office11BandPercent).
void FillBandedGradientRect(HDC dc, const TRect& rect, TColor color1, TColor color2,
                            bool horizontal);
