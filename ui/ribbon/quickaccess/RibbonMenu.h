#pragma once

#include <functional>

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
// For each link of a bar an entry that shows or hides it.
void AddLinkSwitches(TdxBarItemLinks* menu, const TdxBarItemLinks* links);
// Opens a menu that looks like the ribbon, below the mouse.
void OpenRibbonMenu(TdxCustomRibbon* ribbon, const std::function<void(TdxBarItemLinks*)>& fill);
// One of the ribbon's own entries.
void ShowRibbonMenu(TdxCustomRibbon* ribbon, TdxRibbonPopupMenuItems items,
                    const RibbonMenuSubject& subject = {});
