#pragma once

#include <deque>
#include <optional>

#include "X11Connection.h"

// What the mouse did while the server held its events back. A window manager that looks at a press
// first stops the mouse until it is done. On a busy machine a whole stroke can pass meanwhile. Its
// events then come late, all with the newest place, and where a button is down again by then, the
// releases and presses in between are lost. The server's history of movements tells what is true.
class X11MouseTrail {
 public:
  bool IsEmpty() const { return history_.empty(); }

  // A press or release that should have come before this movement; nothing when there is none left.
  std::optional<XButtonEvent> TakeLost(const XMotionEvent& next);
  // Gives an event the place and the buttons of its own time.
  void Correct(XMotionEvent& event);
  void Correct(XButtonEvent& event);

 private:
  void Read(const XButtonEvent& press);
  bool IsPast(::Time time, bool isButton) const;
  int Next(short XTimeCoord::*axis, int newest) const;
  template <class Event>
  void Place(Event& event) const;

  std::deque<XTimeCoord> history_;  // from the last event on
  // Not every server keeps pixels: a press must have been found among them.
  bool isTrue_ = false;
  bool isReleased_ = false;  // though the server says that it is down
};
