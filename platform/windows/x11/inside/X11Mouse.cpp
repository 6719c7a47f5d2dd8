#include "X11Mouse.h"

#include <algorithm>

namespace {

constexpr int kNotch = 120;
constexpr unsigned kMouseEvents =
    ButtonPressMask | ButtonReleaseMask | PointerMotionMask | EnterWindowMask | LeaveWindowMask;

int ButtonOf(unsigned button) {
  switch (button) {
    case Button1:
      return 1;
    case Button2:
      return 3;
    case Button3:
      return 2;
  }
  return 0;
}

void TakeHeld(unsigned state, DeviceMouse& report) {
  report.held[1] = state & Button1Mask;
  report.held[2] = state & Button3Mask;
  report.held[3] = state & Button2Mask;
}

}  // namespace

void X11Mouse::Grab(::Window window) {
  captured_ = window;
  UpdateGrab();
}

void X11Mouse::Release() {
  captured_ = 0;
  UpdateGrab();
}

void X11Mouse::SetMenu(::Window window, bool isMenu) {
  if (isMenu == (std::ranges::count(menus_, window) > 0)) return;
  if (isMenu) {
    menus_.push_back(window);
  } else {
    std::erase(menus_, window);
  }
  UpdateGrab();
}

void X11Mouse::WindowHidden(::Window window) {
  std::erase(menus_, window);
  if (captured_ == window) captured_ = 0;
  if (hovered_ == window) hovered_ = 0;
  if (grabbed_ == window) grabbed_ = 0;  // the server ends that one by itself
  position_.reset();
  UpdateGrab();
}

::Window X11Mouse::GrabWanted() const {
  if (captured_) return captured_;
  return menus_.empty() ? 0 : menus_.back();
}

void X11Mouse::RetryGrab() {
  if (GrabWanted() != grabbed_) UpdateGrab();
}

void X11Mouse::UpdateGrab() {
  if (connection_.IsLost()) return;
  ::Display* const display = connection_.Get();
  const ::Window wanted = GrabWanted();
  const bool isCapture = captured_ != 0;
  isUnsettled_ = isUnsettled_ || (grabIsCapture_ && !isCapture);
  if (wanted == grabbed_ && (isCapture == grabIsCapture_ || !wanted)) return;
  if (!wanted) {
    XUngrabPointer(display, CurrentTime);
    position_.reset();
    grabbed_ = 0;
    grabIsCapture_ = false;
    return;
  }
  // An open menu leaves the program's own windows their events. The grab counts from the press that
  // led to it: the window manager, which knows nothing later, could not take the mouse over.
  const auto grab = [&](::Time time) {
    grabbedAt_ = NextRequest(display);
    return XGrabPointer(display, wanted, !isCapture, kMouseEvents, GrabModeAsync, GrabModeAsync,
                        kNoId, kNoId, time);
  };
  int result = grab(connection_.UserTime());
  if (result == GrabInvalidTime) result = grab(CurrentTime);
  grabbed_ = result == GrabSuccess ? wanted : 0;
  grabIsCapture_ = isCapture;
}

void X11Mouse::AskToDrag(::Window window, TPoint mouse, long how) {
  constexpr long byTheUser = 1;
  connection_.AskManager(window, "_NET_WM_MOVERESIZE", {mouse.X, mouse.Y, how, Button1, byTheUser});
}

bool X11Mouse::DragFrame(::Window window, TPoint edges, TPoint mouse) {
  // From the top left corner round the window; 8 moves it.
  constexpr long ways[3][3] = {{0, 1, 2}, {7, 8, 3}, {6, 5, 4}};
  if (!connection_.ManagerSupports("_NET_WM_MOVERESIZE")) return false;
  // It would hang on a mouse that nobody holds any more.
  if (!(connection_.QueryPointer(connection_.Root()).state & Button1Mask)) return true;
  XUngrabPointer(connection_.Get(), CurrentTime);
  AskToDrag(window, mouse, ways[edges.Y + 1][edges.X + 1]);
  dragged_ = window;
  return true;
}

TPoint X11Mouse::Position() {
  return position_ ? *position_ : connection_.QueryPointer(connection_.Root()).screen;
}

