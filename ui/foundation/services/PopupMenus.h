#pragma once

#include "TComponent.h"
#include "WindowTypes.h"

class TControl;
class TPopupMenu;

// A menu that is no TPopupMenu but can stand in its place.
class IcxPopupMenuComponent {
 public:
  virtual bool IsShortCutKey(TMessage& message) = 0;
  virtual void PopupAt(int x, int y) = 0;  // on the screen

 protected:
  ~IcxPopupMenuComponent() = default;
};

// Both take any of the two kinds, and nil. Runs the menu's item that has the message's key.
bool CheckPopupMenuShortCut(TControl* control, TComponent* menu, TMessage& message);
// At a screen point; False when nothing was shown.
bool ShowPopupMenu(TControl* control, TComponent* menu, int x, int y);
// As it will show.
int GetPopupMenuHeight(TPopupMenu* menu);
