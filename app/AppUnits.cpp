#include "AppUnits.h"

#include "ChartUnits.h"
#include "ClassRegistry.h"
#include "DataUnits.h"
#include "EditorUnits.h"
#include "FoundationUnits.h"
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

constexpr Unit kUnits[] = {{"app", Start, nullptr}};

}  // namespace

std::unique_ptr<UnitRun> StartProgramUnits() {
  return std::make_unique<UnitRun>(std::initializer_list<std::span<const Unit>>{
      FoundationUnits(), DataUnits(), UiControlUnits(), EditorUnits(), GridUnits(), ChartUnits(),
      kUnits});
}
