#include "X11PressOrder.h"

namespace {

constexpr int kPressPatience = 2000;  // milliseconds

bool IsKey(const XEvent& event) {
  return event.type == KeyPress || event.type == KeyRelease;
}

bool IsButton(const XEvent& event) {
  return event.type == ButtonPress || event.type == ButtonRelease;
}

// Within the same millisecond, too: the key knows of the button.
bool IsBefore(const XButtonEvent& button, const XKeyEvent& key) {
  return static_cast<std::int32_t>(key.time - button.time) >= 0;
}

}  // namespace

unsigned X11PressOrder::HeldAfter(unsigned held, const XEvent& event) {
  if (!IsButton(event) || event.xbutton.button > Button3) return held;
  const unsigned button = Button1Mask << (event.xbutton.button - Button1);
  return event.type == ButtonPress ? held | button : held & ~button;
}

void X11PressOrder::Handled(const XEvent& event) {
  held_ = HeldAfter(held_, event);
  if (event.type == ButtonPress) isForOthers_ = false;
}

// While a press is held back, so is its release: for the server the button stays down.
bool X11PressOrder::HaveCome(const XKeyEvent& key, const std::function<bool()>& isOurs) {
  const unsigned down = connection_.QueryPointer(connection_.Root()).state & kMouseButtons;
  // Before the look at the queue: with the answers events may come.
  if (!down || !isOurs()) return true;
  unsigned held = held_;
  bool isLaterThere = false;
  const auto follow = [&](const XEvent& event) {
    held = HeldAfter(held, event);
    isLaterThere = isLaterThere || (IsButton(event) && !IsBefore(event.xbutton, key));
    return false;
  };
  connection_.AwaitEvent(follow, 0);
  return isLaterThere || !(down & ~held);
}

void X11PressOrder::AwaitPresses(const XKeyEvent& key, const std::function<bool()>& isOurs) {
  if (!(key.state & kMouseButtons)) {
    // Others may have had the release. What an input method writes tells of no button, though.
    if (held_) held_ &= connection_.QueryPointer(connection_.Root()).state;
    isForOthers_ = false;
  }
  if (!(key.state & kMouseButtons) || isForOthers_) return;
  isForOthers_ = !connection_.WaitUntil([&] { return HaveCome(key, isOurs); }, kPressPatience);
  // The release follows at once: with the next answer it is there, too.
  connection_.QueryPointer(connection_.Root());
}

bool X11PressOrder::TakeBefore(const XKeyEvent& key, XEvent& event) {
  if (!(key.state & kMouseButtons)) return false;
  const auto isEarlier = [&](const XEvent& other) {
    return IsButton(other) && IsBefore(other.xbutton, key);
  };
  const auto isNoKey = [](const XEvent& other) { return !IsKey(other); };
  return connection_.AwaitEvent(isEarlier, 0) && connection_.TakeEvent(event, isNoKey, 0);
}
