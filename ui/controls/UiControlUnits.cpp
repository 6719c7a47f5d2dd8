#include "UiControlUnits.h"

#include <algorithm>

#include "ClassRegistry.h"
#include "FoundationUnits.h"
#include "NavigatorStrings.h"
#include "TabStrings.h"
#include "TcxButton.h"
#include "TcxCustomTabControl.h"
#include "TcxNavigatorButton.h"
#include "TcxPCButtonedPainter.h"
#include "TcxPCFlatPainter.h"
#include "TcxPCOffice11Painter.h"
#include "TcxPCPaintersFactory.h"
#include "TcxPCSlantedPainter.h"
#include "TcxPCTabsPainter.h"
#include "TcxPageControl.h"

std::span<const Resource> UiControlAssets();

const UnitList& UiControlUnits() {
  static const std::initializer_list<ClassRef<TPersistent>> tabControls = {
      TcxTabControl::Class(), TcxPageControl::Class(), TcxTabSheet::Class()};
  // The order decides which style goes with a look-and-feel: the last one that fits.
  static const std::initializer_list<TcxPCPainterClass> painters = {
      TcxPCTabsPainter::Class(),        TcxPCButtonsPainter::Class(),
      TcxPCFlatButtonsPainter::Class(), TcxPCExtraFlatPainter::Class(),
      TcxPCUltraFlatPainter::Class(),   TcxPCFlatPainter::Class(),
      TcxPCOffice11Painter::Class(),    TcxPCSlantedPainter::Class(),
      TcxPCOneNotePainter::Class()};
  static constexpr Unit units[] = {
      {"cxButtons", [] { RegisterClass(TcxButton::Class()); },
       [] { UnRegisterClass(TcxButton::Class()); }},
      STRINGS_UNIT("cxNavigatorConsts", "Navigator strings", NAVIGATOR_STRINGS),
      {"cxNavigator", [] { RegisterResources(UiControlAssets()); }, &FreeNavigatorImages},
      STRINGS_UNIT("cxPCConsts", "Page control strings", TAB_STRINGS),
      {"cxPCPainters", [] { std::ranges::for_each(painters, &RegisterPainterClass); },
       [] { std::ranges::for_each(painters, &UnregisterPainterClass); }},
      {"cxPC", [] { RegisterClasses(tabControls); }, [] { UnRegisterClasses(tabControls); }},
  };
  static const UnitList list(units, {&FoundationUnits()});
  return list;
}
