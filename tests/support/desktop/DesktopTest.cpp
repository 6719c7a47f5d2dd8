#include "DesktopTest.h"

void ProcessMessages() {
  TMsg message;
  while (PeekMessage(message, {}, 0, 0, PM_REMOVE)) {
    TranslateMessage(message);
    DispatchMessage(message);
  }
}
