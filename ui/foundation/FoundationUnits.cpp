#include "FoundationUnits.h"

#include "ClassRegistry.h"
#include "ResourceStrings.h"
#include "Resources.h"
#include "SharedCanvases.h"
#include "TcxMessageWindow.h"
#include "TcxRect.h"
#include "TdxPNGImage.h"
#include "ThemeManager.h"

std::span<const Resource> FoundationAssets();

namespace {

void StartCore() {
  RegisterResources(FoundationAssets());
  StartResourceStrings();
}

}  // namespace

std::span<const Unit> FoundationUnits() {
  static constexpr Unit units[] = {
      {"dxCore", &StartCore, &StopResourceStrings},
      {"cxClasses", nullptr, &FreeResourceStringOverrides},
      {"dxGDIPlusAPI", nullptr, &StopGdiPlus},
      {"dxGDIPlusClasses", &StartPNGImages, &StopPNGImages},
      {"cxGeometry", [] { RegisterClass(TcxRect::Class()); },
       [] { UnRegisterClass(TcxRect::Class()); }},
      {"dxThemeManager", &StartThemeManager, &StopThemeManager},
      {"cxControls", &StartMessageWindow, &StopMessageWindow},
      {"cxGraphics", &StartSharedCanvases, &StopSharedCanvases},
  };
  return units;
}
