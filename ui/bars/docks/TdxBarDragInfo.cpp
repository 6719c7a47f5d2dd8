#include "TdxBarDragInfo.h"
#include "TdxBarItem.h"

#include "TdxBarItemLink.h"

void TdxBarDragInfo::DragAndDrop(TdxBarItem*, TdxBarItemLink*) {}
TdxBarItemLink* TdxBarDragInfo::Link() const {
  return link_.Get();
}

TdxBarItem* TdxBarDragInfo::Item() const {
  return item_.Get();
}
