#include "X11Connection.h"

#include <algorithm>

#include "EventLoop.h"

namespace {

int errorCount = 0;

int CountError(::Display*, XErrorEvent*) {
  ++errorCount;
  return 0;
}

int IgnoreLoss(::Display*) {
  return 0;
}

int CallMatch(::Display*, XEvent* event, XPointer match) {
  return (*reinterpret_cast<const X11Connection::Match*>(match))(*event);
}

// What a program's first window asks for, fetched in one round trip.
constexpr const char* kCommonAtoms[] = {"CLIPBOARD",
                                        "PRIMARY",
                                        "UTF8_STRING",
                                        "VX72LT_CLOCK",
                                        "WM_DELETE_WINDOW",
                                        "WM_LOCALE_NAME",
                                        "WM_PROTOCOLS",
                                        "WM_STATE",
                                        "_MOTIF_WM_HINTS",
                                        "_NET_ACTIVE_WINDOW",
                                        "_NET_FRAME_EXTENTS",
                                        "_NET_REQUEST_FRAME_EXTENTS",
                                        "_NET_SUPPORTED",
                                        "_NET_SUPPORTING_WM_CHECK",
                                        "_NET_WM_ICON",
                                        "_NET_WM_ICON_NAME",
                                        "_NET_WM_NAME",
                                        "_NET_WM_PID",
                                        "_NET_WM_PING",
                                        "_NET_WM_STATE",
                                        "_NET_WM_STATE_MAXIMIZED_HORZ",
                                        "_NET_WM_STATE_MAXIMIZED_VERT",
                                        "_NET_WM_SYNC_REQUEST",
                                        "_NET_WM_SYNC_REQUEST_COUNTER",
                                        "_NET_WM_USER_TIME",
                                        "_NET_WM_WINDOW_TYPE",
                                        "_NET_WM_WINDOW_TYPE_DIALOG",
                                        "_NET_WM_WINDOW_TYPE_NORMAL",
                                        "_NET_WORKAREA"};

}  // namespace

std::unique_ptr<X11Connection> X11Connection::Open(std::string& error) {
  ::Display* const display = XOpenDisplay(nullptr);
  if (display) return std::unique_ptr<X11Connection>(new X11Connection(display));
  const char* const name = XDisplayName(nullptr);
  error = *name ? "Cannot open the X display " + std::string(name) + "."
                : "There is no X display (DISPLAY is not set).";
  return nullptr;
}

X11Connection::X11Connection(::Display* display)
    : display_(display), root_(DefaultRootWindow(display)) {
  XSetErrorHandler(CountError);
  // Without these two the library itself would write and end the program.
  XSetIOErrorHandler(IgnoreLoss);
  XSetIOErrorExitHandler(
      display, [](::Display*, void* self) { static_cast<X11Connection*>(self)->lost_ = true; },
      this);

  constexpr int count = std::size(kCommonAtoms);
  Atom atoms[count] = {};
  XInternAtoms(display, const_cast<char**>(kCommonAtoms), count, 0, atoms);
  for (int i = 0; i < count; ++i) atoms_.emplace(kCommonAtoms[i], atoms[i]);

  XSetWindowAttributes attributes = {};
  attributes.event_mask = PropertyChangeMask;
  attributes.override_redirect = 1;
  utility_ = XCreateWindow(display, root_, -10, -10, 1, 1, 0, 0, InputOnly, nullptr,
                           CWEventMask | CWOverrideRedirect, &attributes);
}

X11Connection::~X11Connection() {
  XCloseDisplay(display_);
}

Atom X11Connection::AtomOf(std::string_view name) {
  if (lost_) return 0;
  const auto [place, isNew] = atoms_.try_emplace(std::string(name), 0);
  if (isNew) place->second = XInternAtom(display_, place->first.c_str(), 0);
  return place->second;
}

std::string X11Connection::NameOf(Atom atom) {
  char* const name = atom && !lost_ ? XGetAtomName(display_, atom) : nullptr;
  if (!name) return {};
  const std::string result = name;
  XFree(name);
  return result;
}

void X11Connection::SetNumbers(::Window window, const char* property, Atom type,
                               std::span<const long> values) {
  if (lost_) return;
  XChangeProperty(display_, window, AtomOf(property), type, 32, PropModeReplace,
                  reinterpret_cast<const unsigned char*>(values.data()),
                  static_cast<int>(values.size()));
}

