#include "UiControlUnits.h"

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

namespace {

const ClassRef<TPersistent> kTabControls[] = {TcxTabControl::Class(), TcxPageControl::Class(),
                                              TcxTabSheet::Class()};

// The order decides which style goes with a look-and-feel: the last one that fits.
const std::initializer_list<TcxPCPainterClass>& TabPainters() {
  static const std::initializer_list<TcxPCPainterClass> painters{
      TcxPCTabsPainter::Class(),        TcxPCButtonsPainter::Class(),
      TcxPCFlatButtonsPainter::Class(), TcxPCExtraFlatPainter::Class(),
      TcxPCUltraFlatPainter::Class(),   TcxPCFlatPainter::Class(),
      TcxPCOffice11Painter::Class(),    TcxPCSlantedPainter::Class(),
      TcxPCOneNotePainter::Class()};
  return painters;
}

}  // namespace

const UnitList& UiControlUnits() {
  static constexpr Unit units[] = {
      {"cxButtons", [] { RegisterClass(TcxButton::Class()); },
       [] { UnRegisterClass(TcxButton::Class()); }},
      STRINGS_UNIT("cxNavigatorConsts", "Navigator strings", NAVIGATOR_STRINGS),
      {"cxNavigator", [] { RegisterResources(UiControlAssets()); }, &FreeNavigatorImages},
      STRINGS_UNIT("cxPCConsts", "Page control strings", TAB_STRINGS),
      {"cxPCPainters",
       [] {
         for (const TcxPCPainterClass painter : TabPainters()) RegisterPainterClass(painter);
       },
       [] {
         for (const TcxPCPainterClass painter : TabPainters()) UnregisterPainterClass(painter);
       }},
      {"cxPC",
       [] {
         for (const ClassRef<TPersistent> control : kTabControls) RegisterClass(control);
       },
       [] {
         for (const ClassRef<TPersistent> control : kTabControls) UnRegisterClass(control);
       }},
  };
  static const UnitList list(units, {&FoundationUnits()});
  return list;
}
