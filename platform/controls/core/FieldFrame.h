#pragma once

#include "GdiObjects.h"
#include "WindowApi.h"

// The border of native fields and lists: a window with one (WS_BORDER, WS_EX_CLIENTEDGE) gets the
// theme's, which shows where the mouse and the focus are. They hand these messages here.

bool HasFieldFrame(HWND window);
// Its round corners show what lies below.
void InvalidateFieldFrame(HWND window);
// WM_NCCALCSIZE, after the default handling.
void CalcFieldFrame(HWND window, TNcCalcSize& size);
// WM_NCPAINT and WM_PRINT, after the default handling. `inside` is the colour of what it surrounds;
// `dc` starts at the window's corner and is nil for the window's own. What it surrounds stays,
// unless it is painted next.
void PaintFieldFrame(HWND window, HDC dc, int editState, COLORREF inside,
                     bool clientIsNext = false);
