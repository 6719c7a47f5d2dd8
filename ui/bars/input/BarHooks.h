#pragma once

#include "WindowTypes.h"

struct HookCall;

// See the program's input before its windows do: keys go to the bar that is active, or to the menus
// and shortcuts of the form; a press beside the open menus closes them. They are there while there
// is a bar manager.
void InstallBarHooks();
void RemoveBarHooks();

// The window is a form with bars, or lies in one.
bool IsInFormWithBars(HWND window);

// What the keyboard hook does, also for a field that hands a key on. True when a bar has taken it.
bool HandleBarKey(const HookCall& call);
