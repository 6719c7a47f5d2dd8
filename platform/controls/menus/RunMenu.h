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
  // Opened by the mouse on its way: a first press on `beside` means this menu, and it stays.
  bool isPassed = false;
};

// Shows the entries of `root`, follows mouse and keyboard until the menu closes, and answers the
// chosen one or nil. A press outside closes it and stays in the queue for whoever lies there.
// `move` hears Left (-1) and Right (+1) that lead out of the first menu, and each mouse move
// outside; a True closes the menu. Of Esc, which closes it, it hears as `kMenuLeft`.
constexpr int kMenuLeft = 2;
TMenuItem* RunMenu(TMenuItem* root, const MenuPlace& place,
                   const std::function<bool(int direction, TPoint screen)>& move = {});
// Gives each key to `take` until that answers False; letters come as a second argument, with the
// key 0. `mouse` hears of moves and releases, and can end it as well. So do another program, and
// what stays in the queue then: a press, and the keys of a shortcut.
void ReadMenuKeys(const std::function<bool(int key, char letter)>& take,
                  const std::function<bool(TPoint screen, bool isRelease)>& mouse);
// How large the menu will be.
TSize MenuSize(TMenuItem* root);
// A menu is open now.
bool IsMenuOpen();
