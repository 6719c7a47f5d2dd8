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

// What the keyboard hook does. True when a bar has taken the key.
bool HandleBarKey(const HookCall& call);
// A ribbon stands above its bars: it is asked first about each key that goes down.
using RibbonKeyTaker = bool (*)(int key);
void SetRibbonKeyTaker(RibbonKeyTaker taker);  // nil takes it back
