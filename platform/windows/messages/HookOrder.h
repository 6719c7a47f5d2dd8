#pragma once

#include "MessageLoop.h"

// Who hears of a key or a press before the window that it is for. What lies above the others is
// asked first, however long it has been there; the first that takes the message keeps it. Hooks
// without a rank come before all these: they only look.
enum class HookRank {
  // A drag or a splitter: Esc breaks off what the mouse is doing.
  MouseDeed = 1,
  // The list of a combo box: a press beside it closes it.
  OpenList,
  // Menus, toolbars and key tips. BarKeyHook.cpp says which keys are theirs, and which the ribbon's.
  Bars,
  // Drop-down windows, and the groups of a minimized ribbon. One that has the keyboard gets its
  // keys as any window does.
  DropDownWindow,
};

HHOOK SetWindowsHookEx(HookKind kind, HookRank rank, HookProcedure procedure,
                       bool (*isNeeded)() = nullptr);
