#include "X11PressOrder.h"

namespace {

constexpr int kPressPatience = 1000;  // milliseconds

bool IsKey(const XEvent& event) {
  return event.type == KeyPress || event.type == KeyRelease;
}

bool IsButton(const XEvent& event) {
  return event.type == ButtonPress || event.type == ButtonRelease;
}

}  // namespace

unsigned X11PressOrder::HeldAfter(unsigned held, const XEvent& event) {
  if (!IsButton(event)) return held;
  const unsigned button = (Button1Mask << (event.xbutton.button - Button1)) & kMouseButtons;
  return event.type == ButtonPress ? held | button : held & ~button;
}

unsigned X11PressOrder::HeldAfterAll() {
  unsigned held = held_;
  const auto follow = [&](const XEvent& event) {
    held = HeldAfter(held, event);
    return false;
  };
  connection_.AwaitEvent(follow, 0);
  return held;
}

void X11PressOrder::AwaitPresses(const XKeyEvent& key, const std::function<bool(TPoint)>& isOurs) {
  if (!(key.state & kMouseButtons)) {
    held_ = 0;  // others may have had the release
    isForOthers_ = false;
  }
  if (!(key.state & kMouseButtons) || isForOthers_) return;
  // While a press is held back, so is its release: for the server the button stays down.
  const auto haveCome = [&] {
    const X11Connection::Pointer pointer = connection_.QueryPointer(connection_.Root());
    return !(pointer.state & kMouseButtons & ~HeldAfterAll()) || !isOurs(pointer.screen);
  };
  isForOthers_ = !connection_.WaitUntil(haveCome, kPressPatience);
}

bool X11PressOrder::TakeBefore(const XKeyEvent& key, XEvent& event) {
  if (!(key.state & kMouseButtons)) return false;
  const auto isEarlier = [&](const XEvent& other) {
    return IsButton(other) && static_cast<std::int32_t>(key.time - other.xbutton.time) >= 0;
  };
  const auto isNoKey = [](const XEvent& other) { return !IsKey(other); };
  return connection_.AwaitEvent(isEarlier, 0) && connection_.TakeEvent(event, isNoKey, 0);
}
