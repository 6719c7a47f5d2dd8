#include "PendingMessages.h"

#include "MessageLoop.h"
#include "Messages.h"

bool HasPendingMessage(HWND window, std::uint32_t message) {
  TMsg found;
  return PeekMessage(found, window, message, message, PM_NOREMOVE) && found.Message == message;
}

bool RemovePendingMessages(HWND window, std::uint32_t first, std::uint32_t last, bool all) {
  if (last == 0) last = first;
  TMsg message;
  bool removed = false;
  while (PeekMessage(message, window, first, last, PM_REMOVE)) {
    // It comes whatever is asked for.
    if (message.Message == WM_QUIT) {
      PostQuitMessage(static_cast<int>(message.WParam));
      break;
    }
    removed = true;
    if (!all) break;
  }
  return removed;
}
