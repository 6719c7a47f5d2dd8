#pragma once

#include <algorithm>
#include <optional>

#include "GuiWindow.h"

// The frame that the default handling draws around a client area: edges and scroll bars. Inside of
// the window layer.

// Its widths: left, top, right, bottom.
TRect DefaultFrame(const GuiWindow& window);
TRect DefaultFrame(std::uint32_t style, std::uint32_t exStyle, bool topLevel);
void DrawDefaultFrame(GuiWindow& window, HDC dc);

// The part of a scroll bar under the mouse is drawn hot.
void SetHotScrollPart(GuiWindow& window, std::optional<TPoint> screen);
// HTHSCROLL, HTVSCROLL or HTNOWHERE for a point from the window's corner.
int HitTestScrollBars(const GuiWindow& window, TPoint point);
// A press on the frame: scrolls, or lets the user move or size the window.
void FramePressed(GuiWindow& window, int part, TPoint screen);
// By the middle button: a scroll bar's thumb goes there.
void JumpOnFrame(GuiWindow& window, int part, TPoint screen);

// Displays know no larger ones.
inline constexpr int kLargestWindow = 32767;
// Its pixels need memory: a very wide one is less high.
inline int GreatestHeight(int width) {
  constexpr int kMostPixels = 1 << 25;
  return std::min(kLargestWindow, kMostPixels / std::max(width, 1));
}

// Asks the window for its least and greatest size (WM_GETMINMAXINFO).
TMinMaxInfo AskSizeLimits(GuiWindow& window);

// WM_PRINT
void PrintWindow(GuiWindow& window, HDC dc, int flags);
