#include "AppUnits.h"
#include "RunProgram.h"
#include "TApplication.h"
#include "TF_About.h"
#include "TForm1.h"
#include "TIcon.h"

int main() {
  return RunProgram(AppUnits(), [] {
    TApplication* application = Application();
    application->Icon()->LoadFromResourceName("AppIcon");
    F_About = New<TF_About>(application);
    F_About->Show();
    F_About->Update();
    application->SetTitle("VX72LT");
    application->CreateForm(TForm1::Class(), Form1);
  });
}
