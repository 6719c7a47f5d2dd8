#pragma once

#include <vector>

#include "TWinControl.h"

// Windows, monitors and the mouse, for controls. Nil is taken everywhere.

// (-1, -1) when nobody knows.
TPoint GetMouseCursorPosition();
// How far the current cursor reaches to the right and below its hot spot, for what is shown beside
// it.
TSize CurrentCursorSize();
// The width of a vertical and the height of a horizontal scroll bar.
TSize GetSystemScrollBarSize();
// Of the monitor that is nearest to a screen point, without the desktop's bars.
TRect GetDesktopWorkArea(TPoint point);
// Moves the rectangle into the work area at a point. Of one that is too large the top left corner
// shows.
void MakeRectVisibleOnDesktop(TRect& rect, TPoint point);

bool HasChildWindowStyle(HWND window);
bool IsSameOrChildWindow(HWND parent, HWND window);
// Whether the window belongs to the other, as a child or as an owned window, at any depth.
bool IsOwnerWindow(HWND owner, HWND window);
// The window itself and all its parents.
bool IsWindowChainEnabled(HWND window);
HWND GetDeepestWindowAt(TPoint screen);
// The window itself or the nearest of its parents that is no child; nil when there is none.
HWND FindTopNonChildWindow(HWND window);

// Notes the windows that it disables, for the other call.
void DisableWindowTemporarily(std::vector<HWND>& disabled, HWND window);
void EnableTemporarilyDisabledWindows(const std::vector<HWND>& disabled);

// Empty without a window.
TRect GetControlWindowRect(const TWinControl* control);
bool IsControlWindowVisible(const TWinControl* control);
// What lies around the inner rectangle.
void InvalidateRectFrame(HWND window, const TRect& rect, const TRect& inner, bool erase);
// Paints at once what waits to be painted.
void UpdateWindowWithChildren(const TWinControl* control);
// Whether the control has a window or can get one.
bool CanAllocateHandle(const TWinControl* control);

bool IsPointWithinDragThreshold(TPoint reference, int x, int y);
enum TcxDragDetection : std::uint8_t { ddClick, ddDrag, ddCancelled };
// Follows the mouse, which the window captures, until it is clear what a press becomes.
TcxDragDetection DragDetectAt(HWND window, TPoint screen);
