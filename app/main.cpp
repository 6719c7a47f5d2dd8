#include <cstdio>

#include "AppUnits.h"
#include "Desktop.h"
#include "DisplayDevice.h"
#include "EndSignals.h"
#include "TApplication.h"
#include "TF_About.h"
#include "TForm1.h"
#include "TIcon.h"

namespace {

int RunProgram() {
  const UnitRun units(AppUnits());
  TApplication* application = Application();
  const auto signals =
      MakeOwned<EndSignals>(EventLoop::Callback::Of<&TApplication::EndSession>(application));
  application->Initialize();
  application->Icon()->LoadFromResourceName("AppIcon");
  F_About = New<TF_About>(application);
  F_About->Show();
  F_About->Update();
  application->SetTitle("VX72LT");
  application->CreateForm(TForm1::Class(), Form1);
  application->Run();
  // The forms go before the units that their controls use.
  application->DestroyComponents();
  return application->ExitCode();
}

}  // namespace

int main() {
  std::string error;
  std::unique_ptr<DisplayDevice> display = MakeX11Display(error);
  if (!display) {
    std::fprintf(stderr, "vx72lt: %s\n", error.c_str());
    return 1;
  }
  OpenDisplay(std::move(display));
  const int exitCode = RunProgram();
  CloseDisplay();
  return exitCode;
}
