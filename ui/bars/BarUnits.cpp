#include "BarUnits.h"

#include <ranges>

#include "BarDrawing.h"
#include "BarHints.h"
#include "BarItemRegistry.h"
#include "BarStrings.h"
#include "ClassRegistry.h"
#include "FoundationUnits.h"
#include "TdxBar.h"
#include "TdxBarApplicationMenuButtonItem.h"
#include "TdxBarApplicationMenuButtons.h"
#include "TdxBarApplicationMenuControl.h"
#include "TdxBarButton.h"
#include "TdxBarButtonLikeControl.h"
#include "TdxBarComboControl.h"
#include "TdxBarContainerItem.h"
#include "TdxBarContainerItemControl.h"
#include "TdxBarDesignController.h"
#include "TdxBarEditControl.h"
#include "TdxBarFieldButtonControl.h"
#include "TdxBarGroup.h"
#include "TdxBarLargeButton.h"
#include "TdxBarLargeButtonControl.h"
#include "TdxBarListItem.h"
#include "TdxBarManager.h"
#include "TdxBarNavigationController.h"
#include "TdxBarPopupMenu.h"
#include "TdxBarScreenTipRepository.h"
#include "TdxBarSeparatorControl.h"
#include "TdxBarSubItem.h"
#include "TdxDockControl.h"
#include "TdxFader.h"

namespace {

const ClassRef<TPersistent> kStoredClasses[] = {TdxBarManager::Class(),
                                                TdxBar::Class(),
                                                TdxBarPopupMenu::Class(),
                                                TdxBarDockControl::Class(),
                                                TdxBarGroup::Class(),
                                                TdxBarScreenTip::Class(),
                                                TdxBarScreenTipBand::Class(),
                                                TdxBarScreenTipCollection::Class(),
                                                TdxBarScreenTipRepository::Class(),
                                                TdxBarApplicationMenuButtons::Class(),
                                                TdxBarApplicationMenuButton::Class()};

const TRegItemRecord kItems[] = {
    {TdxBarButton::Class(), TdxBarButtonControl::Class(), true},
    {TdxBarLargeButton::Class(), TdxBarLargeButtonControl::Class(), true},
    {TdxBarWindowItem::Class(), TdxBarFieldButtonControl::Class(), false},
    {TdxBarEdit::Class(), TdxBarEditControl::Class(), true},
    {TCustomdxBarCombo::Class(), TCustomdxBarComboControl::Class(), true},
    {TdxBarCombo::Class(), TdxBarComboControl::Class(), true},
    {TdxBarSubItem::Class(), TdxBarSubItemControl::Class(), true},
    // They are seen only while bars are customized: else their entries stand in their place.
    {TdxBarListItem::Class(), TdxBarContainerItemControl::Class(), true},
    {TdxBarContainerItem::Class(), TdxBarContainerItemControl::Class(), true},
    {TdxBarExtraPaneListItem::Class(), TdxBarContainerItemControl::Class(), false},
    {TdxBarLabel::Class(), TdxBarLabelControl::Class(), false},
    {TdxBarSeparator::Class(), TdxBarSeparatorControl::Class(), true},
    {TdxBarApplicationMenuButtonItem::Class(), TdxBarApplicationMenuButtonControl::Class(), false},
};

void RegisterItems() {
  for (const TRegItemRecord& each : kItems)
    RegisterBarItemControlClass(each.itemClass, each.controlClass, each.isOffered);
}
void UnregisterItems() {
  for (const TRegItemRecord& each : std::views::reverse(kItems))
    UnregisterBarItemControlClass(each.itemClass);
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
         StartBarHints();
       },
       [] {
         StopBarHints();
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
