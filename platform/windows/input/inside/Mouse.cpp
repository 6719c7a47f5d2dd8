#include "Mouse.h"

#include <cstdlib>
#include <optional>
#include <ranges>

#include "Activation.h"
#include "Delivery.h"
#include "Desktop.h"
#include "Input.h"
#include "Keyboard.h"
#include "Messages.h"
#include "MousePress.h"
#include "Surface.h"
#include "SystemMetrics.h"
#include "VisibleArea.h"

namespace {

constexpr std::uint32_t kFrameMessages = WM_NCMOUSEMOVE - WM_MOUSEMOVE;

HWND capture;
HWND hovered;
TPoint hoveredOrigin;
std::uint64_t knownArrangement = 0;  // `hovered` is right for it
TPoint place;

struct LastPress {
  HWND window;
  int button = 0;
  std::uint32_t time = 0;
  TPoint screen;
  bool isSecond = false;
  bool isAgain = false;
  TPoint origin{};                // of the window then
  std::optional<TPoint> moved{};  // how far the press itself has moved that, by leaving a field
  bool isDragged = false;         // the mouse has left the place since
  HWND passing{};                 // the dialog, list or menu in which it was
} lastPress;

struct Turn {  // of the wheel, until the mouse moves or something is pressed
  HWND window;
  TPoint screen;
  bool meetsAnother = false;
} turn;

// The answer of the deepest window that does not let the mouse through.
MouseTarget FindInside(GuiWindow& window, TPoint screen) {
  if (!window.Has(WS_VISIBLE) || !PtInRect(window.ScreenRect(), screen)) return {};
  if (window.shape && !Outline(window).Contains(screen)) return {};
  if (PtInRect(window.ClientScreenRect(), screen)) {
    const TPoint inside = screen - window.ClientScreenOrigin();
    for (GuiWindow* child : window.ChildrenIn(Bounds(inside.X, inside.Y, 1, 1))) {
      if (child->Has(WS_DISABLED)) continue;
      const MouseTarget target = FindInside(*child, screen);
      if (target.window) return target;
    }
  }
  const int part =
      static_cast<int>(SendMessage(window.handle, WM_NCHITTEST, 0, PointToParam(screen)));
  if (part == HTTRANSPARENT || window.IsDying()) return {};
  return {window.handle, part, {}};
}

// As far as a hand trembles.
bool IsSamePlace(TPoint a, TPoint b) {
  return std::abs(b.X - a.X) <= GetSystemMetrics(SM_CXDOUBLECLK) / 2 &&
         std::abs(b.Y - a.Y) <= GetSystemMetrics(SM_CYDOUBLECLK) / 2;
}

bool IsWheel(const DeviceMouse& event) {
  return event.action == MouseAction::Wheel || event.action == MouseAction::WheelAcross;
}

bool IsAtLastPress(const DeviceMouse& event) {
  return IsSamePlace(lastPress.screen, event.screen);
}

bool IsSoonAtLastPress(const DeviceMouse& event) {
  return event.time - lastPress.time <= static_cast<std::uint32_t>(GetDoubleClickTime()) &&
         IsAtLastPress(event);
}

bool FollowsLastPress(const DeviceMouse& event) {
  return lastPress.button == event.button && IsSoonAtLastPress(event);
}

bool IsDoublePress(const DeviceMouse& event, HWND window) {
  return lastPress.window == window && FollowsLastPress(event);
}

// What moves as a field is left for it is pressed where it was, until the mouse goes on.
TPoint PlaceInside(const GuiWindow& window, const DeviceMouse& event) {
  const TPoint point = event.screen - window.ClientScreenOrigin();
  if (event.action == MouseAction::Down || window.handle != lastPress.window ||
      lastPress.isDragged || !IsAtLastPress(event))
    return point;
  if (!lastPress.moved) lastPress.moved = window.ClientScreenOrigin() - lastPress.origin;
  return point + *lastPress.moved;
}

std::uint32_t MessageOf(const DeviceMouse& event, const GuiWindow& target, bool inFrame) {
  if (event.action == MouseAction::Move) return WM_MOUSEMOVE;
  const std::uint32_t press = WM_LBUTTONDOWN + 3 * static_cast<std::uint32_t>(event.button - 1);
  if (event.action == MouseAction::Up) return press + 1;
  const bool takesDouble = inFrame || target.classStyle & CS_DBLCLKS;
  return takesDouble && IsDoublePress(event, target.handle) ? press + 2 : press;
}

void SetHovered(HWND window) {
  knownArrangement = ArrangementNumber();
  if (const GuiWindow* target = WindowOf(window)) hoveredOrigin = target->ClientScreenOrigin();
  if (window == hovered) return;
  const HWND left = std::exchange(hovered, window);
  if (left) SendMessage(left, WM_MOUSELEAVE);
}

void ChangeCapture(HWND next) {
  const HWND previous = std::exchange(capture, next);
  if (previous == next) return;
  if (DisplayDevice* display = GetDisplay()) {
    GuiWindow* window = WindowOf(next);
    // One that the desktop does not know (of a drag) hears the mouse through the active window.
    if (window && !window->TopLevel()->surface) window = WindowOf(GetActiveWindow());
    const Surface* surface = window ? window->TopLevel()->surface.get() : nullptr;
    if (surface)
      display->GrabMouse(surface->Id());
    else
      display->ReleaseMouse();
  }
  if (previous)
    SendMessage(previous, WM_CAPTURECHANGED, 0, static_cast<LPARAM>(HandleToParam(next)));
}

// A press may make its window the active one. False when the window does not want the press itself.
bool ActivateByPress(const MouseTarget& target, std::uint32_t message) {
  GuiWindow* const window = WindowOf(target.window);
  if (!window) return false;
  GuiWindow* const top = window->TopLevel();
  const auto answer =
      SendMessage(target.window, WM_MOUSEACTIVATE, HandleToParam(top->handle),
                  static_cast<LPARAM>(MakeLong(target.part, static_cast<int>(message))));
  if ((answer == MA_ACTIVATE || answer == MA_ACTIVATEANDEAT || answer == 0) && !top->IsDying() &&
      CanActivate(*top))
    Activate(top, true);
  return answer != MA_ACTIVATEANDEAT && answer != MA_NOACTIVATEANDEAT;
}

// Who has clicked on a box or a menu may go on to where its list will be.
bool MayExpectList(const DeviceMouse& event) {
  constexpr std::uint32_t kNextPress = 1000;  // milliseconds
  return lastPress.window && event.time - lastPress.time <= kNextPress;
}

// A double click is for the window that it began in, as a held key is.
bool HasComeAmidDoubleClick(const Surface& surface, const DeviceMouse& event) {
  GuiWindow* const first = WindowOf(lastPress.window);
  return first && first->TopLevel()->surface.get() != &surface && FollowsLastPress(event);
}

bool HasComeSince(const Surface& surface, const DeviceMouse& event) {
  const DeviceWindowKind& kind = surface.Kind();
  if (event.action != MouseAction::Down) return false;
  if (kind.modal && HasComeAmidDoubleClick(surface, event)) return true;
  return (kind.modal || (kind.hearsOutside && !MayExpectList(event))) &&
         !GetDisplay()->WasThere(surface.Id(), event);
}

// The first press of a double click, on OK or in an open list, has closed that window: the second
// one is not for what lies below.
bool WasForClosedWindow(const DeviceMouse& event) {
  if (event.action != MouseAction::Down || !lastPress.passing || !FollowsLastPress(event))
    return false;
  const GuiWindow* const passing = WindowOf(lastPress.passing);
  return !passing || !passing->Has(WS_VISIBLE);
}

}  // namespace

