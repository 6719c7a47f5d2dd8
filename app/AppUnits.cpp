#include "AppUnits.h"

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "GridUnits.h"
#include "Resources.h"
#include "TF_About.h"
#include "TForm1.h"
#include "TVX72LT_Driver.h"
#include "UiControlUnits.h"

std::span<const Resource> AppAssets();

namespace {

void Start() {
  RegisterResources(AppAssets());
  RegisterClass(TVX72LT_Driver::Class());
  RegisterForm(TF_About::Class(), LoadResource("TF_About"));
  RegisterForm(TForm1::Class(), LoadResource("TForm1"));
}

}  // namespace

const UnitList& AppUnits() {
  static constexpr Unit units[] = {{"app", &Start, nullptr}};
  static const UnitList list(units, {&UiControlUnits(), &GridUnits(), &ChartUnits()});
  return list;
}
