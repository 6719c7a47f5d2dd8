#pragma once

#include "WindowApi.h"

// Watches all messages of the program while a drop-down window is open, and closes it when the user
// turns to something else: a press outside, another program, an owner that moves, hides or goes.
void InstallPopupHooks();
void RemovePopupHooks();

// What the hooks keep from the windows for the moment.
struct HeldBack {
  // Forms do not hear that they are activated or deactivated. Counted, as the next.
  static inline int activation = 0;
  // Windows go on looking active: a popup opens, or a press closes one.
  static inline int inactiveLook = 0;
  // The form that was left for its popup and has not heard of it, nor does when people come back.
  static inline HWND unheard;
};
