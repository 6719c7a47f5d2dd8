#pragma once

#include "ControlTypes.h"
#include "ObjectLink.h"
#include "TObject.h"

class TCustomdxBarControl;
class TdxBarItemControl;
class TdxBarItemLink;

// What is selected, hot and pressed in a bar window. The operations that change it are those of the
// window, in this folder.
class BarSelection : public TObject {
  CLASS(BarSelection, TObject)
 public:
  ObjectLink<TdxBarItemLink> selected;
  // The selected one is made anew: whose it is, and what it says.
  ObjectLink<TdxBarItemLink> remadeBy;
  std::string remadeText;
  ObjectLink<TdxBarItemLink> tracked;     // under the mouse
  ObjectLink<TdxBarItemControl> clicked;  // holds the mouse after a press
  ObjectLink<TCustomdxBarControl> previousFocused;
  TPoint lastMouse{-1, -1};  // on the screen
  bool isActive = false;
  bool isDowned = false;
  bool isHot = false;           // the mouse is over the window
  bool closesMenu = false;      // a press on its opener, unless a drag begins with it
  bool keepsItemInUse = false;  // while the items get new controls
};

// What lies below the mouse now is hot without a move.
void FindHotItemAnew(TCustomdxBarControl* bar);
