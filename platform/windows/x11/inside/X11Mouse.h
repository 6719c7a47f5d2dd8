#pragma once

#include <optional>
#include <vector>

#include "X11Keyboard.h"
#include "X11Window.h"

// Mouse events, and who gets them: the window under the mouse, the one that has grabbed it, or, for
// presses beside an open menu, the program as a whole.
class X11Mouse {
 public:
  X11Mouse(X11Connection& connection, const X11Keyboard& keyboard)
      : connection_(connection), keyboard_(keyboard) {}

  void Grab(::Window window);
  void Release();
  // Hands the mouse to the window manager; see DisplayDevice.
  bool DragFrame(::Window window, TPoint edges, TPoint mouse);
  // As the latest event told it, while each movement is one.
  TPoint Position();
  // Whether the window, while shown, hears presses outside.
  void SetMenu(::Window window, bool isMenu);
  void WindowHidden(::Window window);
  // Wheels are buttons: up, down, left, right.
  static bool IsWheel(const XButtonEvent& event) { return event.button >= 4 && event.button <= 7; }
  // Whether the server has taken the mouse from the window, which others have hidden.
  bool HasLostGrab(const XUnmapEvent& event) const {
    return event.window == grabbed_ && event.serial >= grabbedAt_;
  }
  // The server refuses a grab while another program has one, or the window isn't there yet.
  void RetryGrab();

  // Whether the event tells that another program, mostly the window manager, has it or has had it.
  bool IsTakenBy(const XEvent& event) const;

  void Handle(XEvent& event, const X11Window& window, DeviceEvents& events);
  // After a grab the mouse may be far from where the program saw it last.
  void SettleAfterGrab(DeviceEvents& events);

 private:
  ::Window GrabWanted() const;
  void UpdateGrab();
  // Where the event belongs; 0 outside the program's windows.
  DeviceWindow Target(const X11Window& window, int x, int y) const;
  void Button(const XButtonEvent& event, const X11Window& window, DeviceEvents& events);
  void Move(XMotionEvent event, const X11Window& window, DeviceEvents& events);
  void Leave(const XCrossingEvent& event, DeviceEvents& events);
  void ReportLeaving(DeviceEvents& events);
  void AskToDrag(::Window window, TPoint mouse, long how);

  X11Connection& connection_;
  const X11Keyboard& keyboard_;
  std::vector<::Window> menus_;  // the newest last
  ::Window captured_ = 0;
  ::Window grabbed_ = 0;  // what the server has granted
  unsigned long grabbedAt_ = 0;  // the request
  bool grabIsCapture_ = false;
  ::Window hovered_ = 0;  // where it was outside of captures
  std::optional<TPoint> position_;
  bool isUnsettled_ = false;
  ::Window dragged_ = 0;  // by the window manager, which may not have the mouse yet
};
