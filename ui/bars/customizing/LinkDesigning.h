#pragma once

#include <functional>
#include <string>

#include "BarTypes.h"
#include "TObject.h"

class TdxBarItem;
class TdxBarItemLink;
class TdxBarItemLinks;

class TdxBarInternalEntry;

// An entry that changes the link, and all that are selected with it.
TdxBarInternalEntry* AddLinkEntry(TdxBarItemLinks* links, const std::string& caption,
                                  TdxBarItemLink* link, TdxBarDesignAction action,
                                  std::function<void(TdxBarItemLink* link)> change,
                                  bool beginsGroup = false);

// What only designers can do with a link, in the order in which its menu has it.

// New commands behind it.
void AddNewItems(TdxBarItemLinks* links, TdxBarItemLink* link);
void AddNewItemEntry(TdxBarItemLinks* links, const std::string& caption,
                     ClassRef<TdxBarItem> itemClass, TdxBarItemLink* link);
// The selected commands, from all their bars or altogether.
void AddDeleteEntries(TdxBarItemLinks* links, TdxBarDesignActions actions);
// Where it stands in a ribbon, and how large.
void AddPlaceEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions);
void AddStateEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions);
