#include "X11Window.h"

#include <errno.h>
#include <unistd.h>

#include <algorithm>
#include <utility>

#include "Text.h"

namespace {

// How long the window manager may take to answer, in milliseconds.
constexpr int kManagerPatience = 1000;
constexpr int kMovePatience = 200;

XVisualInfo FindVisual(::Display* display, bool blended) {
  const int screen = DefaultScreen(display);
  XVisualInfo found = {};
  if (blended && XMatchVisualInfo(display, screen, 32, TrueColor, &found)) return found;
  XVisualInfo wanted = {};
  wanted.visualid = XVisualIDFromVisual(DefaultVisual(display, screen));
  int count = 0;
  if (XVisualInfo* const list = XGetVisualInfo(display, VisualIDMask, &wanted, &count)) {
    found = *list;
    XFree(list);
  }
  if (found.c_class != TrueColor) XMatchVisualInfo(display, screen, 24, TrueColor, &found);
  return found;
}

TSize SizeOf(const TRect& client) {
  return {std::max(client.Width(), 1), std::max(client.Height(), 1)};
}

// The server knows no empty windows.
bool LooksLike(const TRect& a, const TRect& b) {
  return a.Left == b.Left && a.Top == b.Top && SizeOf(a) == SizeOf(b);
}

const char* TypeOf(const DeviceWindowKind& kind) {
  if (kind.popup) {
    return kind.hearsOutside ? "_NET_WM_WINDOW_TYPE_POPUP_MENU" : "_NET_WM_WINDOW_TYPE_TOOLTIP";
  }
  if (kind.IsTool()) return "_NET_WM_WINDOW_TYPE_UTILITY";
  const bool isDialog = kind.frame == DeviceWindowKind::Dialog ||
                        (kind.owner && kind.frame != DeviceWindowKind::NoFrame);
  return isDialog ? "_NET_WM_WINDOW_TYPE_DIALOG" : "_NET_WM_WINDOW_TYPE_NORMAL";
}

::Window FocusOf(::Display* display) {
  ::Window focus = 0;
  int revert = 0;
  XGetInputFocus(display, &focus, &revert);
  return focus;
}

// The window that had the keyboard has gone. Keys are lost until its manager has found the next.
bool IsFocusNowhere(::Display* display) {
  const ::Window focus = FocusOf(display);
  return focus == 0 || focus == PointerRoot || focus == DefaultRootWindow(display);
}

}  // namespace

X11Window::X11Window(X11Connection& connection, const DeviceWindowKind& kind, const TRect& client)
    : connection_(connection),
      kind_(kind),
      client_(client),
      visual_(FindVisual(connection.Get(), kind.blended)),
      surface_(connection, visual_) {
  surface_.Resize(SizeOf(client));
  Make();
  TellKind();
  TellSize(maximized_);
  GuessFrame();
}

X11Window::~X11Window() {
  if (connection_.IsLost()) return;
  ::Display* const display = connection_.Get();
  if (painted_) XSyncDestroyCounter(display, painted_);
  XDestroyWindow(display, id_);
  if (colors_) XFreeColormap(display, colors_);
}

