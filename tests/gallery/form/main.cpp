#include <cstdio>

#include "Desktop.h"
#include "DisplayDevice.h"
#include "GalleryUnits.h"
#include "TApplication.h"
#include "TGalleryForm.h"

int main() {
  std::string error;
  std::unique_ptr<DisplayDevice> display = MakeX11Display(error);
  if (!display) {
    std::fprintf(stderr, "gallery: %s\n", error.c_str());
    return 1;
  }
  OpenDisplay(std::move(display));
  {
    const UnitRun units(GalleryUnits());
    TGalleryForm::Register();
    TGalleryForm* form = nullptr;
    Application()->SetTitle("Gallery");
    Application()->CreateForm(TGalleryForm::Class(), form);
    Application()->Run();
    // The forms go before the units that their controls use.
    Application()->DestroyComponents();
  }
  CloseDisplay();
  return 0;
}
