#include "WaitFor.h"

#include "Desktop.h"
#include "DisplayDevice.h"
#include "TApplication.h"

bool WaitFor(const std::function<bool()>& done, int milliseconds) {
  const std::int64_t end = SystemClock().Now() + milliseconds;
  while (!done() && SystemClock().Now() < end) {
    Application()->ProcessMessages();
    GetDisplay()->Wait(SystemClock().Now() + 20, {});
  }
  return done();
}