void X11Window::Make() {
  ::Display* const display = connection_.Get();
  const int screen = DefaultScreen(display);
  if (visual_.visual != DefaultVisual(display, screen)) {
    colors_ = XCreateColormap(display, connection_.Root(), visual_.visual, AllocNone);
  }
  const TSize size = SizeOf(client_);
  XSetWindowAttributes attributes = {};
  attributes.colormap = colors_ ? colors_ : DefaultColormap(display, screen);
  attributes.bit_gravity = NorthWestGravity;
  attributes.event_mask = KeyPressMask | KeyReleaseMask | ButtonPressMask | ButtonReleaseMask |
                          PointerMotionMask | OwnerGrabButtonMask | EnterWindowMask |
                          LeaveWindowMask | FocusChangeMask | ExposureMask | StructureNotifyMask |
                          PropertyChangeMask;
  // No background: the server would show it before the picture comes.
  id_ = XCreateWindow(display, connection_.Root(), client_.Left, client_.Top, size.cx, size.cy, 0,
                      visual_.depth, InputOutput, visual_.visual,
                      CWBorderPixel | CWColormap | CWBitGravity | CWEventMask, &attributes);

  XClassHint name = {program_invocation_short_name, program_invocation_short_name};
  XSetWMProperties(display, id_, nullptr, nullptr, nullptr, 0, nullptr, nullptr, &name);
  const long process = getpid();
  connection_.SetNumbers(id_, "_NET_WM_PID", XA_CARDINAL, {&process, 1});
  Atom protocols[] = {connection_.AtomOf("WM_DELETE_WINDOW"), connection_.AtomOf("_NET_WM_PING"),
                      connection_.AtomOf("_NET_WM_SYNC_REQUEST")};
  XSetWMProtocols(display, id_, protocols, std::size(protocols));
  int eventBase = 0;
  int errorBase = 0;
  if (kind_.popup || !XSyncQueryExtension(display, &eventBase, &errorBase)) return;
  painted_ = XSyncCreateCounter(display, paintedValue_);
  const long counter = static_cast<long>(painted_);
  connection_.SetNumbers(id_, "_NET_WM_SYNC_REQUEST_COUNTER", XA_CARDINAL, {&counter, 1});
}

bool X11Window::IsFramed() const {
  return !kind_.popup && !kind_.ownFrame && kind_.frame != DeviceWindowKind::NoFrame;
}

bool X11Window::IsFixed() const {
  return kind_.frame != DeviceWindowKind::Sizeable && kind_.frame != DeviceWindowKind::SizeableTool;
}

void X11Window::SetKind(const DeviceWindowKind& kind) {
  const DeviceWindowKind old = std::exchange(kind_, kind);
  const bool isAnother = old.popup != kind.popup;
  const bool wasShown = shown_;
  const TSize pictured = pictured_;
  // Whether the window manager cares for a window is settled when it is shown.
  if (isAnother && wasShown) Hide();
  TellKind();
  TellSize(maximized_);
  pictured_ = pictured;
  if (isAnother && wasShown) Show(false);
  if (isAnother || !shown_ || kind.popup) return;
  if (old.topmost != kind.topmost) AskState(kind.topmost, "_NET_WM_STATE_ABOVE");
  if (old.modal != kind.modal) AskState(kind.modal, "_NET_WM_STATE_MODAL");
}

void X11Window::TellKind() {
  ::Display* const display = connection_.Get();
  XSetWindowAttributes attributes = {};
  attributes.override_redirect = kind_.popup;
  attributes.save_under = kind_.popup;
  XChangeWindowAttributes(display, id_, CWOverrideRedirect | CWSaveUnder, &attributes);
  TellOwner();
  const long type = static_cast<long>(connection_.AtomOf(TypeOf(kind_)));
  connection_.SetNumbers(id_, "_NET_WM_WINDOW_TYPE", XA_ATOM, {&type, 1});
  // Flags (1: functions, 2: decorations are given), functions, decorations, input mode, status.
  // A dialog moves and closes, that is all; a tool window may be sized, too.
  const bool isDialog = kind_.frame == DeviceWindowKind::Dialog || kind_.IsTool();
  const long sizes = IsFixed() ? 0 : 2;
  const long hints[] = {isDialog ? 3 : 2, 4 | 32 | sizes, IsFramed() ? 2 | 8 | 16 | 2 * sizes : 0,
                        0, 0};
  const ::Atom name = connection_.AtomOf("_MOTIF_WM_HINTS");
  if (isDialog || !IsFramed())
    connection_.SetNumbers(id_, "_MOTIF_WM_HINTS", name, hints);
  else
    XDeleteProperty(display, id_, name);
}