MouseTarget FindMouseTarget(TPoint screen, const DeviceMouse* event) {
  const MessageScope scope;
  const std::vector<GuiWindow*> windows = DesktopWindow().children;
  for (GuiWindow* window : std::views::reverse(windows)) {
    if (!window->surface || !PtInRect(window->surface->Area(), screen)) continue;
    if (event && HasComeSince(*window->surface, *event)) continue;
    if (window->Has(WS_DISABLED)) {
      if (window->Has(WS_VISIBLE)) return {{}, HTNOWHERE, window->handle};
      continue;
    }
    const MouseTarget target = FindInside(*window, screen);
    if (target.window) return target;
  }
  return {};
}

bool MakeMouseMessage(const DeviceMouse& event, TMsg& message, int& part) {
  const MessageScope scope;
  const bool outside = !capture && event.window == 0;  // of the program
  const bool wheel = IsWheel(event);
  if (outside && !wheel) return false;
  MouseTarget target{capture, HTCLIENT, {}};
  if (!capture && !outside) target = FindMouseTarget(event.screen, &event);
  part = target.part;
  message = {.Time = event.time, .Point = event.screen};
  if (wheel) {
    // What is under the mouse scrolls, wherever the keyboard is.
    message.Window = target.window;
    if (outside) message.Window = GetFocus() ? GetFocus() : GetActiveWindow();
    message.Message = event.action == MouseAction::Wheel ? WM_MOUSEWHEEL : WM_MOUSEHWHEEL;
    message.WParam = MakeLong(MouseKeysDown(), event.wheelDelta);
    message.LParam = PointToParam(event.screen);
    return bool(message.Window);
  }
  const GuiWindow* window = WindowOf(target.window);
  if (!window || WasForClosedWindow(event)) return false;
  const bool inFrame = part != HTCLIENT;
  message.Window = target.window;
  message.Message = MessageOf(event, *window, inFrame);
  if (inFrame) {
    message.Message += kFrameMessages;
    message.WParam = static_cast<WPARAM>(part);
    message.LParam = PointToParam(event.screen);
    return true;
  }
  message.WParam = static_cast<WPARAM>(MouseKeysDown());
  message.LParam = PointToParam(PlaceInside(*window, event));
  return true;
}

