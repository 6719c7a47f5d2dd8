#pragma once

#include <functional>

#include "TCustomControl.h"
#include "TPopupMenu.h"

// Where a menu opens: beside this screen rectangle (a point for a context menu).
struct MenuPlace {
  TRect beside;
  bool toTheRight = false;  // a sub-menu; else below
  TPopupAlignment alignment = paLeft;
  bool selectFirst = false;  // opened by the keyboard
};

// Shows the entries of `root`, follows mouse and keyboard until the menu closes, and answers the
// chosen one or nil. A press outside closes it and stays in the queue for whoever lies there.
// `move` hears Left (-1) and Right (+1) that lead out of the first menu, and each mouse move
// outside; a True closes the menu.
TMenuItem* RunMenu(TMenuItem* root, const MenuPlace& place,
                   const std::function<bool(int direction, TPoint screen)>& move = {});
// How large the menu will be.
TSize MenuSize(TMenuItem* root);
// A menu is open now.
bool IsMenuOpen();
