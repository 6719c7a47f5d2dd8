#pragma once

#include "GuiWindow.h"

// Who was given the keyboard, and whom it goes back to. Inside of the window layer.
//
// A window that can be active has one that was chosen last; what was opened from there, a menu for
// instance, may have others after it. Each waits until it can have the keyboard again, or until
// another one is chosen where it lies.

// The window that is active while this one has the keyboard: toolbars and menus leave that to their
// owner, a drop-down list to whoever was active.
GuiWindow* SeatOf(GuiWindow& window);
// It is seen, and nothing disables it.
bool CanHaveFocus(const GuiWindow* window);

void Choose(GuiWindow& window);
// It has the keyboard without a choice, as when its window opens: all who were chosen come first.
void LetStandIn(GuiWindow& window);
// Forgets what was chosen inside of a window, and after that.
void ForgetChoice(const GuiWindow& window);
void ReplaceChoice(HWND former, HWND next);
// The last one chosen that can have the keyboard, or the window itself, which may pass it on.
// One that has left for a window of its own counts only while that shows up.
HWND ChosenIn(const GuiWindow& seat, const GuiWindow* showing = nullptr);