bool TakeMouseMessage(const DeviceMouse& event, TMsg& message, int part) {
  const MessageScope scope;
  place = event.screen;
  if (HasHooks(WH_MOUSE)) {
    HookCall call{.Kind = WH_MOUSE,
                  .Window = message.Window,
                  .Message = message.Message,
                  .WParam = message.WParam,
                  .LParam = message.LParam,
                  .Point = event.screen,
                  .HitTest = part,
                  .WheelDelta = event.wheelDelta};
    if (AskHooks(call)) return false;
  }
  if (IsWheel(event)) {
    if (!WindowOf(turn.window) || !IsSamePlace(turn.screen, event.screen))
      turn = {message.Window, event.screen};
    turn.meetsAnother = message.Window != turn.window;
    return true;
  }
  if (!capture) SetHovered(message.Window);
  const bool press = event.action == MouseAction::Down;
  if (press) {
    turn = {};
    // A third press begins anew.
    const int button = IsDoublePress(event, message.Window) ? 0 : event.button;
    const bool isAgain = lastPress.window == message.Window && IsSoonAtLastPress(event);
    lastPress = {message.Window,          button, event.time, event.screen,
                 FollowsLastPress(event), isAgain};
    if (GuiWindow* const window = WindowOf(message.Window)) {
      lastPress.origin = window->ClientScreenOrigin();
      const GuiWindow* const top = window->TopLevel();
      if (top->surface && (top->surface->Kind().modal || top->surface->Kind().popup))
        lastPress.passing = top->handle;
    }
    if (!capture && !ActivateByPress({message.Window, part, {}}, message.Message)) return false;
    if (message.Window == GetFocus()) KeyboardIsUsed();
  } else {
    if (event.action == MouseAction::Up && !IsAtLastPress(event))
      lastPress.button = 0;  // a drag is no first click
    lastPress.isDragged |= event.action == MouseAction::Up || !IsAtLastPress(event);
  }
  if (!capture)
    SendMessage(message.Window, WM_SETCURSOR, HandleToParam(message.Window),
                static_cast<LPARAM>(MakeLong(part, static_cast<int>(message.Message))));
  return true;
}