void X11Window::TellOwner() {
  if (kind_.owner) {
    XSetTransientForHint(connection_.Get(), id_, kind_.owner);
  } else {
    XDeleteProperty(connection_.Get(), id_, XA_WM_TRANSIENT_FOR);
  }
}

void X11Window::TellSize(bool isMaximized) {
  const TSize size = SizeOf(client_);
  const bool isFixed = IsFixed() && !isMaximized;
  const TSize least = isFixed ? size : least_;
  const TSize greatest = isFixed ? size : greatest_;
  XSizeHints hints = {};
  hints.flags = USPosition | PPosition | USSize | PSize | PWinGravity;
  hints.x = client_.Left;
  hints.y = client_.Top;
  hints.width = size.cx;
  hints.height = size.cy;
  // Positions are the client area's, whatever frame comes around it.
  hints.win_gravity = StaticGravity;
  if (least.cx > 0 || least.cy > 0) {
    hints.flags |= PMinSize;
    hints.min_width = std::max(least.cx, 1);
    hints.min_height = std::max(least.cy, 1);
  }
  if (greatest.cx > 0 || greatest.cy > 0) {
    hints.flags |= PMaxSize;
    hints.max_width = greatest.cx > 0 ? greatest.cx : 32767;
    hints.max_height = greatest.cy > 0 ? greatest.cy : 32767;
  }
  XSetWMNormalHints(connection_.Get(), id_, &hints);
}

void X11Window::SetSizeLimits(TSize least, TSize greatest) {
  if (least == least_ && greatest == greatest_) return;
  least_ = least;
  greatest_ = greatest;
  TellSize(maximized_);
}

void X11Window::SetBounds(const TRect& client) {
  const bool isSame = LooksLike(client, client_);
  client_ = client;
  if (isSame) return;
  const TSize size = SizeOf(client);
  Resize(size);
  TellSize(maximized_);
  ::Display* const display = connection_.Get();
  lastMove_ = NextRequest(display);
  XMoveResizeWindow(display, id_, client.Left, client.Top, size.cx, size.cy);
  if (!mapped_ || kind_.popup) return;
  // Reports of earlier bounds that arrive after the next change would look like the user's doing.
  connection_.AwaitEvent(
      [this](const XEvent& event) {
        return event.type == ConfigureNotify && event.xconfigure.window == id_ &&
               event.xconfigure.serial >= lastMove_;
      },
      kMovePatience);
}

void X11Window::Resize(TSize size) {
  surface_.Resize(size);
  pictured_ = {std::min(pictured_.cx, size.cx), std::min(pictured_.cy, size.cy)};
}

bool X11Window::Configured(XConfigureEvent event) {
  ::Display* const display = connection_.Get();
  XEvent newer;
  while (XCheckTypedWindowEvent(display, id_, ConfigureNotify, &newer)) event = newer.xconfigure;
  if (!shown_ || event.serial < lastMove_) return false;
  int x = event.x;
  int y = event.y;
  ::Window child = 0;
  // The server's own reports count from the frame, the window manager's from the screen.
  if (!event.send_event && !kind_.popup) {
    XTranslateCoordinates(display, id_, connection_.Root(), 0, 0, &x, &y, &child);
  }
  const TRect client = Bounds(x, y, event.width, event.height);
  if (LooksLike(client, client_)) return false;
  client_ = client;
  Resize(SizeOf(client));
  return true;
}

void X11Window::HoldSize() {
  if (IsFixed()) TellSize(maximized_);
}

void X11Window::SetTitle(const std::string& utf8) {
  connection_.SetText(id_, "_NET_WM_NAME", utf8);
  connection_.SetText(id_, "_NET_WM_ICON_NAME", utf8);
  // For window managers that know only the old properties. Some take nothing but Latin-1 there; the
  // older encoding of other letters needs files that aren't there for every locale.
  const std::u16string wide = Utf8ToWide(utf8);
  if (std::ranges::all_of(wide, [](char16_t c) { return c < 0x100; })) {
    const std::string latin(wide.begin(), wide.end());
    XStoreName(connection_.Get(), id_, latin.c_str());
    XSetIconName(connection_.Get(), id_, latin.c_str());
  } else {
    connection_.SetText(id_, "WM_NAME", utf8);
    connection_.SetText(id_, "WM_ICON_NAME", utf8);
  }
}

