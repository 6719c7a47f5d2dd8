#include "BarUnits.h"

#include "BarDrawing.h"
#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "ClassRegistry.h"
#include "TdxBar.h"
#include "TdxBarButton.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarGroup.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarScreenTip.h"
#include "TdxBarSubItem.h"
#include "TdxDockControl.h"
#include "TdxFader.h"

namespace {

const ClassRef<TPersistent> kStoredClasses[] = {TdxBarManager::Class(), TdxBarPopupMenu::Class(),
                                                TdxBarDockControl::Class(), TdxBarGroup::Class()};

void RegisterItems() {
  RegisterBarItemControlClass(TdxBarButton::Class(), TdxBarButtonControl::Class(), true);
  RegisterBarItemControlClass(TdxBarSubItem::Class(), TdxBarSubItemControl::Class(), true);
}

void UnregisterItems() {
  UnregisterBarItemControlClass(TdxBarSubItem::Class());
  UnregisterBarItemControlClass(TdxBarButton::Class());
}

}  // namespace

std::span<const Unit> BarUnits() {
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
  return units;
}
