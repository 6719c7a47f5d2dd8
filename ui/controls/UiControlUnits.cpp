#include "UiControlUnits.h"

#include "ClassRegistry.h"
#include "NavigatorStrings.h"
#include "TcxButton.h"
#include "TcxNavigatorButton.h"

std::span<const Resource> UiControlAssets();

std::span<const Unit> UiControlUnits() {
  static constexpr Unit units[] = {
      {"cxButtons", [] { RegisterClass(TcxButton::Class()); },
       [] { UnRegisterClass(TcxButton::Class()); }},
      STRINGS_UNIT("cxNavigatorConsts", "Navigator strings", NAVIGATOR_STRINGS),
      {"cxNavigator", [] { RegisterResources(UiControlAssets()); }, &FreeNavigatorImages},
  };
  return units;
}