bool X11Mouse::IsTakenBy(const XEvent& event) const {
  if (event.type != EnterNotify && event.type != LeaveNotify) return false;
  const int mode = event.xcrossing.mode;
  return mode == NotifyUngrab || (mode == NotifyGrab && !grabbed_);
}

void X11Mouse::Handle(XEvent& event, const X11Window& window, DeviceEvents& events) {
  position_.reset();
  switch (event.type) {
    case ButtonPress:
    case ButtonRelease:
      return Button(event.xbutton, window, events);
    case MotionNotify:
      return Move(event.xmotion, window, events);
    case LeaveNotify:
      return Leave(event.xcrossing, events);
  }
}

DeviceWindow X11Mouse::Target(const X11Window& window, int x, int y) const {
  if (captured_) return static_cast<DeviceWindow>(captured_);
  const TRect& client = window.Client();
  const bool isInside = PtInRect(Bounds(0, 0, client.Width(), client.Height()), {x, y});
  return isInside ? static_cast<DeviceWindow>(window.Id()) : 0;
}

void X11Mouse::Button(const XButtonEvent& event, const X11Window& window, DeviceEvents& events) {
  DeviceMouse report;
  report.window = Target(window, event.x, event.y);
  report.screen = {event.x_root, event.y_root};
  position_ = report.screen;
  // A release that comes here was too early for the window manager.
  constexpr long cancel = 11;
  const ::Window dragged = std::exchange(dragged_, 0);
  if (dragged && event.type == ButtonRelease) AskToDrag(dragged, report.screen, cancel);
  report.modifiers = keyboard_.ModifiersOf(event.state);
  TakeHeld(event.state, report);
  report.time = static_cast<std::uint32_t>(event.time);
  report.moment = event.serial;
  report.button = ButtonOf(event.button);
  if (report.button) {
    report.action = event.type == ButtonPress ? MouseAction::Down : MouseAction::Up;
  } else if (event.type == ButtonPress && IsWheel(event)) {
    report.action = event.button <= 5 ? MouseAction::Wheel : MouseAction::WheelAcross;
    report.wheelDelta = event.button == 4 || event.button == 7 ? kNotch : -kNotch;
  } else {
    return;
  }
  events.MouseEvent(report);
}

void X11Mouse::Move(XMotionEvent event, const X11Window& window, DeviceEvents& events) {
  // Only the newest place matters, as long as nothing else has happened in between.
  while (XEventsQueued(event.display, QueuedAfterReading) > 0) {
    XEvent next;
    XPeekEvent(event.display, &next);
    if (next.type != MotionNotify || next.xmotion.window != event.window) break;
    XNextEvent(event.display, &next);
    event = next.xmotion;
  }
  DeviceMouse report;
  report.window = Target(window, event.x, event.y);
  report.screen = {event.x_root, event.y_root};
  position_ = report.screen;
  report.modifiers = keyboard_.ModifiersOf(event.state);
  TakeHeld(event.state, report);
  report.time = static_cast<std::uint32_t>(event.time);
  if (report.window && !captured_) hovered_ = report.window;
  events.MouseEvent(report);
}

void X11Mouse::Leave(const XCrossingEvent& event, DeviceEvents& events) {
  // Our own grabs don't move the mouse, though the server tells it so.
  const bool isOwnGrab = event.mode == NotifyGrab && grabbed_;
  if (!isOwnGrab && !captured_ && hovered_ == event.window) ReportLeaving(events);
}

void X11Mouse::ReportLeaving(DeviceEvents& events) {
  events.MouseLeft(static_cast<DeviceWindow>(std::exchange(hovered_, 0)));
}

void X11Mouse::SettleAfterGrab(DeviceEvents& events) {
  if (captured_ || !std::exchange(isUnsettled_, false) || !hovered_) return;
  XWindowAttributes window = {};
  XGetWindowAttributes(connection_.Get(), hovered_, &window);
  const TPoint mouse = connection_.QueryPointer(hovered_).inside;
  if (!PtInRect(Bounds(0, 0, window.width, window.height), mouse)) ReportLeaving(events);
}
