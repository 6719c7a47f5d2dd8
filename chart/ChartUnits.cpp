#include "ChartUnits.h"

#include "ChartColors.h"
#include "ChartEngine.h"
#include "ClassRegistry.h"
#include "ControlUnits.h"
#include "Input.h"
#include "MemoryFonts.h"
#include "Resources.h"
#include "TGDIPlusCanvas.h"
#include "TScreen.h"
#include "TTeeGDIPlus.h"

std::span<const Resource> ChartAssets();

namespace {

constexpr TCursor kHandCursor = 2020;  // its number in stored charts

}  // namespace

const UnitList& ChartUnits() {
  static constexpr Unit units[] = {
      {"ChartSurfaces",
       [] {
         RegisterCanvasClass(TGDIPlusCanvas::Class());
         RegisterClass(TTeeGDIPlus::Class());
         RegisterResources(ChartAssets());
         AddMemoryFont("LCD Text", LoadResource("TEELCDFONT"));
         AddMemoryFont("LED Text", LoadResource("TEELEDFONT"));
       },
       [] {
         UnRegisterClass(TTeeGDIPlus::Class());
         UnregisterCanvasClass(TGDIPlusCanvas::Class());
         StopChartGdiPlus();
       }},
      {"ChartPanel", [] { Screen()->SetCursors(kHandCursor, LoadCursor(IDC_HAND)); },
       [] {
         Screen()->SetCursors(kHandCursor, nullptr);
         SetLibraryDefaultColors({});
       }},
      {"ChartEngine", StartChartEngine, StopChartEngine},
  };
  static const UnitList list(units, {&ControlUnits()});
  return list;
}
