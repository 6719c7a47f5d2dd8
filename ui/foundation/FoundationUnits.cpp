#include "FoundationUnits.h"

#include "ClassRegistry.h"
#include "ControlUnits.h"
#include "DrawImageOrGlyph.h"
#include "IndicatorGlyphs.h"
#include "LibraryCursors.h"
#include "MouseTracking.h"
#include "PopupHooks.h"
#include "ResourceStrings.h"
#include "Resources.h"
#include "SharedCanvases.h"
#include "TScreen.h"
#include "TcxBitmap32.h"
#include "TcxExtendedStylePainters.h"
#include "TcxImageList.h"
#include "TcxLookAndFeelController.h"
#include "TcxMessageWindow.h"
#include "TcxRect.h"
#include "TcxStyleController.h"
#include "TcxStyleRepository.h"
#include "TcxTimer.h"
#include "TcxWindowProcController.h"
#include "TdxPNGImage.h"
#include "ThemeManager.h"

std::span<const Resource> FoundationAssets();

namespace {

void StartCore() {
  RegisterResources(FoundationAssets());
  StartResourceStrings();
}

void StopPainters() {
  FreeIndicatorGlyphs();
  StopExtendedStylePainters();
}

void StartLooks() {
  StartLookAndFeels();
  RegisterClass(TcxLookAndFeelController::Class());
}

void StopLooks() {
  UnRegisterClass(TcxLookAndFeelController::Class());
  StopLookAndFeels();
}

void StartControlServices() {
  StartMessageWindow();
  AllowMouseTracking();
  StartWindowProcController();
  if (Screen()) LoadLibraryCursors();
  RegisterClass(TcxTimer::Class());
}

void StopControlServices() {
  UnRegisterClass(TcxTimer::Class());
  if (Screen()) FreeLibraryCursors();
  EndMouseTracking();
  StopWindowProcController();
  StopMessageWindow();
}

void StartContainers() {
  RegisterClass(TcxStyleController::Class());
  InstallPopupHooks();
}

void StopContainers() {
  RemovePopupHooks();
  UnRegisterClass(TcxStyleController::Class());
}

void StartGraphics() {
  StartSharedCanvases();
  RegisterClasses({TcxBitmap::Class(), TcxBitmap32::Class(), TcxImageList::Class()});
}

void StopGraphics() {
  UnRegisterClasses({TcxBitmap::Class(), TcxBitmap32::Class(), TcxImageList::Class()});
  FreeWorkBitmaps();
  StopSharedCanvases();
}

}  // namespace

const UnitList& FoundationUnits() {
  static constexpr Unit units[] = {
      {"dxCore", &StartCore, &StopResourceStrings},
      {"cxClasses", nullptr, &FreeResourceStringOverrides},
      {"dxGDIPlusAPI", nullptr, &StopGdiPlus},
      {"dxGDIPlusClasses", &StartPNGImages, &StopPNGImages},
      {"cxGeometry", [] { RegisterClass(TcxRect::Class()); },
       [] { UnRegisterClass(TcxRect::Class()); }},
      {"dxThemeManager", &StartThemeManager, &StopThemeManager},
      {"cxLookAndFeelPainters", &StartExtendedStylePainters, &StopPainters},
      {"cxLookAndFeels", &StartLooks, &StopLooks},
      {"cxContainer", &StartContainers, &StopContainers},
      {"cxControls", &StartControlServices, &StopControlServices},
      {"cxGraphics", &StartGraphics, &StopGraphics},
      {"cxStyles", &StartStyles, &StopStyles},
  };
  static const UnitList list(units, {&ControlUnits()});
  return list;
}