void X11Window::SetIcon(std::span<const PixelBuffer> sizes) {
  std::vector<long> data;
  for (const PixelBuffer& picture : sizes) {
    data.push_back(picture.width);
    data.push_back(picture.height);
    for (int y = 0; y < picture.height; ++y) {
      const std::uint32_t* const row = picture.pixels + y * picture.stride;
      data.insert(data.end(), row, row + picture.width);
    }
  }
  connection_.SetNumbers(id_, "_NET_WM_ICON", XA_CARDINAL, data);
}

void X11Window::SetOpacity(std::uint8_t alpha) {
  const long value = alpha * 0x01010101l;
  connection_.SetNumbers(id_, "_NET_WM_WINDOW_OPACITY", XA_CARDINAL, {&value, 1});
}

void X11Window::SetShape(std::span<const TRect> rects, bool whole) {
  ::Display* const display = connection_.Get();
  if (whole) {
    XShapeCombineMask(display, id_, ShapeBounding, 0, 0, 0, ShapeSet);
    return;
  }
  std::vector<XRectangle> parts;
  for (const TRect& r : rects) {
    TRect part;
    if (!IntersectRect(part, r, {0, 0, 32767, 32767})) continue;
    parts.push_back({static_cast<short>(part.Left), static_cast<short>(part.Top),
                     static_cast<unsigned short>(part.Width()),
                     static_cast<unsigned short>(part.Height())});
  }
  XShapeCombineRectangles(display, id_, ShapeBounding, 0, 0, parts.data(),
                          static_cast<int>(parts.size()), ShapeSet, Unsorted);
}

void X11Window::SetCursor(::Cursor cursor) {
  if (cursor == cursor_) return;
  cursor_ = cursor;
  XDefineCursor(connection_.Get(), id_, cursor);
}

void X11Window::Show(bool activate) {
  if (shown_) {
    if (activate) Activate();
    return;
  }
  shown_ = true;
  surface_.AwaitPainting();
  ::Display* const display = connection_.Get();
  if (kind_.popup) {
    XRaiseWindow(display, id_);
    // A hint comes together with its picture. A menu is there at once, for it wants the mouse.
    if (kind_.hearsOutside || pictured_ != TSize()) MapPopup();
    return;
  }
  TellState();
  activate = activate && !connection_.IsLeft();
  // 0 tells the window manager to leave the keyboard where it is.
  const long time = activate ? static_cast<long>(connection_.UserTime()) : 0;
  if (activate && !time) {
    XDeleteProperty(display, id_, connection_.AtomOf("_NET_WM_USER_TIME"));
  } else {
    connection_.SetNumbers(id_, "_NET_WM_USER_TIME", XA_CARDINAL, {&time, 1});
  }
  activateWhenMapped_ = activate;
  const unsigned long request = shownAt_ = NextRequest(display);
  XMapWindow(display, id_);
  if (minimized_) return;
  // The program goes on when the window stands, as it does after its other calls.
  mapped_ = connection_.AwaitEvent(
      [&](const XEvent& e) {
        return e.type == MapNotify && e.xmap.window == id_ && e.xmap.serial >= request;
      },
      kManagerPatience);
  shownAt_ = NextRequest(display);
  // Now: another window may be asked for before the event is handled.
  if (mapped_ && std::exchange(activateWhenMapped_, false)) Activate();
}

void X11Window::MapPopup() {
  mapped_ = true;
  shownAt_ = NextRequest(connection_.Get());
  XMapWindow(connection_.Get(), id_);
}

bool X11Window::Mapped() {
  if (!shown_) return false;
  mapped_ = true;
  if (std::exchange(activateWhenMapped_, false)) Activate();
  return FrameChanged();
}

