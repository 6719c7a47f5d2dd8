#include "RibbonUnits.h"

#include "BarUnits.h"
#include "EditorsExtendedUnits.h"
#include "ExtraBarItems.h"
#include "Resources.h"
#include "RibbonSchemes.h"
#include "StatusBarStrings.h"
#include "StatusBarStyles.h"
#include "TdxBarSkinManager.h"

std::span<const Resource> RibbonAssets();

const UnitList& RibbonUnits() {
  static constexpr Unit units[] = {
      {"dxRibbonAssets", [] { RegisterResources(RibbonAssets()); }, nullptr},
      {"dxBarSkin", &StartBarSkins, &StopBarSkins},
      {"dxRibbonSkins", &StartRibbonSkins, &StopRibbonSkins},
      STRINGS_UNIT("dxStatusBarStrs", "Status bars", STATUS_BAR_STRINGS),
      {"dxStatusBar", &StartStatusBars, &StopStatusBars},
      {"dxBarExtItems", &StartExtraBarItems, &StopExtraBarItems},
  };
  static const UnitList list(units, {&BarUnits(), &EditorsExtendedUnits()});
  return list;
}
