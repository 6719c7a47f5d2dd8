#pragma once

#include "GuiWindow.h"

// Inside of the window layer: where windows stand.

// Asks for the client area of the present rectangle (WM_NCCALCSIZE).
void UpdateClient(GuiWindow& window);

// Gives a top-level window its pixels on the display, if it needs any.
void UpdateSurface(GuiWindow& window);
void ReleaseSurface(GuiWindow& window);
void TellShape(GuiWindow& window);
// Gives a window with a colour key the shape of its other pixels.
void CutOutKeyPixels(GuiWindow& window);
// The desktop moves, sizes and stacks it, whoever paints its frame.
bool IsDesktopWindow(const GuiWindow& window);
bool HasDesktopFrame(const GuiWindow& window);
DeviceWindowKind::Frame DesktopFrameOf(std::uint32_t style, std::uint32_t exStyle);

// Asks the desktop for a state; it answers later, but a hidden window has it at once.
void AskState(GuiWindow& window, bool minimized, bool maximized);
// Sends WM_SIZE.
void TellSize(const GuiWindow& window);

// The window manager has acted.
void DeviceHasMoved(GuiWindow& window, const TRect& client);
void DeviceHasChangedState(GuiWindow& window, bool minimized, bool maximized);
