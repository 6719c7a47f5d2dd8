#pragma once

#include "GuiWindow.h"

// The order of windows. Owned windows stand above their owner, topmost ones
// above all others.

// Puts a window right below another of the same parent; HWND_TOP and its like work too.
void StackAfter(GuiWindow& window, HWND after);
// The active top-level window comes to the front, together with its owners and what it owns. Those
// of the desktop are raised there by whoever has activated it, if at all.
void RaiseFamily(GuiWindow& window);

// Also by a window that it owns itself.
bool IsOwnedBy(const GuiWindow& window, const GuiWindow& owner);

// After it was enabled or disabled. A drop-down window that waits for a dialog must not cover it,
// though the display keeps such windows above all others.
void StackByEnabled(GuiWindow& window);

// The display keeps popups above all that its window manager stacks, floating toolbars above the
// dialogs of their form, too. What is to cover one of them gets a hole there.
void CutOutWhatIsCovered();

// The top-level window of the display's number; nil for none.
GuiWindow* WindowOfDevice(DeviceWindow id);