void X11Connection::SetText(::Window window, const char* property, const std::string& utf8) {
  if (lost_) return;
  XChangeProperty(display_, window, AtomOf(property), AtomOf("UTF8_STRING"), 8, PropModeReplace,
                  reinterpret_cast<const unsigned char*>(utf8.data()),
                  static_cast<int>(utf8.size()));
}

std::vector<long> X11Connection::Numbers(::Window window, const char* property, Atom type) {
  if (lost_) return {};
  Atom actualType = 0;
  int format = 0;
  unsigned long count = 0;
  unsigned long left = 0;
  unsigned char* data = nullptr;
  XGetWindowProperty(display_, window, AtomOf(property), 0, 1 << 20, 0, type, &actualType, &format,
                     &count, &left, &data);
  std::vector<long> values;
  if (data && format == 32 && actualType == type) {
    const auto* const numbers = reinterpret_cast<const long*>(data);
    values.assign(numbers, numbers + count);
  }
  if (data) XFree(data);
  return values;
}

void X11Connection::AskManager(::Window about, const char* message, std::array<long, 5> data) {
  if (lost_) return;
  XEvent event = {};
  event.xclient.type = ClientMessage;
  event.xclient.window = about;
  event.xclient.message_type = AtomOf(message);
  event.xclient.format = 32;
  std::ranges::copy(data, event.xclient.data.l);
  XSendEvent(display_, root_, 0, SubstructureNotifyMask | SubstructureRedirectMask, &event);
}

bool X11Connection::HasManager() {
  // A manager that has died leaves the root's property behind, but not its window.
  const std::vector<long> check = Numbers(root_, "_NET_SUPPORTING_WM_CHECK", XA_WINDOW);
  return !check.empty() && Numbers(check[0], "_NET_SUPPORTING_WM_CHECK", XA_WINDOW) == check;
}

bool X11Connection::ManagerSupports(const char* hint) {
  const std::vector<long> hints = Numbers(root_, "_NET_SUPPORTED", XA_ATOM);
  return std::ranges::count(hints, static_cast<long>(AtomOf(hint))) > 0 && HasManager();
}

bool X11Connection::WaitUntil(const std::function<bool()>& done, int milliseconds) {
  LoopClock& clock = SystemClock();
  const std::int64_t end = clock.Now() + milliseconds;
  const int file = File();
  while (!done()) {
    if (lost_ || clock.Now() >= end) return false;
    clock.Wait(end, {&file, 1});
  }
  return true;
}

bool X11Connection::TakeEvent(XEvent& event, const Match& match, int milliseconds) {
  auto* const argument = reinterpret_cast<XPointer>(const_cast<Match*>(&match));
  return WaitUntil([&] { return XCheckIfEvent(display_, &event, CallMatch, argument) != 0; },
                   milliseconds);
}

bool X11Connection::AwaitEvent(const Match& match, int milliseconds) {
  bool found = false;
  const Match look = [&](const XEvent& event) {
    found = found || match(event);
    return false;
  };
  auto* const argument = reinterpret_cast<XPointer>(const_cast<Match*>(&look));
  return WaitUntil(
      [&] {
        XEvent unused;
        XCheckIfEvent(display_, &unused, CallMatch, argument);
        return found;
      },
      milliseconds);
}

X11Connection::Pointer X11Connection::QueryPointer(::Window window) {
  Pointer pointer;
  if (lost_) return pointer;
  ::Window unused = 0;
  XQueryPointer(display_, window, &unused, &pointer.child, &pointer.screen.X, &pointer.screen.Y,
                &pointer.inside.X, &pointer.inside.Y, &pointer.state);
  return pointer;
}

::Time X11Connection::ServerTime() {
  if (lost_) return CurrentTime;
  const Atom property = AtomOf("VX72LT_CLOCK");
  XChangeProperty(display_, utility_, property, XA_INTEGER, 32, PropModeAppend, nullptr, 0);
  XEvent event;
  const bool found = TakeEvent(
      event,
      [&](const XEvent& e) {
        return e.type == PropertyNotify && e.xproperty.window == utility_ &&
               e.xproperty.atom == property;
      },
      1000);
  return found ? event.xproperty.time : CurrentTime;
}

bool X11Connection::IsLeft() {
  if (!isLeft_) return false;
  const std::vector<long> active = Numbers(root_, "_NET_ACTIVE_WINDOW", XA_WINDOW);
  return !active.empty() && active[0] != 0;
}

bool X11Connection::Refuses(const std::function<void()>& requests) {
  if (lost_) return true;
  XSync(display_, 0);
  const int before = errorCount;
  requests();
  XSync(display_, 0);
  return errorCount != before || lost_;
}
