#include "DesktopTest.h"

bool ProcessMessages() {
  TMsg message;
  bool any = false;
  while (PeekMessage(message, {}, 0, 0, PM_REMOVE)) {
    TranslateMessage(message);
    DispatchMessage(message);
    any = true;
  }
  return any;
}
