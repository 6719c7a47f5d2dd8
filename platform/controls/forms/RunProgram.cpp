#include "RunProgram.h"

#include <cerrno>
#include <cstdio>

#include "ControlUnits.h"
#include "Desktop.h"
#include "DisplayDevice.h"
#include "EndSignals.h"
#include "Surely.h"
#include "TApplication.h"

namespace {

int RunOnDesktop(const UnitList& units, void (*start)()) {
  const UnitRun running(ControlUnits(), units);
  TApplication* application = Application();
  const auto signals =
      MakeOwned<EndSignals>(EventLoop::Callback::Of<&TApplication::EndSession>(application));
  application->Initialize();
  bool hasStarted = false;
  Surely([&] {
    start();
    hasStarted = true;
  });
  if (hasStarted) application->Run();
  // The forms go before the units that their controls use.
  application->DestroyComponents();
  return hasStarted ? application->ExitCode() : 1;
}

}  // namespace

int RunProgram(const UnitList& units, void (*start)()) {
  std::string error;
  std::unique_ptr<DisplayDevice> display = MakeX11Display(error);
  if (!display) {
    std::fprintf(stderr, "%s: %s\n", program_invocation_short_name, error.c_str());
    return 1;
  }
  OpenDisplay(std::move(display));
  const int exitCode = RunOnDesktop(units, start);
  CloseDisplay();
  return exitCode;
}
