#pragma once

#include "GdiObjects.h"
#include "Rect.h"
#include "TColor.h"

// Small parts of the Office11 look. They take its brushes, so somebody must hold the scheme.

// High-contrast settings of the system.
bool IsHighContrastWhite();
bool ButtonFaceIsBlack();
bool IsBlackFaceColoredText();

void FrameOffice11SelectedRect(HDC dc, const TRect& rect);
// A row of dots, along the height or along the width, in the middle of the rectangle. Nil brushes
// are the scheme's own.
void DrawOffice11GripDots(HDC dc, const TRect& rect, bool alongHeight, HBRUSH dot = {},
                          HBRUSH shadow = {});
// A triangle of dots in the bottom right corner; clDefault takes the scheme's colour.
void DrawOffice11SizeGrip(HDC dc, const TRect& rect, TColor dot = clDefault,
                          TColor shadow = clDefault);
// Points right, or down.
void DrawOffice11Arrow(HDC dc, const TRect& rect, bool down, bool enabled, bool selected);
