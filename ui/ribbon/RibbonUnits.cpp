#include "RibbonUnits.h"

#include "Resources.h"
#include "RibbonSchemes.h"
#include "StatusBarStrings.h"
#include "StatusBarStyles.h"
#include "TdxBarSkinManager.h"

std::span<const Resource> RibbonAssets();

std::span<const Unit> RibbonUnits() {
  static constexpr Unit units[] = {
      {"dxRibbonAssets", [] { RegisterResources(RibbonAssets()); }, nullptr},
      {"dxBarSkin", &StartBarSkins, &StopBarSkins},
      {"dxRibbonSkins", &StartRibbonSkins, &StopRibbonSkins},
      STRINGS_UNIT("dxStatusBarStrs", "Status bars", STATUS_BAR_STRINGS),
      {"dxStatusBar", &StartStatusBars, &StopStatusBars},
  };
  return units;
}