// Not when it has gone: a letter may come between.
void X11Window::PassKeyboard(const X11Window& next) {
  ::Display* const display = connection_.Get();
  if (next.mapped_ && !next.kind_.popup && next.kind_.takesFocus && FocusOf(display) == id_)
    XSetInputFocus(display, next.id_, RevertToPointerRoot, CurrentTime);
}

void X11Window::Hide() {
  if (!shown_) return;
  shown_ = false;
  mapped_ = false;
  activateWhenMapped_ = false;
  // It is painted anew when it is shown again; blended ones are given their picture.
  if (!kind_.blended) pictured_ = {};
  ::Display* const display = connection_.Get();
  if (kind_.popup) {
    XUnmapWindow(display, id_);
  } else {
    XWithdrawWindow(display, id_, DefaultScreen(display));
    // It is placed by where it stood before.
    if (maximized_) frame_ = normalFrame_;
  }
}

void X11Window::TellState() {
  std::vector<long> states;
  const auto add = [&](const char* name) {
    states.push_back(static_cast<long>(connection_.AtomOf(name)));
  };
  if (maximized_) {
    add("_NET_WM_STATE_MAXIMIZED_HORZ");
    add("_NET_WM_STATE_MAXIMIZED_VERT");
  }
  if (kind_.topmost) add("_NET_WM_STATE_ABOVE");
  // Some window managers give these the keyboard whatever they are told.
  if (kind_.modal && !connection_.IsLeft()) add("_NET_WM_STATE_MODAL");
  if (kind_.IsTool()) add("_NET_WM_STATE_SKIP_TASKBAR");
  connection_.SetNumbers(id_, "_NET_WM_STATE", XA_ATOM, states);

  XWMHints hints = {};
  hints.flags = InputHint | StateHint | WindowGroupHint;
  hints.input = kind_.takesFocus;
  hints.initial_state = minimized_ ? IconicState : NormalState;
  hints.window_group = connection_.Utility();
  XSetWMHints(connection_.Get(), id_, &hints);
}

void X11Window::AskState(bool set, const char* first, const char* second) {
  connection_.AskManager(id_, "_NET_WM_STATE",
                         {set, static_cast<long>(connection_.AtomOf(first)),
                          second ? static_cast<long>(connection_.AtomOf(second)) : 0, 1, 0});
}

void X11Window::SetState(bool minimized, bool maximized) {
  if (!shown_) {
    minimized_ = minimized;
    maximized_ = maximized;
    TellSize(maximized);
    return;
  }
  ::Display* const display = connection_.Get();
  if (maximized != maximized_) {
    if (maximized) TellSize(true);
    AskState(maximized, "_NET_WM_STATE_MAXIMIZED_HORZ", "_NET_WM_STATE_MAXIMIZED_VERT");
  }
  if (minimized == minimized_) return;
  if (minimized) {
    XIconifyWindow(display, id_, DefaultScreen(display));
  } else {
    XMapWindow(display, id_);
  }
}

bool X11Window::StateChanged() {
  const std::vector<long> state =
      connection_.Numbers(id_, "WM_STATE", connection_.AtomOf("WM_STATE"));
  if (!shown_ || state.empty() || state[0] == WithdrawnState) return false;
  const std::vector<long> states = connection_.Numbers(id_, "_NET_WM_STATE", XA_ATOM);
  const auto has = [&](const char* name) {
    return std::ranges::count(states, static_cast<long>(connection_.AtomOf(name))) > 0;
  };
  const bool minimized = state[0] == IconicState;
  // Until the window stands, its manager may take the state back for a moment. Believed, that would
  // make the size of the screen the one that the window is restored to.
  const bool isBeginning = maximized_ && !mapped_ && !minimized;
  const bool maximized =
      isBeginning || (has("_NET_WM_STATE_MAXIMIZED_HORZ") && has("_NET_WM_STATE_MAXIMIZED_VERT"));
  if (minimized == minimized_ && maximized == maximized_) return false;
  minimized_ = minimized;
  maximized_ = maximized;
  return true;
}