void BeginAnew() {
  lastPress = {};
  turn = {};
}

void PressedOutside(const DeviceMouse& event) {
  const MessageScope scope;
  HookCall call{.Kind = WH_MOUSE,
                .Message = WM_LBUTTONDOWN + 3 * static_cast<std::uint32_t>(event.button - 1),
                .Point = event.screen};
  AskHooks(call);
  LeavePopup();
}

std::optional<DeviceMouse> FindMissedMove() {
  if (capture || !hovered || knownArrangement == ArrangementNumber()) return {};
  const MessageScope scope;
  knownArrangement = ArrangementNumber();
  GuiWindow* const target = WindowOf(FindMouseTarget(place).window);
  if (!target) {
    SetHovered({});
    return {};
  }
  if (target->handle == hovered && target->ClientScreenOrigin() == hoveredOrigin) return {};
  DeviceMouse move;
  move.window = target->TopLevel()->surface->Id();
  move.screen = place;
  move.time = GetMessageTime();
  TellKeysDown(move);
  return move;
}

void MouseHasLeft() {
  if (!capture) SetHovered({});
}

void LoseCapture() {
  const MessageScope scope;
  const HWND holder = capture;
  SendMessage(holder, WM_CANCELMODE);
  if (capture == holder) ChangeCapture({});
}

void LoseCaptureInside(GuiWindow& window) {
  const GuiWindow* capturing = WindowOf(capture);
  if (capturing && capturing->IsInside(&window)) LoseCapture();
}

bool TakeSecondPress() {
  if (lastPress.isSecond) lastPress.button = 0;
  return lastPress.isSecond;
}

bool IsPressAgain() {
  return lastPress.isAgain;
}

bool IsPressDragged() {
  return lastPress.isDragged;
}

bool HasTurnBegunElsewhere() {
  return turn.meetsAnother;
}

TPoint GetMessagePos() {
  return place;
}

HWND SetCapture(HWND window) {
  const HWND previous = capture;
  if (!window || WindowOf(window)) ChangeCapture(window);
  return previous;
}

HWND GetCapture() {
  return capture;
}

bool ReleaseCapture() {
  ChangeCapture({});
  return true;
}

TPoint GetCursorPos() {
  DisplayDevice* const display = GetDisplay();
  return display ? display->MousePosition() : TPoint{-1, -1};
}

HWND WindowFromPoint(TPoint screen) {
  return FindMouseTarget(screen).window;
}

bool DragDetect(HWND window, TPoint screen) {
  SetCapture(window);
  bool dragged = false;
  // A handler that lets messages through may have taken the release.
  for (bool waiting = true; waiting && GetCapture() == window && GetKeyState(VK_LBUTTON) < 0;) {
    TMsg message;
    if (GetMessage(message) <= 0) {
      PostQuitMessage(static_cast<int>(message.WParam));
      break;
    }
    if (message.Message == WM_MOUSEMOVE) {
      dragged = std::abs(message.Point.X - screen.X) > GetSystemMetrics(SM_CXDRAG) ||
                std::abs(message.Point.Y - screen.Y) > GetSystemMetrics(SM_CYDRAG);
      waiting = !dragged;
    } else if (message.Message == WM_LBUTTONUP) {
      waiting = false;
    } else {
      TranslateMessage(message);
      DispatchMessage(message);
    }
  }
  if (GetCapture() == window) ReleaseCapture();
  return dragged;
}
