#include <cstdio>

#include "BarUnits.h"
#include "ControlUnits.h"
#include "DataUnits.h"
#include "Desktop.h"
#include "DisplayDevice.h"
#include "EditorUnits.h"
#include "EditorsExtendedUnits.h"
#include "FoundationUnits.h"
#include "GridUnits.h"
#include "RibbonUnits.h"
#include "TApplication.h"
#include "TGalleryForm.h"
#include "UiControlUnits.h"

int main() {
  std::string error;
  std::unique_ptr<DisplayDevice> display = MakeX11Display(error);
  if (!display) {
    std::fprintf(stderr, "gallery: %s\n", error.c_str());
    return 1;
  }
  OpenDisplay(std::move(display));
  {
    const UnitRun units{ControlUnits(), FoundationUnits(), DataUnits(),
                        EditorUnits(),  UiControlUnits(),  EditorsExtendedUnits(),
                        GridUnits(),    BarUnits(),        RibbonUnits()};
    TGalleryForm::Register();
    TGalleryForm* form = nullptr;
    Application()->SetTitle("Gallery");
    Application()->CreateForm(TGalleryForm::Class(), form);
    Application()->Run();
  }
  CloseDisplay();
  return 0;
}
