#include "BarUnits.h"

#include "BarDrawing.h"
#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "ClassRegistry.h"
#include "FoundationUnits.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarComboControl.h"
#include "TdxBarContainerItem.h"
#include "TdxBarDesignController.h"
#include "TdxBarEditControl.h"
#include "TdxBarFieldButtonControl.h"
#include "TdxBarGroup.h"
#include "TdxBarListItem.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarScreenTip.h"
#include "TdxBarSubItem.h"
#include "TdxDockControl.h"
#include "TdxFader.h"

namespace {

const ClassRef<TPersistent> kStoredClasses[] = {TdxBarManager::Class(), TdxBar::Class(),
                                                TdxBarPopupMenu::Class(),
                                                TdxBarDockControl::Class(), TdxBarGroup::Class()};

void RegisterItems() {
  RegisterBarItemControlClass(TdxBarButton::Class(), TdxBarButtonControl::Class(), true);
  RegisterBarItemControlClass(TdxBarWindowItem::Class(), TdxBarFieldButtonControl::Class(), false);
  RegisterBarItemControlClass(TdxBarEdit::Class(), TdxBarEditControl::Class(), true);
  RegisterBarItemControlClass(TCustomdxBarCombo::Class(), TCustomdxBarComboControl::Class(), true);
  RegisterBarItemControlClass(TdxBarCombo::Class(), TdxBarComboControl::Class(), true);
  RegisterBarItemControlClass(TdxBarSubItem::Class(), TdxBarSubItemControl::Class(), true);
  // They are seen only while bars are customized: else their entries stand in their place.
  RegisterBarItemControlClass(TdxBarListItem::Class(), TdxBarSubItemControl::Class(), true);
  RegisterBarItemControlClass(TdxBarContainerItem::Class(), TdxBarSubItemControl::Class(), true);
  RegisterBarItemControlClass(TdxBarExtraPaneListItem::Class(), TdxBarSubItemControl::Class(),
                              false);
}

void UnregisterItems() {
  UnregisterBarItemControlClass(TdxBarExtraPaneListItem::Class());
  UnregisterBarItemControlClass(TdxBarContainerItem::Class());
  UnregisterBarItemControlClass(TdxBarListItem::Class());
  UnregisterBarItemControlClass(TdxBarSubItem::Class());
  UnregisterBarItemControlClass(TdxBarCombo::Class());
  UnregisterBarItemControlClass(TCustomdxBarCombo::Class());
  UnregisterBarItemControlClass(TdxBarEdit::Class());
  UnregisterBarItemControlClass(TdxBarWindowItem::Class());
  UnregisterBarItemControlClass(TdxBarButton::Class());
}

}  // namespace

const UnitList& BarUnits() {
  static constexpr Unit units[] = {
      STRINGS_UNIT("dxBarStrs", "Bars", BAR_STRINGS),
      {"dxFading", &StartFading, &StopFading},
      {"dxBar",
       [] {
         for (const ClassRef<TPersistent> stored : kStoredClasses) RegisterClass(stored);
         StartBarDesignController();
         StartBarNavigation();
       },
       [] {
         StopBarNavigation();
         StopBarDesignController();
         FreeCheckerBrush();
         for (const ClassRef<TPersistent> stored : kStoredClasses) UnRegisterClass(stored);
       }},
      {"dxBarItems", &RegisterItems, &UnregisterItems},
  };
  static const UnitList list(units, {&FoundationUnits()});
  return list;
}
