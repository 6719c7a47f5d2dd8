#pragma once

#include "EventLoop.h"
#include "GuiWindow.h"
#include "MessageLoop.h"
#include "Surely.h"

// Inside of the message layer.

// Asks the hooks of a kind, the newest first; True when one of them has answered with a result.
bool AskHooks(HookCall& call);
bool HasHooks(HookKind kind);

// A WM_TIMER that is due.
bool TakeTimer(TMsg& message, HWND window, bool remove);
void StopTimersOf(HWND window);
// Calls the timer's own procedure, if it has one.
bool RunTimerProcedure(const TMsg& message);

// Calls a handler; what it throws ends here and is shown.
template <class Handler>
void Guarded(Handler handler) {
  const MessageScope scope;
  Surely(handler);
}
