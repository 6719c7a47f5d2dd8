#pragma once

#include "WindowTypes.h"

class TdxBarAccessibilityHelper;
class TdxBarManager;

// Whose bars the keyboard means, while none of them is active.

// What Alt opens in a window: the main menu of its manager, or what a ribbon says.
using WindowRootFinder = TdxBarAccessibilityHelper* (*)(HWND window);
void SetWindowRootFinder(WindowRootFinder finder);  // nil takes it back
TdxBarAccessibilityHelper* FindWindowRootHelper(HWND window);

// Of the focused window and those around it, then of the active form; that of the main form stands
// in where it allows it. Nil while its bars are customized or one of them has the keyboard itself.
TdxBarAccessibilityHelper* FindKeyboardRoot();
TdxBarManager* FindKeyboardBarManager();
