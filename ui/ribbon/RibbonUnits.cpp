#include "RibbonUnits.h"

#include "RibbonSchemes.h"
#include "TdxBarSkinManager.h"

std::span<const Unit> RibbonUnits() {
  static constexpr Unit units[] = {
      {"dxBarSkin", &StartBarSkins, &StopBarSkins},
      {"dxRibbonSkins", &StartRibbonSkins, &StopRibbonSkins},
  };
  return units;
}
