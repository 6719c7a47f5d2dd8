#pragma once

#include "Input.h"
#include "Messages.h"

// Whether a message is a press of any button, in the client area or the frame; second presses
// count.
constexpr bool IsMousePress(std::uint32_t message) {
  const std::uint32_t client =
      message < WM_MOUSEFIRST ? message + (WM_LBUTTONDOWN - WM_NCLBUTTONDOWN) : message;
  return client >= WM_LBUTTONDOWN && client <= WM_MBUTTONDBLCLK &&
         (client - WM_LBUTTONDOWN) % 3 != 1;
}

// Whether the press that is handled makes a double click with the one before: by the same button,
// at the same place, soon enough. That may have met another window, which has opened this one. Who
// takes it so gets the third one as a single press, as after any double click.
bool TakeSecondPress();

// The same by whichever button, in one window: one press chooses, the next opens a menu.
bool IsPressAgain();

// Whether the mouse itself has left the place of the latest press on the screen: until then a hand
// only trembles, and what is pressed may have moved below it. From then on every pixel counts.
bool IsPressDragged();

// Whether a form that scrolls by the wheel has brought what is turned now to the resting mouse: a
// field keeps its value then.
bool HasTurnBegunElsewhere();

// A press of the left button, as long as it is handled: what it sets off may show a message, and
// that gets the release.
class LeftPress {
 public:
  bool IsOver() const { return wasDown_ && !IsDown(); }

 private:
  static bool IsDown() { return GetKeyState(VK_LBUTTON) < 0; }
  const bool wasDown_ = IsDown();
};

// Where the mouse was at its latest message; by now it may be elsewhere.
TPoint GetMessagePos();
