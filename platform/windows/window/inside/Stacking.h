#pragma once

#include "GuiWindow.h"

// The order of windows, the topmost first. Owned windows stand above their owner, topmost ones
// above all others.

// Puts a window right below another of the same parent; HWND_TOP and its like work too.
void StackAfter(GuiWindow& window, HWND after);
// Brings a top-level window to the front together with its owners and what it owns.
void RaiseFamily(GuiWindow& window);

// The top-level window of the display's number; nil for none.
GuiWindow* WindowOfDevice(DeviceWindow id);
