#pragma once

#include <string>

#include "BarTypes.h"
#include "TObject.h"

class TdxBarItem;
class TdxBarItemLink;
class TdxBarItemLinks;

// What only designers can do with a link, in the order in which its menu has it.

// New commands behind it.
void AddNewItems(TdxBarItemLinks* links, TdxBarItemLink* link);
void AddNewItemEntry(TdxBarItemLinks* links, const std::string& caption,
                     ClassRef<TdxBarItem> itemClass, TdxBarItemLink* link);
// The command, from all its bars or altogether.
void AddDeleteEntries(TdxBarItemLinks* links, TdxBarItemLink* link);
// Where it stands in a ribbon, and how large.
void AddPlaceEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions);
void AddStateEntries(TdxBarItemLinks* links, TdxBarItemLink* link, TdxBarDesignActions actions);
