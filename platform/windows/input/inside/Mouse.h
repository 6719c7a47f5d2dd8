#pragma once

#include "GuiWindow.h"
#include "MessageLoop.h"

// Where mouse events go. Inside of the window layer.

// The window under a point, asked by WM_NCHITTEST, and the part of it. Nil over none of ours and
// over a disabled one.
struct MouseTarget {
  HWND window;
  int part = 0;
  HWND blocked;  // a disabled top-level window that stands there
};
// With the event that is meant: a press is for no list or question that has come up since.
MouseTarget FindMouseTarget(TPoint screen, const DeviceMouse* event = nullptr);

// The message that an event would be now. False when nobody gets it.
bool MakeMouseMessage(const DeviceMouse& event, TMsg& message, int& part);
// Everything that happens as it is taken: hooks, activation, the cursor. False when it is dropped.
bool TakeMouseMessage(const DeviceMouse& event, TMsg& message, int part);

// Who types between two presses, or two turns of the wheel, has begun something else.
void BeginAnew();

// Beside all windows, while a menu listens: those who close by it hear of a press without a window.
// The desktop gets it no more, so the keyboard stays where it is.
void PressedOutside(const DeviceMouse& event);

// The move that no device reports: windows have moved, come or gone under a resting mouse.
std::optional<DeviceMouse> FindMissedMove();

// The program has one cursor; each of its windows shows it.
void ShowCursorOn(const Surface& surface);

// The mouse has gone to another program or another window.
void MouseHasLeft();
// What is done with a held button ends without its release.
void LoseCapture();
void LoseCaptureInside(GuiWindow& window);
