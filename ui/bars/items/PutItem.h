#pragma once

#include "TdxBarItem.h"
#include "TdxBarItemLink.h"

// For a link that was just made. Who heard of that may have ended it, or the item: none stays
// empty.
inline void PutItem(const ObjectLink<TdxBarItemLink>& link, const ObjectLink<TdxBarItem>& item) {
  if (!link) return;
  item ? link->SetItem(item.Get()) : ObjectLife::End(link.Get());
}
