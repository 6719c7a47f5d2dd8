#include "GalleryUnits.h"
#include "RunProgram.h"
#include "TApplication.h"
#include "TGalleryForm.h"

int main() {
  return RunProgram(GalleryUnits(), [] {
    TGalleryForm::Register();
    TGalleryForm* form = nullptr;
    Application()->SetTitle("Gallery");
    Application()->CreateForm(TGalleryForm::Class(), form);
  });
}
