#include "ChartUnits.h"

#include "ChartColors.h"
#include "Input.h"
#include "TGDIPlusCanvas.h"
#include "TScreen.h"

namespace {

constexpr TCursor kHandCursor = 2020;  // its number in stored charts

}  // namespace

std::span<const Unit> ChartUnits() {
  static constexpr Unit units[] = {
      {"ChartSurfaces", [] { RegisterCanvasClass(TGDIPlusCanvas::Class()); },
       [] {
         UnregisterCanvasClass(TGDIPlusCanvas::Class());
         StopChartGdiPlus();
       }},
      {"ChartPanel", [] { Screen()->SetCursors(kHandCursor, LoadCursor(IDC_HAND)); },
       [] {
         Screen()->SetCursors(kHandCursor, nullptr);
         SetLibraryDefaultColors({});
       }},
  };
  return units;
}
