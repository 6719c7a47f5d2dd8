#pragma once

#include "GuiWindow.h"

// Which window is active and which has the keyboard. Inside of the window layer.

// Whether a click or ShowWindow may make it active.
bool CanActivate(const GuiWindow& window);
void Activate(GuiWindow* window, bool byMouse);

// The window that a disabled one waits for.
void ActivateWorkerOf(GuiWindow& waiting);

void LoseFocusInside(GuiWindow& window);
// Hidden or about to die: focus, activation and capture go elsewhere.
void LeaveWindow(GuiWindow& window);

// The desktop gives the keyboard to a window of the program, or takes it.
void DeviceFocusChanged(DeviceWindow window, bool focused);
// It was there on its way to another window of the program.
void DeviceFocusPassed(DeviceWindow window);
// A key or a press that arrives shows who really has the keyboard.
void KeysComeFrom(DeviceWindow id);
// After a batch of news: when no window of ours has got it, the program is no longer active.
void SettleDeviceFocus();
// The display is gone, and its numbers with it.
void ForgetDeviceFocus();
// A press outside the program while a popup listens.
void DeactivateProgram();
