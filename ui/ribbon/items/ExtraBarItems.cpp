#include "ExtraBarItems.h"

#include "BarItemRegistry.h"
#include "ComboGlyphs.h"
#include "TdxBarColorCombo.h"
#include "TdxBarControlContainerItem.h"
#include "TdxBarDateCombo.h"
#include "TdxBarFontNameCombo.h"
#include "TdxBarImageCombo.h"
#include "TdxBarInPlaceSubItem.h"
#include "TdxBarMRUListItem.h"
#include "TdxBarSpinEdit.h"
#include "TdxBarSpinEditControl.h"
#include "TdxBarStatic.h"
#include "TdxBarStaticControl.h"
#include "TdxBarToolbarsListItem.h"
#include "TdxBarTreeViewCombo.h"

namespace {

const struct {
  ClassRef<TdxBarItem> item;
  ClassRef<TdxBarItemControl> control;
} kItems[] = {
    {TdxBarStatic::Class(), TdxBarStaticControl::Class()},
    {TdxBarColorCombo::Class(), TdxBarColorComboControl::Class()},
    {TdxBarFontNameCombo::Class(), TdxBarComboControl::Class()},
    {TdxBarDateCombo::Class(), TdxBarDateComboControl::Class()},
    {TdxBarTreeViewCombo::Class(), TdxBarTreeViewComboControl::Class()},
    {TdxBarImageCombo::Class(), TdxBarImageComboControl::Class()},
    {TdxBarToolbarsListItem::Class(), TdxBarSubItemControl::Class()},
    {TdxBarSpinEdit::Class(), TdxBarSpinEditControl::Class()},
    {TdxBarControlContainerItem::Class(), TdxBarControlContainerControl::Class()},
    {TdxBarProgressItem::Class(), TdxBarProgressControl::Class()},
    {TdxBarMRUListItem::Class(), TdxBarContainerItemControl::Class()},
    {TdxBarInPlaceSubItem::Class(), TdxBarInPlaceSubItemControl::Class()},
};

}  // namespace

void StartExtraBarItems() {
  for (const auto& [item, control] : kItems) RegisterBarItemControlClass(item, control, true);
}

void StopExtraBarItems() {
  for (const auto& [item, control] : kItems) UnregisterBarItemControlClass(item);
  FreeComboGlyphs();
}
