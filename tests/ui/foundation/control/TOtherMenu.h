#pragma once

#include "Keys.h"
#include "PopupMenus.h"

// A popup menu that is not the platform's. F5 is its shortcut.
struct TOtherMenu : TComponent, virtual IcxPopupMenuComponent {
  TPoint at;
  bool IsShortCutKey(TMessage& message) override { return message.WParam == VK_F5; }
  void PopupAt(int x, int y) override { at = {x, y}; }
};
