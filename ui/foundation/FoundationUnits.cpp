#include "FoundationUnits.h"

#include "ClassRegistry.h"
#include "DrawImageOrGlyph.h"
#include "ResourceStrings.h"
#include "Resources.h"
#include "SharedCanvases.h"
#include "TcxBitmap32.h"
#include "TcxMessageWindow.h"
#include "TcxRect.h"
#include "TcxStyleRepository.h"
#include "TdxPNGImage.h"
#include "ThemeManager.h"

std::span<const Resource> FoundationAssets();

namespace {

void StartCore() {
  RegisterResources(FoundationAssets());
  StartResourceStrings();
}

void StartGraphics() {
  StartSharedCanvases();
  RegisterClasses({TcxBitmap::Class(), TcxBitmap32::Class()});
}

void StopGraphics() {
  UnRegisterClasses({TcxBitmap::Class(), TcxBitmap32::Class()});
  FreeWorkBitmaps();
  StopSharedCanvases();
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
      {"cxGraphics", &StartGraphics, &StopGraphics},
      {"cxStyles", &StartStyles, &StopStyles},
  };
  return units;
}
