#pragma once

#include "DisplayDevice.h"
#include "MessageLoop.h"

// Inside of the window layer: the keyboard as of the message being handled.

void TakeModifiers(const DeviceModifiers& modifiers);
void TakeButton(int key, bool down);

bool MakeKeyMessage(const DeviceKey& event, TMsg& message);
// Hooks and key state. False when the message is dropped.
bool TakeKeyMessage(const DeviceKey& event, TMsg& message);
// No menu or shortcut has taken it: its window hears it next.
void KeyArrives(const TMsg& message);
// A key that is held is not alone any more.
void ButtonIsPressed();
// MK_… of the buttons and modifiers.
int MouseKeysDown();
// Puts them into an event that no device has made.
void TellKeysDown(DeviceMouse& event);
