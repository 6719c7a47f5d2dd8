#include "X11MouseTrail.h"

#include <algorithm>
#include <cstdlib>

namespace {

constexpr unsigned kButtons = Button1Mask | Button2Mask | Button3Mask;

// The server notes with each movement where the mouse came from, in the directions in which it
// moved, and with a button nothing.
bool IsButton(const XTimeCoord& entry) {
  return entry.x == 0 && entry.y == 0;
}

// The clock begins anew after some weeks.
bool IsBefore(::Time a, ::Time b) {
  return static_cast<std::int32_t>(a - b) < 0;
}

}  // namespace

void X11MouseTrail::Read(const XButtonEvent& press) {
  int count = 0;
  XTimeCoord* const entries =
      XGetMotionEvents(press.display, press.root, press.time, CurrentTime, &count);
  history_.assign(entries, entries + (entries ? count : 0));
  if (entries) XFree(entries);
  // It keeps some hundred entries only; a press that is older has none any more.
  const auto isOwn = [&](const XTimeCoord& entry) {
    return IsButton(entry) && entry.time == press.time;
  };
  const auto own = std::find_if(history_.rbegin(), history_.rend(), isOwn);
  if (own == history_.rend()) return history_.clear();
  history_.erase(history_.begin(), own.base());
  const bool hasMoved = !std::ranges::all_of(history_, IsButton);
  isTrue_ =
      isTrue_ || (hasMoved && std::abs(Next(&XTimeCoord::x, press.x_root) - press.x_root) <= 1 &&
                  std::abs(Next(&XTimeCoord::y, press.y_root) - press.y_root) <= 1);
  if (!isTrue_) history_.clear();
}

// Whether the next entry is older than the movement or button of this time.
bool X11MouseTrail::IsPast(::Time time, bool isButton) const {
  if (history_.empty()) return false;
  const XTimeCoord& next = history_.front();
  return IsBefore(next.time, time) || (next.time == time && IsButton(next) != isButton);
}

int X11MouseTrail::Next(short XTimeCoord::*axis, int newest) const {
  const auto next =
      std::ranges::find_if(history_, [&](const XTimeCoord& entry) { return entry.*axis != 0; });
  return next == history_.end() ? newest : (*next).*axis;
}

template <class Event>
void X11MouseTrail::Place(Event& event) const {
  const int x = Next(&XTimeCoord::x, event.x_root);
  const int y = Next(&XTimeCoord::y, event.y_root);
  event.x += x - event.x_root;
  event.y += y - event.y_root;
  event.x_root = x;
  event.y_root = y;
}

std::optional<XButtonEvent> X11MouseTrail::TakeLost(const XMotionEvent& next) {
  while (IsPast(next.time, false)) {
    const XTimeCoord entry = history_.front();
    history_.pop_front();
    if (!IsButton(entry) || !(next.state & kButtons)) continue;
    isReleased_ = !isReleased_;
    XEvent lost = {};
    lost.xmotion = next;
    lost.type = isReleased_ ? ButtonRelease : ButtonPress;
    lost.xbutton.time = entry.time;
    lost.xbutton.button = next.state & Button1Mask   ? Button1
                          : next.state & Button2Mask ? Button2
                                                     : Button3;
    if (!isReleased_) lost.xbutton.state &= ~kButtons;
    Place(lost.xbutton);
    return lost.xbutton;
  }
  return {};
}

void X11MouseTrail::Correct(XMotionEvent& event) {
  if (!history_.empty() && history_.front().time == event.time) history_.pop_front();
  Place(event);
  if (isReleased_) event.state &= ~kButtons;
}

void X11MouseTrail::Correct(XButtonEvent& event) {
  while (IsPast(event.time, true)) history_.pop_front();
  if (!history_.empty() && history_.front().time == event.time) history_.pop_front();
  Place(event);
  isReleased_ = false;
  if (event.type != ButtonPress || event.button > Button3) return;
  // Everything that waited behind the press is about to come.
  Read(event);
  Place(event);
}
