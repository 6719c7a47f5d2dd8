#pragma once

#include "TdxCustomRibbon.h"

class TCustomdxBarControl;
class TdxBarItemLink;
class TdxBarItemLinks;

// What a right click in the ribbon was on: a command, or the bar itself.
struct RibbonMenuSubject {
  TCustomdxBarControl* bar = nullptr;  // closes, if it can, once an entry was chosen
  TdxBarItemLink* link = nullptr;
};

// Adds the ribbon's own entries to a menu.
void PopulatePopupMenu(TdxCustomRibbon* ribbon, TdxBarItemLinks* links,
                       TdxRibbonPopupMenuItems items, const RibbonMenuSubject& subject = {});
// Opens a menu of them below the mouse.
void ShowRibbonMenu(TdxCustomRibbon* ribbon, TdxRibbonPopupMenuItems items,
                    const RibbonMenuSubject& subject = {});
