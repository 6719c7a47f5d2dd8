#include "ExtraBarItems.h"

#include "BarItemRegistry.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarMRUListItem.h"
#include "TdxBarStatic.h"
#include "TdxBarStaticControl.h"
#include "TdxBarToolbarsListItem.h"

namespace {

const struct {
  ClassRef<TdxBarItem> item;
  ClassRef<TdxBarItemControl> control;
} kItems[] = {
    {TdxBarStatic::Class(), TdxBarStaticControl::Class()},
    {TdxBarToolbarsListItem::Class(), TdxBarSubItemControl::Class()},
    {TdxBarControlContainerItem::Class(), TdxBarControlContainerControl::Class()},
    {TdxBarProgressItem::Class(), TdxBarProgressControl::Class()},
    {TdxBarMRUListItem::Class(), TdxBarSubItemControl::Class()},
    {TdxBarInPlaceSubItem::Class(), TdxBarInPlaceSubItemControl::Class()},
};

}  // namespace

void StartExtraBarItems() {
  for (const auto& [item, control] : kItems) RegisterBarItemControlClass(item, control, true);
}

void StopExtraBarItems() {
  for (const auto& [item, control] : kItems) UnregisterBarItemControlClass(item);
}
