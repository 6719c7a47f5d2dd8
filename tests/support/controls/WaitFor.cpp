#include "WaitFor.h"

#include "Desktop.h"
#include "DisplayDevice.h"
#include "MessageLoop.h"
#include "TApplication.h"

bool HandleWaitingMessages() {
  TMsg message;
  const bool any = PeekMessage(message, {}, 0, 0, PM_NOREMOVE);
  Application()->ProcessMessages();
  return any;
}

bool WaitFor(const std::function<bool()>& done, int milliseconds) {
  const std::int64_t end = SystemClock().Now() + milliseconds;
  while (!done() && SystemClock().Now() < end) {
    Application()->ProcessMessages();
    GetDisplay()->Wait(SystemClock().Now() + 20, {});
  }
  return done();
}
