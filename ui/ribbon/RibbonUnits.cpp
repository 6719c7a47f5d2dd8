#include "RibbonUnits.h"

#include "BarHooks.h"
#include "BarItemRegistry.h"
#include "BarRoots.h"
#include "BarUnits.h"
#include "ClassRegistry.h"
#include "EditorsExtendedUnits.h"
#include "ExtraBarItems.h"
#include "Resources.h"
#include "RibbonAccessibility.h"
#include "RibbonKeys.h"
#include "RibbonSchemes.h"
#include "StatusBarStrings.h"
#include "StatusBarStyles.h"
#include "TdxBarApplicationMenu.h"
#include "TdxBarSkinManager.h"
#include "TdxCustomRibbon.h"
#include "TdxRibbonPopupMenu.h"
#include "TdxRibbonQuickAccessGroupButton.h"
#include "TdxRibbonTab.h"

std::span<const Resource> RibbonAssets();

const UnitList& RibbonUnits() {
  static constexpr Unit units[] = {
      {"dxRibbonAssets", [] { RegisterResources(RibbonAssets()); }, nullptr},
      {"dxBarSkin", &StartBarSkins, &StopBarSkins},
      {"dxRibbon",
       [] {
         RegisterClass(TdxCustomRibbon::Class());
         RegisterClass(TdxRibbonTab::Class());
         RegisterClass(TdxRibbonPopupMenu::Class());
         RegisterClass(TdxBarApplicationMenu::Class());
         RegisterBarItemControlClass(TdxRibbonQuickAccessGroupButton::Class(),
                                     TdxRibbonQuickAccessGroupButtonControl::Class(), false);
         SetWindowRootFinder(&FindRibbonRootHelper);
         SetRibbonKeyTaker(&TakeRibbonKey);
       },
       [] {
         SetRibbonKeyTaker(nullptr);
         SetWindowRootFinder(nullptr);
         UnregisterBarItemControlClass(TdxRibbonQuickAccessGroupButton::Class());
         UnRegisterClass(TdxBarApplicationMenu::Class());
         UnRegisterClass(TdxRibbonPopupMenu::Class());
         UnRegisterClass(TdxRibbonTab::Class());
         UnRegisterClass(TdxCustomRibbon::Class());
       }},
      {"dxRibbonSkins", &StartRibbonSkins, &StopRibbonSkins},
      STRINGS_UNIT("dxStatusBarStrs", "Status bars", STATUS_BAR_STRINGS),
      {"dxStatusBar", &StartStatusBars, &StopStatusBars},
      {"dxBarExtItems", &StartExtraBarItems, &StopExtraBarItems},
  };
  static const UnitList list(units, {&BarUnits(), &EditorsExtendedUnits()});
  return list;
}
