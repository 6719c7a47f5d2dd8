#pragma once

#include "GuiWindow.h"

// Which window is active and which has the keyboard. Inside of the window layer.

// Whether a click or ShowWindow may make it active.
bool CanActivate(const GuiWindow& window);
void Activate(GuiWindow* window, bool byMouse);
// Half a text would be told, and an open list closed, for a window that only comes by itself. So
// that one becomes active when the handler that shows it has ended and not taken the keyboard back.
bool EntersLater(const GuiWindow& window);
// Some desktops activate what comes up: that is nobody's choice either.
void ComesUp(const GuiWindow& window);

// The window that a disabled one waits for.
void ActivateWorkerOf(GuiWindow& waiting);

// To whoever had the keyboard while the window was active last.
void RestoreFocus(const GuiWindow& window);
// What lies inside can have it no longer, or again.
void LoseFocusInside(GuiWindow& window);
void FindFocusInside(GuiWindow& window);
// Somebody types or clicks where the keyboard is: it was chosen, though it may only have stood in.
void KeyboardIsUsed();
// Somebody has pressed beside all windows: a popup is not active any more.
void LeavePopup();
// Before a window goes from the screen: a desktop that is not told who is next may choose another
// program.
void AskForNext(GuiWindow& leaving);
// Hidden or about to die: focus, activation and capture go elsewhere.
void LeaveWindow(GuiWindow& window);

// The desktop gives the keyboard to a window of the program, or takes it.
void DeviceFocusChanged(DeviceWindow window, bool focused);
// When nothing more waits: the window that has got it is active. A press that has brought it that
// comes first, for what one has seen there: whoever loses it may change that.
void SettleDeviceFocus();
// A key that arrives shows who really has it.
void KeysComeFrom(DeviceWindow id);
// By the desktop's keys: whichever it activates now is the one.
void SomebodyChoosesWindow();
// The display is gone, and its numbers with it.
void ForgetDeviceFocus();
