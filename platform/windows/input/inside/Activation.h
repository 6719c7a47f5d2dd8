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
// It was there on its way to another window of the program, or a press is to be taken first.
void DeviceFocusPassed(DeviceWindow window);
// That is done: the window is active, unless the press was refused or has led on to another one.
void DeviceFocusCameByPress(DeviceWindow window);
// A key or a press that arrives shows who really has the keyboard.
void KeysComeFrom(DeviceWindow id);
// By the desktop's keys: whichever it activates now is the one.
void SomebodyChoosesWindow();
// After a batch of news: when no window of ours has got it, the program is no longer active.
void SettleDeviceFocus();
// The display is gone, and its numbers with it.
void ForgetDeviceFocus();
