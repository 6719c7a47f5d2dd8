#pragma once

#include "X11Connection.h"

// Window managers look at a press before its window gets it, and the keys that follow don't wait
// for them: on a busy machine what is typed into a field would arrive before the click on it. Such
// a key tells that a button is held whose press has not come yet.
class X11PressOrder {
 public:
  explicit X11PressOrder(X11Connection& connection) : connection_(connection) {}

  // Each event that is handled.
  void Handled(const XEvent& event);
  // Waits until all presses before the key have come. `isOurs` answers whether a press would be
  // for the program.
  void AwaitPresses(const XKeyEvent& key, const std::function<bool()>& isOurs);
  // The next event that is to be handled before the key; false when there is none.
  bool TakeBefore(const XKeyEvent& key, XEvent& event);

 private:
  static unsigned HeldAfter(unsigned held, const XEvent& event);
  bool HaveCome(const XKeyEvent& key, const std::function<bool()>& isOurs);

  X11Connection& connection_;
  unsigned held_ = 0;         // the buttons, as far as the program knows
  bool isForOthers_ = false;  // the button that is held now: no press will come
};