void X11Window::Activate() {
  if (kind_.popup || !kind_.takesFocus || connection_.IsLeft()) return;
  if (!mapped_) {
    activateWhenMapped_ = shown_;
    return;
  }
  if (IsFocusNowhere(connection_.Get()))
    XSetInputFocus(connection_.Get(), id_, RevertToPointerRoot, CurrentTime);
  if (connection_.ManagerSupports("_NET_ACTIVE_WINDOW")) {
    // Of now: a window that was shown since the last key or press has a later time than that.
    const long time = static_cast<long>(connection_.ServerTime());
    connection_.AskManager(id_, "_NET_ACTIVE_WINDOW", {1, time, 0, 0, 0});
  } else {
    XSetInputFocus(connection_.Get(), id_, RevertToParent, CurrentTime);
  }
}

void X11Window::Raise() {
  XRaiseWindow(connection_.Get(), id_);
}

void X11Window::Lower() {
  XLowerWindow(connection_.Get(), id_);
}

void X11Window::Present(std::span<const TRect> areas) {
  pictured_ = SizeOf(client_);
  if (kind_.popup && shown_ && !mapped_) MapPopup();
  // Before that there is nothing to put them on; the first exposure shows them.
  if (mapped_ && !minimized_ && !areas.empty()) surface_.Send(id_, areas);
}

// What has not been painted yet would be black for a moment.
void X11Window::Exposed(const TRect& area) {
  TRect known;
  if (mapped_ && !minimized_ && IntersectRect(known, area, {0, 0, pictured_.cx, pictured_.cy}))
    surface_.Send(id_, {&known, 1});
}

// Before a window is shown its frame is not there yet, but its outer size is already asked for.
void X11Window::GuessFrame() {
  if (!IsFramed() || !connection_.ManagerSupports("_NET_REQUEST_FRAME_EXTENTS")) return;
  connection_.AskManager(id_, "_NET_REQUEST_FRAME_EXTENTS", {});
  const Atom property = connection_.AtomOf("_NET_FRAME_EXTENTS");
  connection_.AwaitEvent(
      [&](const XEvent& e) {
        return e.type == PropertyNotify && e.xproperty.window == id_ &&
               e.xproperty.atom == property;
      },
      kManagerPatience);
  FrameChanged();
}

bool X11Window::FrameChanged() {
  TRect frame;
  if (IsFramed()) {
    const std::vector<long> widths = connection_.Numbers(id_, "_NET_FRAME_EXTENTS", XA_CARDINAL);
    if (widths.size() != 4) return false;
    frame = {static_cast<int>(widths[0]), static_cast<int>(widths[2]), static_cast<int>(widths[1]),
             static_cast<int>(widths[3])};
  }
  if (!maximized_) normalFrame_ = frame;
  if (frame == frame_) return false;
  if (frame_ != TRect()) lastFrame_ = frame_;
  frame_ = frame;
  return true;
}

bool X11Window::FrameLeft() {
  if (!shown_) return false;
  const bool isAnother = FrameChanged();  // the next one may be there already
  if (frame_ != TRect()) return isAnother;
  // It says that there is none.
  XDeleteProperty(connection_.Get(), id_, connection_.AtomOf("_NET_FRAME_EXTENTS"));
  frame_ = lastFrame_;
  return frame_ != TRect();
}

void X11Window::WantsPainted(const XClientMessageEvent& request) {
  XSyncIntsToValue(&paintedValue_, static_cast<unsigned>(request.data.l[2]),
                   static_cast<int>(request.data.l[3]));
  wantsPainted_ = true;
}

void X11Window::Painted() {
  if (!std::exchange(wantsPainted_, false) || !painted_) return;
  XSyncSetCounter(connection_.Get(), painted_, paintedValue_);
}
